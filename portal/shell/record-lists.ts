// Members of the bank's replies that all products read as lists. A single record may come without a list around it.
import { recordLists } from '../../framework/core/vyr';

/**
 * Each inner array is spread, so the groups only help reading and the result is one flat list.
 * Names are kept exactly as spelled, which makes BAL_LIST and BalanceList two separate entries.
 */
const lists = [
  ...['ACCGRP_SUMMARY', 'ACCOUNT_DETAILS', 'ACC_BALANCE_LIST', 'UNGROUPED_ACCOUNTS', 'BAL_LIST', 'BalanceList'],
  ...['ENTITLED_ACCOUNTS', 'SELECTED_DETAILS_DEBIT'],
  ...['BILLER_DTLS', 'GET_BILLER_DTLS', 'INV_LIST', 'RES_LIST', 'SUBFORM_MAP', 'res_bill_dtls'],
  ...['CARD_INTERFACE', 'CARD_NUM_LIST', 'CARD_PROD_LIST', 'REPORT_CARD_TYPE', 'STMT_CYCLES'],
  ...['CITY_GRP', 'CNTRY_GRP', 'CNTRY_LIST', 'COUNTRY_INFO', 'ROUTING_NUMBER', 'SERIES_DETAILS'],
  ...['BASE_RATE_LIST', 'CCY_STATUS', 'FX_INTERNALRATES', 'FX_RATES', 'LIB_RECORDS_LIST', 'QUOTE_RATES', 'QUOTE_RATE_MAP', 'RATES_BEFORE'],
  ...['ENTL_COUNTRY_LIST', 'FUND_CODE', 'FUND_DETAILS', 'LEGAL_ENTITY_NAMES', 'OFFERS', 'TENORS'],
  ...['CAL_LIST', 'CRITERIA', 'INSTR_LIST', 'LOANS_DTLS_LIST', 'LOANS_LIST', 'ORGVIEW_CHART_LIST', 'SUB_PROD_LIST'],
  ...['CCY_CUTOFF_DATA', 'CHILD_VALUES', 'IFSC_CODE_DETAILS_MAP', 'PARENT_VALUES', 'PROVIDERS'],
  ...['FILEUPLOAD_NAME', 'REPORT_FILTER_LIST', 'UPLOAD_FILE'],
];
// Nothing is exported here: the names join the framework's shared collection when the module is
// first imported, so it has to be imported for that effect.
for (const name of lists) recordLists.add(name);
