/*
 * Checks single inputs and submits the forms that hold them. The val functions end in judge, which
 * leaves the outcome in the shared status record; authSubmits and submtPWD decide by that record
 * instead of testing the values again, so the checks have to run first. normalLoginSubmit looks
 * only for empty fields and encrypts the answer before it sends. Elements are found by fixed ids,
 * and messages are translated when they are shown. The rest keeps security questions apart, shows
 * the password rules, and reads and writes cookies.
 */
import { encryptPassword } from './salt';
import { say } from './texts';

/** The checks of the bank's login, registration and password forms. A refused value is emptied and told beside its input. */

const ck_number = /^\d+$/;
const ck_userId = /^[A-Za-z0-9]+$/;
/**
 * The least length of four, here and in the next pattern, also refuses an empty value, which
 * valAuthentication relies on.
 */
const ck_OTP = /^\d{4,8}$/;
const ck_RSA = /^[A-Za-z0-9]{4,16}$/;

/**
 * These texts are also the keys by which say finds a translation: with a changed wording the
 * Arabic page shows English until its dictionary has the new text.
 */
export const ENTER_NUMBER_ONLY = 'Enter digits only.';
export const ALPHANUMERIC_ONLY = 'Enter letters and digits only.';
export const NEW_PWD_FIRST = 'Enter the new password first.';
export const READ_PWD_POLICY = 'Use at least one small letter, one capital letter and one digit.';
export const ALL_FIELD_REQUIRED = 'Please fill in all fields.';
export const PWD_POLICY_ONE = 'The password has 8 to 32 characters.';
export const PWD_POLICY_TWO = 'It has at least one small letter.';
export const PWD_POLICY_THREE = 'It has at least one capital letter.';
export const PWD_POLICY_FOUR = 'It has at least one digit.';
export const PWD_POLICY_FIVE = 'The two passwords differ.';
export const PWD_POLICY_SIX = 'It differs from your last passwords.';
export const PWD_POLICY_SEVEN = 'It has no blanks and no special characters but "_", "~" and "`".';
export const PWD_POLICY_EIGHT = 'It does not contain your login ID.';

type Outcome = 'success' | 'failure' | '';
type StatusName = `${'mob' | 'userNo' | 'ser' | 'roll' | 'corp' | 'auth' | 'newp' | 'conp' | 'oldp' | 'form'}Status`;

/** How each check ended; empty before it. */
export const status: Record<StatusName, Outcome> = {
  mobStatus: '',
  userNoStatus: '',
  serStatus: '',
  rollStatus: '',
  corpStatus: '',
  authStatus: '',
  newpStatus: '',
  conpStatus: '',
  oldpStatus: '',
  formStatus: '',
};

const byId = <Type extends HTMLElement = HTMLInputElement>(id: string) => document.getElementById(id) as Type | null;
const valueOf = (id: string) => byId(id)?.value ?? '';

function tell(errorId: string, message: string): void {
  const error = byId<HTMLElement>(errorId);
  if (error) error.textContent = say(message);
}

/** Without a message the value is accepted. */
function judge(input: HTMLInputElement, errorId: string, name: StatusName, message = ''): void {
  tell(errorId, message);
  status[name] = message ? 'failure' : 'success';
  if (message) input.value = '';
}

/**
 * Found by the input's id, or by its name if it has no id. Both mobileNo and PhoneNo write
 * mobStatus, so the later check decides.
 */
const numberInputs: Record<string, [errorId: string, name: StatusName]> = {
  mobileNo: ['mobErr', 'mobStatus'],
  PhoneNo: ['PhoneNoErr', 'mobStatus'],
  userNo: ['userNoErr', 'userNoStatus'],
  RSAToken_Serial_No: ['serialErr', 'serStatus'],
  RSAToken_Roll_No: ['rollErr', 'rollStatus'],
};

export function valNumbers(input: HTMLInputElement): void {
  // An input outside the table has no pair to unpack and throws here.
  const [errorId, name] = numberInputs[input.id || input.name];
  judge(input, errorId, name, input.value && !ck_number.test(input.value) ? ENTER_NUMBER_ONLY : '');
}

export const valCorpId = (input: HTMLInputElement): void =>
  judge(input, 'customerIdErr', 'corpStatus', input.value && !ck_userId.test(input.value) ? ALPHANUMERIC_ONLY : '');

/** Kind "1" is a one-time password, any other a token code. Unlike elsewhere, nothing is not enough. */
export const valAuthentication = (input: HTMLInputElement, kind: string): void =>
  judge(input, 'authValErr', 'authStatus', (kind === '1' ? ck_OTP : ck_RSA).test(input.value) ? '' : ALPHANUMERIC_ONLY);

/**
 * PWD_POLICY_SEVEN names the three signs that are missing from this list, so the two have to
 * change together.
 */
