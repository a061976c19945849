// What all payments have in common whose fields stand in the app: how they begin, how they are sent, and what stops them.
import { preferences } from '../../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { answerTo } from '../../shell/answers';
import { ask, codeParams, refuse, text, type Codes } from '../../shell/ask';
import { isViewMode } from '../../shell/fields';
import { change, join, lookup, merge, pick, take, type Fill, type Form, type Row, type Step } from '../../shell/form';
import { isReopened } from '../../shell/open';
import { askStored, identityOf, type OwnWindow } from './stand-in';
import { isKept, opened, take as takeStored } from '../../shell/saved';
import { aboveZero, clear, needs, send } from '../../shell/steps';
import { takeOpened } from '../../shell/account';
import { defineWindow, listed, saveFields } from '../../shell/window';
import { ACCOUNT, debitAccount } from '../core/account';
import { forBatch, otherAccount } from '../core/checks';
import { AMOUNTS, get, isOn } from '../core/fields';
import { askSchedule } from '../core/schedule/asked';
import { asSchedule, noSchedule, schedule, scheduleRules, SI_FIELDS } from '../core/schedule/rules';
import { openDays } from '../core/schedule/value-date';
import { templateForm } from '../core/templates/form';
import { today } from '../core/transfer';
import type { ItemMetadata } from '../../../framework/forms/items';
import type { FormManager } from '../../../framework/forms/manager';

export const BUNDLE = 'PAYMNT_WINDOWS';
export const say = (key: string): string => text(`LBL_${key}`, BUNDLE);
export const PAYEE = 'BENE_ACC_NO';

const [DEBIT, CREDIT] = AMOUNTS;

export const item = (itemType: string, itemId: string, more: Partial<ItemMetadata> = {}): ItemMetadata => ({ itemId, itemType, ...more });
export const needed = { requiredInd: 'Y' } as const;
export const section = (itemId: string, ...children: ItemMetadata[]) => item('FIELD-SET', itemId, { children });
const amount = (itemId: string, linkedCurrComp: string) =>
  item('AMOUNT', itemId, { ...needed, linkedCurrComp, integrallength: 13, appendCurrencyMode: 'SUFFIX' });

export const choices = (itemId: string, codes: readonly string[], more: Partial<ItemMetadata> = {}) =>
  item('COMBO', itemId, {
    includeSelectInd: 'Y',
    addData: codes.map((rawKey) => ({ rawKey, rawValue: say(`${itemId}_${rawKey}`) })),
    ...more,
  });
export const frequency = choices('EXEC_FREQ', ['D', 'W', 'M', 'E', 'Q', 'H', 'Y'], needed);
export const purpose = item('TEXTAREA', 'PURPOSE', { maxLength: 140 });

/** Field <- field of the record that the user chooses, which names the payee's account as if it were one's own. */
export const payeeAccount: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE: 'ACC_TYPE',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  BENE_BANK: 'BANK_NAME',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
};
export const accountAtBank: Fill = {
  ...payeeAccount,
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  BENE_ID: ({ BENE_ID, BENEID }) => BENE_ID || BENEID,
};
/** Until when it still leaves today, where the bank says so. */
export const cutOff =
  (end = '') =>
  ({ CUT_OFF_TIME: time }: Row): string =>
    time ? [text('LBL_CUT_OFF_STAT'), time, end && text(end)].join(' ').trim() : '';

/** What the bank says to begin with. */
interface First {
  /** Key of the text that says why there is no such payment now. */
  refusal?: string;
  SUBPRODUCT_LIST?: string[];
  CURRENT_BUSINESS_DATE?: string;
  /** Records of accounts. The first one pays. */
  DEBIT_DETAILS?: Row[];
  DETAIL?: Row;
  INIT?: { ENTITLEMENT_CHECK_EDIT?: string };
}

export interface PaymentWindow extends Pick<Form, 'on' | 'shown' | 'sent' | 'masked'> {
  /** Where it keeps the account that pays, and the payee. */
  account?: string;
  ofAccount?: Fill;
  payee?: string;
  /** Whom it pays: the bank's list, the column that names them, and what a row of it fills. */
  payees: readonly [widget: string, column: string];
  fill: Fill;
  /** What is shown of the payee. */
  facts: readonly string[];
  /** The user types what leaves, or what arrives. */
  eitherAmount?: true;
  /** It can't be repeated, kept or put into a batch. */
  isSingle?: true;
  /** The bank's first values, or a stored payment, where it has other names for them. */
  reads?(reply: Row): First;
  sections?: ItemMetadata[];
  references?: ItemMetadata[];
  /** What must be so before it is sent. */
  checks?: readonly Step[];
}

/** Its values don't come from another form, or from whoever shows it. */
export const isFresh = (fm: FormManager): boolean => !isKept(fm) && !isReopened(fm) && !isViewMode(fm);

