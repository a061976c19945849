import type { Fields } from '../transactions';
import { banks, countries } from './banks';

type Beneficiary = [gcif: string, name: string, account: string, currency: string, bank: number];

const beneficiaries: readonly Beneficiary[] = [
  ['CEDAR', 'Anatolia Packaging', 'DE44500105175407324931', 'EUR', 0],
  ['CEDAR', 'City Power', 'DE89370400440532013000', 'EUR', 1],
  ['CEDAR', 'Blue Harbour Hotels', 'GB33BUKB20201555555555', 'GBP', 2],
  ['CEDAR', 'Warehouse rent', 'DE02120300000000202051', 'EUR', 0],
  ['HARBOUR', 'North Sea Fisheries', 'GB94BARC10201530093459', 'GBP', 2],
  ['HARBOUR', 'Ice delivery', 'GB29NWBK60161331926819', 'GBP', 2],
];

/** A registered beneficiary as lists and payment forms take it. */
export const beneficiaryRows = (gcif: string): Fields[] =>
  beneficiaries.flatMap(([owner, name, account, currency, bank], index) => {
    const { name: bankName, bic, branch, city, country } = banks[bank];
    return owner === gcif ? [{
      OD_REF_NO: `B${String(index + 1).padStart(5, '0')}`, BENEID: name.toUpperCase().replaceAll(' ', ''), ALIAS_NAME: name, ACCO_NAME: name,
      BENE_ACC_NO: account, INPUT_DEBIT_CURRENCY: currency, BANK_NAME: bankName, SWIFTCODE: bic, BENE_BRANCH: branch,
      BENE_BRANCH_CITY: city, BENE_BANK_COUNTRY: countries[country], INPUT_BENE_COUNTRY: country,
    }] : [];
  });
