// The number with which the user's watch opens the bank. It is typed twice and leaves only sealed.
import { encryptJS } from '../../framework/core/password-encryption';
import { notCompared } from '../../framework/forms/submission';
import { Watch } from '../../platform';
import { askServlet, Refused, save, showFailure, text, told, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, isComplete } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'WATCHPIN', page: 'WATCH_BANKING', isUnlisted: true };
const FIELDS = ['PASSWORD', 'CONFIRM_PASSWORD'];
notCompared('PASSWORD');

async function savePin(fm: FormManager): Promise<void> {
  if (!(await isComplete(fm))) return;
  if (get(fm, 'PASSWORD') !== get(fm, 'CONFIRM_PASSWORD')) return change(fm, { mark: { CONFIRM_PASSWORD: text('ERR_WATCH_PINS') }, focus: 'CONFIRM_PASSWORD' });
  const { saltKey } = await askServlet<{ saltKey: string }>('PortalLoginServlet?transactionCode=postlogingeneratesalt');
  if (!saltKey) throw new Refused();
  await save(codes, 'SET_WATCH_PIN', { PASSWORD: encryptJS(get(fm, 'PASSWORD'), saltKey), SALT_KEY: saltKey });
  change(fm, { reset: FIELDS });
  await Watch.send({ queue: 'pinUpdated', payload: { pin: 'changed' } });
  void told({ title: text('LBL_MESSAGE'), message: text('MSG_WATCH_PIN') });
}

defineForm({
  formId: 'WATCHBANKING_FORM',
  on: { vyrclick: { FORM_SUBMIT: (fm) => void savePin(fm).catch(showFailure), FORM_RESET: { reset: FIELDS } } },
});
