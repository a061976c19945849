import { getSwitch } from '../framework/core/hybrid-config';
import { canDetectFaces } from '../platform';

const defaults = {
  deviceRegistrationEnabled: true,
  touchidLoginEnabled: false,
  faceAuthEnabled: false,
  pushNotificationEnabled: true,
  androidPushNotificationSenderID: '',
  versionCheckRequired: true,
  sslValidationRequired: true,
  SHA1: '',
  SHA256: '',
};

/** What this installation offers. `Hybrid.xml` may set each of them under its own name. */
export const globalConfigOptions = { ...defaults };

export function readFeatureSwitches(): void {
  for (const [name, usual] of Object.entries(defaults)) {
    const text = getSwitch(name);
    if (text !== undefined) Object.assign(globalConfigOptions, { [name]: typeof usual === 'boolean' ? text === 'true' : text });
  }
  globalConfigOptions.faceAuthEnabled &&= canDetectFaces();
}
