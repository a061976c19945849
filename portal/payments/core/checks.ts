// Checks that every transfer form makes in the same way.
import { fillPlaceholders } from '../../../framework/forms/fill-placeholders';
import { ask, refuse, text, told } from '../../shell/ask';
import { change, isComplete, type Step } from '../../shell/form';
import { getftPayDetStr } from '../../shell/preferences';
import { AMOUNTS, codesOf, firstOf, get, isZero } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

export const showDialog = (message: string): void => void told({ dialogType: 'ERROR', title: 'MESSAGE', message });

const initiationErrors: Record<string, string> = { ERROR: '_RESSTATUS', 1: '_DEBIT', 2: '_CREDIT', 3: '_BLOCKED' };

/** Why the host takes no payment from this account; `cleared` runs once the user has read it. */
export async function callInitiateErrorWin(
  status: string | number | null | undefined,
  fm: FormManager,
  cleared?: (fm: FormManager) => void,
): Promise<void> {
  const suffix = initiationErrors[status ?? 'ERROR'] ?? '';
  await told({ dialogType: 'ERROR', title: text('ERR_INIT'), message: text(`ERR_INIT_VALD_ERROR${suffix}`) });
  cleared?.(fm);
}

// Sentences of our own are keys, too: the bank may have them in the user's language.
const START_MESSAGE = 'Payment Details should not start with Special character.';
const LENGTH_MESSAGE = 'Payment Details should not be greater than {0} characters.';
const CHARACTER_MESSAGE = 'No special characters allowed other than dot and comma';
const refused = /[@#$%^*|<>;"{}!=&()]/;

export interface References {
  /** Ends the name of the preference with the longest payment details, where the debit account's unit has a limit. */
  limit?: string;
  /** Other banks read no signs but dot and comma. */
  plain?: boolean;
}

export const checkPaymentDetails =
  ({ limit: suffix, plain }: References) =>
  (fm: FormManager, value = ''): void => {
    const details = String(value).trim();
    fm.model.setValue('payRef', details);
    const limit = suffix && getftPayDetStr()[get(fm, 'UNIT_ID') + suffix];
    const problem = !/^[\p{L}\p{N}]/u.test(details)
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

/** Money can't go to the account that it comes from. */
export const otherAccount: Step = (fm) => {
  const from = ['INPUT_DEBIT_ORG_ACC_NO', 'INPUT_DEBIT_ACC_NO'].map((field) => get(fm, field)).filter(Boolean);
  return payeeFields.some((field) => from.includes(get(fm, field))) ? refuse('DEBIT_BENE_SAME_ERROR') : undefined;
};

export const amountsAboveZero: Step = (fm) => {
  const isComplete = firstOf(fm, ...payeeFields) && ['INPUT_DEBIT_ORG_ACC_NO', ...AMOUNTS].every((field) => get(fm, field));
  const isAbove = (amount: string) => !isZero(amount) && !amount.startsWith('-');
  if (!isComplete || AMOUNTS.every((field) => isAbove(get(fm, field)))) return undefined;
  change(fm, { mark: { INPUT_DEBIT_AMOUNT: text('ERR_INVAL_DEBT_AMT'), INPUT_CREDIT_AMOUNT: text('ERR_INVAL_CRDT_AMT') } });
  return false;
};

/** The payment waits in a batch, and isn't sent by itself. Only this press says so: the next may mean otherwise. */
export const forBatch: Step = (_fm, button) => void (button.values = { ...button.values, BATCH_MODE: 'yes' });

/** Past the cut-off a payment still goes out, but later: the user is told first, unless there is something to correct anyway, and reads it again in the summary. */
export const cutOff: Step = async (fm, button) => {
  if (!(await isComplete(fm))) return false;
  const { ERR_MSG } = await ask(codesOf(fm, 'PMNT_TRNFR'), 'VALIDATE_TRANS_TIME', {
    beneCurrency: get(fm, 'BENE_CURRENCY'),
    INPUT_VALUE_DATE: get(fm, 'INPUT_VALUE_DATE'),
    ...(get(fm, 'TST_OPTION') && { TST_OPTION: get(fm, 'TST_OPTION') }),
  });
  if (!ERR_MSG) return undefined;
  button.values = { ...button.values, CUT_OFF_TIME: ERR_MSG };
  return told({ dialogType: 'USERDEFINED', title: 'Confirmation', message: ERR_MSG });
};
