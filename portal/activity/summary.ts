// The menus in the summaries of deposits, loan agreements and structures. Each entry loads with the form that it opens.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { VMHR } from '../../framework/core/registries';
import { text } from '../shell/ask';
import { openFile } from '../shell/download';
import { VWEC } from '../../framework/views/multi-view';
import { defineList, defineView } from '../shell/list';
import { asItem, opener, workspaceMenu, type Run } from '../shell/open';
import { formOfFunction } from '../shell/transactions';
import type { MenuEntry, Row } from '../../framework/binding';

/**
 * The right that the entry needs, the key of its text, and the function code of its form or the ID of a menu entry elsewhere that does the same.
 */
type Item = readonly [right: string, label: string, does: string];

const deposit: Item[] = [
  ['WHDRWL', 'LBL_INITIATE_REDEMPTION', 'WHDRWL'],
  ['BOKING', 'LBL_INITIATE_INVEST', 'BOKING'],
  ['AMSTIR', 'LBL_AMEND_SETTLEMENT_INSTRUCTIONS', 'AMSTIR'],
  ['AMCDSI', 'LBL_AMEND_SETTLEMENT_INSTRUCTIONS', 'AMSTIR'],
  ['DECALL', 'LBL_INITIATE_CALL', 'DECALL'],
  ['CDTPUP', 'LBL_INITIATE_TOPUP', 'CDTPUP'],
];
const agreement: Item[] = [
  ['ICLA_AMEND', 'LBL_AMEND', 'AMLOAN'],
  ['INIT_INTER_COMP_LOAN', 'LBL_INI_ICL_DRAWDOWN', 'INLOAN'],
];

const structure: Item[] = [['MANAGE_STRUCTURE', 'LBL_MANAGE_STRUCTURE', 'STR_MANAGE']];

/** A deposit's row has the user's rights to it. */
const ofDeposit = ({ ENTL_ACTIONS_LIST = '' }: Row): string[] => String(ENTL_ACTIONS_LIST).split(',');

const offeredFor = (items: readonly Item[], rights: readonly string[], row: Row): MenuEntry[] =>
  items.flatMap(([right, label, does]) => {
    const open = formOfFunction(does) ?? (VMHR.has(does) && ((call: object) => VMHR.executeHandler(does, { menuId: does, ...call })));
    if (!open || !rights.includes(right)) return [];
    return { id: label.slice('LBL_'.length), label: text(label, TRB.CUST), run: () => void opener(open)({ record: { data: row } }) };
  });

export const depositMenu = (row: Row): MenuEntry[] => offeredFor(deposit, ofDeposit(row), row);
const ofLiquidity =
  (items: readonly Item[], menu: string) =>
  ({ data }: { data: Row }): MenuEntry[] =>
    offeredFor(items, entitlement.getListOfEntitledActions('LQDY', menu), data);
const agreementMenu = ofLiquidity(agreement, 'LV_ICLA_MENU');
const structureMenu = ofLiquidity(structure, 'LV_STRC_CONTEXT_MENU');

for (const view of ['PSEUDO_INVST_LIST_VIEW', 'INVST_LIST_VIEW', 'INVST_INQUIRY_VIEW', 'INVST_POS_VW'])
  defineView(view, undefined, ({ data }) => depositMenu(data));
for (const view of ['ICLA_LIST_VIEW', 'AGRMNT_INQUIRY_VIEW']) defineView(view, asItem('LOAN_AGREEMENT_LOANS'), agreementMenu);
for (const view of ['CASH_CON_INQUIRY_VIEW', 'INSTR_LIST_VIEW']) defineView(view, asItem('STR_HIERARCHY'), structureMenu);
/** Pressing the name of a deposit or a structure opens its details. */
for (const [list, menuId] of Object.entries({ INVST_INQUIRY_VIEW: 'DEPOSIT_DETAILS', CASH_CON_INQUIRY_VIEW: 'STR_HIERARCHY' }))
  defineList(list, {
    on: {
      [VWEC.DRILL_DOWN]: (_name: string, _column: string, { data }: { data: Row }) =>
        VMHR.executeHandler(menuId, { menuId, record: { data } }),
    },
  });

/** Opens the report of a loan, which the bank makes on request. */
function openLoanReport({ LOAN_ID, AGG_CODE }: Row): void {
  openFile(
    {
      VIEW_ID: 'ICL_LIST_VIEW',
      PAGE_CODE_TYPE: 'ICL_LIST_VIEW',
      INPUT_ACTION: 'REPORT_ONDEMAND',
      PRODUCT_NAME: 'CUSER',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_SUB_PRODUCT: 'CUSER',
      REPORT_ONDEMAND: '',
      REPORT_ONDEMAND_LOAN_ID: String(LOAN_ID),
      REPORT_ONDEMAND_AGG_CODE: String(AGG_CODE),
    },
    'ReportDownloadServlet',
  );
}

/** Pressing a loan opens all loans of its agreement. */
const loansOfAgreement: Run = ({ record }) =>
  VMHR.executeHandler('LOAN_AGREEMENT_LOANS', { record: { data: { AGREEMENT_ID: record!.data.AGG_CODE } } });
defineView('ICL_INQUIRY_VIEW', loansOfAgreement);
defineView('ICL_LIST_VIEW', loansOfAgreement, ({ data }) => [
  { id: 'GEN_REPORT', label: text('LBL_GENE_REPORT', TRB.CUST), run: () => openLoanReport(data) },
]);
workspaceMenu({ ICL_LOANS: () => binding().openWidget({ renderTo: 'INLINE', widgetId: 'ICL_LIST_VIEW', width: 900 }) });
