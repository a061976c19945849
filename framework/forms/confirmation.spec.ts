/*
 * Checks the order in which `headerOf` looks for words: the bank's message, the text for function
 * and status, the status alone, then a general sentence.
 */
import { expect, test } from 'vitest';
import { setBundles } from '../core/bundles';
import { headerOf } from './confirmation';

test.each([
  ['what the bank says', { MESSAGE: 'Sent.', OD_STATUS: 'RA' }, 'Sent.'],
  ['the text of its function and status', { OD_FUNCTION_ID: 'CRIFT', OD_STATUS: 'RA' }, 'Somebody else has to approve it.'],
  ['its status', { OD_STATUS: 'RA' }, 'For approval'],
  ['that the bank has it', { OD_STATUS: 'XX' }, 'The bank has received this.'],
])('after sending, the user reads %s, and never the name of a text', (_, header, message) => {
  // No text exists for XX, so the last row falls through to LBL_SENT_NO_DETAILS.
  setBundles({
    CUSER: { TXN_CONF_CRIFT_RA: 'Somebody else has to approve it.' },
    PELMOR: { ACTIVITY_STATUS_RA: 'For approval', LBL_SENT_NO_DETAILS: 'The bank has received this.' },
  });
  expect(headerOf({ TXN_HEADER_DATA: { TXN_HEADER_DATA: header } })).toMatchObject({ MESSAGE: message });
});
