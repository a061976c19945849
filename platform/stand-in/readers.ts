/*
 * Plays the phone's document reader, chip reader and camera by asking the user on a sheet how the
 * reading should end. All three go through one helper, which either throws or says whether there
 * is a result; a result is a drawn sample picture or fixed card data.
 */
import type { ChipReader, DocumentReader, FaceCheck } from '../../onboarding/src/app/core/services/device-plugins';
import { samplePicture } from './samples';
import { ask } from '../sheet';

/** False when the user cancels. */
async function used(title: string, message: string, action: string): Promise<boolean> {
  // A reader takes a moment to start. Whatever the page lays over itself meanwhile must not cover the sheet.
  await new Promise((done) => setTimeout(done, 300));
  // Index 2 throws, 1 gives true and any other gives false, so callers must handle both an error
  // and a false.
  const { index } = await ask({ title, message, buttons: [action, 'Fail', 'Cancel'] });
  if (index === 2) throw new Error('The reader gave up.');
  return index === 1;
}

export const documentReader: DocumentReader = {
  async read({ type }) {
    const isTaken = await used('Document reader', 'Hold the document inside the frame.', 'Scan the sample');
    // A cancelled reading is no error here: the caller gets an empty picture.
    return { picture: isTaken ? samplePicture(type) : '' };
  },
};

export const chipReader: ChipReader = {
  init: async () => ({}),
  async read({ cardNumber, dateOfExpiry, dateOfBirth }) {
    // Unlike the two picture readers, this one turns a cancelled reading into an error.
    if (!(await used('Chip reader', 'Hold the card against the back of the phone.', 'Hold the card'))) throw new Error('Cancelled.');
    if (!cardNumber || !dateOfExpiry || !dateOfBirth) throw new Error('The chip opens only with what is printed on the card.');
    return { name: 'Noura Salem', nationality: 'LB', dateOfBirth: '05/03/1988', dateOfExpiry: '14/08/2031' };
  },
};

export const faceCheck: FaceCheck = {
  async check() {
    const isTaken = await used('Face check', 'Look at the camera and blink.', 'Take the selfie');
    return { picture: isTaken ? samplePicture('SELFIE') : '' };
  },
};
