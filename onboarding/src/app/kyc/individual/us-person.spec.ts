/*
 * Checks that a signatory cannot answer "No" to being a US person when the bank's record says that
 * they hold a US passport or a green card. The network is stubbed, but the real service and form
 * run, so the flags travel the whole way from the reply to the control's validity.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY, firstValueFrom, of } from 'rxjs';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { NetworkService } from '../../core/services/network-service';
import { KycFormIndividualService } from './kyc-form-individual-service';
import { KycIndividualForm } from './kyc-individual-form';

test.each([
  ['a US passport', { is_us_passport_holder: '1' }, false],
  ['a green card', { is_green_card_holder: '1' }, false],
  ['no papers of the United States', { is_us_passport_holder: '0', is_green_card_holder: '' }, true],
])('a signatory with %s', async (_, told, mayDeny) => {
  // The second person has the opposite status, so a form that read the wrong record would fail the
  // test.
  const persons = [
    { id: 'amira', ...told },
    { id: 'karim', is_us_passport_holder: mayDeny ? '1' : '0' },
  ];
  // The proxy answers every property with `EMPTY`, so no drop-down list ever arrives.
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DropDownInformationService, useValue: new Proxy({}, { get: () => EMPTY }) },
      { provide: NetworkService, useValue: { readForm: () => of({ corpcustsignatories: { persons } }) } },
    ],
  });
  const info = await firstValueFrom(TestBed.inject(KycFormIndividualService).getKycEntityBankingFormDetails());
  const person = { ID: 'amira', NAME: 'Amira Haddad' };
  // The form is made with `new`, outside the injector, so `inject()` works in its constructor only
  // within this context.
  const form = TestBed.runInInjectionContext(() => new KycIndividualForm(person, [person]));
  form.restore(undefined, info);
  const usPerson = form.tabs.tabs[1].form.get('usPerson')!;
  usPerson.setValue('No');
  expect(usPerson.valid, 'is no US person').toBe(mayDeny);
});