const refusedCharacters = /[ !@#$%^&*()+=\-[\]\\';,./{}|":<>?]/;

/**
 * Tells only the first fault, length before characters before the mix: "Ab 1" hears of its length,
 * not of its blank. Empty input has no fault, so submtPWD has to look for empty fields itself.
 */
function findPasswordFault(password: string): string {
  if (!password) return '';
  if (password.length < 8 || password.length > 32) return PWD_POLICY_ONE;
  if (refusedCharacters.test(password)) return PWD_POLICY_SEVEN;
  return /[a-z]/.test(password) && /[A-Z]/.test(password) && /\d/.test(password) ? '' : READ_PWD_POLICY;
}

export const valNewPWDCP = (input: HTMLInputElement): void => judge(input, 'newpErrCP', 'newpStatus', findPasswordFault(input.value));

function confirmPassword(input: HTMLInputElement, variant: '' | 'CP'): void {
  const form = byId<HTMLFormElement>('authform');
  const newPassword = form?.querySelector<HTMLInputElement>('[name=newpwd]')?.value ?? '';
  // The message goes to the new password's place and fails its status; conpStatus stays as it was.
  if (input.value && !newPassword) return judge(input, `newpErr${variant}`, 'newpStatus', NEW_PWD_FIRST);
  judge(input, `conpErr${variant}`, 'conpStatus', input.value && input.value !== newPassword ? PWD_POLICY_FIVE : '');
}
export const valCfmPwd = (input: HTMLInputElement): void => confirmPassword(input, '');
export const valCfmPwdCP = (input: HTMLInputElement): void => confirmPassword(input, 'CP');
export const en_sha_cfm = valCfmPwd;

/** The question that the last choice gave up: the other lists may offer it again. */
export const previousQuestion = { prevsSelectedVal: '', prevsSelectedtext: '' };

/** Keeps a question that is chosen in one list out of the others. */
export function checkQuestionList(listId: string): void {
  const chosen = byId<HTMLSelectElement>(listId)!;
  // It has to be set before each call; an empty value means that no question was given up.
  const { prevsSelectedVal, prevsSelectedtext } = previousQuestion;
  for (const list of document.querySelectorAll<HTMLSelectElement>('select[id^=securityQus]')) {
    if (list === chosen) continue;
    // The copy is needed: the options are a live collection, and removing while walking it would
    // skip the next one.
    for (const option of [...list.options]) if (option.value === chosen.value) option.remove();
    if (prevsSelectedVal) list.add(new Option(prevsSelectedtext, prevsSelectedVal));
  }
  // The last character ties a list to its answer: "securityQus1" leads to "securityQusAns1", so
  // the numbers have one digit.
  byId(`securityQusAns${listId.slice(-1)}`)?.focus();
}

// A button named "submit" hides the form's own method.
const send = () => HTMLFormElement.prototype.submit.call(byId<HTMLFormElement>('authform'));

export async function normalLoginSubmit(): Promise<void> {
  const required = [
    ['authVal', 'Please enter password'],
    ['securityQus0', 'Please select Question.'],
    ['securityQusAns0', 'Please enter answer.'],
  ];
  const missing = required.find(([id]) => !valueOf(id));
  if (missing) return tell('message', missing[1]);
  const answer = byId('securityQusAns0')!;
  // The encrypted text replaces the typed one before the pair below is built and the form is sent,
  // so neither field carries the plain answer.
  answer.value = await encryptPassword(answer.value);
  byId('selectQusAns')!.value = `${valueOf('securityQus0')}:#${answer.value}`;
  send();
}

export function authSubmits(): false {
  // valAuthentication empties what it refuses, so a value that is still there counts as accepted.
  if (valueOf('authVal')) status.authStatus = 'success';
  status.formStatus = status.authStatus;
  if (status.formStatus === 'success') send();
  return false;
}

export function submtPWD(): false {
  const { newpStatus, conpStatus, oldpStatus } = status;
  const isIncomplete = ['oldpwd', 'newpwd', 'confmpwd'].some((id) => !valueOf(id));
  const message = byId<HTMLElement>('message');
  // A refused value has been emptied and its reason told, so the general message is held back once
  // a check has failed.
  if (isIncomplete && ![newpStatus, conpStatus, oldpStatus].includes('failure')) {
    tell('message', ALL_FIELD_REQUIRED);
    Object.assign(message?.style ?? {}, { color: 'indianred', backgroundColor: 'white' });
    return false;
  }
  if (newpStatus === 'success' && conpStatus === 'success') send();
  return false;
}

/** Shows the rules for passwords. */
export async function policies(): Promise<void> {
  const rules = [PWD_POLICY_ONE, PWD_POLICY_TWO, PWD_POLICY_THREE, PWD_POLICY_FOUR, PWD_POLICY_SIX, PWD_POLICY_SEVEN, PWD_POLICY_EIGHT];
  const { NativeDialog } = await import('../platform');
  await NativeDialog.alert({ title: say('Password'), message: rules.map(say).join('\n') });
}

export function clearRegisterForm(): false {
  for (const id of ['customerId', 'userId', 'userNo', 'Password', 'mobileNo', 'PhoneNo']) {
    const input = byId(id);
    if (input) input.value = '';
  }
  byId('customerId')?.focus();
  return false;
}

/** The value that follows the name at the start of the cookies or after a blank. */
export function GetCookie(name: string): string | null {
  // The "=" keeps a longer name with the same beginning from matching. An empty cookie gives an
  // empty string, a missing one null.
  const cookie = document.cookie.split('; ').find((text) => text.startsWith(`${name}=`));
  return cookie === undefined ? null : decodeURIComponent(cookie.slice(name.length + 1));
}

const year = 365 * 24 * 60 * 60;

export function setLocale(value: string): boolean {
  try {
    // Set before the move, so that the request for the next page can already carry it; path=/
    // makes it valid for the whole site.
    document.cookie = `PROCEED=${encodeURIComponent(value)}; max-age=${year}; path=/`;
    location.replace('/vyr/VyrLogin.jsp');
    return true;
  } catch {
    return false;
  }
}
