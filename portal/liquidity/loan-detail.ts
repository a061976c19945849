// The loans of a sweep instruction or of an agreement, and the details of one, with its interest.
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { formatNumberIn, toUsersDate } from '../../framework/forms/formats';
import { ask, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { pick, type Row, type Step } from '../shell/form';
import { openForm, type Opening } from '../shell/open';
import { drawRows, type RowColumn } from '../shell/rows';
import { barOf } from '../shell/bars';
import { defineWindow, drawnOnce } from '../shell/window';
import { help, say, tools } from './codes';
import { amendment, drawdown } from '.';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Sent with the request for the list; the details window makes no request in this code.
 */
const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'LOANS' };
/**
 * Each id names the form, its container and its group of buttons, so all three change together.
 */
const [LIST, DETAIL] = ['VIEW_DTLS_WIN', 'AMEND_LOAN_WINDOW'];

/** Field -> the text for the bank's code. */
const interest: Record<string, (loan: Row) => string> = {
  // The bank's code becomes the end of a label key, so a code "Y" looks up LBL_Y. A new code from
  // the bank needs a label under that key.
  INT_TYP_ACL_ALLOW: ({ FLG_CALCINTEREST }) => say(`LBL_${FLG_CALCINTEREST}`),
  INT_POST_ALLOW: ({ POST_INTEREST }) => say(`LBL_${POST_INTEREST}`),
  INT_POST_OPT: ({ INTEREST_POSTING_OPTION }) => say(`LBL_INT_POST_OPT_${INTEREST_POSTING_OPTION}`),
  INT_POST_CYCLE: ({ POSTING_CYCLE }) => say(`LBL_POSTING_CYCLE_${POSTING_CYCLE}`),
  // Unlike its neighbours this one is a date, not a label. A missing date is passed on as empty
  // text.
  NXT_PST_DT: ({ DAT_FIRST_POSTING }) => toUsersDate(DAT_FIRST_POSTING ?? ''),
  INT_ACCR_CYCLE: ({ COD_DEF_ACCR_CYCLE }) => say(`LBL_INT_ACCR_CYC_${COD_DEF_ACCR_CYCLE}`),
};
/** "0.00 – 9.00": the numbers at both ends. */
const rangeIn = (field: string) => (row: Row) =>
  String(row[field] ?? '')
    .split(/( [-–] )/)
    .map(formatNumberIn)
    .join('');
/**
 * The separator is in a capturing group in rangeIn, so split keeps it: "0.00 – 9.00" becomes
 * "0.00", " – " and "9.00", and join puts them back in order. The dash needs a space on both sides
 * to count, so a minus sign before a number doesn't split it.
 */
const bands = (): RowColumn[] => [
  { id: 'AMT_FROM_TO', label: say('LBL_AMT_FRMTO_HEAD'), text: rangeIn('AMT_FROM_TO') },
  { id: 'COD_BASERATE', label: say('LBL_ITI_BASERATE') },
  { id: 'AMT_OFFSET_RATE', label: say('LBL_ITI_OFF_RATE'), isNumeric: true },
  { id: 'AMT_MIN_MAX_RATE', label: say('LBL_MIN_MAX_INT_HEAD'), isNumeric: true, text: rangeIn('AMT_MIN_MAX_RATE') },
];
/**
 * Reads the form's own value, which is there because showLoan sets the whole loan on the form, not
 * just the visible fields.
 */
const isTaxed = (fm: FormManager): boolean => get(fm, 'FLG_INCO_VARIANT') === 'L';
const section = (itemId: string, children: string[]) => ({
  itemId,
  itemType: 'FIELD-SET',
  children: children.map((id) => ({ itemId: id, itemType: 'TEXT' })),
});

// The fields of INT_CALC_POST are the keys of interest, so an entry added there gets both its
// field and its text. The limits are hidden while LIMIT_AMOUNT is empty, and the tax rate and
// disclaimer appear together. The table of interest types takes its rows from the form's extra
// data, and is drawn without rows if the bank sent none.
defineWindow({
  formId: DETAIL,
  title: say('LBL_LOAN_DTLS_TITLE'),
  bundleKey: TRB.LQDY,
  width: 760,
  tools,
  help: help.loans,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    section('GEN_ACC', ['LOAN_ID', 'FROM_ACC', 'TO_ACC', 'LOAN_AMOUNT']),
    section('INT_CALC_POST', Object.keys(interest)),
    { itemId: 'INT_TYPE_INFO', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    section('LIM_DTLS', ['LIMIT_AMOUNT', 'LIMIT_LEFT']),
    section('TAX_CALC', ['TAX_RATE']),
    { itemId: 'DISCLAIMER_TEXT', itemType: 'STATIC_TEXTAREA' },
  ],
  numbers: ['LOAN_AMOUNT', 'LIMIT_AMOUNT', 'LIMIT_LEFT', 'TAX_RATE'],
  shown: { LIM_DTLS: (fm) => get(fm, 'LIMIT_AMOUNT'), TAX_CALC: isTaxed, DISCLAIMER_TEXT: isTaxed },
  on: {
    vyrexternalplugin: {
      INT_TYPE_INFO: drawnOnce(
        (fm) => drawRows({ columns: bands(), rows: (fm.additionalConfig as Row).INTEREST_TYPES ?? [], none: '' }).element,
      ),
    },
  },
  buttons: { [DETAIL]: { CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] } },
});
/**
 * The texts are spread after the loan, so they win over a raw value of the same name. The loan
 * goes along once more as extra, where the table finds INTEREST_TYPES.
 */
