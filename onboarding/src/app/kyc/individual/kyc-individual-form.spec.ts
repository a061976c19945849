/*
 * Tests `KycIndividualForm` together with the real `KycFormIndividualService`; just the network
 * and the drop-down lists are replaced. Each test hands over bank records, restores a form without
 * earlier answers, and looks at the result. The first cases check that US papers rule out the
 * answer No, the last one that records survive the way into the form and back out.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY, firstValueFrom, of } from 'rxjs';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { NetworkService } from '../../core/services/network-service';
import { KycFormIndividualService } from './kyc-form-individual-service';
import { KycIndividualForm } from './kyc-individual-form';

/**
 * The double and the trailing space are deliberate input for the splitting of names, which has to
 * yield 'Amira' and 'El Haddad'.
 */
const persons = [
  { ID: 'amira', NAME: 'Amira  El Haddad ' },
  { ID: 'karim', NAME: 'Karim Haddad' },
];

/** The first person's form, at a bank that has these records. */
async function formWith(records: object): Promise<KycIndividualForm> {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DropDownInformationService, useValue: new Proxy({}, { get: () => EMPTY }) },
      { provide: NetworkService, useValue: { readForm: () => of(records) } },
    ],
  });
  const info = await firstValueFrom(TestBed.inject(KycFormIndividualService).getKycEntityBankingFormDetails());
  const form = TestBed.runInInjectionContext(() => new KycIndividualForm(persons[0], persons));
  form.restore(undefined, info);
  return form;
}

test.each([
  ['a US passport', { is_us_passport_holder: '1' }, false],
  ['a green card', { is_green_card_holder: '1' }, false],
  ['no papers of the United States', { is_us_passport_holder: '0', is_green_card_holder: '' }, true],
])('a signatory with %s', async (_, told, mayDeny) => {
  // The other signatory gets the opposite passport answer, so looking up the wrong person would
  // fail the test.
  const signatories = [
    { id: 'amira', ...told },
    { id: 'karim', is_us_passport_holder: mayDeny ? '1' : '0' },
  ];
  const form = await formWith({ corpcustsignatories: { persons: signatories } });
  const usPerson = form.tabs.tabs[1].form.get('usPerson')!;
  usPerson.setValue('No');
  expect(usPerson.valid, 'is no US person').toBe(mayDeny);
});

test('a signatory whom the bank knows from elsewhere types nothing again', async () => {
  const records = {
    corpcustkycindbasicdtls: { idType: '2', idNumber: 'LR123456', issueDate: '03-11-2019' },
    corpcustkycindbankdtls: { educationLevel: '2', chequeBook: '0', usPerson: '1' },
    corpcustkycindaccactdtls: {
      anticipatedMonthlyAccAct2: '1500.50',
      perposeOfRemitt: '1,3',
      isHawala: '1',
      centralBankRegNumber: 'H-77',
      iAmA: '1',
    },
    corpcustkycindaddlinfo: { nameOfEmployer: 'Cedar', powerOfAttorney: '1', nameOnGPA: 'Karim Haddad', gpaNationality: 'LB' },
    corpcustkycindotherinfo: { sourceOfWealth: '1', ownershipOfShare: [{ companyName: 'Paper Mill', percentOfOwnership: '12.5' }] },
  };
  // Files each record under the person's ID, as the service looks it up.
  const form = await formWith(Object.fromEntries(Object.entries(records).map(([name, record]) => [name, { amira: record }])));
  // Compares by position, so the records above must stand in the order of the tabs. The attorney
  // goes in and comes out as a name, although the control holds an ID.
  expect(form.tabs.tabs.map((tab) => tab.save?.()?.record)).toMatchObject(Object.values(records));
  expect(form.tabs.tabs[0].form.getRawValue()).toMatchObject({ firstName: 'Amira', lastName: 'El Haddad' });
});
