/*
 * Tests what `AccOpeningForm` makes of saved answers and how its tabs depend on each other,
 * without a view or a network. `open()` builds the form from `saved`, with services that are
 * stubs, and restores it as the page would. The tests then change controls or call the `save` of a
 * tab, and read the controls, the records or the calls of `forgetGone`.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY, lastValueFrom, of } from 'rxjs';
import { DropDownInformationService } from '../core/services/drop-down-information-service';
import { MessageService } from '../core/services/message-service';
import { KycFormIndividualService } from '../kyc/individual/kyc-form-individual-service';
import { AccOpeningForm } from './acc-opening-form';
import { AccountInformationOpenService, type SavedForm } from './account-information-open-service';
import { corpcustcontactdtls, corpcustcrs } from './records';

/**
 * The order of `persons` matters: the form takes the first as the one who applies now. Only that
 * one has a document, so passport fields are filled and locked for `applicant` and stay open for
 * `karim`.
 */
const saved: SavedForm = {
  corpcustbasicdtls: { name: 'Amira Haddad', mobile: '507654321', companyName: 'Cedar', tradeLicenseNumber: 'CN-1' },
  corpcustotherissuer: { entityName: 'Cedar Trading LLC', pidNumber: 'CN-1', issueDate: '12-01-2021' },
  persons: [
    { ID: 'applicant', NAME: 'Amira Haddad', NATIONALITY: 'LB', DOCUMENTS: { 2: { IDNUMBER: 'LR123456' } } },
    { ID: 'karim', NAME: 'Karim Aziz', DATEOFBIRTH: '05 Mar 1988' },
  ],
};

/**
 * One mock for the whole file, which does not reset it between tests. A test below expects exactly
 * one call, so a new test before it that drops a signatory and saves would upset that count.
 */
const forgetGone = vi.fn(() => of(null));

/**
 * `more` replaces whole records, not single fields: `persons: undefined` takes away both persons.
 * The proxy answers each property with `EMPTY`, so whichever list is asked for, the stream ends
 * without a value.
 */
function open(more: SavedForm = {}): AccOpeningForm {
  TestBed.configureTestingModule({
    providers: [
      AccOpeningForm,
      provideTranslateService(),
      { provide: DropDownInformationService, useValue: new Proxy({}, { get: () => EMPTY }) },
      { provide: MessageService, useValue: {} },
      { provide: AccountInformationOpenService, useValue: { putPersonalInformation: () => of({}) } },
      { provide: KycFormIndividualService, useValue: { forgetGone } },
    ],
  });
  // Injecting runs the constructor, which sets up the rules between the tabs, before `restore`
  // fills in anything. No separate account record is passed, so earlier account answers can come
  // only from `corpcustaccopenform`.
  const form = TestBed.inject(AccOpeningForm);
  form.restore({ ...saved, ...more });
  return form;
}

// The draft says "Another", but the licence names the company "Cedar Trading LLC", and that wins.
// The currency is not among the known fields, so USD stays. `carryOver` brings the company's name
// to the tax tab. On the way back to a record, "+971 50-123-4567" becomes "501234567" and the
// spaces around the e-mail address go.
test('what the bank knows is filled in and locked, also where something else was entered before', () => {
  const form = open({
    corpcustcontactdtls: { CITY: '2', MOBILE: '+971 50-123-4567', EMAIL: ' a@cedar.example ', FULLNAME: 'Karim' },
    corpcustaccopenform: { frm_acount_information: { company_name: 'Another', acount_currency: 'USD' } },
    corpcustaddInfo: { corpcustcrs: { taxResidencyCountry: 'AE' } },
  });
  const { company_name, trade_licence_issue_date, acount_currency } = form.frmAccountInformation.controls;
  expect([company_name.value, company_name.enabled, trade_licence_issue_date.value]).toEqual(['Cedar Trading LLC', false, '12 Jan 2021']);
  expect([acount_currency.value, form.frmCRS.controls.legal_name.value]).toEqual(['USD', 'Cedar Trading LLC']);
  const contact = { city: '2', mobile: '501234567', email: 'a@cedar.example', contactPersonName: 'Karim' };
  expect(corpcustcontactdtls(form.frmContactInformation.getRawValue())).toMatchObject(contact);
});

