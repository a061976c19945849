/*
 * Pins zero, the last count below 1024, the default of two decimals and the dropped trailing
 * zeros.
 */
import { formatBytes } from './format-bytes';

it.each([
  [0, undefined, '0 Bytes'],
  [1023, undefined, '1023 Bytes'],
  [1536, undefined, '1.5 KB'],
  [1536, 0, '2 KB'],
  [1_500_000, 3, '1.431 MB'],
  [5_242_880, undefined, '5 MB'],
])('%d bytes with %s decimals read %s', (bytes, decimals, text) => expect(formatBytes(bytes, decimals)).toBe(text));
