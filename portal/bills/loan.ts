// Pays back a loan: the next instalment, all that is left, or an amount of the user's own.
import { refuse } from '../shell/ask';
import { get, isViewMode, isZero, withoutCommas } from '../shell/fields';
import { change, defineForm, join, merge, pick, type Rule, type Step } from '../shell/form';
import { isKept } from '../shell/saved';
import { required } from '../shell/steps';
import { defaultPreInitConfig, submitPaymentFT } from '../payments/core/common-actions';
import { commonPayment } from '../payments/core/common-form';
import { debitAccAfterSelect, debitAccClearLookup } from '../payments/core/common-lookups';
import { rateConversion, resetRateConversion } from '../payments/core/rate';
import { loan, loanPayment } from '.';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Keeps the credited amount in step with the chosen kind of repayment, and the debit side in step
 * with that amount. A choice or a newly selected loan leads to setPaymentAmount, which fills the
 * credit field, locks it if the loan states the amount, and converts once both accounts are there.
 * Changing the debit account runs the common payment rules but puts the credit amount back
 * afterwards. SUBMIT compares the amount with what is left before handing over to submitPaymentFT.
 */
const { container, form: formId } = loanPayment;
const [CHOICE, CREDIT, DEBIT] = ['REQUEST_TYPE_RADIO', 'INPUT_CREDIT_AMOUNT', 'INPUT_DEBIT_AMOUNT'];

/** The amount that a choice stands for; the loan may lack it. */
const sources: Record<string, string> = { DUE: 'DUE_AMOUNT', BALANCE: 'LOAN_OUTSTAND_AMT' };
/**
 * DUE reads DUE_AMOUNT and BALANCE reads LOAN_OUTSTAND_AMT. Another choice has no entry in
 * sources, hence the fallback for the field's name.
 */
const known = (fm: FormManager): string => get(fm, sources[get(fm, CHOICE)] ?? '');
/**
 * A known amount can't be edited; without one the field opens for typing. CDFLAG is set in both
 * cases.
 */
const lockKnown = (fm: FormManager): void => change(fm, { [known(fm) ? 'disable' : 'enable']: [CREDIT], set: { CDFLAG: 'C' } });

export function setPaymentAmount(fm: FormManager): void | Promise<void> {
  if (!get(fm, CHOICE)) return;
  const amount = known(fm);
  change(fm, { set: { [CREDIT]: amount || '0.0' }, empty: [DEBIT], unmark: [CREDIT] });
  lockKnown(fm);
  resetRateConversion(fm);
  // Returning the promise lets callers wait for the conversion. It comes after the reset, which
  // would otherwise undo it.
  if (amount && get(fm, 'INPUT_DEBIT_ORG_ACC_NO') && get(fm, 'BENE_ACC_NO')) return rateConversion(fm, CREDIT);
}

/** The loan gets the same, whichever account pays. */
const keepAmount =
  (rule: (fm: FormManager, row: never) => Promise<void>): Rule =>
  async (fm, row) => {
    // Read before the rule runs, because the rule may change the field. With 500.00 entered,
    // 500.00 is put back and converted again for the new account; a zero amount is not converted.
    const amount = get(fm, CREDIT);
    await rule(fm, row as never);
    change(fm, { set: { [CREDIT]: amount }, unmark: [CREDIT] });
    lockKnown(fm);
    if (!isZero(amount)) await rateConversion(fm, CREDIT);
  };

const begin = (fm: FormManager): void => {
  if (isViewMode(fm)) return;
  // A kept form is left without a choice if it has none; otherwise the next instalment is
  // preselected.
  if (!get(fm, CHOICE) && !isKept(fm)) change(fm, { set: { [CHOICE]: 'DUE' } });
  lockKnown(fm);
};
const takeLoan: Rule = (fm, row) => {
  // The loan's fields must be filled first, since setPaymentAmount reads the amount from them.
  change(fm, { set: pick(row, loan), unmark: ['BENE_ACC_NO'] });
  return setPaymentAmount(fm);
};
const loanGone: Rule = (fm) => {
  change(fm, { empty: [...Object.keys(loan), DEBIT] });
  resetRateConversion(fm);
};

/** More than is left would be paid for nothing. */
const notAboveLoan: Step = (fm) => {
  // Number gives NaN for a text such as 1,200.00, and a comparison with NaN is false, so the
  // commas must go first. Then 1200 against 1000 is refused, while an equal amount or an empty
  // balance passes.
  const [amount, left] = [CREDIT, 'LOAN_OUTSTAND_AMT'].map((field) => withoutCommas(get(fm, field)));
  return left && Number(amount) > Number(left) ? refuse('ERR_ABOVE_LOAN', 'LBL_MESSAGE') : undefined;
};
/**
 * Object.assign returns the model's data; void makes the step return undefined, as notAboveLoan
 * does when it passes.
 */
const asSent: Step = (fm) => void Object.assign(fm.model.md, { AMOUNT_TYPE: 'C', INPUT_CREDIT_AMOUNT_CURR: get(fm, 'PAYMENT_CURRENCY') });

const kept = ['INPUT_PRODUCT', 'INPUT_SUB_PRODUCT', 'TXN_TYPE', 'INPUT_FUNCTION_CODE', 'PAGE_CODE_TYPE', 'PAYMENT_MODE'];
const clear: Step = (fm) => {
  change(fm, { empty: Object.keys(fm.getModelData()).filter((field) => !kept.includes(field)), reset: ['TI_DISC', 'TI_DISC_M'] });
  if (!fm.additionalConfig?.MODE) fm.additionalConfig = { ...fm.additionalConfig, MODE: 'INIT' };
  defaultPreInitConfig(fm);
  resetRateConversion(fm);
  // Has to follow the emptying above, which also removes the choice and the amount that the lock
  // depends on.
  begin(fm);
};

defineForm({
  formId,
  shown: { FORM_EXCHNG_RATE: (fm) => get(fm, DEBIT) && get(fm, 'INPUT_DEBIT_CURRENCY') !== get(fm, 'PAYMENT_CURRENCY') },
  on: join(
    merge(commonPayment(loanPayment).on, {
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: keepAmount(debitAccAfterSelect), BENE_ACC_NO: takeLoan },
      vyrclearlookup: { INPUT_DEBIT_ORG_ACC_NO: keepAmount((fm) => debitAccClearLookup(fm)), BENE_ACC_NO: loanGone },
    }),
    { vyrafterinitialized: { form: (fm) => begin(fm) }, vyrchange: { [CHOICE]: (fm) => setPaymentAmount(fm) } },
  ),
  buttons: {
    [container]: {
      SUBMIT: [required({ BENE_ACC_NO: 'ERR_NO_LOAN' }), notAboveLoan, asSent, (_fm, button) => submitPaymentFT(button)],
      CLEAR: [clear],
    },
  },
});
