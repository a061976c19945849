// Shows one of several transactions that are about to be confirmed together.
import { VWEH } from '../../framework/core/registries';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { cardFunctions } from '../services';
import { ifAnswered } from '../shell/answers';
import { ask, showFailure } from '../shell/ask';
import { getViewTranDetails } from './dispatch';
import { multitranselect } from './pre-confirmation';
import { activityCodes, withRequestFields, type ActivityRecord } from './records';
import type { Row } from '../shell/form';

const withFiles = ['AOCLMT', 'AOCCARD'];

const cardFields = [
  'CRD_AVAL_CREDIT_LMT',
  'CRD_HOLDER_NM',
  'CRD_CCY',
  'CRD_OUTSTANDING_BAL',
  'CRD_CARD_PRODUCT',
  'CRD_STAT',
  'CRD_TOT_CREDIT_LMT',
  'CRD_CARD_NO',
  'CRD_REASON',
];

/** The first values of the form that shows a card request. */
function cardDetails(reply: Row, { OD_FUNCTION_CODE }: Row, subProduct: string): Row {
  const copied = [...cardFields, ...(withFiles.includes(subProduct) ? ['CRD_ATTACHMENTS', 'FILE_NAME'] : [])];
  return {
    ...Object.fromEntries(copied.map((field) => [field, reply[field]])),
    CRD_REQ_TYPE: OD_FUNCTION_CODE,
    CRD_ACTION: reply.CRD_REASON,
    CELLCLICKFLAG: 'Y',
  };
}

/** No buttons: the decision is made in the window below. */
const onlyToRead = { allowed: [] };

/** What the form of a card request reads from the list that it was opened from. */
interface CardRequestSource extends MultiView {
  reqtype?: string;
  record?: ActivityRecord;
  Widobj?: unknown;
  Metadata?: Row;
}

async function openCardRequest(widget: CardRequestSource, record: ActivityRecord, subProduct: string): Promise<void> {
  const { data } = record;
  const codes = { ...activityCodes, page: 'CARD_DETAILS' };
  // Without it, the request itself can still be read.
  const reply = await ifAnswered(ask(codes, 'GET_CARD_DETAILS', { INPUT_REFERENCE_NO: data.TXN_REF_NUM }));
  const known = cardDetails(reply ?? {}, data, subProduct);
  multitranselect.activityWidRef = widget;
  const json = Object.assign(withRequestFields(record).json, {
    ACTION: cardFunctions[subProduct],
    SUB_PRODUCT: subProduct,
    PRODUCT: 'CORESVS',
    INPUT_REFERENCE_NO: data.TXN_REF_NUM,
    INPUT_VER_NO: data.INPUT_VER_NO,
    ...onlyToRead,
    known,
  });
  Object.assign(widget, { reqtype: subProduct, record, Widobj: widget, Metadata: known });
  getViewTranDetails(widget, json);
}

/** Called with the cell, its column and the row. */
function drillDownHandler(this: MultiView, _value: unknown, _columnId: string, record: ActivityRecord): void {
  const { SUB_PRODUCT: subProduct = '' } = record.data;
  if (!Object.hasOwn(cardFunctions, subProduct)) return getViewTranDetails(this, { ...record.data, ...onlyToRead });
  openCardRequest(this, record, subProduct).catch(showFailure);
}

VWEH.registerHandler('WGT_ASW_MULTI_PRECON', VWEC.DRILL_DOWN, drillDownHandler);
