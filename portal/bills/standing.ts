// Standing instructions: to look at one, give it other days, leave out one payment, or stop it.
import { binding } from '../../framework/core/binding';
import { codeParams, confirmed, refuse } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, defineButtons, defineForm, join, pick, same, type Fill, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { opened, savedTransaction } from '../shell/saved';
import { close, required } from '../shell/steps';
import { defaultActionBtnHandler } from '../../framework/forms/actions';
import { toUsersDate } from '../../framework/forms/formats';
import { calcMaturityDate, countPayments, dayOf, getNextDate, isReversed, lastDay } from '../payments/core/schedule/days';
import { missingInSchedule } from '../payments/core/schedule/rules';
import { formLabelHideDisplay } from './standing-panel';
import { amendment, cancellation, skipping } from '.';
import type { TransactionForm } from '../shell/transactions';
import type { ItemSettings } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

/** The values of an instruction that its form shows or sends, and the columns in which the list has them. */
const known: Fill = {
  ...same('SI_REF_NO', 'VYR_REFERENCE_NO', 'PAYMENT_MODE', 'PYMT_TYPE'),
  INPUT_DEBIT_ORG_ACC_NO: 'DEBIT_ACCOUNT',
  INPUT_DEBIT_CURRENCY: 'SI_CURRENCY',
  ...same('BENE_ACC_NAME', 'BENE_ACC_NO', 'BENE_BANK', 'BENE_IDN_CODE', 'INPUT_DEBIT_AMOUNT'),
  ...same('SI_FIRST_PAY_DATE', 'EXEC_FREQ', 'FREQ_UNIT', 'SI_NO_PAY', 'SI_LAST_PAY_DATE', 'SKIPPED'),
};
const isSaved = (fm: FormManager): boolean => Boolean(get(fm, 'Mode_Obj') || get(fm, 'INPUT_REFERENCE_NO'));

/** A new request begins with the values that the instruction has. */
const takeInstruction: Rule = (fm) => {
  const row = opened(fm);
  if (!isSaved(fm) && row.SI_REF_NO && !get(fm, 'INPUT_DEBIT_ORG_ACC_NO')) {
    change(fm, { set: pick(row, known) });
  }
};
const showPanel: Rule = (fm) => {
  if (get(fm, 'PAYMENT_MODE')) formLabelHideDisplay(fm, get(fm, 'PAYMENT_MODE'));
  // TI_DISC_M holds the terms for phones.
  change(fm, {
    hide: ['INPUT_AVAILABLE_BAL', 'INPUT_AVAIL_CREDIT', 'NOTES_MAND', 'CNRC_REASON', ...(binding().code === 'ext' ? ['TI_DISC_M'] : [])],
  });
  const isAsked = opened(fm).MODE === 'INIT' || get(fm, 'Mode_Obj') === 'edit';
  change(fm, { [isAsked ? 'show' : 'hide']: ['FORM_PAYMENT_FOOTER'] });
};
const asFunction = ({ codes }: TransactionForm): Rules => ({
  vyrpreinitialize: { form: (fm) => void Object.assign(fm.model.md, codeParams(codes), { PAGE_CODE_TYPE: codes.page }) },
  vyrafterinitialized: { form: [takeInstruction, showPanel] },
  vyrpostmodelload: { form: showPanel },
});
/** The bank finds the instruction by its own references. */
const submit: Step = (fm, button) =>
  defaultActionBtnHandler({ ...button, HOST_REF_NO: get(fm, 'SI_REF_NO'), VYR_REF_NO: get(fm, 'VYR_REFERENCE_NO') });

// ---- other days

const days = ['FREQ_UNIT', 'EXEC_FREQ', 'SI_NO_PAY', 'SI_LAST_PAY_DATE'];
const noEnd = { empty: ['SI_NO_PAY', 'SI_LAST_PAY_DATE'], unmark: ['SI_NO_PAY', 'SI_LAST_PAY_DATE'] };
const lastBeforeFirst: Step = (fm) => {
  if (!isReversed(fm)) return undefined;
  // The number is emptied, too: only so does typing the same one again count as a change.
  change(fm, { ...noEnd, focus: 'SI_LAST_PAY_DATE' });
  return refuse('SI_PAYMNT_ERROR_1', 'MESSAGE');
};
const counted: Rule = (fm, payments: string) => {
  change(fm, { empty: ['SI_LAST_PAY_DATE'], unmark: ['SI_LAST_PAY_DATE'] });
  if (payments && !missingInSchedule(fm)) calcMaturityDate(fm);
};
/**
 * The new last payment must be in the future. Payments count from the first one, which may be long ago: a few at shorter intervals could all be
 * over, and nothing would be paid from then on.
 */
