// The menus of the activity lists work from the start. The code behind them loads when the first entry is chosen.
import { binding } from '../../framework/core/binding';
import { frameworkText } from '../../framework/core/bundles';
import { systemPreferences } from '../../framework/core/preferences';
import { VFLR, VMHR, VWEH, type MenuCall } from '../../framework/core/registries';
import { scriptFiles, VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { own } from '../../framework/core/vyr';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { askUser } from '../../framework/forms/dialogs';
import { provideServices } from '../../framework/forms/product-services';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { takeHandler } from '../shell/list';
import { getFormContainerArray, workspaceMenu } from '../shell/open';
import { activityLists } from '../shell/transactions';
import { isFree, validatingTransactionSelect, type SelectableList } from './selection';
import './summary';
import { describeMenu } from './usual-menu';
import type { ActivityWidget } from './records';
import type { Row } from '../../framework/binding';
import type { ViewRecord } from '../../framework/views/model';

const loadWorkflow = async (): Promise<void> => {
  const [{ multitranselect }] = await Promise.all([
    import('./pre-confirmation'),
    import('./workflow'),
    import('../payments/core/services'),
  ]);
  activityLists.reload = () => multitranselect.activityWidReload();
};
scriptFiles.set('transactions.js', loadWorkflow);
VFLR.registerShared(loadWorkflow);

/** Stands for the list on the open page, from which the form was opened: its name may differ at each bank. */
const HERE = '';
/** By action, product, sub-product or function: the list that shows what was sent, if it isn't the one of what waits for approval. */
const ownLists: Record<string, string> = {
  ADMIN: 'WGT_CORP_ADMIN_PENDNG',
  BATTXN: 'WGT_BATCH_SUMMARY',
  LQDY: 'WGT_ACT_AUTH_LQDY',
  // A file is checked before it can be approved, and waits in its own list. A
  // user who doesn't find it there may send it again, and pay everybody twice.
  BULKUP: 'WGT_FILE_UPLOAD_LIST',
  BULKPAY: 'WGT_FILE_UPLOAD_LIST',
  // Files about cheques have a list of their own, though they are sent like files of payments.
  POSPAY: 'WGT_POSPAY_FILES',
  // An imported file is in no list itself: its payments wait here until their maker sends them.
  FILEIMP: 'WGT_IMP_FILE_CARDPAY',
  EIPFILUP: 'WGT_PENDVER_FUPLD_EIP',
  CRBENUP: 'WGT_BENEUPLOAD_PENDAUTH',
  // What wasn't released is still in this list.
  TXN_SEND: 'WGT_ACTSUM_READYREL',
  DRAFT_TXN: 'WGT_ACTSUM_SAVEDRAFT',
  SAVE_TEMP: 'WGT_TEMPLATE',
  SAVE_TEMP_CRPOS: 'WGT_ORDER_TEMPLATES',
  DEL_TEMP: 'WGT_TEMPLATE',
  CLAUSELIB: HERE,
  BANKLIB: HERE,
  BENELIB: HERE,
};

const { getWorkspaces, getLayoutsForWS, getAppByLayoutId, getCurrentWorkspaceId, getCurrentLayoutId } = workspaceMetadata;

/** The workspace and the page with this list. */
function pageWith(widget: string): [workspace: string, layout?: string] | undefined {
  if (widget === HERE) return [getCurrentWorkspaceId()!, getCurrentLayoutId()];
  for (const { WORKSPACE_ID } of getWorkspaces()) {
    const layout = getLayoutsForWS(WORKSPACE_ID).find(({ LAYOUT_ID }) => getAppByLayoutId(WORKSPACE_ID, LAYOUT_ID, widget));
    if (layout) return [WORKSPACE_ID, layout.LAYOUT_ID];
  }
}

/** Closes all forms and shows the list. Some banks have a single list for all transactions. If none can be shown, the form stays open. */
async function showSent(widget: string): Promise<void> {
  const page = pageWith(widget) ?? pageWith('WGT_ACTIVITY_LIST');
  if (!page) return;
  const { VYRFORMCONTAINER } = await import('../../framework/forms/containers');
  for (let form; (form = VYRFORMCONTAINER.getActiveFormContainer());) form.close();
  binding().openWorkspace?.(...page);
}

provideServices({
  tellUnanswered: ({ action = '', product = '', subProduct = '', function: functionCode = '', data } = {}) =>
    askUser(
      {
        dialogType: 'WARNING',
        dialogStyle: 'YES_NO',
        title: frameworkText('LBL_UNANSWERED', 'No answer from the bank'),
        message: frameworkText(
          'MSG_UNANSWERED',
          'The bank may have what you sent, or not. If you send the same again, it counts only once. Look now whether it is listed? An open form closes then, with what you typed.',
        ),
      },
      () =>
        void showSent(
          data?.BATCH_MODE === 'yes'
            ? 'WGT_ACTIVITY_LIST'
            : ([`${action}_${functionCode}`, action, subProduct, functionCode, product]
                .map((code) => own(ownLists, code))
                .find((list) => list !== undefined) ?? 'WGT_ACTSUM_PENDAUTH'),
        ),
    ),
});

const whenLoaded = (run: () => unknown): void =>
  VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), 'WSPACE_ACTIVITY_SUMMARY'], () => void loadWorkflow().then(run));

