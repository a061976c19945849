// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { ownPage } from './bank-page';

// The backslash case matters because URL parsing reads it as a slash, which makes the next part a
// host. A bare word is refused although it would resolve to this origin.
test.each([
  ['/help/a.htm', true],
  [`${location.origin}/help/a.htm`, true],
  ['//elsewhere.example/a.htm', false],
  ['/\\elsewhere.example/a.htm', false],
  ['https://elsewhere.example/a.htm', false],
  ['javascript:alert()', false],
  ['openPositions', false],
])('%s is a page of the bank: %s', (address, isOwn) => expect(Boolean(ownPage(address))).toBe(isOwn));
