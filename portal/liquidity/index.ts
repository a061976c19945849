// The company's liquidity: structures that sweep money from one account to another, loans between its firms, and the balances of all accounts.
import { binding } from '../../framework/core/binding';
import { VFLR } from '../../framework/core/registries';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { ActionButtonsMapBySubProd, usualButtons } from '../activity/detail-buttons';
import { fromAccountRow } from '../shell/account-row';
import { defineList } from '../shell/list';
import { opener, openForm, rowMenu, workspaceMenu, type Opener, type Run } from '../shell/open';
import { decidedWhereRead, EARH, transactionForm, VARH } from '../shell/transactions';
import type { FormManager } from '../../framework/forms/manager';
import type { Row } from '../shell/form';

/**
 * The module is fetched on the first call, and later calls get the same instance. The windows, the
 * row menu and the approval handlers all load it through here.
 */
const manage = () => import('./manage');

VFLR.registerFiles({ MNG_STR_WIN: manage, INITIATE_SWEEP_WINDOW: manage });

export const newStructure: Run = async () => (await manage()).initiateSweep();
export const simulation = {
  form: 'FORM_LQDY_SWPSIM',
  container: 'SWPS_CONTAINER',
  exit: 'CLOSE',
  sets: ['IMPL_FORM_LQDY_SWPSIM'],
} as const;
VFLR.registerFiles({ [simulation.form]: () => import('./simulation') });

workspaceMenu({ SWEEPS_INIT: newStructure, SWEEPS_SIMULATE: simulation });
/** What can be done with a structure: in its row's menu, or with a button below the chart. */
const deeds: Record<string, Opener> = {
  STR_SIMULATE: { ...simulation, extra: ({ STR_ID: strid, STR_GRPID: strgpid }) => ({ strid, strgpid, mode: 'amend' }) },
  // Both entries call the same handler and differ only in the last argument, 'Y' here and 'N'
  // below.
  STR_MANAGE: async ({ record: { data } }) => (await manage()).manageStrHandler(data.STR_ID, data.STR_GRPID, 'Y'),
  STR_HIERARCHY: async ({ record: { data } }) => (await manage()).manageStrHandler(data.STR_ID, data.STR_GRPID, 'N'),
};
// The keys also serve as button ids: the chart's `BBUT_CLICK` handler looks them up in `deeds`, so
// renaming a key affects both places.
rowMenu(deeds);

VFLR.registerFiles({ CASHCON_SEARCH: () => import('./search') });
/** Opens the tab with the chart of all structures, which the window searches. */
async function showChart(): Promise<void> {
  const workspace = workspaceMetadata.getCurrentWorkspaceId() ?? '';
  // Takes the first layout that contains the chart's widget; if there is none, `layout` is
  // undefined and the tab stays as it is.
  const layout = workspaceMetadata
    .getLayoutsForWS()
    .find(({ LAYOUT_ID }) => workspaceMetadata.getAppByLayoutId(workspace, LAYOUT_ID, 'WGT_STR_ORG'));
  // The promise resolves when `there` is called, so the search window opens only after the change
  // of tab. If the chart's tab is already current, there is nothing to wait for.
  if (layout && layout.LAYOUT_ID !== workspaceMetadata.getCurrentLayoutId())
    await new Promise<void>((there) => binding().openWorkspace?.(workspace, layout.LAYOUT_ID, there));
}
workspaceMenu({
  CASHCON_SEARCH: async () => {
    await showChart();
    return openForm({ form: 'CASHCON_SEARCH', container: 'CASHCON_SEARCH' });
  },
});

const overview = () => import('./overview');
defineList('WGT_STR_ORG', {
  on: {
    [VWEC.NODE_CLICK](this: MultiView, event: MouseEvent) {
      // The browser clears `currentTarget` once the event has been dispatched, so the element is
      // read before waiting for the module to load.
      const pressed = event.currentTarget as HTMLElement;
      void opener(async () => (await overview()).openNode(this, pressed))({});
    },
    [VWEC.FLOW_CLICK](this: MultiView, event: MouseEvent) {
      const pressed = event.currentTarget as HTMLElement;
      void opener(async () => (await overview()).openFlow(this, pressed))({});
    },
    async [VWEC.BBUT_CLICK](this: MultiView, button: string) {
      const data = (await overview()).chosenStructure(this);
      // Without a chosen structure, or for a button that isn't in `deeds`, nothing happens.
      // Otherwise the structure is wrapped in the shape in which the deeds also get a menu's row.
      if (data && deeds[button]) void opener(deeds[button])({ record: { data } });
    },
  },
});

