/*
 * Creates two sample applications through the same `create` call and then writes the later records
 * straight into them. The finished one passes through `finish`, which adds its licence, documents
 * and customer numbers, while the open one gets no more than its eligibility answers. Both are
 * marked as confirmed at the end.
 */
import { type Application, type Applications } from './applications';
import { numbersOf } from './customer-number';
import { giveSamples } from './documents';

const agreed = { keyFeaturesAgreement1: '1', keyFeaturesAgreement2: '1', keyFeaturesAgreement3: '1' } as const;

/** Two applications to resume: one has its account, the other waits for the authority that issued its licence. */
export function seed(applications: Applications): void {
  const finished = applications.create({
    name: 'Omar Nasser',
    mobile: '501112233',
    email: 'omar@oryx.example',
    companyName: 'Oryx Design LLC',
    tradeLicenseNumber: 'CN-3003003',
    ...agreed,
  });
  finish(finished);
  const open = applications.create({
    name: 'Noura Salem',
    mobile: '504445566',
    email: 'noura@palm.example',
    companyName: 'Palm Logistics LLC',
    tradeLicenseNumber: 'CN-1002003',
    ...agreed,
  });
  open.records['corpcusteligibility'] = {
    REGISTERED_IN_UAE: '1',
    LICENSE_VALID: '1',
    SIGNATORY: '1',
    EMIRATES_ID: '1',
    OWNED_BY_COMPANY: '0',
  };
  for (const application of [finished, open]) {
    // Copied from the record, so that the confirmed address is the one the application holds.
    application.confirmedEmail = application.records.corpcustbasicdtls.email;
    application.isConfirmed = true;
  }
}

function finish(application: Application): void {
  // Authority 2 is Dubai in the option list. Number and name repeat those given to `create`.
  application.records['corpcustotherissuer'] = { issuingAuthority: '2', pidNumber: 'CN-3003003', entityName: 'Oryx Design LLC' };
  application.records['corpcustibbasic'] = { customerName: 'Oryx Design LLC', FULLNAME: 'Oryx Design LLC', DATE_DT: '12-01-2026' };
  giveSamples(application);
  application.records['corpCustCif'] = numbersOf(application);
}
