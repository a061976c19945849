// Shows what became of a service request, such as one for a cheque book.
import { asList } from '../../framework/core/lists';
import { askWidget, text, told, type Codes } from '../shell/ask';
import { openForm } from '../shell/open';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import type { Row } from '../shell/form';

const codes: Codes = { product: 'CORESVS', subProduct: 'CHEQUES', function: 'VSBLTY', page: 'SERVICE_REQUEST_VIEW' };
const BUNDLE = 'SERVICE_REQUEST_VIEW';
const WINDOW = 'SERVICE_REQUEST_DETAIL';

/** These values come from the row, as far as it has them, the others from the bank's record. */
const ofRow = ['REQ_TYPE', 'ACC_NO', 'CREATE_DATE', 'EXP_DEL_DATE'];

// Registered when the module loads, so that showServiceRequest can open it by its id. The ids of
// the items match the names in the bank's record, which is how the values find their places.
defineWindow({
  formId: WINDOW,
  title: text('TITLE_SERVICE_REQUEST', BUNDLE),
  bundleKey: BUNDLE,
  bar: { CLOSE: text('LBL_CLOSE', BUNDLE) },
  items: ['OD_REF_NO', ...ofRow, 'STATUS', 'REQ_DET'].map((itemId) => ({ itemId, itemType: 'STATIC_TEXTAREA' })),
  buttons: { [WINDOW]: { CLOSE: [close] } },
});

/**
 * A row with a drillDownKey asks for DRILL_DOWN_DETAILS, any other for GET_DETAILS. The row's
 * reference replaces one in view.
 */
export async function showServiceRequest(row: Row, view: Row): Promise<void> {
  const { OD_REF_NO, drillDownKey = '' } = row;
  const { Service_Request } = await askWidget<{ Service_Request?: Row | Row[] }>(
    codes,
    drillDownKey ? 'DRILL_DOWN_DETAILS' : 'GET_DETAILS',
    { ...view, OD_REF_NO, DRILL_DOWN_KEY: drillDownKey },
  );
  // The bank may send one record or a list, of which the first counts. An empty record is treated
  // like none.
  const [record] = asList(Service_Request);
  if (!record || !Object.keys(record).length)
    return void told({ title: text('TITLE_LOAN_DTL', BUNDLE), message: text('ERR_NO_REQUEST', BUNDLE) });
  // Empty values of the row are left out, so they can't hide the bank's.
  const known = Object.fromEntries(ofRow.filter((field) => row[field]).map((field) => [field, row[field]]));
  await openForm({ form: WINDOW, container: WINDOW, mode: 'view', set: { ...record, ...known, OD_REF_NO } });
}
