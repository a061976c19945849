// Reports: the tree of available ones, the form that defines one, and the list of finished ones.
import { frameworkText } from '../../framework/core/bundles';
import { CommManager } from '../../framework/core/message-bus';
import { ajaxPiggyback } from '../../framework/core/piggyback';
import { VFLR, VGH, VWEH } from '../../framework/core/registries';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { askUser } from '../../framework/forms/dialogs';
import { findWidget } from '../../framework/views/shown-widgets';
import { showFailure } from '../shell/ask';
import { openFile } from '../shell/download';
import { defineList, openMenu } from '../shell/list';
import { getFormContainerArray, opener, type Run } from '../shell/open';
import type { FormManager } from '../../framework/forms/manager';
import type { ViewRecord } from '../../framework/views/model';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { isLeaf, type TreeRecord } from '../../framework/views/tree';
import type { Apps } from '../../framework/views/widget-loader';
import type { Row } from '../shell/form';

const widgets = { tree: 'WGT_AVL_REPORT', form: 'REPORT_DEF_FORM_APP', written: 'WGT_GEN_REPORT' };
const formId = 'INFO_RPT_DEF_FORM';

VFLR.registerFiles({ [formId]: () => import('./definition'), RPT_SCHEDULE_FORM: () => import('./schedule') });

/** The code for clicks loads with the first click. */
const later = (run: (actions: typeof import('./actions')) => unknown): void => void import('./actions').then(run).catch(showFailure);

const formIn = (widget?: MultiView): FormManager | undefined => widget?.getViewObj()?.renderFormView?.() as FormManager | undefined;

function open(node: Row): void {
  VGH.registerHandler('REPORTDATA', {
    REPORT_ID: node.REPORT_ID,
    PARENT_REPORT_ID: node.parentReportId,
    REPORT_FUNC_CODE: node.REPORT_FUNC_CODE,
    REPORT_PRODUCT_CODE: node.REPORT_PROD_CODE,
    REPORT_SUB_PRODUCT_CODE: node.REPORT_SUB_PROD_CODE,
    IS_SCHEDULED: node.IS_SCHEDULED,
  });
  CommManager.raiseEvent('loadReportFormApp');
}

/** Opens another report in the form. If the current one has changes, the user is asked first. */
VWEH.registerHandler(widgets.tree, 'treeclick', (id: string, _group: string, node: Row) => {
  if (id === 'root') return;
  if (!formIn(findWidget(widgets.form))?.isTouched) return open(node);
  const question = { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO' } as const;
  askUser({ ...question, title: frameworkText('LBL_WARN'), message: frameworkText('LBL_CANCEL_CONFIRM') }, () => open(node));
});

/** The bank's own reports can't be deleted. */
VWEH.registerHandler(widgets.tree, 'treecontextclick', (id: string, node: TreeRecord, _hasData: boolean, event: MouseEvent) => {
  if (id === 'root' || String(node.parentReportId) === '-1') return;
  openMenu([{ label: frameworkText('LBL_DELETE'), run: () => later(({ remove }) => remove({ ...node, leaf: isLeaf(node) })) }], event);
});

VWEH.registerHandler(widgets.written, 'viewchange', function (this: MultiView) {
  this.ownMenu = () => true;
});
VWEH.registerHandler(widgets.written, 'cellclick', (_id: string, _value: unknown, { data }: { data: Row }) =>
  later(({ showStatus }) => showStatus(data)),
);
VWEH.registerHandler(
  widgets.written,
  'contextclick',
  (_element: string, _id: string, _value: unknown, { data }: { data: Row }, event: MouseEvent) =>
    openMenu(
      [
        ...(data.RD_STATUS === 'DELETED' ? [] : [{ label: frameworkText('RunNow'), run: () => later(({ runAgain }) => runAgain(data)) }]),
        ...(['PUBLISHED', 'NOTIFIED', 'NOTIFICATION_FAILED'].includes(data.STATUS)
          ? [{ label: frameworkText('Download Report'), run: () => later(({ download }) => download(data)) }]
          : []),
      ],
      event,
    ),
);

VWEH.registerHandler(widgets.form, 'bbuttonclick', function (this: MultiView, button: string) {
  const fm = formIn(this);
  if (fm) later(({ press }) => press(button, fm));
});

/** Opens a report or an advice that the bank writes regularly. */
const showWritten: Run = ({ record }) =>
  openFile({ INPUT_ACTION: 'REPORT_DETAIL_ACTION', REPORT_SEQUENCE: String(record!.data.REPORT_SEQUENCE) }, 'ReportDownloadServlet');
for (const widget of ['REPORTS_LIST_VIEW', 'ADVICES_LIST_VIEW']) {
  defineList(widget, {
    click: { REPORT_NAME: showWritten },
    // The bank may show the name as a link.
    on: { [VWEC.DRILL_DOWN]: (_name: string, _column: string, record: Row) => opener(showWritten)({ record }) },
  });
}

/** The form stays empty until a report is chosen. */
VWEH.registerHandler(widgets.form, 'viewchange', (_id: string, { VIEW_MD: md }: ViewRecord) => void (md!.FLD_VIEW_TYPE = 'EMPTY'));

async function show(kind: 'FORM' | 'EMPTY', about: Row = {}): Promise<void> {
  const widget = findWidget(widgets.form) as Apps | undefined;
  if (!widget?.vmd?.VIEW_MD) return;
  if (kind === 'FORM') {
    await new Promise<void>((loaded) => VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), 'FORM_VIEW'], () => loaded()));
    await VFLR.load(formId);
  }
  widget.vmd.VIEW_MD.FLD_VIEW_TYPE = kind;
  widget.portlet?.showView(about);
  // When the long form closes on a small screen, the user would be left among the lists below it, so this scrolls back.
  if (kind === 'EMPTY') widget.portlet?.getItem(0).getLayer().scrollIntoView({ block: 'center' });
}

const receivers: Record<string, () => unknown> = {
  loadReportFormApp: () => show('FORM', VGH.getHandler('REPORTDATA') as Row),
  loadReportEmptyApp: () => show('EMPTY'),
  refreshAvailableReports: () => findWidget(widgets.tree)?.refresh(),
  refreshGeneratedReports: () => findWidget(widgets.written)?.refresh(),
};
/** The request is marked, so that it doesn't cause another check. */
VGH.registerHandler('refreshGeneratedReportWidget', () => findWidget(widgets.written)?.refresh(ajaxPiggyback.generatePiggybackRequest({})));
for (const [event, receive] of Object.entries(receivers)) CommManager.registerHandler(event, 'reports', undefined, receive);
