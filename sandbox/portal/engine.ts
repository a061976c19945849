import { appStoreAnswers } from './answers/app-store';
import { metadataAnswers } from './answers/metadata';
import { transactionAnswers } from './answers/transactions';
import { storeFile } from './answers/uploads';
import { pageOf } from './lists';
import { answerOnce } from './once';
import { refuse, value } from './refusals';
import { additionalData, functionKey, functions, replies, rows } from './registry';
import { functionOf, type Answer, type Call } from './share';
import { isAllowed, type Fields } from './transactions';

/** Pages read what a row allows from the names of a map. */
const withMenuNames = (row: Fields): Fields =>
  Array.isArray(row.MENUS_AVAILABLE) ? { ...row, MENUS_AVAILABLE: Object.fromEntries(row.MENUS_AVAILABLE.map((id) => [id, 'Y'])) } : row;

const listData: Answer = (call) => {
  const { params, user } = call;
  const found = rows.get(params.WIDGET_ID);
  if (!found) return refuse('UNKNOWN_ACTION');
  const ADDITIONAL_DATA = additionalData.get(params.WIDGET_ID)?.(call) ?? {};
  const { ALL_RECORDS, TOTAL_COUNT } = pageOf(found(call), params, user.language);
  return value({ ALL_RECORDS: params.__LISTVIEW_REQUEST ? ALL_RECORDS.map(withMenuNames) : ALL_RECORDS, TOTAL_COUNT, ADDITIONAL_DATA });
};

/** Answers by action code. Those that only one product needs stand in its share, under `replies`. */
const answers = new Map<string, Answer>(
  Object.entries({
    ...metadataAnswers,
    ...transactionAnswers,
    ...appStoreAnswers,
    INIT_DATA_ACTION: listData,
    REFRESH_WIDGET_ACTION: listData,
    FILE_ATTACH_ACTION: storeFile,
    ACTIVE_TOKEN: () => ({ success: 'true' }),
    LOAD_NOTE: () => ({ MESSAGE: '', NOTES_DATE: '' }),
  }),
);

function readJson(text: string): Fields | undefined {
  try {
    const read: unknown = JSON.parse(text);
    return typeof read === 'object' && read !== null ? (read as Fields) : undefined;
  } catch {
    return undefined;
  }
}

const isCode = /^[A-Z][A-Z0-9_]*$/i;
const codes = ['PAGE_CODE_TYPE', 'INPUT_ACTION', 'PRODUCT_NAME', 'INPUT_SUB_PRODUCT', 'INPUT_FUNCTION_CODE'];

/** Every user may change their own settings, which are saved like transactions. */
const isOwnMatter = ({ PAGE_CODE_TYPE, INPUT_FUNCTION_CODE }: Call['params']): boolean =>
  PAGE_CODE_TYPE === 'GLOBALPREF' && INPUT_FUNCTION_CODE === 'VSBLTY';

/** The approver of a deposit accepts what has changed while it waited. The answer itself checks who may do that. */
const isAgreement = ({ INPUT_ACTION, PAGE_CODE_TYPE }: Call['params']): boolean =>
  INPUT_ACTION === 'UPDATE_TXN' && PAGE_CODE_TYPE === 'INVT_TD';

/** Answers one request to the controller servlet, or says why not. */
export function answer(request: Omit<Call, 'data'>): unknown {
  const { params, user } = request;
  const data = readJson(params[params.JSON_TO_HASH_MAP_SUPPORT_FLAG] ?? '{}');
  if (!data || !codes.every((code) => isCode.test(params[code] ?? ''))) return refuse('FORMAT');
  if (
    !functions.has(functionKey(functionOf(params))) ||
    !(isOwnMatter(params) || isAgreement(params) || isAllowed(user, params.INPUT_ACTION))
  )
    return refuse('NOT_ENTITLED');
  const { PRODUCT, SUBPROD, FUNCTION } = functionOf(params);
  const general = answers.get(params.INPUT_ACTION);
  const own = [params.PAGE_CODE_TYPE, SUBPROD, FUNCTION, PRODUCT]
    .map((code) => replies.get(`${params.INPUT_ACTION} ${code}`))
    .find(Boolean);
  // A share's answer may return nothing: then the general answer applies.
  const known: Answer | undefined = own && general ? (call) => own(call) ?? general(call) : (own ?? general);
  if (!known) return refuse('UNKNOWN_ACTION');
  return answerOnce(request, params.REQUEST_ID, () => known({ ...request, data }));
}
