// Sets the PIN with which the user's watch opens the bank. It is typed twice, and only sent encrypted.
import { encryptJS } from '../../framework/core/password-encryption';
import { soon, Watch } from '../../platform';
import { askServlet, Refused, save, showFailure, text, told, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, isComplete } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'WATCHPIN', page: 'WATCH_BANKING', isUnlisted: true };
const FIELDS = ['PASSWORD', 'CONFIRM_PASSWORD'];

async function savePin(fm: FormManager): Promise<void> {
  // The mark may be out of date: perhaps the other field was corrected.
  change(fm, { unmark: ['CONFIRM_PASSWORD'] });
  if (!(await isComplete(fm))) return;
  if (get(fm, 'PASSWORD') !== get(fm, 'CONFIRM_PASSWORD'))
    return change(fm, { mark: { CONFIRM_PASSWORD: text('ERR_WATCH_PINS') }, focus: 'CONFIRM_PASSWORD' });
  const { saltKey } = await askServlet<{ saltKey: string }>('PortalLoginServlet?transactionCode=postlogingeneratesalt');
  if (!saltKey) throw new Refused();
  await save(codes, 'SET_WATCH_PIN', { PASSWORD: encryptJS(get(fm, 'PASSWORD'), saltKey), SALT_KEY: saltKey }, { about: saltKey });
  change(fm, { reset: FIELDS });
  // The bank has the PIN, so it counts even if the watch can't be reached.
  await soon(Watch.send({ queue: 'pinUpdated', payload: { pin: 'changed' } }), undefined);
  void told({ title: text('LBL_MESSAGE'), message: text('MSG_WATCH_PIN') });
}

/** Only lets digits in: the field hides what is typed, so the user couldn't see a mistake. */
function takeDigits(fm: FormManager): void {
  for (const field of FIELDS) {
    fm.findField(field)
      ?.getComponentDOM()
      .addEventListener('beforeinput', (event) => {
        if (/[^\p{Nd}]/u.test(event.data ?? '')) event.preventDefault();
      });
  }
}

defineForm({
  formId: 'WATCHBANKING_FORM',
  on: {
    // The bank may not say so, and nobody could type other digits on the watch.
    vyrpreinitialize: { form: () => Object.fromEntries(FIELDS.map((field) => [field, { vType: 'NUMERIC', requiredInd: 'Y' }])) },
    vyrafterinitialized: { form: takeDigits },
    vyrclick: { FORM_SUBMIT: (fm) => void savePin(fm).catch(showFailure), FORM_RESET: { reset: FIELDS } },
  },
});
