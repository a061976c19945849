// Changes to an existing deposit: other instructions for its end, taking money out, or adding some.
import { TRB } from '../../framework/core/bundles';
import { chosenAccount } from '../shell/account';
import { ask, confirmed } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, join, type Row, type Rules, type Sent, type Step } from '../shell/form';
import { aboveZero, close } from '../shell/steps';
import { hidden, inCurrency, listed } from '../shell/items';
import { defineWindow } from '../shell/window';
import { withinDeposit } from './amount';
import { arrivingSent, convert, convertOut, RATE_TEXT } from './conversion';
import { SETTLED_IN, settledIn, settlementAccounts, willBeConverted } from './settlement';
import { beginning, codesOf, say, submit, toolsOf, warnedAnew, type DepositWindow } from './windows';
import { depositCodes } from '.';
import { ifGiven, whileSo } from '../shell/shown';
import type { Codes } from '../shell/ask';
import type { ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

const AMOUNT = 'INPUT_DEBIT_AMOUNT';

/** A field for one of the company's accounts, which is found by number or name. */
export const account = (itemId: string, codes: Codes): ItemMetadata => listed(itemId, 'WGT_DEPOSIT_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes);
/** Only accounts that the bank takes for this deposit. */
export const lookupParams =
  (window: DepositWindow) =>
  (fm: FormManager): Row => {
    // Worked out when the list is asked for, not when the window is defined, because the codes
    // depend on the open form.
    const codes = codesOf(fm, window);
    // Most of these values come from the hidden fields in "facts", so a field removed there would
    // go out blank here.
    return {
      INPUT_SUB_PRODUCT: codes.subProduct,
      INPUT_FUNCTION_CODE: codes.function,
      OD_ACC_CCY: get(fm, 'CCY_CODE'),
      HOST_SUB_PROD_CODE: get(fm, 'BOOK_PRD_CD'),
      OD_ACC_PU: get(fm, 'PU_CODE'),
      LE_CODE: get(fm, 'LE_CODE'),
    };
  };

/** Asks before the window closes and the values are lost. */
export const leave: Step[] = [() => confirmed('LBL_CONFIRMATION_MSG', 'LBL_CONFIRMATION', TRB.INVST), close];

/** The buttons for a new order and for a rejected one. */
export const sending = (...steps: Step[]) => ({ SUBMIT: steps, UPDATE: steps });

/**
 * What one window adds to its codes and request. The loop at the end takes these parts out and
 * hands the rest on to "beginning" and "submit".
 */
interface Change extends DepositWindow {
  title: string;
  button?: string;
  help?: string;
  /**
   * A function, because the account fields need the window's codes. The loop calls it once for
   * each window.
   */
  items(codes: Codes): ItemMetadata[];
  /**
   * Joined after the common rules, so these run on a form that those have already dealt with.
   */
  on: Rules;
  /**
   * Checks that stand before the sending on the SUBMIT and UPDATE buttons. An empty list sends
   * without any of its own.
   */
  steps: Step[];
  sent?: Sent;
}

/**
 * The head of every window. The hidden fields carry values that the rules and requests read, such
 * as CCY_CODE for the amounts and DEPOSIT_TYPE for what is shown.
 */
const facts: ItemMetadata[] = [
  { itemId: 'DEPOSIT_NAME', itemType: 'STATIC_TEXTAREA' },
  { itemId: 'BOOKING_REFERENCE_NO', itemType: 'STATIC_TEXTAREA' },
  { itemId: 'PRINCIPAL_AMOUNT', itemType: 'STATIC_AMOUNT', ...inCurrency('CCY_CODE') },
  { itemId: 'RATE', itemType: 'STATIC_TEXTAREA' },
  ...hidden('CCY_CODE', 'DEPOSIT_TYPE', 'BOOK_PRD_CD', 'PU_CODE', 'LE_CODE', 'INPUT_TXN_STATUS', 'WARN_PASS', 'INPUT_DEBIT_CURRENCY'),
];

/**
 * With a principal of 5,000, an amount of 6,000 is marked and 5,000 passes, so the whole deposit
 * can be taken out. Zero and negative amounts are marked too, and without a principal there is no
 * upper limit. It runs on each typed amount and again on sending. Only the second run marks a
 * blank amount, because the change rule skips it.
 */
const within = withinDeposit(AMOUNT, (fm) => get(fm, 'PRINCIPAL_AMOUNT'));
/** Taking out money: it goes to one account, maybe in another currency. Where the interest goes doesn't change. */
const takesOut = (window: DepositWindow, day: string): Pick<Change, 'items' | 'on' | 'steps' | 'sent'> => ({
  items: (codes) => [
    { itemId: day, itemType: 'STATIC_DATE' },
    { itemId: AMOUNT, itemType: 'AMOUNT', requiredInd: 'Y', ...inCurrency('CCY_CODE') },
    account('PPL_ACC_NUM', codes),
    { itemId: RATE_TEXT, itemType: 'STATIC_TEXTAREA' },
  ],
  on: join(settlementAccounts(lookupParams(window)), settledIn, {
    vyrafterinitialized: { form: [(fm) => change(fm, { set: { INPUT_DEBIT_CURRENCY: get(fm, 'CCY_CODE') } }), convertOut] },
    vyrafterselect: { PPL_ACC_NUM: convertOut },
    vyrclearlookup: { PPL_ACC_NUM: convertOut },
    vyrchange: { [AMOUNT]: [(fm, amount) => void (amount && within(fm, {} as never)), convertOut] },
  }),
  steps: [within],
  sent: arrivingSent,
});

const noticesOf = async (fm: FormManager): Promise<Row> => {
  // "call" is declared further down. That works because this runs only when a window is open,
  // after all constants are set.
  const asked = { REQUEST_TYPE: call.request, BOOKING_REFERENCE_NO: get(fm, 'BOOKING_REFERENCE_NO') };
  // Without an answer, because the deposit has ended, just the number of days shows.
  const reply = await ask<Row>(depositCodes(call.code), 'INIT_ACTION', asked).catch((): Row => ({}));
  // A reply without details gives an empty row, which leads to no list at all in offerNotice.
  return reply.INVST_DETAILS ?? {};
};
export const PAID_OUT = 'SET_AS_INST';
/** What the bank calls it when a deposit can't be renewed. */
export const NEVER = 'N';
/** Offers what can be done with a deposit at its end. For after the rules that fill the form. */
export function offerRenewals(fm: FormManager): void {
  const keys = [PAID_OUT, 'RENEW_PRINC_ONLY', 'RENEW_ALL'];
  // The keys are the values that are sent, and "say" gives each of them its text.
  fillList(fm, 'AUTO_RENEW', keys, say);
  // NEVER isn't among the offered keys, so the field would have a value without an entry. Paying
  // out is the choice that doesn't renew.
  if (get(fm, 'AUTO_RENEW') === NEVER) change(fm, { set: { AUTO_RENEW: PAID_OUT } });
}
/** Offers the periods of notice that the bank has for this deposit. */
const offerNotice = async (fm: FormManager): Promise<void> => {
  // An order that is only read doesn't have the list.
  const isRead = isViewMode(fm) && get(fm, 'CALLNOTICE_PERIOD');
  // While an order is entered, the lists are among the form's own data. One that is only read asks
  // the bank, but only if it has a period. That also keeps the windows without a notice period
  // from asking.
  const lists = isRead ? await noticesOf(fm) : fm.getModelData();
  const { NOTICEPEROIDKEYLIST: keys = [], NOTICEPEROIDVALUELIST: texts = [], EDIT_CALLNOTICE_PERIOD: before } = lists;
  // Every window runs this rule, and those without such lists end here.
  if (!keys.length) return;
  // The lists were only needed to fill the field and would otherwise stay among the form's values.
  // "keys" and "texts" still hold them.
  for (const list of ['NOTICEPEROIDKEYLIST', 'NOTICEPEROIDVALUELIST']) delete fm.model.md[list];
  fillList(fm, 'CALLNOTICE_PERIOD', keys, texts);
  const isFirst = get(fm, 'Mode_Obj').toLowerCase() !== 'edit' || before === 'N';
  // A period that is already there stays. Otherwise, with the keys A and B, a new order gets A. An
  // edited one gets B, unless its EDIT_CALLNOTICE_PERIOD is 'N', which gives A as well.
  if (!get(fm, 'CALLNOTICE_PERIOD')) change(fm, { set: { CALLNOTICE_PERIOD: isFirst ? keys[0] : keys[1] } });
};

const call: DepositWindow = { code: 'DECALL', request: 'CALL', day: 'CALL_DATE', more: { INPUT_TXN_STATUS: 'RA', WARN_PASS: 'N' } };
const redeem: DepositWindow = { code: 'WHDRWL', request: 'REDEEM', day: 'WITHDRAW_DATE' };
const topUp: DepositWindow = { code: 'CDTPUP', request: 'TOPUP', day: 'TOPUP_DATE', more: { INPUT_TXN_STATUS: 'RA' } };
const amend: DepositWindow = { code: 'AMSTIR', request: 'AMEND_SSI', day: 'BUSINESS_DATE' };

/**
 * Made before the table, because its windows spread these parts and also build their own items
 * from them.
 */
const fromDeposit = takesOut(redeem, 'WITHDRAW_DATE');
const fromCall = takesOut(call, 'CALL_DATE');

const windows: Record<string, Change> = {
  AmendSSIFormPanelId: {
    ...amend,
    title: 'INITIATE_AMEND_HEADER',
    help: 'Amend_Settlement_Instruction_Help.htm',
    // The loop hides some of these again: BUSINESS_DATE if it is blank, MATURITY_DATE and
    // AUTO_RENEW for type '8', and SETTLED_IN unless there will be a conversion.
    items: (codes) => [
      { itemId: 'BUSINESS_DATE', itemType: 'STATIC_DATE' },
      { itemId: 'MATURITY_DATE', itemType: 'STATIC_DATE' },
      { itemId: 'AUTO_RENEW', itemType: 'COMBO' },
      account('PPL_ACC_NUM', codes),
      { itemId: SETTLED_IN, itemType: 'STATIC_TEXTAREA' },
      account('INT_ACC_NUM', codes),
    ],
    // Only the accounts are asked for under another code where the deposit is on call.
    on: join(settlementAccounts(lookupParams({ ...amend, onCall: 'AMCDSI' })), settledIn, { vyrpostmodelload: { form: offerRenewals } }),
    steps: [],
  },
  CallonCallFormPanelId: {
    ...call,
    title: 'INITIATE_CALL_HEADER',
    help: 'Initiate_Call_CD_Help.htm',
    button: 'LBL_SUBMIT_CALL',
    ...fromCall,
    // Has to stand after the spread of fromCall, which would otherwise put back the shorter list.
    // The same holds for the rules below.
    items: (codes) => [...fromCall.items(codes), { itemId: 'CALLNOTICE_PERIOD', itemType: 'COMBO', requiredInd: 'Y' }],
    on: join(fromCall.on, warnedAnew),
  },
  RedeemFormPanelId: {
    ...redeem,
    title: 'INITIATE_REDEEM_HEADER',
    button: 'LBL_SUBMIT_REDEMPTION',
    ...fromDeposit,
    // Builds on the common fields for taking money out, with the last day before them and the
    // insurance after them. INSURANCE_AMOUNT shows only if there is one.
    items: (codes) => [
      { itemId: 'MATURITY_DATE', itemType: 'STATIC_DATE' },
      ...fromDeposit.items(codes),
      { itemId: 'INSURANCE_AMOUNT', itemType: 'STATIC_AMOUNT', ...inCurrency('CCY_CODE') },
    ],
  },
  TopupFormPanelId: {
    ...topUp,
    title: 'INITIATE_TOPUP_HEADER',
    button: 'LBL_SUBMIT_TOPUP',
    // The amount is in the currency of the paying account, not in that of the deposit as when
    // money is taken out. The hidden INPUT_DEBIT_ACC_NO receives the number of the chosen account.
    items: (codes) => [
      { itemId: 'TOPUP_DATE', itemType: 'STATIC_DATE' },
      account('INPUT_DEBIT_ORG_ACC_NO', codes),
      { itemId: 'AVAIL_BALANCE', itemType: 'STATIC_AMOUNT', ...inCurrency('INPUT_DEBIT_CURRENCY') },
      { itemId: AMOUNT, itemType: 'AMOUNT', requiredInd: 'Y', ...inCurrency('INPUT_DEBIT_CURRENCY') },
      { itemId: RATE_TEXT, itemType: 'STATIC_TEXTAREA' },
      ...hidden('INPUT_DEBIT_ACC_NO'),
    ],
    on: join(
      chosenAccount(
        { shown: 'INPUT_DEBIT_ORG_ACC_NO', number: 'INPUT_DEBIT_ACC_NO', currency: 'INPUT_DEBIT_CURRENCY', available: 'AVAIL_BALANCE' },
        { params: lookupParams(topUp), amount: AMOUNT },
      ),
      { vyrafterinitialized: { form: convert }, vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: convert }, vyrchange: { [AMOUNT]: convert } },
    ),
    steps: [aboveZero({ [AMOUNT]: 'ERR_INVALID_PYMNT_AMT' })],
  },
};

// Defines all windows the same way: the facts stand before the window's own fields, its rules
// follow the common ones, and its checks come before "submit". A window without a button text of
// its own gets LBL_SUBMIT.
for (const [formId, { title, button = 'LBL_SUBMIT', help, items, on, steps, sent, ...window }] of Object.entries(windows)) {
  defineWindow({
    formId,
    title: say(title),
    bundleKey: TRB.INVST,
    width: 860,
    tools: toolsOf(say(title)),
    help,
    bar: { SUBMIT: say(button), CANCEL: say('LBL_CANCEL') },
    items: [...facts, ...items(depositCodes(window.code))],
    numbers: ['RATE'],
    carried: [SETTLED_IN],
    sent,
    shown: {
      ...ifGiven('INSURANCE_AMOUNT', 'BUSINESS_DATE', RATE_TEXT),
      [SETTLED_IN]: willBeConverted,
      // Deposits on call have no last day.
      ...whileSo((fm) => get(fm, 'DEPOSIT_TYPE') !== '8', 'MATURITY_DATE', 'AUTO_RENEW'),
    },
    on: join(beginning(window), { vyrpostmodelload: { form: offerNotice } }, on),
    buttons: { [formId]: { ...sending(...steps, submit(window)), CANCEL: leave } },
  });
}
