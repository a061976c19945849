// The checks of all transfer forms.
import { fillPlaceholders } from '../../../framework/forms/fill-placeholders';
import { ask, orVerdict, refuse, text, told } from '../../shell/ask';
import { change, isComplete, type Step } from '../../shell/form';
import { getftPayDetStr } from '../../shell/preferences';
import { AMOUNTS, codesOf, get, isZero } from '../../shell/fields';
import type { FormManager } from '../../../framework/forms/manager';

export const showDialog = (message: string): void => void told({ dialogType: 'ERROR', title: 'MESSAGE', message });

const initiationErrors: Record<string, string> = { ERROR: '_RESSTATUS', 1: '_DEBIT', 2: '_CREDIT', 3: '_BLOCKED' };

/** Tells why the account can't pay; `cleared` runs when the user has read it. */
export async function callInitiateErrorWin(
  status: string | number | null | undefined,
  fm: FormManager,
  cleared?: (fm: FormManager) => void,
): Promise<void> {
  const suffix = initiationErrors[status ?? 'ERROR'] ?? '';
  await told({ dialogType: 'ERROR', title: text('ERR_INIT'), message: text(`ERR_INIT_VALD_ERROR${suffix}`) });
  cleared?.(fm);
}

// These sentences are also keys: the bank may have them in the user's language.
const START_MESSAGE = 'Payment Details should not start with Special character.';
const LENGTH_MESSAGE = 'Payment Details should not be greater than {0} characters.';
const CHARACTER_MESSAGE = 'No special characters allowed other than dot and comma';
const refused = /[@#$%^*|<>;"{}!=&()]/;

export interface References {
  /** The longest payment details are a preference of the account's unit. This ends its name. */
  limit?: string;
  /** Payment details can't have special characters except dots and commas: other banks don't read them. */
  plain?: boolean;
}

export const checkPaymentDetails =
  ({ limit: suffix, plain }: References) =>
  (fm: FormManager, value = ''): void => {
    const details = String(value).trim();
    fm.model.setValue('payRef', details);
    const limit = suffix && getftPayDetStr()[get(fm, 'UNIT_ID') + suffix];
    const problem = /^[^\p{L}\p{N}]/u.test(details)
      ? text(START_MESSAGE)
      : limit && details.length > Number(limit)
        ? fillPlaceholders(text(LENGTH_MESSAGE), limit)
        : !limit && plain && refused.test(details)
          ? text(CHARACTER_MESSAGE)
          : undefined;
    change(fm, problem ? { mark: { payRef: problem } } : { unmark: ['payRef'] });
  };

export const checkCustomerReference =
  ({ plain }: References) =>
  (fm: FormManager, value = ''): void => {
    const reference = String(value).trim();
    fm.model.setValue('CUST_REF', reference);
    if (plain && refused.test(reference)) change(fm, { mark: { CUST_REF: text(CHARACTER_MESSAGE) } });
  };

// ---- steps of buttons

const payeeFields = ['BENE_ACC_NO', 'BENE_AC_NO', 'BENE_ACC_NO_ADH'];

/** Refuses a payment to the account that pays. */
export const otherAccount: Step = (fm) => {
  const from = ['INPUT_DEBIT_ORG_ACC_NO', 'INPUT_DEBIT_ACC_NO'].map((field) => get(fm, field)).filter(Boolean);
  return payeeFields.some((field) => from.includes(get(fm, field))) ? refuse('DEBIT_BENE_SAME_ERROR') : undefined;
};

export const amountsAboveZero: Step = (fm) => {
  const isComplete = ['INPUT_DEBIT_ORG_ACC_NO', ...AMOUNTS].every((field) => get(fm, field));
  const isAbove = (amount: string) => !isZero(amount) && !amount.startsWith('-');
  if (!isComplete || AMOUNTS.every((field) => isAbove(get(fm, field)))) return undefined;
  change(fm, { mark: { INPUT_DEBIT_AMOUNT: text('ERR_INVAL_DEBT_AMT'), INPUT_CREDIT_AMOUNT: text('ERR_INVAL_CRDT_AMT') } });
  return false;
};

/** The payment isn't sent, but waits in a batch. That is said with this press only: the next one may be of another button. */
export const forBatch: Step = (_fm, button) => void (button.values = { ...button.values, BATCH_MODE: 'yes' });

/** What the bank says of a payment that comes too late for its day. It may call that an error, but the payment can be sent all the same. */
export const lateness = async (fm: FormManager, beneCurrency = get(fm, 'BENE_CURRENCY')): Promise<string | undefined> => {
  const answer = ask(codesOf(fm, 'PMNT_TRNFR'), 'VALIDATE_TRANS_TIME', {
    beneCurrency,
    INPUT_VALUE_DATE: get(fm, 'INPUT_VALUE_DATE'),
    ...(get(fm, 'TST_OPTION') && { TST_OPTION: get(fm, 'TST_OPTION') }),
  });
  return (await orVerdict(answer, 'ERR_MSG')).ERR_MSG;
};
export const tellLateness = (message: string): Promise<boolean> => told({ dialogType: 'USERDEFINED', title: 'Confirmation', message });

/**
 * After the cut-off time a payment leaves later. The user is told before the
 * summary, which says so again. If the form lacks something, that comes first.
 */
export const cutOff: Step = async (fm, button) => {
  if (!(await isComplete(fm))) return false;
  const message = await lateness(fm);
  if (!message) return undefined;
  button.values = { ...button.values, CUT_OFF_TIME: message };
  return tellLateness(message);
};
