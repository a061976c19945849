// The kinds of payment that can be sent together. Each has fields of its own, whose names begin with its prefix.
import { get } from '../../shell/fields';
import type { FormManager } from '../../../framework/forms/manager';

export interface Kind {
  type: string;
  prefix: string;
  subProduct: string;
  /** Fields that not every kind has. */
  more?: string[];
  /** The payment can be in the currency of either account. */
  isWithinBank?: boolean;
  /** Cards are paid in their own currency, at the bank's own rate. */
  isCard?: boolean;
}
export const kinds: readonly Kind[] = [
  { type: 'CBFT', prefix: '', subProduct: 'UKCBFT', more: ['CHARGE_ACC_NO', 'PURPOSE_CODE', 'CHARGES_TO'] },
  { type: 'BKSIBT', prefix: 'INTRA_', subProduct: 'BKSIBT', isWithinBank: true },
  { type: 'BKSIFT', prefix: 'BOOK_', subProduct: 'BKSIFT', isWithinBank: true },
  { type: 'MESRNT', prefix: 'UAEFTS_', subProduct: 'MESRNT', more: ['CHARGE_ACC_NO'] },
  { type: 'INDPAY', prefix: 'NRI_', subProduct: 'INDPAY', more: ['CHARGE_ACC_NO', 'PAYMENT_TYPE', 'PURPOSE_CODE'] },
  { type: 'CARDPAY', prefix: 'CRDPY_', subProduct: 'CARDPAY', more: ['CHARGE_ACC_NO'], isCard: true },
];

/** The field in which the kind is chosen. */
export const TYPE = 'ONLINE_BULK_TXN_TYPE';
export const kindOf = (type: string): Kind | undefined => kinds.find((kind) => kind.type === type);
export const chosenKind = (fm: FormManager): Kind | undefined => kindOf(get(fm, TYPE));

const asked = ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'PAYMENT_CURRENCY', 'PAYMENT_AMOUNT', 'INPUT_VALUE_DATE', 'USER_REF'];
/** What a payment of this kind is asked for, by the names that all kinds share. */
export const fieldsOf = ({ more = [], isCard }: Kind): string[] => [...asked, ...(isCard ? [] : ['CONTRACTS']), ...more];
export const inputs = (kind: Kind): string[] => fieldsOf(kind).map((field) => kind.prefix + field);
