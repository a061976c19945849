import { NativeDialog, Shake, soon } from '../platform';
import { say } from './texts';

async function offerLog(): Promise<void> {
  const buttons = [say('Mail the support log'), say('Cancel')];
  const { index } = await NativeDialog.confirm({ title: say('Something does not work?'), message: '', buttons });
  if (index !== 1) return;
  const { loadPelmorFileLogObj, sendLogs } = await import('./support-log');
  await soon(loadPelmorFileLogObj(), undefined);
  await sendLogs();
}

let offer: Promise<void> | undefined;
/** A phone tells of each of its movements. */
const offerOnce = () => (offer ??= offerLog().finally(() => (offer = undefined)));

/** Who shakes the phone is offered help, wherever they are stuck. */
export const offerLogOnShake = (): void => void Shake.addListener('shake', () => void offerOnce());
