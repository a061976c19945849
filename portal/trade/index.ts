// The libraries of texts and banks for trade transactions. One user adds entries, another approves them.
import { asList } from '../../framework/core/lists';
import { ask } from '../shell/ask';
import { openForm, rowMenu, type Run } from '../shell/open';
import type { Row } from '../shell/form';

interface Library {
  page: string;
  subProduct: string;
  functionCode: string;
  /** The column and parameter with the entry's ID. */
  id: string;
  form: string;
  fields: readonly string[];
}

const clause: Library = {
  page: 'TCLIB',
  subProduct: 'CLAUSELIB',
  functionCode: 'CLAUSEAD',
  id: 'CLAUSE_ID',
  form: 'FORM_CLAUSE',
  fields: ['SHORT_DESC', 'CLAUSE_NAME', 'CLAUSE_CAT', 'CLAUSE_TEXT', 'MAINTNCE_TYPE', 'CLAUSE_ID'],
};
const bank: Library = {
  page: 'BANK_FORM',
  subProduct: 'BANKLIB',
  functionCode: 'BANKAD',
  id: 'BANK_ID',
  form: 'FRM_BANK_LIB',
  fields: ['BANK_NAME', 'BANK_COUNTRY', 'SWIFT_CODE', 'BANK_ADDRESS', 'MAINTNCE_TYPE', 'BANK_ID', 'CITY', 'BRANCH'],
};
const beneficiary: Library = {
  page: 'TCBENE',
  subProduct: 'BENELIB',
  functionCode: 'BENEAD',
  id: 'BENE_ID',
  form: 'FORM_TRADE_BENEFICIARY',
  fields: ['BENE_SHORT_NAME', 'BENE_NAME', 'BENE_ADDRESS', 'BENE_ADDRESS_CITY', 'BENE_ID', 'BENE_COUNTRY', 'MAINTNCE_TYPE'],
};

/** Shows the bank's current entry, so that it can be approved or rejected. If several rows are chosen, it is the first one. */
const decide =
  ({ page, subProduct, functionCode, id, form, fields }: Library, container: string): Run =>
  async ({ record }) => {
    const { [id]: reference } = [record].flat()[0].data;
    const codes = { product: 'TRADE', subProduct, function: functionCode, page };
    const { PARENT_VALUES } = await ask<{ PARENT_VALUES?: Row | Row[] }>(codes, 'VIEW_INIT_ACTION', {
      INPUT_MODE: 'VIEW',
      TYPE: 'View',
      INPUT_CUST_TYPE: 'C',
      INPUT_REFERENCE_NO: reference,
      REFERENCE_NO: reference,
      INPUT_CHANNEL_ID: '3',
    });
    const entry: Row | undefined = asList(PARENT_VALUES)[0];
    if (!entry) return;
    await openForm({
      form,
      container,
      mode: 'view',
      title: 'TRADE_LIB_PREC',
      extra: { PRECONFIRM: 'Y' },
      // CHANGES says what a changed entry was before.
      set: Object.fromEntries([...fields, 'CHANGES'].map((field) => [field, entry[field]])),
    });
  };

rowMenu({
  authorizeLibrary: decide(clause, 'CONTAINER_LIBRARY_AUTH'),
  rejectLibrary: decide(clause, 'CONTAINER_LIBRARY_REJ'),
  authorizeBank: decide(bank, 'CONTAINER_BANK_AUTH'),
  rejectBank: decide(bank, 'CONTAINER_BANK_REJ'),
  authorizeBene: decide(beneficiary, 'CONTAINER_BENEF_AUTH'),
  rejectBene: decide(beneficiary, 'CONTAINER_BENE_REJ'),
});
