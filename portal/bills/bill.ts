// Pays a bill to a registered biller or to one that is typed in, from an account or a card.
import { answerTo } from '../shell/answers';
import { text } from '../shell/ask';
import { firstOf, get, isOn, isViewMode, isZero } from '../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Row, type Rule, type Step } from '../shell/form';
import { ownedBy } from '../shell/owned';
import { listedNow } from '../shell/renewed';
import { isKept, opened } from '../shell/saved';
import { aboveZero, required } from '../shell/steps';
import { fromCard, ofCard } from '../cards/row';
import { getBillerDtls } from './billers';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { todaysFields } from '../payments/core/amounts/limits';
import { noRate, RateConversion } from '../payments/core/amounts/rate';
import { clearPayment } from '../payments/core/schedule/rules';
import { dates, transfer } from '../payments/core/transfer';
import { amountChosen, amountTyped } from '../payments/core/amounts/two-amounts';
import {
  aliasToBillerMap,
  askForDetails,
  billerAfterSelect,
  billerAliasNameCheck,
  checkJompayBillerName,
  checkJompayRef,
  clearDynamicFields,
  getBillDtls,
  NETWORK,
  numbered,
  offerChosen,
  offerServices,
  setDynamicFldValues,
} from './billers';
import { outOfRange } from './limits';
import { hasEarlierBill } from './payer';
import { billPayment } from '.';
import './print';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const { container, form: formId } = billPayment;
const ACCOUNT = 'INPUT_DEBIT_ORG_ACC_NO';
const isTyped = (fm: FormManager): boolean => get(fm, 'BILLER_CHOICE') === 'ADHOC';
const isCard = (fm: FormManager): boolean => get(fm, 'BILLPAY_MODE') === 'BILLPAY_CARD';
const hasPayer = (fm: FormManager): string => firstOf(fm, ACCOUNT, 'CARD_NO_MASK');
const isPresented = (fm: FormManager): boolean => get(fm, 'BILL_AVAILABLE') === 'Y';
const isCategory =
  (field: string, category: string) =>
  (fm: FormManager): boolean =>
    get(fm, field) === category;

const typedBiller = [
  'BILLER_COUNTRY',
  'BILLPAY_TYPE',
  'JOMPAY_BILLER_CODE',
  'JOMPAY_REF1',
  'JOMPAY_REF2',
  'JOMPAY_BILLER_NAME',
  'BILLER_NAME',
  'BILLER_TYPE',
  'BILLER_CODE',
  ...numbered('DATA_FLD'),
  'BILLER_ALIAS',
];
const registeredBiller = [
  ...new Set([...Object.keys(aliasToBillerMap(NETWORK)), ...Object.keys(aliasToBillerMap('')), ...numbered('UPV_DATA_FLD')]),
];

/** All values that come from a biller's row, by how their names begin: the row goes into the payment whole, and each kind of biller has others. */
const ofBiller =
  /^(BILL(?!ER_CHOICE$|PAY_MODE$)|CONSUMER_|JOMPAY_|JPV_|UPV_|PAYEE_|PROVIDER_|SERVICE_|UTIL|DATA_FLD|PARTIAL_PAY|(MIN|MAX)_AMOUNT$|MULTIPLE_OF$|ONLINE_FLAG$)/;
/** Empties the values and hides the questions of the biller before: none of them may go out with the next payment. */
function forgetBiller(fm: FormManager): void {
  change(fm, {
    empty: ['BILLER_ALIAS_NM', ...ownedBy(fm, 'BILLER_ALIAS_NM'), 'INPUT_CREDIT_CCY', 'INPUT_CREDIT_AMOUNT', 'INPUT_DEBIT_AMOUNT'],
    unmark: [...registeredBiller, ...typedBiller, 'INPUT_CREDIT_AMOUNT'],
    hide: [...numbered('BILL_PRESENT_FIELD'), ...numbered('UPV_DATA_FLD'), ...numbered('DATA_FLD')],
  });
  noRate(fm);
}

const convertAgain = (fm: FormManager) => (get(fm, 'INPUT_CREDIT_AMOUNT') ? RateConversion(fm, 'INPUT_CREDIT_AMOUNT') : undefined);

