// The road of a payment whose fields stand in the app: how it begins, what stops it, and how it is sent.
import { preferences } from '../../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { takeOpened } from '../../shell/account';
import { answerTo } from '../../shell/answers';
import { ask, refuse, type Codes } from '../../shell/ask';
import { get, isViewMode } from '../../shell/fields';
import { change, pick, take, type Fill, type Row, type Step } from '../../shell/form';
import { isReopened } from '../../shell/open';
import { isKept, opened, take as takeStored } from '../../shell/saved';
import { saveFields } from '../../shell/window';
import { AMOUNTS } from '../core/fields';
import { askStored, identityOf, type OwnWindow } from './stand-in';
import type { FormManager } from '../../../framework/forms/manager';

/** What the bank says to begin with. */
export interface First {
  /** Key of the text that says why there is no such payment now. */
  refusal?: string;
  SUBPRODUCT_LIST?: string[];
  CURRENT_BUSINESS_DATE?: string;
  /** Records of accounts. The first one pays. */
  DEBIT_DETAILS?: Row[];
  DETAIL?: Row;
  INIT?: { ENTITLEMENT_CHECK_EDIT?: string };
}

/** Where a window keeps the account that pays and the payee, and what their records fill. */
export interface Sides {
  account: string;
  ofAccount: Fill;
  payee: string;
  fill: Fill;
}

/** Its values don't come from another form, or from whoever shows it. */
export const isFresh = (fm: FormManager): boolean => !isKept(fm) && !isReopened(fm) && !isViewMode(fm);

/** Why nobody may go on with it. */
function refusalOf({ refusal, SUBPRODUCT_LIST, INIT }: First, { subProduct }: Codes, isStored: boolean): string | undefined {
  if (isStored) return INIT?.ENTITLEMENT_CHECK_EDIT === 'SUCCESS' ? undefined : 'ERR_EDIT_ENTITLED_ACC';
  return refusal ?? ([SUBPRODUCT_LIST].flat().includes(subProduct) ? undefined : 'ERR_NO_ENTITLED_ACC');
}

/** Asks for the stored payment, or for what a new one begins with: the bank's day, and the account or the payee whose row opened it. */
export async function begin(
  fm: FormManager,
  window: OwnWindow,
  { account, ofAccount, payee, fill }: Sides,
  reads: (reply: Row) => First,
): Promise<void> {
  const row = opened(fm);
  const isStored = get(fm, 'Mode_Obj') === 'edit';
  const { OD_PORTAL_ACC_NO: INPUT_DEBIT_ACC_NO, PARENT_VALUES: [parent] = [], CHILD_VALUES: [details] = [] } = row;
  const more = {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    ...(INPUT_DEBIT_ACC_NO && { PREDATA_MODE: get(fm, 'exdata'), INPUT_DEBIT_ACC_NO }),
  };
  const reply = await answerTo(fm, [], () => (isStored ? askStored(window, row, 'EDIT') : ask<Row>(window.codes, 'INIT_ACTION', more)));
  if (!reply) return;
  const first = reads(reply);
  const refusal = refusalOf(first, window.codes, isStored);
  if (refusal) {
    VYRFORMCONTAINER.closeForm(fm);
    return void refuse(refusal);
  }
  if (isStored) return void takeStored(fm, { DETAIL: first.DETAIL });
  const { CURRENT_BUSINESS_DATE, DEBIT_DETAILS: [paying] = [] } = first;
  change(fm, {
    set: { CURRENT_BUSINESS_DATE, INPUT_VALUE_DATE: CURRENT_BUSINESS_DATE },
    // One that is made of an earlier payment has its own amount.
    empty: get(fm, 'CLONE_PAY') === 'YES' ? AMOUNTS : [],
  });
  if (paying) takeOpened(account, ofAccount)(fm, paying);
  if (parent && details) take(fm, payee, pick({ ...parent, ...details }, fill));
}

export type Status = 'RA' | 'RB' | 'DR' | 'TMP';
/** The status says what becomes of it. What goes on to be approved is read once more, and signed. */
export const sends =
  ({ id, codes, modes }: OwnWindow, status: Status): Step =>
  (fm, button) => {
    const INPUT_MODE = get(fm, 'Mode_Obj') === 'edit' ? (modes?.EDIT ?? 'EDIT') : 'ADD';
    Object.assign(button, {
      eventId: id,
      actionCode: status === 'TMP' ? 'SAVE_TEMP' : 'SAVE_TXN',
      productCode: codes.product,
      subProdCode: codes.subProduct,
      functionCode: codes.function,
      pageCode: codes.page,
      txnStatus: status,
      ...(status.startsWith('R') && { authType: 'O', eventPreProcessors: { PRECONFIRM: 'Y', REAUTH: 'Y' } }),
      ...saveFields(status, {}, { ...identityOf(fm.getModelData()), INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), INPUT_MODE }),
    });
  };
