/*
 * Checks the reordering of dates against a table, including mixed separators, missing parts and an
 * empty text.
 */
import { isNFCDateTransform } from './nfc-date';

test.each([
  ['15/05/1991', '1991-05-15'],
  ['15-05-1991', '1991-05-15'],
  ['15 May 1991', '1991-May-15'],
  ['15/05-1991', '-05-1991-15'],
  ['15/05', '-05-15'],
  ['', '--'],
])('the chip date "%s" is sent as "%s"', (date, sent) => expect(isNFCDateTransform(date)).toBe(sent));
