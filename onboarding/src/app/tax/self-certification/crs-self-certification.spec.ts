/*
 * Opens the page with stubbed services for a person whose first name at the bank differs from the
 * one in the saved draft. The former answers must stay out until the button is pressed, and even
 * then the signed name stays empty.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY, of } from 'rxjs';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { UnsentAnswers } from '../../core/services/unsent-answers';
import { CrsSelfCertificationComponent } from './crs-self-certification.component';
import { type Saved, SelfCertificationService } from './self-certification-service';

test('when the name of the controlling person was corrected, the answers stay, and the signature is given anew', async () => {
  const saved: Saved = {
    crscontrolpersoninfo: { firstName: 'Khalid', lastName: 'Omar' },
    crscontrolpersonform: {
      about: { first_name: 'Khaled', last_name: 'Omar' },
      crsFormGroup: { place_of_birth: 'Amman', country_of_birth: 'JO', declaration_title: 'Mr', declaration_full_name: 'Khaled Omar' },
    },
  };
  // Any property read gives an empty stream, except the loading call. That one must emit, because
  // `forkJoin` completes without a value if one of its sources is empty, and `restore` would not
  // run.
  const lists = new Proxy({}, { get: (_, name) => (name === 'callForkJoinMethod' ? () => of({}) : EMPTY) });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DropDownInformationService, useValue: lists },
      { provide: UnsentAnswers, useValue: { open: async () => ({ read: async () => undefined, write: async () => undefined }) } },
      { provide: SelfCertificationService, useValue: { load: () => of(saved), putForm: () => EMPTY } },
    ],
  });
  const fixture = TestBed.createComponent(CrsSelfCertificationComponent);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // A function, so that the inputs are read anew after each step.
  const answers = () =>
    [...page.querySelectorAll<HTMLInputElement>('[id$=place_of_birth], [id$=declaration_full_name]')].map(({ value }) => value);
  expect(answers(), 'it may be a brother').toEqual(['', '']);
  page.querySelector<HTMLElement>('.former button')!.click();
  await fixture.whenStable();
  // The birthplace was still pristine and is put back, while `takeOver` leaves out
  // `declaration_full_name` by name.
  expect(answers()).toEqual(['Amman', '']);
  expect(page.querySelector('.former')).toBeNull();
});
