// Changes the password of the login. After that the user has to log in again with the new one.
import { binding } from '../../framework/core/binding';
import { frameworkText, TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { LOGGER } from '../../framework/core/logger';
import { encryptJS } from '../../framework/core/password-encryption';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { renewSavedLogin } from '../../platform/saved-login';
import { askServlet, confirmed, Refused, save, text, told, Unanswered, type Codes } from '../shell/ask';
import { change, defineForm, isComplete, type Row, type Step } from '../shell/form';
import { saveFields } from '../shell/window';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'CHGPWD', page: 'CHANGE_PWD' };
const PASSWORDS = ['OLD_PASSWORD', 'NEW_PASSWORD', 'CNF_PASSWORD'];

interface SaltReply {
  saltKey: string;
  isSaltEncryptionReq: string;
}

async function takeSalt(fm: FormManager): Promise<void> {
  const { saltKey, isSaltEncryptionReq } = await askServlet<SaltReply>('PortalLoginServlet?transactionCode=postlogingeneratesalt');
  change(fm, { set: { SALT_KEY: saltKey === 'undefined' ? '' : saltKey, ISSALT_ENCRYPTION_REG: isSaltEncryptionReq } });
}
/** Whether the bank has said how to encrypt a password. One that says it wants no encryption may have no salt. */
function knowsSalt(fm: FormManager): boolean {
  const { SALT_KEY: salt, ISSALT_ENCRYPTION_REG: isWanted } = fm.getModelData();
  return Boolean(salt || (isWanted && isWanted !== 'Y'));
}

const isRepeated: Step = (fm) => {
  if (fm.model.getValue('NEW_PASSWORD') === fm.model.getValue('CNF_PASSWORD')) return true;
  change(fm, { mark: { CNF_PASSWORD: text('PWD_POLICY_FIVE') }, focus: 'CNF_PASSWORD' });
  return false;
};

/** The form's values with encrypted passwords. The fields keep what was typed. */
function sealed(fm: FormManager): Row {
  const { SALT_KEY: salt, ISSALT_ENCRYPTION_REG: isWanted, ...data } = fm.getModelData();
  const passwords = PASSWORDS.map((field) => [field, isWanted === 'Y' ? encryptJS(data[field], salt) : data[field]]);
  return { ...data, SALT_KEY: salt, ISSALT_ENCRYPTION_REG: isWanted, ...Object.fromEntries(passwords) };
}

interface Outcome {
  CHANGE_PASSWORD_STATUS?: string;
  CHANGE_PASSWORD_STATUS_MSG?: string;
  ERR_MESS?: string | string[];
}

/** The bank may say no to the password alone, or to the whole request: both have a reason, and the user may try again. */
function refusalIn(error: unknown): Outcome {
  if (error instanceof Refused && error.reply) return error.reply;
  throw error;
}

const eitherMayBeRight = (): string =>
  frameworkText(
    'MSG_PASSWORD_UNANSWERED',
    'The bank did not answer, so your new password may be valid already. When you log in next, try the new one first, then the old one.',
  );

const submit: Step = async (fm) => {
  try {
    if (!knowsSalt(fm)) await takeSalt(fm);
    if (!knowsSalt(fm)) throw new Refused();
    // Changes are told apart by the salt, which is new for each form, or else by their time, so that not even a fingerprint of a password is stored.
    const about = String(fm.model.getValue('SALT_KEY') || Date.now());
    const reply = await save<Outcome>(codes, 'INIT_ACTION', saveFields('RA', sealed(fm)), { about }).catch(refusalIn);
    if (reply.CHANGE_PASSWORD_STATUS !== 'success') {
      fm.reset();
      const reason = reply.CHANGE_PASSWORD_STATUS_MSG?.trim() || asList(reply.ERR_MESS).join(' ');
      return void told({ title: 'Error', message: reason || text('FAILURE_MSG') });
    }
    await renewSavedLogin(String(fm.model.getValue('NEW_PASSWORD'))).catch(LOGGER.error);
    VYRFORMCONTAINER.closeForm(fm);
    await told({ title: 'Confirmation', message: text('SUCCESS_MSG') });
    binding().logOut?.();
  } catch (error) {
    LOGGER.error('The password was not changed', error);
    VYRFORMCONTAINER.closeForm(fm);
    void told({ title: 'Error', message: error instanceof Unanswered ? eitherMayBeRight() : text('REQUEST_FAILURE_MSG') });
  }
};

const showPolicy: Step = () => {
  const rules = ['ONE', 'TWO', 'THREE', 'FOUR', 'SIX', 'SEVEN', 'EIGHT'].map((rule) => `<li>${text(`PWD_POLICY_${rule}`)}</li>`);
  void told({ title: 'Password Policies', message: `<ul>${rules.join('')}</ul>` });
};

defineForm({
  formId: 'RESET_PWD_FORM',
  on: {
    vyrpreinitialize: {
      form: [
        (fm) => void takeSalt(fm).catch((error) => LOGGER.info('No salt', error)),
        // So that a password manager can fill in the old password, and create and save the new one.
        () =>
          Object.fromEntries(
            PASSWORDS.map((field) => [field, { autocomplete: field === 'OLD_PASSWORD' ? 'current-password' : 'new-password' }]),
          ),
      ],
    },
  },
  buttons: {
    RESET_PWD_CONT: {
      // The mark may be out of date: perhaps the other field was corrected.
      SUBMIT_RESET: [{ unmark: ['CNF_PASSWORD'] }, (fm) => isComplete(fm), isRepeated, submit],
      PWD_POLICY_RESET: [showPolicy],
      CLEAR_RESET: [() => confirmed('CLR_CORF_WIN_MSG', 'LBL_TITLE', TRB.SCF), { reset: PASSWORDS }],
    },
  },
});