const menuIds = [
  'AUTHORIZE_PENDAUTH_VIEW',
  'REJECT_PENDAUTH_VIEW',
  'VIEW_DETAILS_PENDAUTH_VIEW',
  'VIEW_WF_PENDAUTH_VIEW',
  'SEND_REL_READYREL_VIEW',
  'REJECT_READYREL_VIEW',
  'VIEW_DETAILS_READYREL_VIEW',
  'EDIT_REJTRAN_VIEW',
  'DELETE_REJTRAN_VIEW',
  'VIEW_HIS_REJTRAN_VIEW',
  'VIEW_WF_REJTRAN_VIEW',
  'EDIT_SAVEDRAFT_VIEW',
  'VIEW_DETAILS_SAVEDRAFT_VIEW',
  'VERIFY_ACTIVITY_LIST',
  'DELETE_ACTIVITY_LIST',
  'PRINT_ACTIVITY_LIST',
  'VIEW_DETAILS_SERAUTH_LIST_VIEW',
  'AUTHORIZE_SERAUTH_LIST_VIEW',
  'REJECT_SERAUTH_LIST_VIEW',
  'AUTH_VIEW_CNR',
];

for (const menuId of menuIds) {
  const loadFirst = (call: MenuCall): void =>
    whenLoaded(() => {
      // By then the loaded code has replaced this handler with the real one.
      if (VMHR.getHandler(menuId) !== loadFirst) VMHR.executeHandler(menuId, call);
    });
  VMHR.registerHandler(menuId, loadFirst);
}

/** The lists of all that waits, which are made for desks. */
const forDesks = ['WGT_ACTIVITY_LIST', 'WGT_ACT_AUTH_LQDY'];

/** Rows have codes for where their transactions stand. People read the names. */
function prepare(this: MultiView, viewId: string, definition: ViewRecord): void {
  takeHandler(this, viewId, definition);
  if (systemPreferences.isAtDesk() && forDesks.includes(this.widgetId)) describeMenu(definition);
  const status = definition.VIEW_MD?.FLD_COLUMN_LIST?.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === 'STATUS');
  if (status) status.FLD_DATA_TYPE = 'status';
}

/** Lists in which several transactions can be chosen for the buttons below. */
for (const widgetId of [...forDesks, 'WGT_ACTSUM_PENDAUTH', 'WGT_ACTSUM_READYREL', 'WGT_ACT_AUTH_INVST']) {
  VWEH.registerHandler(
    widgetId,
    VWEC.ROW_CLICK,
    (rows: Row[], list: SelectableList) =>
      void (isFree(widgetId, rows) || validatingTransactionSelect({ mvh: { getGridCmp: () => list } })),
  );
  VWEH.registerHandler(widgetId, VWEC.VIEW_CHANGE, prepare);
  const help = widgetId === 'WGT_ACT_AUTH_LQDY' ? 'Transaction_workflow.htm' : 'Payments/Activity Summary.htm';
  VWEH.registerHandler(widgetId, VWEC.HELP, () => help);
  VWEH.registerHandler(widgetId, VWEC.BBUT_CLICK, function (this: ActivityWidget, buttonId: string, rows: Row[]) {
    whenLoaded(async () => (await import('./several')).actOnSeveral(this, buttonId, rows));
  });
}

VFLR.registerFiles({ AUDIT_LIST_VIEW_WINDOW: () => import('./audit'), INQUIRY_WINDOW: () => import('./inquiry') });
workspaceMenu({
  AUDIT_TRAIL: { form: 'AUDIT_LIST_VIEW_WINDOW', container: 'AUDIT_LIST_VIEW_WINDOW' },
  INQUIRY: { form: 'INQUIRY_WINDOW', container: 'INQUIRY_WINDOW' },
});
