import type * as Phone from '../plugins';
import type { Question } from './sheet';

// Every page asks for the app's version when it opens. What draws and what remembers is loaded once it is needed.
const sheet = () => import('./sheet');
const ask = async (question: Question) => (await sheet()).ask(question);
const notice = async (title: string, message: string) => (await sheet()).notice(title, message);

export const dialog: Phone.NativeDialog = {
  confirm: ask,
  alert: ({ title = '', message }) => notice(title, message),
};

// An indicator that cannot be drawn, because the browser is offline, must not stop what it stands for.
const ignore = () => {};
export const activity: Phone.ActivityIndicator = {
  show: ({ text }) => sheet().then(({ showBusy }) => showBusy(text), ignore),
  hide: () => sheet().then(({ hideBusy }) => hideBusy(), ignore),
};

export const actionSheet: Phone.ActionSheet = {
  async show({ title = '', buttonLabels, addCancelButtonWithLabel, addDestructiveButtonWithLabel }) {
    const buttons = [addDestructiveButtonWithLabel, ...buttonLabels, addCancelButtonWithLabel].filter((label) => label !== undefined);
    return ask({ title, buttons });
  },
};

export const scanner: Phone.Scanner = {
  async scan() {
    const { index, text } = await ask({ title: 'Scan a code', input: 'What the code says', buttons: ['Scan', 'Cancel'] });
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
    return { contact: people[index - 1] ?? null };
  },
};

async function accepted(title: string): Promise<void> {
  const { index } = await ask({ title, buttons: ['Accept', 'Fail'] });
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
    return recognize === 'NO' ? {} : savedLogin();
  },
};

const about = { name: 'Corvexa Business', version: '1.0.0' };
export const appInfo: Phone.AppInfo = {
  get: async () => about,
  showAbout: () => notice(about.name, `Version ${about.version}`),
};