// `propose` picks the first person for a new form. Each later choice reaches `fillPicked` through
// the value changes of the rows. Karim has no nationality on record, so "LB" must be cleared and
// the field unlocked, or he would be sent with the applicant's. "OTHER" matches nobody, which
// clears and opens the date of birth too.
test('a person whom the bank knows is picked, not typed, and leaves nothing behind for the next choice', () => {
  const { personInfo } = open();
  const { person, nationality, passport_number, date_of_birth } = personInfo.at(0).controls;
  expect([person.value, passport_number.value, passport_number.enabled]).toEqual(['applicant', 'LR123456', false]);
  person.setValue('karim');
  expect([nationality.value, nationality.enabled, date_of_birth.value]).toEqual(['', true, '05 Mar 1988']);
  person.setValue('OTHER');
  expect([date_of_birth.value, date_of_birth.enabled]).toEqual(['', true]);
});

// With no first person, `propose` sets the row to somebody else. `fillPicked` takes that as the
// starting state of a row, so it fills and locks nothing.
test('a company of which the bank knows nobody yet enters its persons', () => {
  const { full_name } = open({ persons: undefined }).personInfo.at(0).controls;
  expect([full_name.value, full_name.enabled]).toEqual(['', true]);
});

test('persons come back as they were left, but for what the bank has read anew', () => {
  // What should come back unchanged. The old passport number is added only in `left`, since the
  // bank's newer reading replaces it; the date of issuance survives because the bank's document
  // has none.
  const given = [
    { person: 'applicant', full_name: 'Amira Haddad', passport_date_of_issuance: '05 Mar 2022' },
    { person: 'OTHER', full_name: 'Rima Haddad', country: 'LB' },
  ];
  const left = [{ ...given[0], passport_number: 'OLD12345' }, given[1]];
  const { personInfo } = open({ corpcustaccopenform: { frm_personal_information: { personInfo: left } } });
  expect(personInfo.at(0).controls.passport_number.value).toBe('LR123456');
  expect(personInfo.getRawValue()).toMatchObject(given);
  expect(personInfo.controls.map(({ controls }) => controls.full_name.enabled)).toEqual([false, true]);
  expect(personInfo.at(1).controls.emirate.valid, 'only addresses in the Emirates have one').toBe(true);
});

// The draft remembers who applied when it was saved. If that was Karim, today's applicant is new
// and gets the first row. If it was the same applicant, their absence was a choice, and Karim
// stays alone.
test('a new applicant is named too, before those who sign already', () => {
  const named = (applicant: string) =>
    open({ corpcustaccopenform: { frm_personal_information: { applicant, personInfo: [{ person: 'karim' }] } } })
      .personInfo.getRawValue()
      .map(({ person }) => person);
  expect(named('karim')).toEqual(['applicant', 'karim']);
  // `open()` configures the testing module a second time in this test, which Angular refuses once
  // something has been injected, unless the module is reset.
  TestBed.resetTestingModule();
  expect(named('applicant'), 'left out on purpose').toEqual(['karim']);
});

// Rows two and three are known by `id` alone, with an empty `person`. As all three persons are
// named already, there is nobody to offer, and the empty choice must not block the form.
test('a form with three named persons is still valid when it opens again', () => {
  const ids = ['applicant', 'karim', 'rima'];
  const personInfo = ids.map((id) => ({ id, person: id === 'applicant' ? id : '', full_name: 'Somebody' })); // nobody was left to pick
  const persons = ids.map((ID) => ({ ID, NAME: ID }));
  const form = open({ persons, corpcustaccopenform: { frm_personal_information: { personInfo } } });
  expect(form.personInfo.controls.map(({ controls }) => controls.person.valid)).toEqual([true, true, true]);
});

// Unanswered questions make a row invalid only while the company is US-owned. Rows that exist must
// be validated again when that answer changes, and rows added later must start with the rule:
// hence one `add()` before the change and one after it.
test('a US owner brings questions for every person, also for those added later', () => {
  const form = open();
  const owned = form.frmFatcaParticulars.controls.is_owned_by_us_person;
  const asked = () => form.personInfo.controls.map(({ controls }) => controls.is_green_card_holder.invalid);
  form.personInfo.add();
  expect(asked()).toEqual([false, false]);
  owned.setValue('Yes');
  form.personInfo.add();
  expect(asked()).toEqual([true, true, true]);
  form.personInfo.at(0).patchValue({ is_green_card_holder: 'No' });
  owned.setValue('No');
  expect(asked()).toEqual([false, false, false]);
  // The answer outlives the question, so switching back to "Yes" does not ask for it again.
  expect(form.personInfo.at(0).value.is_green_card_holder).toBe('No');
});