/** Transactions that open in windows of their own, where the approver reads them before deciding. */
function decided(
  subProduct: string,
  functions: string[],
  windows: () => Promise<{ viewTransaction(row: Row): Promise<void>; mend(row: Row): Promise<void> }>,
): void {
  for (const functionCode of functions) {
    const kind = ['LQDY', subProduct, functionCode] as const;
    // For CRSTAM the key is LQDY_SWPS_CRSTAM; the same three parts select its handlers for viewing
    // and mending.
    decidedWhereRead.add(kind.join('_'));
    // `windows` is called when a transaction is opened, not at registration, so registering loads
    // no window code.
    VARH.registerHandler(...kind, (row: Row) => void opener(async () => (await windows()).viewTransaction(row))({}));
    EARH.registerHandler(...kind, (row: Row) => void opener(async () => (await windows()).mend(row))({}));
  }
}
/** What is approved is done: nobody releases it. */
ActionButtonsMapBySubProd.LQDY = { SWPS: { ...usualButtons, AO: [] } };
// These are the functions that `codes.ts` assigns to SWPS; one added there needs an entry here
// too, or it gets no handlers from `decided`.
decided('SWPS', ['CRSTRC', 'CRSTAM', 'AMLOSR', 'CRSTSU', 'CRSTCN'], manage);

// ---- loans between the company's own firms

const loan = (functionCode: string, page: string) => ({
  product: 'LQDY',
  name: 'lqdy',
  subProduct: 'ETLOAN',
  function: functionCode,
  page,
});
/**
 * The binding is looked up at each use, and if it has no `printForm`, nothing is printed.
 */
const frame = { tools: { print: (fm: FormManager) => binding().printForm?.(fm) } };
/**
 * A new agreement and an amendment run on the same rules, so a change in `./agreement` affects
 * both forms.
 */
const agreementRules = () => import('./agreement');

export const agreement = transactionForm({
  form: 'FORM_LQDY_ICLA',
  container: 'CONTAINER_ICLA',
  exit: 'CANCEL',
  sets: ['IMPL_FORM_LQDY_ICLA'],
  codes: loan('BILOAN', 'LOAN_AGR'),
  rules: agreementRules,
  frame,
});
export const amendment = transactionForm({
  form: 'FORM_LQDY_ICLA_AMEND',
  container: 'CONTAINER_ICLA_AMEND',
  exit: 'CANCEL',
  sets: ['IMPL_FORM_LQDY_ICLA'],
  codes: loan('AMLOAN', 'AMD_AGR'),
  rules: agreementRules,
  frame,
  extra: (row) => row,
});
export const drawdown = transactionForm({
  form: 'FORM_ACTIVE_TRANS_ICLA',
  container: 'CONTAINER_ICL',
  exit: 'CANCEL',
  sets: ['IMPL_FORM_LQDY_ICL'],
  codes: loan('INLOAN', 'LOAN_TR'),
  // `./drawdown` reads `drawdown.codes` while it loads. A static import could run it before this
  // constant has its value, and fail; loading it on demand avoids that.
  rules: () => import('./drawdown'),
  frame,
  fill: { LOAN_TR_AGRMNT_ID: 'AGREEMENT_ID', TENOR_MAX_DAYS: 'TENOR_MAX_DAYS' },
  // The whole row goes along, because the form's first request takes `AGREEMENT_ID` from it.
  extra: (row) => row,
});
workspaceMenu({ ICLA_INIT: agreement, ICL_INIT: drawdown });
rowMenu({
  // Phones have no workspace menu: there, a new agreement begins with the lender's account.
  CONTEXT_LOAN_AGREEMENT: {
    ...agreement,
    fill: fromAccountRow({ shown: 'AGRMNT_HEADER_ACC_NO', number: 'AGRMNT_PORTAL_HDR_ACC_ID', currency: 'AGRMNT_CCY' }),
  },
  LOAN_AGREEMENT_AMEND: amendment,
  LOAN_AGREEMENT_DRAW: drawdown,
  LOAN_AGREEMENT_LOANS: async ({ record: { data } }) =>
    (await import('./loan-detail')).showLoans('LOAN', { AGREEMENT_ID: data.AGREEMENT_ID }),
});

// ---- the balances of all accounts

const positions = () => import('./positions');
// One module serves these three forms, so opening any of them loads the code of all.
VFLR.registerFiles({ FORM_CURRENT_DAY: positions, FORM_CROSS_ENTITY: positions, FORM_PROJECTED_CURRENCY_VIEW: positions });

// ---- calendars for sweeps

const calendar = () => import('./calendar');
workspaceMenu({ SWEEPCAL_ADD: async () => (await calendar()).openCalendar() });
// `openCalendar` gets nothing for a new calendar, the row for a change, and the row with 'DETAIL'
// for SWPCAL_AUTH.
rowMenu({
  SWPCAL_EDIT: async ({ record: { data } }) => (await calendar()).openCalendar(data),
  SWPCAL_AUTH: async ({ record: { data } }) => (await calendar()).openCalendar(data, 'DETAIL'),
  SWPCAL_REJECT: async ({ record: { data } }) => (await calendar()).rejectCalendar(data),
});