const showLoan = (loan: Row): Promise<void> =>
  openForm({ form: DETAIL, container: DETAIL, mode: 'view', exit: 'CUSTOM', set: { ...loan, ...pick(loan, interest) }, extra: loan });

/**
 * Describes both the bank's reply and the extra data of the list window, into which showLoans
 * merges that reply.
 */
interface Loans {
  LOANS_LIST?: Row[];
  LOANS_DTLS_LIST?: Row[];
  AGREEMENT_ID?: string;
}
const goTo =
  (opening: Opening): Step =>
  (fm) => {
    // Taken before the window closes, so the next form doesn't depend on what closing leaves
    // behind.
    const { AGREEMENT_ID }: Loans = fm.additionalConfig;
    VYRFORMCONTAINER.closeForm(fm);
    return openForm(opening, { AGREEMENT_ID });
  };
defineWindow({
  formId: LIST,
  title: say('LBL_LOANS_TITLE'),
  bundleKey: TRB.LQDY,
  width: 620,
  tools,
  help: help.loans,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [{ itemId: 'LOANS', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' }],
  on: {
    vyrexternalplugin: {
      LOANS: drawnOnce((fm) => {
        // The defaults cover a reply that leaves out a list, as when there are no loans.
        const { LOANS_LIST = [], LOANS_DTLS_LIST = [] }: Loans = fm.additionalConfig;
        // Details need both a CONTEXT of "Y" and a row with the same LOAN_ID; if either is
        // lacking, the result is undefined.
        const detailsOf = ({ LOAN_ID: id, CONTEXT }: Row) =>
          CONTEXT === 'Y' ? LOANS_DTLS_LIST.find(({ LOAN_ID }) => LOAN_ID === id) : undefined;
        return drawRows({
          columns: [
            { id: 'LOAN_ID', label: say('LBL_LOAN_ID') },
            { id: 'TO_ACC', label: say('LBL_TO_ACC') },
            { id: 'LOAN_AMOUNT', label: say('LBL_LOAN_AMOUNT'), isNumeric: true },
          ],
          rows: LOANS_LIST,
          none: say('LBL_NO_LOANS'),
          // A loan without details gets an empty menu rather than an entry that opens nothing.
          menu: (row) => {
            const loan = detailsOf(row);
            return loan ? [{ label: say('LBL_VIEW_INSTRUCTION_DETAILS'), run: () => void showLoan(loan) }] : [];
          },
        }).element;
      }),
    },
  },
  buttons: {
    [LIST]: { ICLA_AMEND: [goTo(amendment)], INIT_INTER_COMP_LOAN: [goTo(drawdown)], CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] },
  },
});

/** What this user may do with an agreement. Each button goes by the name of its right. */
const agreementBar = () => {
  const rights = entitlement.getListOfEntitledActions('LQDY', 'LV_ICLA_MENU');
  const bar = { ICLA_AMEND: say('LBL_AMEND_BTN'), INIT_INTER_COMP_LOAN: say('LBL_INI_ICL_DRAWDOWN_BTN'), CLOSE: say('LBL_CLOSE') };
  // CLOSE needs no right. With ICLA_AMEND as the sole right, the bar has ICLA_AMEND and CLOSE, in
  // the order written above.
  return barOf(LIST, Object.fromEntries(Object.entries(bar).filter(([id]) => id === 'CLOSE' || rights.includes(id))));
};

/** Lists loans: "INST" for a sweep instruction, "LOAN" for an agreement. */
export async function showLoans(loansFor: 'INST' | 'LOAN', params: Row): Promise<void> {
  // The params come last, so a LOAN_FOR among them would replace this one.
  const reply = await ask<Loans>(codes, 'GET_LOAN_DTLS', { LOAN_FOR: loansFor, ...params });
  const frame = loansFor === 'LOAN' ? { ACTIONS: agreementBar() } : undefined;
  // The reply wins over params of the same name. An AGREEMENT_ID from either ends up in the extra
  // data, where goTo reads it.
  await openForm({ form: LIST, container: LIST, mode: 'view', exit: 'CUSTOM', extra: { ...params, ...reply }, frame });
}
