/*
 * Makes up the result of reading a document from the applicant's basic details alone, so equal
 * details give equal readings. Names, the company and its licence number are taken from those
 * details, and the rest is fixed. A date may stand in both parts in different notations, as 14 Aug
 * 2031 and 310814 on the ID card, and the two must be changed together.
 */
import type { BasicDetails } from '../../onboarding/src/app/core/models/records';

/**
 * `undefined` makes callers allow for types without a reading, such as PHOTO. `fields` may be
 * absent too, as for PP2.
 */
type Readings = Record<string, { shown: Record<string, string>; fields?: Record<string, string> } | undefined>;

/** Every applicant has this ID card. */
export const sampleCard = { identityCardNumber: '784198812345671', dateOfBirth: '880305', dateOfExpiry: '310814', eidtype: 'true' };

/** What the bank reads from each type of document: the rows that it shows, and the fields that programs use. */
export const readingsOf = ({ name, companyName, tradeLicenseNumber }: BasicDetails): Readings => ({
  TRADE_LICENSE: {
    shown: {
      'Licence number': tradeLicenseNumber,
      'Company name': companyName,
      'Entity type': 'Limited liability company',
      'Issue date': '12 Jan 2021',
      'Valid until': '31 Dec 2030',
    },
    fields: {
      COMPANYNAME: companyName,
      ISSUEDATE: '12-01-2021',
      TLNO: tradeLicenseNumber,
      VALIDITY: '31-12-2030',
      ENTITY_TYPE: '1',
      ISSUING_AUTHORITY: '1',
    },
  },
  EMIRATES_ID: {
    shown: { 'ID number': '784-1988-1234567-1', Name: name, 'Date of birth': '05 Mar 1988', 'Valid until': '14 Aug 2031' },
    fields: sampleCard,
  },
  EIB: { shown: { 'Card number': '123456789' }, fields: sampleCard },
  PP: {
    shown: { 'Passport number': 'LR0123456', Name: name, Nationality: 'Lebanon', 'Issued on': '03 Nov 2019', 'Valid until': '02 Nov 2029' },
    fields: { passportNumber: 'LR0123456', dateOfBirth: '880305', dateOfExpiry: '291102' },
  },
  PP2: { shown: { 'Passport number': 'X4567890', Nationality: 'Canada', 'Valid until': '20 Jun 2030' } },
  RESIDENCE_VISA: { shown: { 'File number': '201/2022/7654321', Sponsor: companyName, 'Valid until': '09 May 2028' } },
});
