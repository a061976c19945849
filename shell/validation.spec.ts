// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import * as checks from './validation';

const byId = <Type extends HTMLElement = HTMLInputElement>(id: string) => document.getElementById(id) as Type;
/**
 * Messages are compared in English, for say returns its argument while no Arabic dictionary is
 * loaded.
 */
const textOf = (id: string) => byId<HTMLElement>(id).textContent;

/**
 * Setting a value from code fires no event, so each test calls the check itself with the input
 * returned here.
 */
function type(id: string, value: string): HTMLInputElement {
  byId(id).value = value;
  return byId(id);
}

// Only the page is made anew. The status record and previousQuestion live in the module and carry
// over, so a test may expect only what its own calls have set.
beforeEach(() => {
  document.body.innerHTML = `
    <form id="authform"><input id="newpwd" name="newpwd"><input id="confmpwd"><input id="authVal"><input id="PhoneNo"></form>
    <p id="newpErr"></p><p id="newpErrCP"></p><p id="conpErr"></p><p id="authValErr"></p><p id="PhoneNoErr"></p>
    <select id="securityQus0"><option value="PET">Pet</option></select><input id="securityQusAns0">
    <select id="securityQus1"><option value="PET">Pet</option><option value="CITY">City</option></select><input id="securityQusAns1">`;
});

// The lengths meet both limits: 7 characters fail, 8 pass, 3 + 29 = 32 pass and 33 fail. An empty
// password passes, as the check leaves missing fields to the submit.
test.each([
  ['', ''],
  ['Abcdef12', ''],
  ['Abcdef1_', ''],
  ['Abcdef1', checks.PWD_POLICY_ONE],
  [`Ab1${'c'.repeat(29)}`, ''],
  [`Ab1${'c'.repeat(30)}`, checks.PWD_POLICY_ONE],
  ['Abcdef 12', checks.PWD_POLICY_SEVEN],
  ['abcdef12', checks.READ_PWD_POLICY],
])('the new password "%s" gets the answer "%s"', (password, answer) => {
  checks.valNewPWDCP(type('newpwd', password));
  expect(textOf('newpErrCP')).toBe(answer);
  expect(byId('newpwd').value).toBe(answer ? '' : password);
});

test('a confirmation needs a new password, and must equal it', () => {
  checks.valCfmPwd(type('confmpwd', 'Abcdef12'));
  // The failure is booked on the new password, though the confirmation is the input that is
  // emptied.
  expect([textOf('newpErr'), byId('confmpwd').value, checks.status.newpStatus]).toEqual([checks.NEW_PWD_FIRST, '', 'failure']);

  type('newpwd', 'Abcdef12');
  checks.valCfmPwd(type('confmpwd', 'Abcdef13'));
  expect([textOf('conpErr'), checks.status.conpStatus]).toEqual([checks.PWD_POLICY_FIVE, 'failure']);
  checks.valCfmPwd(type('confmpwd', 'Abcdef12'));
  expect([textOf('conpErr'), checks.status.conpStatus]).toEqual(['', 'success']);
});

test('an empty second factor fails, an empty telephone number passes', () => {
  checks.valAuthentication(type('authVal', ''), '1');
  checks.valNumbers(type('PhoneNo', ''));
  expect([checks.status.authStatus, checks.status.mobStatus]).toEqual(['failure', 'success']);
  checks.valNumbers(type('PhoneNo', '12a'));
  expect(checks.status.mobStatus).toBe('failure');
});

test('a chosen question leaves the other lists, and the one given up comes back', () => {
  // A list starts with its first option, so PET is chosen in list 0: list 1 loses it and gets
  // SCHOOL at its end.
  Object.assign(checks.previousQuestion, { prevsSelectedVal: 'SCHOOL', prevsSelectedtext: 'School' });
  checks.checkQuestionList('securityQus0');
  expect([...byId<HTMLSelectElement>('securityQus1').options].map(({ value }) => value)).toEqual(['CITY', 'SCHOOL']);
  expect(document.activeElement).toBe(byId('securityQusAns0'));
});
