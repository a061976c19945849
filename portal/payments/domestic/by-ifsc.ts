// A transfer within India. The IFSC code names the beneficiary's branch. The amount and the user decide through which system it goes.
import { isOnPhone } from '../../../framework/core/binding';
import { answers, answerTo } from '../../shell/answers';
import { ask, text, told } from '../../shell/ask';
import { numutil } from '../../../framework/core/decimal';
import { change, defineForm, join, merge, pick, take, type Fill, type Row, type Rule, type Step } from '../../shell/form';
import { isNew, opened } from '../../shell/saved';
import { drop, required, send } from '../../shell/steps';
import { otherAccount } from '../core/checks';
import { showCutOff } from '../core/amounts/currency';
import { AMOUNTS, get, isZero, withoutCommas } from '../../shell/fields';
import { asSchedule } from '../core/schedule/rules';
import { toOthers } from '../core/to-others';
import { withinIndia } from '../forms';
import { noRate } from '../core/amounts/rate';
import type { FormManager } from '../../../framework/forms/manager';

/** From this amount on, payments in rupees can go through RTGS. */
const leastForRtgs = '200000';

export async function chkPaymentType(fm: FormManager): Promise<void> {
  const take = (type: string) => change(fm, { set: { SEL_PAYMENT_TYPE: type, PAYMENT_TYPE: type } });
  if (!(numutil.compare2Num(withoutCommas(get(fm, 'INPUT_CREDIT_AMOUNT')), leastForRtgs) >= 0)) return take('NEFT');
  const message = 'Transaction Amount is >= 2,00,000.00 - This Payment can be routed through RTGS';
  await told({ dialogType: 'ERROR', title: text('Information'), message: text(message) });
  take('RTGS');
}

const { codes, container, form: formId } = withinIndia;
/** All these systems only take rupees, so neither the form nor a payee's row need name a currency. */
const rupees = (): string => 'INR';
const inRupees = (fm: FormManager): void =>
  get(fm, 'INPUT_CREDIT_AMOUNT_CURR') ? undefined : change(fm, { choose: { PAYMENT_CURRENCY: rupees() } });
const ofPayee: Fill = {
  IFSC_CODE_REG: 'IFSC_CODE',
  BENE_ACC_TYPE_DESC: 'BENE_ACC_TYPE',
  BENE_CURRENCY: rupees,
  INPUT_CREDIT_AMOUNT_CURR: rupees,
  PAYMENT_CURRENCY: rupees,
};
const pattern = toOthers({
  form: withinIndia,
  asks: { SEL_PAYMENT_TYPE: 'NEFT' },
  off: 'N',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: ['ADHOC', 'REGIS'],
  bank: { kind: 'IFSC', code: 'IFSC_CODE', fields: ['IFSC_CODE', 'BENE_BANK_NAME', 'BRANCH_NAME', 'CITY_NAME'] },
  fill: {
    ...ofPayee,
    BENE_BRANCH: 'INPUT_BENE_BRANCH',
    BENE_BRANCH_CITY: 'INPUT_BENE_BANK_CITY',
    Address1: 'ADD_LINE1',
    Address2: 'ADD_LINE2',
    Address3: 'ADD_LINE3',
    taxId: 'TAX_ID',
    faxNo: 'FX_NO',
    phoneNo: 'PNE_NO',
    emailId: 'MAIL_ADD',
    BENE_COUNTRY: 'COUNTRY_CODE',
    BENE_ALIAS_NAME: 'ALIAS_NAME',
  },
});

function begin(fm: FormManager): void {
  const { md } = fm.model;
  if (isNew(fm)) md.SEL_PAYMENT_TYPE ||= 'NEFT';
  md.CDFLAG ||= 'D';
  md.INPUT_DEBIT_COUNTRY_COD ||= opened(fm).COD_COUNTRY;
}
/** A payment from the form for several payments has its system under another name. */
const takeSystem: Rule = (fm, reply?: Row) => {
  const { SEL_PAYMENT_TYPE, PAYMENT_TYPE } = reply?.DETAIL ?? fm.model.md;
  return SEL_PAYMENT_TYPE || !PAYMENT_TYPE ? undefined : change(fm, { set: { SEL_PAYMENT_TYPE: PAYMENT_TYPE } });
};
const isInstant = (fm: FormManager): boolean => get(fm, 'SEL_PAYMENT_TYPE') === 'IMPS';
const cutOff = showCutOff(codes);

/** Instant payments have no cut-off time, and need no purpose. */
const typeChosen: Rule = (fm, type: string) => {
  const unknown = ['CUT_OFF_TIME', 'PAYMENT_PURPOSE_CODE', ...(isOnPhone() ? ['CUT_OFF_STAT_AUTH'] : [])];
  // PAYMENT_TYPE follows the choice: it may still name the system that the amount alone would take.
  change(fm, {
    set: { payDetails2: type, SEL_PAYMENT_TYPE_M: type, ...(type && { PAYMENT_TYPE: type }) },
    [type === 'IMPS' ? 'hide' : 'show']: unknown,
  });
};

/** Chooses the system by the amount, unless the user has chosen an instant payment. */
const systemFor: Rule = async (fm) => {
  await answers(fm);
  if (!isInstant(fm) && !isZero(get(fm, 'INPUT_CREDIT_AMOUNT'))) await chkPaymentType(fm);
};

/** Finds a registered beneficiary by the account's number alone. */
const findByAccount: Rule = async (fm, account: string) => {
  if (!account) return;
  const found = await answerTo(fm, ['BENE_ACCOUNT_NUMBER'], () => ask<Row>(codes, 'GET_BENE_DETAILS', { BENE_ACCOUNT_NUMBER: account }));
  if (!found) return;
  noRate(fm);
  const fields: Fill = {
    ...ofPayee,
    BENE_ACC_NAME: 'ACCO_NAME',
    BENE_BANK: 'BANK_NAME',
    // The list of beneficiaries has other names for these two.
    BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
    BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
    BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  };
  take(fm, 'BENE_ACC_NO', { BENE_ACC_NO: account, ...pick(found, fields) });
};

/** The bank can't read empty amounts: they are sent as zero. */
const noEmptyAmounts: Step = (fm) =>
  change(fm, { set: Object.fromEntries(AMOUNTS.filter((field) => !get(fm, field)).map((field) => [field, '0.00'])) });

defineForm({
  ...pattern,
  formId,
  on: join(pattern.on, {
    vyrpreinitialize: { form: begin },
    vyrpostmodelload: { form: [takeSystem, inRupees] },
    vyrafterselect: { INPUT_VALUE_DATE: cutOff, BENE_ACC_NO: cutOff },
    vyrclearlookup: { BENE_ACC_NO: inRupees },
    vyrchange: {
      payee_type: inRupees,
      PAYMENT_CURRENCY: cutOff,
      SEL_PAYMENT_TYPE: typeChosen,
      INPUT_DEBIT_AMOUNT: systemFor,
      BENE_ACCOUNT_NUMBER: findByAccount,
    },
  }),
  buttons: merge(pattern.buttons, {
    [container]: {
      CLEAR: [...pattern.buttons[container].CLEAR, inRupees],
      SAVE_AS_DRAFT: [
        drop('INPUT_AVAILABLE_BAL', 'INPUT_AVAL_CREDIT'),
        noEmptyAmounts,
        asSchedule,
        required({ INPUT_DEBIT_ORG_ACC_NO: 'ERR_INPUT_DEBIT_ORG_ACC_NO' }),
        otherAccount,
        send,
      ],
    },
  }),
});