// With "No" and "US" the two statements differ, so the FATCA answer is invalid, while the CRS
// country has simply followed to "US". Copying goes one way: "AE" on the CRS tab leaves the first
// tab at "US" and makes the CRS answer invalid.
test('all tabs must give the same country of incorporation', () => {
  const { frmAccountInformation, frmFatcaParticulars, frmCRS } = open();
  const country = frmAccountInformation.controls.country_of_incorporation;
  const isInUs = frmFatcaParticulars.controls.entity_incorporated_in_us;
  const again = frmCRS.controls.country_of_incorporation;
  isInUs.setValue('No');
  country.setValue('US');
  expect([isInUs.valid, again.value, again.valid]).toEqual([false, 'US', true]);
  isInUs.setValue('Yes');
  again.setValue('AE');
  expect([isInUs.valid, again.valid]).toEqual([true, false]);
});

test('what later forms hold about a signatory goes as soon as they are taken off', async () => {
  const form = open();
  // Index 3 is the tab with the persons. Its request first sends the record and then runs the
  // deferred clean-up, so waiting for the last value covers both.
  const save = () => lastValueFrom(form.tabs.tabs[3].save!()!.request);
  form.personInfo.add();
  form.personInfo.at(1).patchValue({ person: 'karim' });
  // Both persons of the bank are still named here, so `forgetGone` in the form returns `EMPTY` and
  // leaves the service alone.
  await save();
  expect(forgetGone).not.toHaveBeenCalled();
  form.personInfo.remove(1);
  await save();
  expect(forgetGone).toHaveBeenCalledOnce();
});

// `keepUnknown` moves "gone" from `person` to `id`, in place of "row", and turns the choice into
// "OTHER". When both name and date of birth are then typed over, the row means another person and
// must lose that ID.
test('a person whom the bank no longer knows stays, and gives an ID to nobody else', () => {
  const personInfo = [{ id: 'row', person: 'gone', full_name: 'Lina Haddad', date_of_birth: '05 Mar 1988' }];
  const form = open({ corpcustaccopenform: { frm_personal_information: { personInfo } } });
  const { id, person, full_name } = form.personInfo.at(0).controls;
  expect([id.value, person.value, full_name.value]).toEqual(['gone', 'OTHER', 'Lina Haddad']);
  form.personInfo.at(0).patchValue({ full_name: 'Rima Saleh', date_of_birth: '01 Feb 1991' });
  // Calling `save` is enough: `identify` runs before the request is built, so nobody has to
  // subscribe.
  form.tabs.tabs[3].save!();
  expect(id.value).not.toBe('gone');
});

test('a person typed over another one gets an ID of their own, a corrected one keeps it', async () => {
  const form = open({ persons: undefined });
  const nameOne = async (full_name: string, date_of_birth: string) => {
    form.personInfo.at(0).patchValue({ full_name, date_of_birth });
    // Must be awaited: the form adds the saved person to `known` only after the record was sent,
    // and the next call is compared with that. The default keeps a request without a value from
    // rejecting.
    await lastValueFrom(form.tabs.tabs[3].save!()!.request, { defaultValue: null });
    return form.personInfo.at(0).controls.id.value;
  };
  const first = await nameOne('Karim Aziz', '05 Mar 1988');
  expect(await nameOne('Kareem Aziz', '05 Mar 1988')).toBe(first);
  expect(await nameOne('Rima Saleh', '01 Feb 1991')).not.toBe(first);
});

// Calls the mapping directly, without a form. Of "LB" and "FR" only the first reaches
// `taxResidencyCountry`, and the consent "No" is written as "0".
test('the tax record holds the first controlling person, and the answer to the undertaking', () => {
  const persons = ['LB', 'FR'].map((country_of_tax_residence) => ({ country_of_tax_residence, tin: '12345' }));
  const record = corpcustcrs({ legal_name: 'Cedar', entity_type: '0', crsControlPerson: persons }, { consent: 'No' });
  expect(record).toMatchObject({ legalName: 'Cedar', CRSEntityType: '0', taxResidencyCountry: 'LB', disclaimerCheck4: '1', consent: '0' });
});
