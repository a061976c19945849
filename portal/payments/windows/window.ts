// A payment window, made from a short table: the rest is the same for all.
import { codeParams, refuse, text } from '../../shell/ask';
import { get, isOn, isViewMode } from '../../shell/fields';
import { change, join, lookup, merge, type Fill, type Form, type Row, type Rule, type Rules, type Step } from '../../shell/form';
import { aboveZero, clear, needs, send } from '../../shell/steps';
import { defineWindow, listed } from '../../shell/window';
import { ACCOUNT, debitAccount } from '../core/account';
import { forBatch, otherAccount } from '../core/checks';
import { AMOUNTS } from '../core/fields';
import { askSchedule } from '../core/schedule/asked';
import { asSchedule, noSchedule, schedule, scheduleRules, SI_FIELDS } from '../core/schedule/rules';
import { openDays } from '../core/schedule/value-date';
import { templateForm } from '../core/templates/form';
import { today } from '../core/transfer';
import { amount, BUNDLE, frequency, item, needed, say, section } from './items';
import { begin, isFresh, sends, type First, type Sides, type Status } from './road';
import type { ItemMetadata } from '../../../framework/forms/items';
import type { FormManager } from '../../../framework/forms/manager';
import type { OwnWindow } from './stand-in';

export const PAYEE = 'BENE_ACC_NO';
const [DEBIT, CREDIT] = AMOUNTS;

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

interface PaymentWindow extends Partial<Sides>, Pick<Form, 'on' | 'shown' | 'sent' | 'masked'> {
  /** The bank's list of those who can be paid, and the column that names them. */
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

const dates = { first: 'SI_FIRST_PAY_DATE', frequency: 'EXEC_FREQ', last: 'SI_LAST_PAY_DATE', payments: 'SI_NO_PAY' };

export function paymentWindow(window: OwnWindow, table: PaymentWindow): void {
  const sides = { account: ACCOUNT, ofAccount: debitAccount, payee: PAYEE, ...table };
  const { account, ofAccount, payee, payees, fill, facts, reads = (reply) => reply } = sides;
  const { eitherAmount, isSingle, sections = [], references = [], checks = [], on = {}, shown, sent, masked } = table;
  const { id, codes } = window;
  const isArriving = (type: string): boolean => Boolean(eitherAmount) && type === 'C';
  const arrives = (fm: FormManager): boolean => isArriving(get(fm, 'AMOUNT_TYPE'));
  const repetition = scheduleRules({ off: 'No', limitBox: 'PAY_LIMIT' });
  const params = () => ({ ...codeParams(codes), BALANCE_REQUIRED: true });

  /** Whatever is typed before both accounts are known has no currency. */
  const accountsFirst: Rule = (fm, typed: string) => {
    if (!typed || (get(fm, account) && get(fm, payee))) return;
    change(fm, { empty: AMOUNTS });
    refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
  };
  const eitherWay: Rules = { vyrchange: { AMOUNT_TYPE: { empty: AMOUNTS }, [DEBIT]: accountsFirst, [CREDIT]: accountsFirst } };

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
      CONVERTED: (fm) => {
        const [from, to] = [get(fm, 'INPUT_DEBIT_CURRENCY'), get(fm, 'BENE_CURRENCY')];
        return from && to && from !== to;
      },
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
        eitherAmount ? eitherWay : {},
        lookup(account, { params, fill: ofAccount }),
        lookup(payee, { params: (fm) => ({ ...params(), INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO') }), fill, owns: CREDIT }),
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
              if (isFresh(fm)) await begin(fm, window, sides, reads);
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
