import { LOGGER } from '../framework/core/logger';
import { FaceDetection, NativeDialog } from '../platform';
import { lang_bundle_object } from './texts';

/** Saves the user's face on the phone. Tells whether that worked. */
export async function enrolFace(): Promise<boolean> {
  try {
    await FaceDetection.initialise();
    await FaceDetection.detect({ recognize: 'NO' });
    return true;
  } catch (error) {
    LOGGER.info('No face enrolled', error);
    return false;
  }
}

async function processFaceAuthEnableOnLoginConfirmation(button: number): Promise<void> {
  if (button === 1 && (await enrolFace())) localStorage.setItem('isfaenabled', 'Y');
  if (button === 2) localStorage.setItem('isfaenabled', 'N');
  if (button > 2) localStorage.setItem('isfani', 'Y');
}

/** After a login: offers the face login to those who have not decided yet, then opens the address. */
export async function faceAuthEnabledCheck(address: string): Promise<void> {
  if (localStorage.getItem('isfaenabled') === 'N' && localStorage.getItem('isfani') === 'N') {
    const { faceauthconfirmation, faceauthtitle, proceed, remindemelater, notinterested } = lang_bundle_object;
    const buttons = [proceed, remindemelater, notinterested];
    const { index } = await NativeDialog.confirm({ title: faceauthtitle, message: faceauthconfirmation, buttons });
    await processFaceAuthEnableOnLoginConfirmation(index);
  }
  location.assign(address);
}
