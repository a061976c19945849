// The buttons in a transaction's details.
import { own } from '../../framework/core/vyr';
import type { Row } from '../shell/form';

/** IDs of the buttons by the transaction's status. */
type DetailButtons = Readonly<Record<string, readonly string[]>>;

const approval = ['AUTHORIZE', 'REJECT'];
const mending = ['EDIT_TXN', 'DELETE_TXN'];
const template = ['CNTX_INIT_TRANSACTIO', 'CNTX_TEMP_EDIT', 'CNTX_TEMP_DELETE'];
export const usualButtons: DetailButtons = {
  RA: approval,
  IO: approval,
  AO: ['RELEASE', 'REJECT'],
  RO: mending,
  DR: mending,
  RB: mending,
  TMP: template,
};

const decisions = ['AUTHORIZE', 'REJECT', 'RELEASE'];
/** Those of these buttons that this user may press: the transaction's row says whether they may decide on it. */
export const entitledTo = (buttons: readonly string[], { AUTH_ENTL_FLAG }: Row): string[] =>
  buttons.filter((id) => AUTH_ENTL_FLAG !== 'N' || !decisions.includes(id));

/** Products add buttons of their own. The table that names the transaction most closely counts. */
export const ActionButtonsMapByProd: Record<string, DetailButtons> = { PAYMNT: usualButtons };
export const ActionButtonsMapBySubProd: Record<string, Record<string, DetailButtons>> = {};
export const ActionButtonsMapByFunc: Record<string, Record<string, Record<string, DetailButtons>>> = {};

export function actionBtnSelector(product = '', subProduct = '', functionCode = ''): DetailButtons {
  return (
    own(own(own(ActionButtonsMapByFunc, product) ?? {}, subProduct) ?? {}, functionCode) ??
    own(own(ActionButtonsMapBySubProd, product) ?? {}, subProduct) ??
    own(ActionButtonsMapByProd, product) ??
    {}
  );
}

/** What this user may do about a transaction. */
export function deedsFor({ PRODUCT, SUB_PRODUCT, ACTION, ...row }: Row, status: string = row.STATUS): string[] {
  const special = actionBtnSelector(PRODUCT, SUB_PRODUCT, ACTION);
  return entitledTo((Object.keys(special).length ? special : usualButtons)[status] ?? [], row);
}
