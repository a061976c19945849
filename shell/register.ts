import { LOGGER } from '../framework/core/logger';
import { NativeDialog, soon, Watch } from '../platform';
import { saveLogin } from '../platform/saved-login';
import { askBank, explain, hiddenFields, type Refusal } from './ask-bank';
import { device, getDeviceProperties } from './device';
import { HybridNetworkHandler, network } from './env/network';
import { registerForPush } from './env/push';
import { enrolFace } from './face-login';
import { globalConfigOptions } from './hconfig';
import { offerOnboarding } from './onboarding-app';
import { byId, find, inputOf, onSubmit, refuseCopyAndPaste, showError, startPage, typedId } from './page';
import { generateSalt } from './salt';
import { offerLogOnShake } from './shake';
import { isArabic, lang_bundle_object } from './texts';
import { status } from './validation';
import { initializeWorm } from './watch-bridge';

const form = byId<HTMLFormElement>('authform');
const stepThree = find<HTMLFormElement>('.otp');
const language = byId<HTMLSelectElement>('userLangValue');
const error = find('.error-msg');
const stepThreeError = find('.error-msg-auth');

function chooseLanguage(): void {
  language.value = isArabic() ? 'ar_SA' : 'en_US';
  language.addEventListener('change', () => {
    localStorage.setItem('loginLanguage', language.value);
    history.replaceState(user(), '');
    location.reload();
  });
}

/** After a change of the language. The password has to be typed again: it is kept nowhere. */
function bringBackTyped(): void {
  const { customerID = '', userNo = '' } = (history.state as Partial<ReturnType<typeof user>> | null) ?? {};
  inputOf('customerID').value ||= customerID;
  inputOf('userNo').value ||= userNo;
  history.replaceState(null, '');
}

function showStep(shown: HTMLFormElement): void {
  status.authStatus = '';
  for (const step of [form, stepThree]) step.hidden = step !== shown;
  inputOf('authVal').value = '';
  error.hidden = stepThreeError.hidden = true;
  shown.querySelector('input')?.focus();
}

function applyTexts(): void {
  const { register, corporateid, loginid, password, submit, cancel } = lang_bundle_object;
  document.title = byId('title').textContent = register;
  inputOf('customerID').placeholder = corporateid;
  inputOf('userNo').placeholder = loginid;
  inputOf('rsapin').placeholder = password;
  byId('submitbutton').textContent = register;
  byId('submitbutton-auth').textContent = submit;
  byId('Cancel').textContent = cancel;
}

const user = () => ({ customerID: typedId('customerID'), userNo: typedId('userNo') });

async function registerDevice(rsaPin: string): Promise<void> {
  await getDeviceProperties();
  // The bank could not tell this phone from any other.
  if (!device.DEVICE_ID) throw new Error('The phone has no ID.');
  const params = { ...hiddenFields(form), DEVICE_ID: device.DEVICE_ID, ...user(), userLangValue: language.value };
  await askBank(params, { rsaPin });
  showStep(stepThree);
}

async function submitForm(): Promise<void> {
  const { customerID, userNo } = user();
  const rsaPin = inputOf('rsapin').value;
  if (!customerID || !userNo || !rsaPin) return showError(error, 'Please enter all the details');
  await registerDevice(rsaPin).catch((refusal) => showError(error, explain(refusal)));
}

async function authSubmitRegister(pwd: string): Promise<void> {
  const { customerID, userNo } = user();
  // Phones no longer tell apps their IMEI; the device's own identifier takes its place.
  const DEVICE_IMEI = device.DEVICE_PLATFORM === 'Android' ? device.DEVICE_ID : '';
  await askBank({ ...hiddenFields(form), ...device, DEVICE_IMEI, customerID, userNo }, { authVal: pwd });
  status.authStatus = 'success';
  // The bank has registered the phone now: whoever leaves the app at one of the next questions comes back to the login.
  markRegistered('N');
  // If the key store takes nothing, as without a screen lock, the login is typed each time.
  const stored = saveLogin({ cid: customerID, lid: userNo, pwd }).then(() => true);
  const ended = (await soon(stored, false)) ? didStoreSuccess() : showLogin('N');
  // The phone may not tell that its user has closed the camera. Then the button leads on.
  await soon(ended, undefined);
}

async function submitOTP(): Promise<void> {
  if (status.authStatus) return gotoLogin();
  const pwd = inputOf('authVal').value;
  if (!pwd.trim()) return showError(stepThreeError, 'Please enter Password');
  await authSubmitRegister(pwd).catch(refuseStepThree);
}

/** What was typed in step two is still there, so starting again is one tap. */
function refuseStepThree(refusal: unknown): void {
  if ((refusal as Refusal).code !== 'STEP_EXPIRED') return showError(stepThreeError, explain(refusal));
  showStep(form);
  showError(error, explain(refusal));
}

async function didStoreSuccess(): Promise<void> {
  LOGGER.log('The login is stored');
  if (!globalConfigOptions.faceAuthEnabled) return showLogin('N');
  const { faceauthconfirmation, faceauthtitle, yes, no } = lang_bundle_object;
  const { index } = await NativeDialog.confirm({ title: faceauthtitle, message: faceauthconfirmation, buttons: [yes, no] });
  await processFaceAuthConfirmation(index);
}

async function processFaceAuthConfirmation(button: number): Promise<void> {
  const isWanted = button === 1;
  const isEnrolled = isWanted && (await enrolFace());
  // Whoever wanted it in vain is asked again after a login. A "no" is an answer.
  if (isWanted && !isEnrolled) localStorage.setItem('isfani', 'N');
  await showLogin(isEnrolled ? 'Y' : 'N');
}

function markRegistered(isfaenabled: 'Y' | 'N'): void {
  localStorage.setItem('isdeviceprovisioned', 'Y');
  localStorage.setItem('isfaenabled', isfaenabled);
}

async function showLogin(option: 'Y' | 'N'): Promise<void> {
  markRegistered(option);
  // Many have no watch.
  Watch.send({ queue: 'pinUpdated', payload: { pin: 'changed' } }).catch(LOGGER.error);
  const { deviceregistered, welcome, login } = lang_bundle_object;
  await NativeDialog.confirm({ title: welcome, message: deviceregistered, buttons: [login] });
  gotoLogin();
}

const gotoLogin = () => location.replace('login.html');

function onPostCheck(): void {
  void generateSalt();
  network.setHandler(new HybridNetworkHandler());
  if (localStorage.getItem('isdeviceprovisioned') === 'Y') return gotoLogin();
  void getDeviceProperties();
  void registerForPush();
  initializeWorm();
  offerLogOnShake();
}

function answerForms(): void {
  onSubmit(form, submitForm);
  onSubmit(stepThree, submitOTP);
  byId('Cancel').addEventListener('click', () => showStep(form));
  offerOnboarding();
}

refuseCopyAndPaste();
await startPage();
chooseLanguage();
bringBackTyped();
applyTexts();
answerForms();
onPostCheck();
