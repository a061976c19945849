// The older, shorter form for a transfer to another customer of this bank. It has a request of its own for converting amounts.
import { answerTo } from '../../shell/answers';
import { codeParams, postServlet, text } from '../../shell/ask';
import { usualEntry } from '../../shell/bars';
import { AMOUNTS, firstOf, get, isOn } from '../../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Patch, type Rule } from '../../shell/form';
import { firstValues } from '../../shell/saved';
import { send } from '../../shell/steps';
import { showDialog } from '../core/checks';
import { ACCOUNT, accountWithLimits } from '../core/account';
import { amountsAboveZero, otherAccount } from '../core/checks';
import { getDailyPaymentsLimits, withinDayLimit } from '../core/amounts/limits';
import { schedule, scheduleRules, SI_FIELDS } from '../core/schedule/rules';
import { openDays } from '../core/schedule/value-date';
import { amountChosen, onlyChosenAmount, typedSide, type Amount } from '../core/amounts/two-amounts';
import { inBank } from '../forms';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const { codes } = inBank;
const [DEBIT, CREDIT] = AMOUNTS;

/**
 * The currency of the payee's row fills both BENE_CURRENCY and INPUT_CREDIT_AMOUNT_CURR. The
 * second is what the request for converting amounts reads, so a payee has to be chosen before an
 * amount can be converted.
 */
const payee: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_COUNTRY: 'INPUT_BENE_COUNTRY',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
};

/** Amounts that were typed for other accounts don't count for these. */
const amountsGone: Patch = { empty: [...AMOUNTS, 'payAmt'] };
/**
 * The old amounts are emptied before the debit side is chosen, so the user starts again with a
 * debit amount.
 */
const accountChosen: Rule = [
  amountsGone,
  { set: { CHARGES_TO: 'Daily', PAYMENT_TYPE: 'EOS' } },
  amountChosen(DEBIT),
  async (fm) => {
    // This is awaited because the text below is built from the limit fields. A used limit of 500
    // and an available one of 2000 give "500 / 2000"; if one of them is empty, the other stands
    // alone without the slash.
    await getDailyPaymentsLimits(fm);
    change(fm, {
      set: { DLY_PYMNT_LT: [get(fm, 'USED_PAY_LIMIT'), firstOf(fm, 'AVAIL_PAY_LIMIT', 'DAILY_PAYMNT_LIMIT')].filter(Boolean).join(' / ') },
    });
  },
];

const NEEDS_ACCOUNTS = 'Please select one of Debit and Beneficiary Account number should be displayed';
/** The bank works out the other amount. Without its answer that stays empty, and the form can't be sent. */
const typed =
  (field: Amount, other: Amount): Rule =>
  async (fm, amount: string) => {
    // The other amount goes first, so no result for an earlier amount stays while the bank is
    // asked. payAmt holds the credit amount: it is known at once if that was typed, and otherwise
    // waits for the reply.
    change(fm, { empty: [other], set: { payAmt: field === CREDIT ? amount : '' } });
    if (!amount) return;
    // Both accounts are needed because the request names the debit account and the currencies of
    // both sides. Without them the amount just typed is emptied too.
    if (!get(fm, 'INPUT_DEBIT_ORG_ACC_NO') || !get(fm, 'BENE_ACC_NO')) {
      change(fm, amountsGone);
      return showDialog(text(NEEDS_ACCOUNTS));
    }
    // The currency of the typed side comes first. When the credit amount is typed, debitCurrency
    // in the request therefore carries the credit currency, and debitorcredit tells the two cases
    // apart.
    const [own, wanted] =
      field === DEBIT ? ['INPUT_DEBIT_AMOUNT_CURR', 'INPUT_CREDIT_AMOUNT_CURR'] : ['INPUT_CREDIT_AMOUNT_CURR', 'INPUT_DEBIT_AMOUNT_CURR'];
    // As a function, this reads the form's values afresh at each call.
    const asked = () => ({
      accNo: get(fm, 'INPUT_DEBIT_ORG_ACC_NO'),
      action: 'GETRATE',
      amount: get(fm, field),
      cmp: field,
      debitCurrency: get(fm, own),
      debitorcredit: field === DEBIT ? 'DEBIT' : 'CREDIT',
      pymntCurrency: get(fm, wanted),
    });
    const reply = await answerTo(fm, asked, () => postServlet<{ PAYMENT_AMOUNT: string }>('RateServlet', asked()));
    if (!reply) return;
    const { PAYMENT_AMOUNT = '' } = reply;
    // If 100 is typed as debit and the reply is 85, both the credit amount and payAmt become 85.
    // If 85 is typed as credit, payAmt has it already and the reply only fills the debit amount.
    change(fm, { set: { [other]: PAYMENT_AMOUNT, ...(field === DEBIT && { payAmt: PAYMENT_AMOUNT }) } });
  };
/**
 * Reacts only to the radio's own value. The amounts are emptied before the side is switched, so
 * none is left from the side chosen before.
 */
const side =
  (field: Amount, value: string): Rule =>
  (fm: FormManager, chosen: string) =>
    chosen === value ? [amountsGone, amountChosen(field)].forEach((patch) => change(fm, patch)) : undefined;

const isRepeated = (fm: FormManager): boolean => isOn(fm, 'SI_OPTION');
/**
 * The value of off has to agree with the default that SI_OPTION gets before the form is
 * initialized.
 */
const repetition = scheduleRules({ off: 'No', limitBox: 'DLY_PYMNT_LT' });

const [formId, container] = ['FORM_PAYMNT_CRIBT', 'CONTAINER_PAYMNT_CRIBT'];
/**
 * The same steps go to usualEntry and to the form's buttons, so a change here reaches both.
 * Sending comes last, after the checks of accounts and amounts.
 */
const steps = { SUBMIT: [schedule, otherAccount, amountsAboveZero, send] };
usualEntry({ form: formId, container, codes }, steps);
defineForm({
  formId,
  shown: whileSo(isRepeated, ...SI_FIELDS),
  enabled: { ...repetition.enabled, ...onlyChosenAmount },
  on: join(
    firstValues(codes),
    typedSide,
    openDays,
    withinDayLimit,
    repetition.on,
    lookup(ACCOUNT, { params: () => ({ ...codeParams(codes), BALANCE_REQUIRED: true }), fill: accountWithLimits }),
    lookup('BENE_ACC_NO', { params: () => codeParams(codes), fill: payee }),
    {
      vyrpreinitialize: {
        // A choice that is already there is kept; only an empty SI_OPTION becomes No.
        form: (fm) => void Object.assign(fm.model.md, { PAYMENT_MODE: codes.subProduct, SI_OPTION: get(fm, 'SI_OPTION') || 'No' }),
      },
      vyrpostmodelload: { form: repetition.show },
      vyrafterinitialized: { form: repetition.show },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: accountChosen, BENE_ACC_NO: amountsGone },
      vyrclearlookup: { INPUT_DEBIT_ORG_ACC_NO: amountsGone, BENE_ACC_NO: amountsGone },
      vyrchange: {
        [DEBIT]: typed(DEBIT, CREDIT),
        [CREDIT]: typed(CREDIT, DEBIT),
        DEB_AMT_RADIO: side(DEBIT, 'DEBAMT'),
        PYMNT_AMT_RADIO: side(CREDIT, 'PYTAMT'),
        // SI repeats the choice as Yes or No, so it has to be written whenever SI_OPTION changes.
        SI_OPTION: (fm) => change(fm, { set: { SI: isRepeated(fm) ? 'Yes' : 'No' } }),
      },
    },
  ),
  buttons: { [container]: steps },
});
