// The details of one transaction, with its files: images of cheques, advices, and a page of its own.
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { ask, refuse, type Codes } from '../shell/ask';
import { openFile } from '../shell/download';
import { defineForm, type Row, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { openPaper } from './paper';
import { detailCodes } from './transactions';

const files: Codes = { product: 'CORESVS', subProduct: 'CASAISS', function: 'VSBLTY', page: 'DOWNLD_FRMT_CODE' };

interface Paper {
  action: string;
  /** The request's parameter for the account. */
  account: 'ACCOUNT_NUMBER' | 'PORTAL_ACC_ID';
  /** The list and the field of the answer with the file's reference. */
  found: [list: string, field: string];
  sendsForm?: boolean;
}

/** Asks the bank for the file's reference, then opens the file. */
const fetchPaper =
  ({ action, account, found: [list, field], sendsForm }: Paper): Step =>
  async (fm) => {
    const reply = await ask<Row>(files, action, {
      INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
      ACC_NO_DOWNLOAD: opened(fm)[account],
      ...(sendsForm && { FORM_DATA: JSON.stringify(fm.getModelData()) }),
      UNIQ_TXN_REF_NO: opened(fm).UNIQ_TXN_REF_NO,
    });
    const FILE_URL = asList<Row>(reply[list])[0]?.[field];
    if (!FILE_URL) return refuse('ERR_NO_PAPER');
    openPaper(FILE_URL);
  };

/** Opens the transaction's page as a file. Advices of transfers between banks also need the leg's number. */
const pdf =
  (withLeg: boolean): Step =>
  (fm) => {
    const { UNIQ_TXN_REF_NO, UNQ_LEG_NO, ACCOUNT_NUMBER } = opened(fm);
    openFile(
      {
        PAGE_CODE_TYPE: detailCodes.page,
        PRODUCT_NAME: 'CUSER',
        INPUT_SUB_PRODUCT: 'CUSER',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        INPUT_ACTION: 'EXPORT_ACTION',
        EXPORT_FORMAT: 'TRANSPDF',
        WIDGET_ID: 'WGT_STMT_DETAIL',
        VIEW_ID: 'STMT_DETAIL_VIEW',
        MSG_LINE: UNIQ_TXN_REF_NO,
        ...(withLeg && { UNIQUE_LEGNO: UNQ_LEG_NO }),
        ACCOUNT_NUMBER,
      },
      'ExportServiceServlet',
    );
  };

const steps: Record<string, Step[]> = {
  VIEW_CHQ_IMG: [
    fetchPaper({ action: 'CHQ_IMAGE_DOWNLOAD', account: 'ACCOUNT_NUMBER', found: ['VIEW_CHQ_IMG_STREAM', 'IMG_URL'], sendsForm: true }),
  ],
  VIEW_CREDIT_ADV: [fetchPaper({ action: 'CREDIT_ADV_DOWNLOAD', account: 'PORTAL_ACC_ID', found: ['VIEW_CRDT_ADV_STREAM', 'FILE_URL'] })],
  VIEW_DEBIT_ADV: [fetchPaper({ action: 'DEBIT_ADV_DOWNLOAD', account: 'PORTAL_ACC_ID', found: ['VIEW_DBDT_ADV_STREAM', 'FILE_URL'] })],
  VIEW_SWIFT_AD: [pdf(true)],
  PDF: [pdf(false)],
};
const containers = [
  'CONTAINER_TRANS',
  'CONTAINER_SWIFTCREDIT',
  'CONTAINER_SWIFTDEBIT',
  'CONTAINER_TRANSCHQ',
  'CONTAINER_TRANS_VIEW',
  'ISLM_CONTAINER_TRANSSWFT',
  'ISLM_CONTAINER_SWIFTCREDIT',
  'ISLM_CONTAINER_SWIFTDEBIT',
];

defineForm({ formId: 'FORM_CASASVS_DETAIL_CLK', buttons: Object.fromEntries(containers.map((container) => [container, steps])) });
