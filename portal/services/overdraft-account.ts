/** The account whose overdraft is to change: chosen in the form, or the one whose row has opened it. */
export const accountOfOverdraft = {
  shown: 'DEBIT_ACCOUNT_NO',
  number: 'ACCOUNT_NO',
  currency: 'CC',
  name: 'ACC_NAM',
  alias: 'ALIAS_NAM',
  type: 'ACC_TYP',
  available: 'AVAIL_BALNCE',
  branch: 'DEBIT_BRANCH',
  country: 'COUNTRY_NAME',
  countryCode: 'COUNTRY_CODE',
};
