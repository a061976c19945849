// The bank's lists have different names for the same facts. Here each fact gets one name, by which all code reads it.
import { inOurNames, type OtherNames } from '../shell/names';
import type { Row } from '../shell/form';

const spellings: OtherNames = {
  STATUS: ['TXN_STATUS'],
  CURRENCY: ['INV_CCY', 'PO_CCY'],
  INVOICE_AMOUNT: ['INVOICE_AMT'],
  INVOICE_AMT: ['INVOICE_AMOUNT'],
  PAID_AMOUNT: ['PAID_AMT'],
  PAID_AMT: ['PAID_AMOUNT'],
  OUT_STANDING_AMT: ['OUTSTANDING_AMOUNT', 'INVOICE_AMOUNT'],
  SUPPLIER_NAME: ['SELLER_NAME', 'CORPORATE_NAME_REC'],
  BUYER_NAME: ['CORPORATE_NAME'],
  SELLER_INTERNAL_CIF: ['SUPPLIER_INTERNAL_CIF'],
  BUYER_ID: ['BUYER_CIF'],
  BUYER_CIF: ['BUYER_CODE', 'BUYER_ID'],
  SELLER_CIF: ['SUPPLIER_CODE'],
  PO_NUMBER: ['PURCHASE_ORD_NO', 'PURCHASE_ORDER_NUMBER'],
  PO_REF_NO: ['PURODR_REF_NUMBER', 'PO_NO'],
  TOTAL_PO_AMOUNT: ['GRAND_TOT_AMT', 'PURCHASE_ORDER_VALUE'],
  PO_COMPLETION_DATE: ['PURCH_ORD_COMP_DATE', 'PURCHASE_ORDER_COMPLETION_DATE'],
};
export const named = (row: Row): Row => inOurNames(row, spellings);

/** Amounts come with or without commas. */
export const isAboveZero = (amount: unknown): boolean => Number(String(amount ?? '').replaceAll(',', '')) > 0;
