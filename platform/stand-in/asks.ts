/*
 * Plays the phone's scanner, contact list, fingerprint reader and face check in a browser, by
 * putting each request to the user as a question on the sheet. The number of the pressed button
 * decides the outcome. Both recognition checks must pass `accepted` before the saved login is
 * read.
 */
import { Device } from '@capacitor/device';
import type * as Phone from '../plugins';
import { ask } from '../sheet';

export const scanner: Phone.Scanner = {
  async scan() {
    const { index, text } = await ask({ title: 'Scan a code', input: 'What the code says', buttons: ['Scan', 'Cancel'] });
    // Text typed before a cancel is dropped, because an empty text is what tells callers of the
    // cancel.
    return { text: index === 1 ? text : '', format: 'QR_CODE' };
  },
};

const people: Phone.Contact[] = [
  { name: 'Amira Haddad', phone: '+971500000101', email: 'amira@cedar.example' },
  { name: 'Omar Saleh', phone: '+971500000102', email: 'omar@palm.example' },
];
export const contacts: Phone.Contacts = {
  async pick() {
    const { index } = await ask({ title: 'Choose a contact', buttons: [...people.map((person) => person.name), 'Cancel'] });
    // With two people, Cancel is button 3 and looks up `people[2]`, while a dismissal looks up
    // `people[-1]`; both find nothing and give null.
    return { contact: people[index - 1] ?? null };
  },
};

async function accepted(title: string): Promise<void> {
  const { index } = await ask({ title, buttons: ['Accept', 'Fail'] });
  // A dismissal, 0, fails just as the second button does.
  if (index !== 1) throw new Error('Not recognised.');
}

async function savedLogin(): Promise<Phone.SavedLogin> {
  const { secrets } = await import('./stores');
  const { value } = await secrets.get({ namespace: 'VYR', key: 'vyrusertoken' });
  if (!value) throw new Error('No login is saved on this device.');
  return JSON.parse(value);
}

export const fingerprint: Phone.Fingerprint = {
  isSupported: async () => ({ supported: true }),
  async verify({ prompt }) {
    await accepted(prompt);
    return savedLogin();
  },
};

export const face: Phone.FaceDetection = {
  initialise: async () => undefined,
  async detect({ recognize }) {
    await accepted(recognize === 'NO' ? 'Save your face' : 'Look at the camera');
    // Only iOS hands the saved login over with the face.
    const isApple = (await Device.getInfo()).operatingSystem === 'ios';
    return recognize === 'YES' && isApple ? savedLogin() : {};
  },
};