/** Why nobody may go on with it. */
function refusalOf({ refusal, SUBPRODUCT_LIST, INIT }: First, { subProduct }: Codes, isStored: boolean): string | undefined {
  if (isStored) return INIT?.ENTITLEMENT_CHECK_EDIT === 'SUCCESS' ? undefined : 'ERR_EDIT_ENTITLED_ACC';
  return refusal ?? ([SUBPRODUCT_LIST].flat().includes(subProduct) ? undefined : 'ERR_NO_ENTITLED_ACC');
}

/** Asks for the stored payment, or for what a new one begins with: the bank's day, and the account or the payee whose row opened it. */
async function begin(
  fm: FormManager,
  window: OwnWindow,
  { account = ACCOUNT, ofAccount = debitAccount, payee = PAYEE, fill, reads }: PaymentWindow,
) {
  const row = opened(fm);
  const isStored = get(fm, 'Mode_Obj') === 'edit';
  const { OD_PORTAL_ACC_NO: INPUT_DEBIT_ACC_NO, PARENT_VALUES: [parent] = [], CHILD_VALUES: [details] = [] } = row;
  const more = {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    ...(INPUT_DEBIT_ACC_NO && { PREDATA_MODE: get(fm, 'exdata'), INPUT_DEBIT_ACC_NO }),
  };
  const reply = await answerTo(fm, [], () => (isStored ? askStored(window, row, 'EDIT') : ask<Row>(window.codes, 'INIT_ACTION', more)));
  if (!reply) return;
  const first: First = reads?.(reply) ?? reply;
  const refusal = refusalOf(first, window.codes, isStored);
  if (refusal) {
    VYRFORMCONTAINER.closeForm(fm);
    return void refuse(refusal);
  }
  if (isStored) return void takeStored(fm, { DETAIL: first.DETAIL });
  const { CURRENT_BUSINESS_DATE, DEBIT_DETAILS: [paying] = [] } = first;
  change(fm, {
    set: { CURRENT_BUSINESS_DATE, INPUT_VALUE_DATE: CURRENT_BUSINESS_DATE },
    // One that is made of an earlier payment has its own amount.
    empty: get(fm, 'CLONE_PAY') === 'YES' ? AMOUNTS : [],
  });
  if (paying) takeOpened(account, ofAccount)(fm, paying);
  if (parent && details) take(fm, payee, pick({ ...parent, ...details }, fill));
}

type Status = 'RA' | 'RB' | 'DR' | 'TMP';
/** The status says what becomes of it. What goes on to be approved is read once more, and signed. */
export const sends =
  ({ id, codes, modes }: OwnWindow, status: Status): Step =>
  (fm, button) => {
    const INPUT_MODE = get(fm, 'Mode_Obj') === 'edit' ? (modes?.EDIT ?? 'EDIT') : 'ADD';
    Object.assign(button, {
      eventId: id,
      actionCode: status === 'TMP' ? 'SAVE_TEMP' : 'SAVE_TXN',
      productCode: codes.product,
      subProdCode: codes.subProduct,
      functionCode: codes.function,
      pageCode: codes.page,
      txnStatus: status,
      ...(status.startsWith('R') && { authType: 'O', eventPreProcessors: { PRECONFIRM: 'Y', REAUTH: 'Y' } }),
      ...saveFields(status, {}, { ...identityOf(fm.getModelData()), INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), INPUT_MODE }),
    });
  };

const dates = { first: 'SI_FIRST_PAY_DATE', frequency: 'EXEC_FREQ', last: 'SI_LAST_PAY_DATE', payments: 'SI_NO_PAY' };

