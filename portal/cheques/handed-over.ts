// Who is handed a draft or a manager's cheque, or where it is sent. The window at a desk and the forms have names of their own for that: what was
// made in one of them is read, corrected and approved in another.
import type { Row } from '../shell/form';

type Medium = 'window' | 'form' | 'placeForm';
const names: Record<string, Partial<Record<Medium, string>>> = {
  way: { window: 'DELIVERY_METHOD', form: 'DELIVERY_METHOD', placeForm: '_delMethod' },
  branch: { window: 'collecBranch', form: 'COLL_BRANCH', placeForm: 'CORP_BRANCH_LOOKUP' },
  branchCode: { window: 'collecBranch', form: 'COLL_BRANCH', placeForm: 'collecBranch' },
  person: { window: 'authPerson', form: 'AUTH_NAME', placeForm: 'authPerson' },
  idOfPerson: { window: 'icNo', form: 'AUTH_ID', placeForm: 'icNo' },
  address: { window: 'AddressLine1', form: 'DEL_ADDR1', placeForm: 'delAddress1' },
  secondLine: { window: 'AddressLine2' },
  postcode: { window: 'MAIL_PINCODE', form: 'DEL_PINCODE', placeForm: 'Delivery_Pin' },
  city: { window: 'MAIL_STATE', form: 'DEL_STATE', placeForm: 'Delivery_City' },
  country: { window: 'COUNTRY', placeForm: 'Delivery_Country' },
};
/** Values for which a medium has no field stand behind these. */
const behind: Record<string, string> = { secondLine: 'address', country: 'city' };

function mediumOf({ _delMethod, DELIVERY_METHOD, AUTH_NAME, DEL_ADDR1, authPerson, AddressLine1 }: Row, own: Medium): Medium {
  if (AUTH_NAME || DEL_ADDR1) return 'form';
  if (_delMethod && own !== 'placeForm') return 'placeForm';
  return DELIVERY_METHOD && (authPerson || AddressLine1) ? 'window' : own;
}

/** The values under this medium's names, and none under those of the other: the bank could hand it to either. */
export function handedOver(draft: Row, own: Medium): Row {
  const from = mediumOf(draft, own);
  if (from === own) return {};
  const [gone, found]: [Row, Row] = [{}, {}];
  for (const [fact, { [from]: before = '', [own]: now = names[behind[fact]]?.[own] ?? '' }] of Object.entries(names)) {
    if (before) gone[before] = '';
    if (now) found[now] = [...new Set([found[now], draft[before]])].filter(Boolean).join(', ');
  }
  return { ...gone, ...found };
}