/** A bill is paid in full, unless the biller accepts a part and the user chooses that. */
const partChosen: Rule = (fm, choice = '') => {
  const isPart = /^y(es)?$/i.test(choice);
  if (!isPart && !/^no?$/i.test(choice)) return;
  change(fm, {
    set: { INPUT_CREDIT_AMOUNT: get(fm, isPart ? 'BILL_MIN_AMOUNT' : 'BILL_AMOUNT'), PARTIAL_PAYMENT_FLAG: isPart ? 'Y' : 'N' },
    unmark: ['INPUT_CREDIT_AMOUNT'],
  });
  return RateConversion(fm, 'INPUT_CREDIT_AMOUNT');
};

/**
 * Called when the bank has said whether there is a bill. If there is, it is paid in full. But an amount that was `typed` before is taken as a part
 * of the bill, where the biller accepts that.
 */
function billKnown(fm: FormManager, typed = ''): void {
  change(fm, { empty: ['PARTIAL_PAYMENT', 'PARTIAL_PAYMENT_FLAG'] });
  if (!isPresented(fm)) return;
  if (isZero(typed) || !isOn(fm, 'PARTIAL_PAY_OPTION')) return change(fm, { choose: { PARTIAL_PAYMENT: 'N' } });
  change(fm, { set: { PARTIAL_PAYMENT: 'Y', PARTIAL_PAYMENT_FLAG: 'Y' } });
  fm.handlerEvent('vyrchange', 'INPUT_CREDIT_AMOUNT', typed);
}
function take(fm: FormManager, biller: Row, source: 'BILLER_ALIAS_NM' | 'QUICKPAY'): void {
  forgetBiller(fm);
  billerAfterSelect(fm, biller, source);
  billKnown(fm);
}
/** Removes a bill, with its amount, that was another customer's. */
function forgetBill(fm: FormManager): void {
  if (!isPresented(fm)) return;
  change(fm, { empty: ['BILL_AVAILABLE', 'INPUT_CREDIT_AMOUNT', 'INPUT_DEBIT_AMOUNT'] });
  noRate(fm);
}
async function askForBill(fm: FormManager): Promise<void> {
  forgetBill(fm);
  if (!(await getBillDtls(fm))) return;
  billKnown(fm, get(fm, 'INPUT_CREDIT_AMOUNT'));
  // Only the bank's answer has the biller's currency. An amount may have been typed before.
  if (!isPresented(fm)) await convertAgain(fm);
}

/** Asks the member of the network about its customer: whether it knows them, and what they owe. */
async function askMember(fm: FormManager): Promise<void> {
  forgetBill(fm);
  await checkJompayRef(fm, get(fm, 'JOMPAY_REF1'), 'JOMPAY_REF1');
  return askForBill(fm);
}

/** Writes the answer beside its question, where the summary and the bank look for it. */
const answered =
  (position: number): Rule =>
  (fm, answer = '') =>
    change(fm, { set: { [`DATA_FLD_VALUE${position}`]: answer } });

function withinBill(fm: FormManager, amount = ''): false | void {
  const wrong = isPresented(fm) && amount && outOfRange(amount, get(fm, 'BILL_MIN_AMOUNT'), get(fm, 'BILL_AMOUNT'));
  if (!wrong) return;
  change(fm, { mark: { INPUT_CREDIT_AMOUNT: text(wrong === 'LESS' ? 'ERR_PAY_MIN_AMT' : 'ERR_PAY_MAX_AMT') } });
  return false;
}

const cardFill: Fill = {
  CARD_NO_MASK: ofCard('CARDACCTNO'),
  ...fromCard('CARD_HOLDER_NAME', 'AVL_CREDIT_LMT'),
  INPUT_DEBIT_CURRENCY: ofCard('CURRENCY'),
  INPUT_DEBIT_CCY: ofCard('CURRENCY'),
};
/** The user pays with a card in place of an account, or the other way round. The bill stays as it is. */
const payerChosen: Rule = (fm, mode: string) =>
  change(fm, { reset: mode === 'BILLPAY_ACC' ? Object.keys(cardFill) : [ACCOUNT, ...ownedBy(fm, ACCOUNT)], hide: todaysFields });

