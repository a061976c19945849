import { Capacitor } from '@capacitor/core';
import { pelmorHybridUtil } from '../framework/core/hybrid-config';
import { decode } from '../framework/core/vyr';
import { PinnedHTTPS } from '../platform';
import { device, getDeviceProperties } from './device';
import { globalConfigOptions } from './hconfig';

export const isOlder = (version: string, least: string): boolean => version.localeCompare(least, 'en', { numeric: true }) < 0;

async function askForLeastVersion(): Promise<string> {
  const { sslValidationRequired, SHA1, SHA256 } = globalConfigOptions;
  const { getServerIp, getServerPath } = pelmorHybridUtil;
  const { body } = await new PinnedHTTPS(sslValidationRequired ? [SHA1, SHA256].filter(Boolean) : []).send({
    method: 'GET',
    host: getServerIp(),
    path: `${getServerPath()}PortalLoginServlet?transactionCode=versioncheck`,
    timeout: 5000,
  });
  return decode<{ MINIMUM_VERSION?: string }>(body)?.MINIMUM_VERSION ?? '';
}

/**
 * Why the app must not go on, if there is a reason. A bank that doesn't answer is none: the login page tells that, and keeps what was
 * typed. A browser always has the bank's newest pages, and looks at certificates itself.
 */
export async function findObstacle(): Promise<string | undefined> {
  const { versionCheckRequired, sslValidationRequired } = globalConfigOptions;
  if (!Capacitor.isNativePlatform() || (!versionCheckRequired && !sslValidationRequired)) return undefined;
  try {
    const [least] = await Promise.all([askForLeastVersion(), getDeviceProperties()]);
    const isKnown = versionCheckRequired && least && device.APP_VERSION;
    if (!isKnown || !isOlder(device.APP_VERSION, least)) return undefined;
    return 'The bank needs a newer version of this app. Install it from the store and open it again.';
  } catch (error) {
    if ((error as { code?: string }).code !== 'UNTRUSTED') return undefined;
    return 'This network is not safe: another computer answers in place of the bank. Connect to another network and open the app again.';
  }
}