const endsLater: Rule = (fm) => change(fm, { least: { SI_LAST_PAY_DATE: getNextDate() } });
const frequencyGiven: Step = (fm) => {
  if (get(fm, 'EXEC_FREQ') === 'Select') change(fm, { empty: ['EXEC_FREQ'] });
};

/** The window for banks that don't describe this form has the same rules. */
export const amending = {
  on: join(asFunction(amendment), {
    vyrafterinitialized: { form: endsLater },
    vyrchange: { EXEC_FREQ: { ...noEnd, set: { FREQ_UNIT: '1' } }, FREQ_UNIT: noEnd, SI_NO_PAY: counted },
    vyrafterselect: { SI_LAST_PAY_DATE: [lastBeforeFirst, countPayments] },
  }),
  clear: [
    async (fm) => ((await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE')) ? change(fm, { empty: days, unmark: days }) : false),
  ] satisfies Step[],
  submit: [
    frequencyGiven,
    required({
      EXEC_FREQ: 'EXEC_FREQ_MAND_ERROR',
      FREQ_UNIT: 'SI_FREQ_UNIT_ERROR',
      SI_NO_PAY: 'SI_NO_OF_PAY_ERROR',
      SI_LAST_PAY_DATE: 'SI_LAST_PAY_DATE_ERROR',
    }),
    lastBeforeFirst,
    submit,
  ],
};
/** The bank's form needn't say what can't be changed, nor which numbers make sense. */
const settings: Record<string, ItemSettings> = {
  ...Object.fromEntries(['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'SI_FIRST_PAY_DATE'].map((field) => [field, { mode: 'view' }])),
  FREQ_UNIT: { minValue: 1 },
  SI_NO_PAY: { minValue: 1, maxValue: 999 },
};
defineForm({
  formId: amendment.form,
  // "The end of each month" allows no intervals such as every second month.
  enabled: { FREQ_UNIT: (fm) => get(fm, 'EXEC_FREQ') !== 'E' },
  on: join(savedTransaction, amending.on, { vyrpreinitialize: { form: () => settings } }),
  buttons: { [amendment.container]: { CLEAR: amending.clear, SAVE_TXN: amending.submit } },
});

// ---- ending an instruction, or leaving out one payment

/** How many of the next payments the user can choose from. */
const mostOffered = 12;
const offerPayments: Rule = (fm) => {
  const [chosen, leftOut] = [get(fm, 'SKIP_DATE'), get(fm, 'SKIPPED').split(', ')];
  // A request that is only read shows its day, even when that has passed.
  if (isViewMode(fm)) return fillList(fm, 'SKIP_DATE', [chosen], [toUsersDate(chosen)]);
  const days = [...new Set(Array.from({ length: Number(get(fm, 'SI_NO_PAY')) || 0 }, (_, index) => lastDay(fm, index + 1) ?? ''))]
    .filter((day) => (dayOf(day) ?? 0) > new Date() && !leftOut.includes(day))
    .slice(0, mostOffered);
  fillList(fm, 'SKIP_DATE', days, toUsersDate);
};
export const ending = { on: asFunction(cancellation), submit: [submit] };
defineForm({
  formId: cancellation.form,
  on: join(savedTransaction, ending.on),
  buttons: { [cancellation.container]: { SUBMIT: ending.submit } },
});
defineForm({
  formId: skipping.form,
  on: join(savedTransaction, asFunction(skipping), {
    vyrafterinitialized: { form: offerPayments },
    vyrpostmodelload: { form: offerPayments },
  }),
  buttons: { [skipping.container]: { SUBMIT: [submit] } },
});

// ---- looking at an instruction

for (const formId of ['FORM_SI_DETAIL', 'FORM_PAY_SO']) {
  defineForm({ formId, on: { vyrafterinitialized: { form: [takeInstruction, showPanel] } } });
}
const goOn =
  (form: TransactionForm): Step =>
  async (fm, button) => {
    const row: Row = opened(fm);
    await close(fm, button);
    await openForm(form, row);
  };
defineButtons({ CNTNR_SI_DETAIL: { AMEND: [goOn(amendment)], SKIP: [goOn(skipping)], STOP: [goOn(cancellation)] } });