/** Shows the biller's questions and information under its own labels, also where the payment is only read. */
function showFacts(fm: FormManager): void {
  const data = fm.getModelData();
  if (data.BILL_PAY_CATEGORY) setDynamicFldValues(fm, { ...data, BILLER_DTLS_TYPE: isTyped(fm) ? 'ADHOC' : '' });
}

/** For a payment that has its values already: it was sent before, or comes back from its summary. */
const stored = (fm: FormManager): void | Promise<void> => {
  showFacts(fm);
  return isTyped(fm) && !isKept(fm) && get(fm, 'BILLPAY_TYPE') === 'BILLPAY' ? offerChosen(fm) : undefined;
};

/** A payment that is made from an earlier one is for the biller's next bill. An amount that was no bill's stays. */
async function nextBill(fm: FormManager): Promise<void> {
  if (isTyped(fm)) {
    await stored(fm);
    return askForBill(fm);
  }
  const [alias, amount] = [get(fm, 'BILLER_ALIAS_NM'), isPresented(fm) ? '' : get(fm, 'INPUT_CREDIT_AMOUNT')];
  const rows = await answerTo(fm, ['BILLER_ALIAS_NM'], () => listedNow(fm, 'BILLER_ALIAS_NM'));
  const biller = rows?.find(({ UTILITY_NICK_NAME }) => UTILITY_NICK_NAME === alias);
  if (!rows) return;
  if (!biller) return forgetBiller(fm);
  take(fm, biller, 'BILLER_ALIAS_NM');
  if (isPresented(fm)) return;
  change(fm, { set: { INPUT_CREDIT_AMOUNT: amount } });
  await convertAgain(fm);
}

/** The biller's amount is fixed, whatever the account's currency: what leaves the account follows from it. */
const billFixed = amountChosen('INPUT_CREDIT_AMOUNT').set;

const begin: Rule = (fm) => {
  const { WGT_REC } = opened(fm);
  change(fm, { hide: ['PYMNT_AMT_RADIO', 'DEB_AMT_RADIO'] });
  if (isViewMode(fm) || get(fm, 'Mode_Obj') || isKept(fm)) return stored(fm);
  change(fm, {
    set: {
      ...billFixed,
      BILLER_CHOICE: get(fm, 'BILLER_CHOICE') || 'REGIS',
      BILLPAY_MODE: get(fm, 'BILLPAY_MODE') || 'BILLPAY_ACC',
      ADD_TO_REG_FLAG: get(fm, 'ADD_TO_REG_FLAG') || 'N',
    },
  });
  if (hasEarlierBill(fm)) return nextBill(fm);
  if (!WGT_REC || get(fm, 'BILLER_ALIAS_NM')) return;
  take(fm, WGT_REC, 'QUICKPAY');
};

/** The biller of a template can't be changed. */
const keepBiller: Rule = (fm) =>
  ['EDIT_TEMP', 'TEMPLATE_EDIT'].includes(opened(fm).MODE)
    ? change(fm, { disable: ['BILLER_CHOICE', 'BILLER_ALIAS_NM', ...registeredBiller, ...typedBiller] })
    : undefined;

const payerGiven: Step = (fm, button) =>
  required(isCard(fm) ? { CARD_NO_MASK: 'COVERED_CARD_ACC_ERROR' } : { INPUT_DEBIT_ORG_ACC_NO: 'DEBIT_ACC_ERROR' })(fm, button);