export function paymentWindow(window: OwnWindow, table: PaymentWindow): void {
  const { account = ACCOUNT, ofAccount = debitAccount, payee = PAYEE, payees, fill, facts } = table;
  const { eitherAmount, isSingle, sections = [], references = [], checks = [], on = {}, shown, sent, masked } = table;
  const { id, codes } = window;
  const isArriving = (type: string): boolean => Boolean(eitherAmount) && type === 'C';
  const arrives = (fm: FormManager): boolean => isArriving(get(fm, 'AMOUNT_TYPE'));
  const repetition = scheduleRules({ off: 'No', limitBox: 'PAY_LIMIT' });
  const params = () => ({ ...codeParams(codes), BALANCE_REQUIRED: true });

  const as = (status: Status) => sends(window, status);
  const isPaid: Step = (fm, button) => aboveZero({ [arrives(fm) ? CREDIT : DEBIT]: 'ERR_INVAL_DEBT_AMT' })(fm, button);
  const right: Step[] = [otherAccount, isPaid, ...checks];

  defineWindow({
    formId: id,
    title: say(id),
    bundleKey: BUNDLE,
    width: 760,
    bar: Object.fromEntries(
      ['SUBMIT', ...(isSingle ? [] : ['READY_BATCH', 'SAVE_AS_DRAFT', 'SAVE_TEMP']), 'CLEAR'].map((action) => [action, say(action)]),
    ),
    items: [
      item('STATIC_TEXTAREA', 'INPUT_REFERENCE_NO'),
      section('PAY_FROM', listed(account, 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes), item('STATIC_TEXTAREA', 'INPUT_AVAILABLE_BAL')),
      section('PAY_TO', listed(payee, ...payees, codes), ...facts.map((fact) => item('STATIC_TEXTAREA', fact))),
      section(
        'PAY_AMOUNT',
        ...(eitherAmount
          ? [
              item('RADIO_GROUP', 'AMOUNT_TYPE', { displayNmKey: '', rawKeys: ['LEAVES', 'ARRIVES'], rawValues: ['D', 'C'] }),
              amount(CREDIT, 'BENE_CURRENCY'),
            ]
          : []),
        amount(DEBIT, 'INPUT_DEBIT_CURRENCY'),
        item('LABEL', 'CONVERTED'),
      ),
      section(
        'PAY_WHEN',
        item('RADIO_GROUP', 'SI_OPTION', { displayNmKey: '', rawKeys: ['ONCE', 'AGAIN'], rawValues: ['No', 'Yes'] }),
        item('DATE', 'INPUT_VALUE_DATE', needed),
        item('DATE', dates.first, needed),
        frequency,
        item('TEXT', dates.payments, { maxLength: 3, vType: 'NUMERIC' }),
        item('DATE', dates.last, needed),
        item('LABEL', 'CUT_OFF_TIME', { displayNmKey: '' }),
      ),
      ...sections,
      section('PAY_REFERENCES', item('TEXT', 'CUST_REF', { maxLength: 16 }), ...references),
    ],
    enabled: repetition.enabled,
    shown: {
      ...Object.fromEntries(SI_FIELDS.map((field) => [field, (fm: FormManager) => isOn(fm, 'SI_OPTION')])),
      ...Object.fromEntries(facts.map((fact) => [fact, (fm: FormManager) => get(fm, fact)])),
      CUT_OFF_TIME: (fm) => get(fm, 'CUT_OFF_TIME') && !isOn(fm, 'SI_OPTION'),
      SI_OPTION: () => !isSingle,
      [DEBIT]: (fm) => !arrives(fm),
      [CREDIT]: arrives,
      CONVERTED: (fm) => get(fm, 'BENE_CURRENCY') && get(fm, 'BENE_CURRENCY') !== get(fm, 'INPUT_DEBIT_CURRENCY'),
      INPUT_AVAILABLE_BAL: (fm) => get(fm, 'INPUT_AVAILABLE_BAL'),
      INPUT_REFERENCE_NO: (fm) => get(fm, 'INPUT_REFERENCE_NO') && !isViewMode(fm),
      ...shown,
    },
    sent: {
      SI: (_, { SI_OPTION }) => SI_OPTION || 'No',
      // The bank works out the amount that nobody has typed: one of before would contradict the other.
      [DEBIT]: (typed, { AMOUNT_TYPE }) => (isArriving(AMOUNT_TYPE) ? '' : typed),
      [CREDIT]: (typed, { AMOUNT_TYPE }) => (isArriving(AMOUNT_TYPE) ? typed : ''),
      AMOUNT_TYPE: (type) => (isArriving(type) ? 'C' : 'D'),
      ...sent,
    },
    masked,
    on: merge(
      join(
        openDays,
        repetition.on,
        lookup(account, { params, fill: ofAccount }),
        lookup(payee, { params: (fm) => ({ ...params(), INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO') }), fill }),
        {
          vyrpreinitialize: {
            form: (fm) =>
              void Object.assign(fm.model.md, codeParams(codes), {
                PAGE_CODE_TYPE: codes.page,
                PAYMENT_MODE: codes.subProduct,
                AMOUNT_TYPE: get(fm, 'AMOUNT_TYPE') || 'D',
              }),
          },
          vyrafterinitialized: {
            form: async (fm) => {
              if (isFresh(fm)) await begin(fm, window, table);
              if (fm.destroyed) return;
              repetition.show(fm);
              // Shared rules wait for the values of a form.
              fm.callHandler('vyrpostmodelload', id, fm, {});
            },
          },
        },
        on,
      ),
      // The bank works out when the last payment leaves.
      { vyrchange: { [dates.payments]: askSchedule(codes, dates, 'last') } },
    ),
    buttons: {
      [id]: {
        SUBMIT: [as('RA'), schedule, ...right, send],
        READY_BATCH: [as('RB'), forBatch, noSchedule('LBL_BATCH_NOT_POSSIBLE'), ...right, send],
        SAVE_AS_DRAFT: [as('DR'), asSchedule, needs('DEBIT_ACC_DRAFT_ERROR', account), otherAccount, send],
        SAVE_TEMP: [as('TMP'), needs('DEBIT_ACC_TEMP_ERROR', account), noSchedule('LBL_TEMP_NOT_POSSIBLE'), templateForm],
        CLEAR: [clear({ set: { SI_OPTION: 'No', EXEC_FREQ: 'Select', AMOUNT_TYPE: 'D' } }), today],
      },
    },
  });
}
