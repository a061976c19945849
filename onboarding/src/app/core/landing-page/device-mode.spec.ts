/*
 * Checks from real-looking agent strings which devices count as the phone mode.
 */
import { deviceOf, mobileMode } from './device-mode';

const webkit = 'AppleWebKit/605.1.15 (KHTML, like Gecko)';
// The web view lacks the Version/ part that Safari has, so its browser is unknown and the result
// is true. Edge also names Chrome and Safari, but its own pattern is tried first.
it.each([
  ['an iPhone app’s web view', `Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) ${webkit} Mobile/15E148`, true],
  [
    'Safari on an iPhone',
    `Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) ${webkit} Version/18.0 Mobile/15E148 Safari/604.1`,
    false,
  ],
  ['Chrome on Android', `Mozilla/5.0 (Linux; Android 15; Pixel 9) ${webkit} Chrome/140.0.0.0 Mobile Safari/537.36`, true],
  ['Edge on Windows', `Mozilla/5.0 (Windows NT 10.0; Win64; x64) ${webkit} Chrome/140.0.0.0 Safari/537.36 Edg/140.0.0.0`, false],
])('%s', (_, agent, phone) => expect(mobileMode(deviceOf(agent))).toBe(phone));