const shared = transfer({ form: billPayment, off: 'N', currency: 'INPUT_CREDIT_CCY', limitBox: 'FORM_LIMIT_CUTOFF', references: {} });
defineForm({
  formId,
  masked: ['CARD_NO_MASK'],
  carried: ['ADD_TO_REG_FLAG'],
  sent: { ...shared.sent, CARD_NO_MASK: (card: string) => String(card ?? '').split('-')[0] },
  enabled: {
    ...shared.enabled,
    ...whileSo(hasPayer, ...dates),
    // The amount is typed if there is no bill, or if only a part of it is paid.
    INPUT_CREDIT_AMOUNT: (fm) => !isPresented(fm) || isOn(fm, 'PARTIAL_PAYMENT'),
    INPUT_DEBIT_AMOUNT: () => false,
  },
  shown: {
    ...shared.shown,
    FORM_BILLER_REG: (fm) => !isTyped(fm),
    FORM_BILLER_ADHOC: isTyped,
    ADD_TO_REG_COMP: isTyped,
    FORM_BILLER_ADD_TO_REG: (fm) => isTyped(fm) && isOn(fm, 'ADD_TO_REG_FLAG'),
    FORM_BILLER_JOMPAY: (fm) => !isTyped(fm) && isCategory('BILL_PAY_CATEGORY', NETWORK)(fm),
    JOMPAY_LOGO: isCategory('BILL_PAY_CATEGORY', NETWORK),
    FORM_BILLER_UTIL: (fm) => !isTyped(fm) && isCategory('BILL_PAY_CATEGORY', 'BILLPAY')(fm),
    FORM_BILLADHOC_JOMPAY: isCategory('BILLPAY_TYPE', NETWORK),
    FORM_BILLADHOC_UTIL: isCategory('BILLPAY_TYPE', 'BILLPAY'),
    FORM_BILL: isPresented,
    PARTIAL_PAYMENT: (fm) => isPresented(fm) && isOn(fm, 'PARTIAL_PAY_OPTION') && !isViewMode(fm),
    FORM_EXCHNG_RATE: leavesConverted('INPUT_CREDIT_CCY'),
    FORM_DEBIT_INFO: (fm) => !isCard(fm),
    FORM_CARD_INFO: isCard,
  },
  on: join(shared.on, lookup('CARD_NO_MASK', { fill: cardFill }), {
    fills: { BILLER_ALIAS_NM: ofBiller },
    vyrafterinitialized: { form: [begin, keepBiller] },
    // Another account converts the amount again, which removes the mark of a wrong one.
    vyrprevalidate: { form: (fm) => withinBill(fm, get(fm, 'INPUT_CREDIT_AMOUNT')) },
    vyrpostmodelload: { form: (fm) => (get(fm, 'Mode_Obj') ? stored(fm) : showFacts(fm)) },
    vyrafterselect: { BILLER_ALIAS_NM: (fm, row) => take(fm, row, 'BILLER_ALIAS_NM'), CARD_NO_MASK: convertAgain },
    vyrclearlookup: { BILLER_ALIAS_NM: (fm) => forgetBiller(fm) },
    vyrchange: {
      BILLER_CHOICE: (fm) => {
        forgetBiller(fm);
        change(fm, { set: { ADD_TO_REG_FLAG: 'N' } });
      },
      BILLPAY_MODE: payerChosen,
      INPUT_CREDIT_AMOUNT: [withinBill, amountTyped('INPUT_CREDIT_AMOUNT')],
      PARTIAL_PAYMENT: partChosen,
      BILLER_COUNTRY: (fm) => clearDynamicFields(fm, 'BILLER_COUNTRY'),
      BILLPAY_TYPE: (fm, category) => {
        clearDynamicFields(fm, 'BILLPAY_TYPE');
        change(fm, { set: { BILL_PAY_CATEGORY: category } });
        return category === 'BILLPAY' ? getBillerDtls(fm) : undefined;
      },
      BILLER_NAME: (fm, name) => {
        clearDynamicFields(fm, 'BILLER_NAME');
        return name ? offerServices(fm, name) : undefined;
      },
      BILLER_TYPE: [(fm) => clearDynamicFields(fm, 'BILLER_TYPE'), (fm, type) => askForDetails(fm, type)],
      ...Object.fromEntries(numbered('DATA_FLD').map((field, index) => [field, [answered(index + 1), ...(index ? [] : [askForBill])]])),
      JOMPAY_BILLER_CODE: [checkJompayBillerName, (fm) => (get(fm, 'JOMPAY_REF1') ? askMember(fm) : undefined)],
      JOMPAY_REF1: askMember,
      BILLER_ALIAS: (fm, alias) => billerAliasNameCheck(fm, alias, 'BILLER_ALIAS'),
    },
  }),
  buttons: {
    [container]: {
      SUBMIT: [payerGiven, aboveZero({ INPUT_CREDIT_AMOUNT: 'ERR_INVAL_CRDT_AMT' }), ...shared.buttons[container].SUBMIT],
      CLEAR: [
        clearPayment({ set: { BILLER_CHOICE: 'REGIS', BILLPAY_MODE: 'BILLPAY_ACC', ADD_TO_REG_FLAG: 'N', ...billFixed, SI_OPTION: 'N' } }),
      ],
    },
  },
});
