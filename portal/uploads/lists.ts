// The lists of files that wait for a decision, and what their rows open. Loads with the page.
import { TRB } from '../../framework/core/bundles';
import { VMHR, VWEH } from '../../framework/core/registries';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { showFailure, text } from '../shell/ask';
import { defineList, defineView } from '../shell/list';
import { rowMenu, type Run } from '../shell/open';
import type { Row } from '../shell/form';
import type { Mode } from './decisions';

const open =
  (mode: Mode): Run =>
  async ({ record }) =>
    (await import('./review')).openFile(mode, record?.data ?? {}, record?.that);
const [check, approve] = [open('FILE_VERIFY'), open('FILE_AUTH')];

/** Replaces the bank's code by its text, if it has one. */
const readStatus = (rows: Row[]): void => {
  for (const row of rows) if (row.FILE_STATUS) row.FILE_STATUS = text(row.FILE_STATUS, TRB.CASH);
};
defineList('WGT_FILE_UPLOAD_LIST', { click: { row: check }, on: { [VWEC.LOAD]: readStatus } });
defineList('WGT_FILE_UPLOAD_AUTH', { click: { row: approve }, on: { [VWEC.LOAD]: readStatus } });
defineList('WGT_ACTSUM_FP_READYREL', { on: { [VWEC.LOAD]: readStatus } });

const marketFile: Run = async ({ record }) => (await import('./market')).showFile(record!.data);
for (const widget of ['WGT_PENDAUTH_FUPLD_EIP', 'WGT_REJTRAN_FUPLD_EIP']) defineList(widget, { click: { row: marketFile } });

const imported = () => import('./imported');
defineList('WGT_IMP_FILE_CARDPAY', {
  click: { row: async ({ record }) => (await imported()).showImported(record?.data ?? {}) },
  on: {
    async [VWEC.BBUT_CLICK](this: MultiView, buttonId: string, rows: Row[]) {
      if (buttonId === 'SUBMIT') await (await imported()).submitImported(this, rows).catch(showFailure);
    },
  },
});
// Phones open these from the row's menu, not by a tap.
rowMenu({ FILE_VERIFY_OPEN: check, FILE_AUTH_OPEN: approve });

const beneficiaries =
  (...kind: Parameters<(typeof import('./library'))['openBeneficiaries']>): Run =>
  async (call) =>
    (await import('./library')).openBeneficiaries(...kind)(call);
const [waiting, rejected, remove] = [
  beneficiaries('waiting'),
  beneficiaries('rejected'),
  beneficiaries('rejected', 'CONTAINER_BENEUPLOAD_DEL'),
];
defineList('WGT_BENEUPLOAD_PENDAUTH', { click: { row: waiting } });
defineList('WGT_REJECTED_BENEUP', { click: { row: rejected } });
rowMenu({ BENEUPLOAD_OPEN: waiting, BENEUPLOAD_REJECTED_OPEN: rejected, BENEUPLOAD_DELETE: remove });
/** The bank may have this list in any widget. */
defineView('LIBUP_VER_VIEW', waiting);

/** At a desk the counts are links of a grid. */
VWEH.registerHandler('WGT_FILEUPLOAD_COUNT', VWEC.DRILL_DOWN, (_count: unknown, COLUMN_ID: string, { data }: { data: Row }) =>
  VMHR.executeHandler('WGT_FILEUPLOAD_COUNT', { ...data, COLUMN_ID }),
);
