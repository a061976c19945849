// A bank's form may have other sections than the sandbox's: each field shows and goes by itself.
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { answers, logIn, shows } from '../test-bank';
import { byBic, domestic, inBank, ownAccount, ukDomestic, withinIndia } from './forms';
import { crossBorder, crossPayment, sepa, telegraphic } from './international';

/** As the bank sends it. */
interface Field {
  iId: string;
  iTy?: string;
  chd?: Field[];
}
/**
 * Changes the sections in the bank's description of a form and keeps the rest of the header. Both
 * tests call it before openForm, so that the form is built from the changed description.
 */
const arrange = (sections: (fields: Field[]) => Field[]): void =>
  answers('GET_FORM_METADATA', ({ response }) => {
    const { HEADER_FORM_METADATA: described } = (response as { value: { HEADER_FORM_METADATA: { chd: Field[] } } }).value;
    return { response: { value: { HEADER_FORM_METADATA: { ...described, chd: sections(described.chd) } } } };
  });
/**
 * Puts the children of each BENE_INFO_ section in its place: [BENE_INFO_ADHOC [X], Y] becomes [X,
 * Y]. Other fields keep their place and are searched further down; a chd that is empty is left
 * out, since spreading 0 adds nothing.
 */
const withoutPanels = (fields: Field[]): Field[] =>
  fields.flatMap(({ chd = [], ...field }) =>
    field.iId.startsWith('BENE_INFO_') ? chd : [{ ...field, ...(chd.length && { chd: withoutPanels(chd) }) }],
  );

test.each([
  [domestic, 'Registered', 'New', ['COUNTRY_LKP', 'BENE_BANK_NAME']],
  [inBank, 'Registered', 'Adhoc', []],
  [byBic, 'REGIS', 'ADHOC', ['SWIFT_CODE']],
  [ukDomestic, 'REGIS', 'ADHOC', ['BRNCH_ADC_SORT_CODE']],
  [withinIndia, 'REGIS', 'ADHOC', ['IFSC_CODE']],
  [sepa, 'REGIS', 'ADHOC', ['SWIFT_CODE', 'COUNTRY_NAME']],
  [telegraphic, 'Registered', 'New', ['COUNTRY_LKP', 'BENE_BANK_NAME']],
  [crossPayment, 'REGIS', 'ADHOC', ['BENE_BANK_NAME_E']],
  [crossBorder, 'Registered', 'Adhoc', ['COUNTRY_NAME', 'SWIFT_CODE_BIL', 'BENE_NAME_ADDR_AD']],
])('$form', async (form, registered, typed, ofTyped) => {
  await logIn();
  const panels = ['BENE_INFO_REGISTERED', 'BENE_INFO_REGISTERED1', 'BENE_INFO_ADHOC', 'BENE_INFO_ADHOC_P'];
  const empty = panels.map((iId) => ({ iId, iTy: 'PANEL', vsI: 'N', chd: [] }));
  // The panels come back empty beside their former fields, so a field can't be hidden just because
  // a panel around it is.
  arrange((fields) => [...withoutPanels(fields), ...empty]);
  await openForm(form);
  await shows(form.container);
  const shown = (payee_type: string): string[] => {
    screen.type({ payee_type });
    return [...panels, 'BENE_ACC_NO', 'BENE_AC_NO', ...ofTyped].filter((field) => !screen.field(field)!.hidden);
  };
  // The fields in ofTyped are among those checked here too, so their absence shows that they are
  // hidden for a registered payee.
  expect(shown(registered)).toEqual([...panels.slice(0, 2), 'BENE_ACC_NO']);
  expect(shown(typed)).toEqual([...panels.slice(2), 'BENE_AC_NO', ...ofTyped]);
});

const isOfDeal = ({ iId }: Field): boolean => iId.startsWith('DEAL');
/**
 * Moves the DEAL fields to a new section at the end of their level: [A, DEAL_FLAG, B] becomes [A,
 * B, DEAL_DETAILS [DEAL_FLAG]]. It goes deeper only where a level has no such field.
 */
const inSection = (fields: Field[]): Field[] =>
  fields.some(isOfDeal)
    ? [...fields.filter((field) => !isOfDeal(field)), { iId: 'DEAL_DETAILS', iTy: 'PANEL', chd: fields.filter(isOfDeal) }]
    : fields.map(({ chd, ...field }) => ({ ...field, ...(chd && { chd: inSection(chd) }) }));

test('a rate can be booked also where the bank’s form has a section for it', async () => {
  await logIn();
  arrange(inSection);
  await openForm(ownAccount);
  await shows(ownAccount.container);
  const isShown = (field: string): boolean => !screen.field(field)!.hidden;
  expect(isShown('DEAL_DETAILS')).toBe(false);
  // The two accounts get different currencies, EUR and USD, before the user asks for a deal; until
  // then the section is hidden.
  Object.assign(screen.form.model.md, { INPUT_DEBIT_CURRENCY: 'EUR' });
  screen.form.handlerEvent('vyrafterselect', 'BENE_ACC_NO', { INPUT_ORG_ACC_NO: '1', INPUT_DEBIT_CURRENCY: 'USD' });
  screen.type({ DEAL_FLAG: 'Y' });
  expect(['DEAL_DETAILS', 'DEAL_FLAG', 'DEAL_REF_NO'].filter(isShown)).toHaveLength(3);
});
