// The statements of a card or an account. The bank writes one for each cycle, which the user opens as a file.
import { preferences } from '../../framework/core/preferences';
import { openPaper } from '../accounts/paper';
import { ask, showFailure, text } from '../shell/ask';
import { openForm } from '../shell/open';
import { drawRows } from '../shell/rows';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import type { Row } from '../shell/form';

const WINDOW = 'STATEMENT_CYCLES';

/** Rows of cards have this column, even if it is empty. */
const isCard = ({ CARD_NO }: Row): boolean => CARD_NO !== undefined && CARD_NO !== null;

/**
 * The codes are written into the caller's own row, and this has to come before the request, as
 * JSON_DATA sends the whole row with them. A row with PORTFOLIO_REQUEST asks under NETPOS, other
 * cards under CARDSVS.
 */
async function cyclesOf(row: Row): Promise<Row[]> {
  if (isCard(row))
    Object.assign(row, {
      OD_PRODUCT_CODE: 'CORESVS',
      OD_SUBPROD_CODE: row.PORTFOLIO_REQUEST ? 'NETPOS' : 'CARDSVS',
      OD_FUNC_CODE: 'VSBLTY',
    });
  // An account's row is left unchanged and asks under CUSER for both codes.
  const [product, subProduct] = isCard(row) ? [row.OD_PRODUCT_CODE, row.OD_SUBPROD_CODE] : ['CUSER', 'CUSER'];
  // If the answer has no STMT_CYCLES, the list is empty and the window shows its text for no
  // statements.
  const { STMT_CYCLES = [] } = await ask<{ STMT_CYCLES?: Row[] }>(
    { product, subProduct, function: 'VSBLTY', page: 'BILFRM' },
    'STMT_ACTION',
    { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), JSON_DATA: JSON.stringify(row), ACC_TYPE: isCard(row) ? 'C' : 'A' },
  );
  return STMT_CYCLES;
}

/**
 * Takes two rows: the card or account that the window was opened for, and the cycle whose menu was
 * used. The first gives the number and the type, the second the dates and the file name.
 */
async function download(row: Row, { START_DT, END_DT, FileName }: Row): Promise<void> {
  const { FILE_URL } = await ask<Row>(
    { product: 'CORESVS', subProduct: isCard(row) ? 'CARDSVS' : 'CASASVS', function: 'VSBLTY', page: 'DOWNLD_FRMT_CODE' },
    'STMT_ACTION_DOWNLOAD',
    {
      INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
      ACC_NO_DOWNLOAD: row.OD_PORTAL_ACC_ID || row.OD_PORTAL_ACC_NO,
      START_DT,
      END_DT,
      FILE_NAME: FileName,
      ACC_TYPE: isCard(row) ? 'C' : 'A',
    },
  );
  openPaper(FILE_URL);
}

defineWindow({
  formId: WINDOW,
  title: text('LBL_STATEMENTS'),
  bundleKey: 'CASH',
  items: [{ itemId: 'CYCLES', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' }],
  bar: { CLOSE: text('LBL_CLOSE') },
  width: 640,
  on: {
    vyrexternalplugin: {
      CYCLES: ({ additionalConfig: { row, cycles } }) =>
        drawRows({
          rows: cycles,
          none: text('LBL_NO_STATEMENTS'),
          columns: ['START_DT', 'END_DT'].map((id) => ({ id, label: text(`LBL_${id}`), isDate: true })),
          // The menu doesn't wait for the download, so a failure has to be shown here.
          menu: (cycle) => [{ label: text('LBL_DOWNLOAD'), run: () => void download(row, cycle).catch(showFailure) }],
        }).element,
    },
  },
  buttons: { [WINDOW]: { CLOSE: [close] } },
});

/**
 * The cycles are loaded before the window opens. If that request fails, no window appears and the
 * caller gets the error.
 */
export async function getCallStatementCycWindow(row: Row): Promise<void> {
  await openForm({ form: WINDOW, container: WINDOW, extra: { row, cycles: await cyclesOf(row) } });
}
