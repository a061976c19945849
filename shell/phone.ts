import '../framework/bindings/mobile';
import '../framework/bindings/mobile/views/list';
import { systemPreferences } from '../framework/core/preferences';
import '../portal';
import { ondeviceready } from '../portal/shell/home';
import { registerForPush } from './env/push';
import './globals';
import './native-dialog';
import { refuseCopyAndPaste } from './page';
import { leaveWhenIdle } from './session-end';
import { offerLogOnShake } from './shake';
import { initializeWorm } from './watch-bridge';

/** What only a phone has. Called when the page's settings are read, before the portal is drawn. */
export function prepare(): void {
  refuseCopyAndPaste();
  systemPreferences.setDefaultPagesizeForMobile(10);
  initializeWorm();
  offerLogOnShake();
  leaveWhenIdle();
  void registerForPush();
}

/** Called when the portal is on the screen. */
export const ready = ondeviceready;
