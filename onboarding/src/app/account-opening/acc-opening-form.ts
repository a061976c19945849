import { inject, Injectable, signal } from '@angular/core';
import { FormControl, type FormGroup } from '@angular/forms';
import { concat, defer, distinctUntilChanged, EMPTY, type Observable, skip, startWith } from 'rxjs';
import { mustAgree } from '../core/forms/checks';
import { Draft, type DraftValues } from '../core/forms/draft';
import { groupOf, type Values } from '../core/forms/fields';
import { answersOf, fill } from '../core/forms/fill';
import { OptionLists } from '../core/forms/option-lists';
import type { Option } from '../core/forms/options';
import { fillPerson, inForce, type Person, personOptions } from '../core/forms/persons';
import { Rows } from '../core/forms/rows';
import { signToday } from '../core/forms/show-date';
import { type Save, sends, TabbedForm } from '../core/forms/tabbed-form';
import { ID_TYPE_KYC_IND_DROPDOWN as idTypes, legalNameOf } from '../core/models';
import { MessageService } from '../core/services/message-service';
import { TranslationService } from '../language';
import { KycFormIndividualService } from '../kyc/individual/kyc-form-individual-service';
import { crsFields, crsForm } from '../tax/crs/crs.fields';
import { declarationFields, declarationsForm } from '../tax/declarations/declarations.fields';
import { fatcaFields, fatcaForm } from '../tax/fatca/fatca.fields';
import { AccountInformationOpenService, type SavedForm } from './account-information-open-service';
import { accountFields } from './account-information.fields';
import { contactFields } from './contact-details.fields';
import { type Identity, identityIn, identityOf, idsOf } from './identities';
import { personFields, signatureFields, someoneElse } from './personal-information.fields';
import * as records from './records';

const mostPersons = 10;

/** What the bank knows of a person, with the passport that it has read. */
const knownOfPerson = {
  full_name: 'NAME',
  family_name: 'FAMILYNAME',
  gender: 'GENDER',
  nationality: 'NATIONALITY',
  country_of_birth: 'COUNTRYOFBIRTH',
  country_of_residence: 'COUNTRYOFRESIDENCE',
  date_of_birth: 'DATEOFBIRTH',
  passport_number: 'IDNUMBER',
  passport_date_of_issuance: 'ISSUEDATE',
  passport_expiry_date: 'EXPIRYDATE',
  country_of_issuance: 'ISSUECOUNTRY',
} as const;
const knownFields = Object.keys(knownOfPerson) as (keyof typeof knownOfPerson)[];

/**
 * The six tabs of the form, what follows from what between them, and the records that they send. Three of them come from `tax/`: a
 * table of fields, the function that makes their group, and a view. Whatever must survive a closed browser is one of those fields.
 */
@Injectable()
export class AccOpeningForm {
  private readonly service = inject(AccountInformationOpenService);
  private readonly signatories = inject(KycFormIndividualService);
  private readonly lists = inject(OptionLists);
  private readonly messages = inject(MessageService);
  private readonly language = inject(TranslationService);

  readonly frmAccountInformation = groupOf(accountFields);
  readonly frmContactInformation = groupOf(contactFields);
  readonly frmFatcaParticulars = fatcaForm();
  readonly frmCRS = crsForm();
  readonly frmDeclrations = declarationsForm();

  private readonly persons = signal<readonly Person[]>([]);
  private readonly personFields = personFields(
    (values) => this.personsFor(values),
    () => this.frmFatcaParticulars.controls.is_owned_by_us_person.value === 'Yes',
  );
  /** Each row has an ID, since two persons may have one name. */
  readonly personInfo = new Rows(this.personFields, mostPersons, () => ({
    id: new FormControl<string>(crypto.randomUUID(), { nonNullable: true }),
  }));
  readonly frmPersonalInformation = groupOf(signatureFields, {
    personInfo: this.personInfo,
    /** The ID of the person who applied when the persons were named. */
    applicant: new FormControl('', { nonNullable: true }),
  });
  /** The persons whom the bank has, also from this form. Of one who was corrected, the latest version stands first. */
  private known: readonly Identity[] = [];
  /** The person whom each row was last filled in for. */
  private readonly picked = new WeakMap<FormGroup, string>();

  readonly draft = new Draft(
    'account',
    {
      frm_acount_information: { form: this.frmAccountInformation, fields: accountFields, family: 'AccountInformation' },
      frm_contact_information: { form: this.frmContactInformation, fields: contactFields, family: 'ContactDetails' },
      frm_fatca_information: { form: this.frmFatcaParticulars, fields: fatcaFields, family: 'FatcaParticulars' },
      frm_personal_information: { form: this.frmPersonalInformation, fields: signatureFields, family: 'PersonalInformation' },
      crsFormGroup: { form: this.frmCRS, fields: crsFields, family: 'CRSSelfCertificationForm' },
      frm_desclaimers: { form: this.frmDeclrations, fields: declarationFields, family: 'AccoountOpeningFormCustomerDeclarations' },
    },
    (changed) => this.service.putForm(changed),
  );

  readonly tabs = new TabbedForm(
    [
      {
        title: 'AccountInformation.TITLE',
        family: 'AccountInformation',
        form: this.frmAccountInformation,
        fields: accountFields,
        save: () =>
          sends(records.corpcustaccinfo(answersOf(accountFields, this.frmAccountInformation)), (record) =>
            this.service.putAccountInformation(record),
          ),
      },
      {
        title: 'ContactDetails.TITLE',
        family: 'ContactDetails',
        form: this.frmContactInformation,
        fields: contactFields,
        save: () =>
          sends(records.corpcustcontactdtls(answersOf(contactFields, this.frmContactInformation)), (record) =>
            this.service.putContactDetails(record),
          ),
      },
      {
        title: 'FatcaParticulars.TITLE',
        form: this.frmFatcaParticulars,
        save: () =>
          sends(records.corpcustfatca(answersOf(fatcaFields, this.frmFatcaParticulars)), (record) => this.service.putFATCA(record)),
      },
      {
        title: 'PersonalInformation.TITLE',
        form: this.frmPersonalInformation,
        save: () => {
          this.identify();
          const persons = answersOf(signatureFields, this.frmPersonalInformation);
          return sends(records.corpcustsignatories(this.personFields, persons), (record) =>
            concat(
              this.service.putPersonalInformation(record),
              defer(() => {
                this.known = [...record.persons.map(identityIn), ...this.known];
                return this.forgetGone(record.persons);
              }),
            ),
          );
        },
      },
      { title: 'CRSSelfCertificationForm.TITLE', form: this.frmCRS },
      { title: 'AccoountOpeningFormCustomerDeclarations.TITLE', form: this.frmDeclrations, save: () => this.certify() },
    ],
    { waits: true, failed: (failure) => this.messages.showWarning(failure) },
  );

  constructor() {
    const { country_of_incorporation: country } = this.frmAccountInformation.controls;
    mustAgree(
      this.frmFatcaParticulars.controls.entity_incorporated_in_us,
      country,
      (isInUs, told) => (isInUs === 'Yes') === (told === 'US'),
    );
    mustAgree(this.frmCRS.controls.country_of_incorporation, country, (again, told) => again === told);
    this.personInfo.valueChanges.subscribe(() => {
      this.fillPicked();
      // Which persons can be picked in one row depends on all rows.
      for (const { controls } of this.personInfo.controls) controls.person.updateValueAndValidity({ emitEvent: false });
    });
    // The questions for companies that a US person owns count for every person, also for those added before.
    this.frmFatcaParticulars.controls.is_owned_by_us_person.valueChanges
      .pipe(distinctUntilChanged())
      .subscribe(() => this.personInfo.controls.forEach((person) => person.updateValueAndValidity()));
  }

  /** What the bank knows of the company is locked; then comes what the applicant entered before, or what was sent without this form. */
  restore(saved: SavedForm, account?: object): void {
    const crs = saved.corpcustaddInfo?.corpcustcrs;
    const given: DraftValues = {
      frm_acount_information: account && records.savedAccount({ ...account }),
      frm_contact_information: saved.corpcustcontactdtls && records.savedContact(saved.corpcustcontactdtls),
      frm_fatca_information: saved.corpcustfatca && records.savedFatca(saved.corpcustfatca),
      crsFormGroup: crs && records.savedCrs(crs),
      frm_desclaimers: crs && records.savedDeclarations(crs),
      ...saved.corpcustaccopenform,
    };
    this.persons.set((saved.persons ?? []).filter(Boolean));
    this.known = this.persons().map(identityOf);
    this.fillCompany(saved);
    this.draft.restore(given);
    this.keepUnknown();
    this.propose(saved, given);
    signToday(this.frmPersonalInformation.controls.date_of_signature, crs);
    this.addNewApplicant();
    this.carryOver();
    this.tabs.resume();
  }

  /** A person whom the bank offered before may have left its list. They stay, as if they had been entered here. */
  private keepUnknown(): void {
    for (const row of this.personInfo.controls) {
      const { id, person } = row.controls;
      if (!person.value || person.value === someoneElse.value || this.persons().some(({ ID }) => ID === person.value)) continue;
      id.setValue(person.value);
      this.picked.set(row, someoneElse.value);
      person.setValue(someoneElse.value);
      this.known = [...this.known, identityIn(row.getRawValue())];
    }
  }

  private fillCompany(saved: SavedForm): void {
    const { corpcustotherissuer: licence, corpcustbasicdtls: applicant } = saved;
    const known = {
      company_name: legalNameOf(saved),
      entity_type: licence?.entityType,
      trade_license_number: licence?.pidNumber ?? applicant?.tradeLicenseNumber,
      trade_licence_issue_date: licence?.issueDate,
      trade_licence_expiry_date: licence?.expiryDate,
    };
    fill(this.frmAccountInformation, accountFields, known, this.lists, Object.keys(known) as (keyof typeof known)[]);
  }

  /** First answers: mostly the applicant also signs, is the bank's contact, and reads letters in the app's language. All can be changed. */
  private propose({ corpcustbasicdtls: applicant }: SavedForm, given: DraftValues): void {
    if (!given['frm_acount_information']) {
      const language = this.language.getSelectedLanguage().toUpperCase();
      fill(this.frmAccountInformation, accountFields, { perffered_language: language }, this.lists);
    }
    if (!given['frm_contact_information']) {
      const { name = '', mobile = '', email = '' } = applicant ?? {};
      this.frmContactInformation.patchValue({ email, mobile_number: mobile, full_name: name, bank_mobile: mobile });
    }
    if (given['frm_personal_information']) return;
    this.personInfo.at(0).patchValue({ person: this.persons()[0]?.ID ?? someoneElse.value });
  }

  /** If somebody else applies by now, they are added as a signatory. An applicant who was left out on purpose stays out. */
  private addNewApplicant(): void {
    const { applicant } = this.frmPersonalInformation.controls;
    const before = applicant.value;
    const now = this.persons()[0]?.ID ?? '';
    applicant.setValue(now);
    if (!before || before === now || this.isNamed(now) || this.personInfo.length >= mostPersons) return;
    this.personInfo.add(0);
    this.personInfo.at(0).patchValue({ person: now });
  }

  /** The tax office asks for the company's name and country again: they come from the first tab, until they are answered otherwise. */
  private carryOver(): void {
    const { company_name, country_of_incorporation } = this.frmAccountInformation.controls;
    const { legal_name, country_of_incorporation: country } = this.frmCRS.controls;
    if (!legal_name.value) legal_name.setValue(company_name.value);
    if (!country.value) country.setValue(country_of_incorporation.value);
    const follow = (source: FormControl<string>, copy: FormControl<string>) =>
      source.valueChanges.pipe(startWith(source.value), distinctUntilChanged(), skip(1)).subscribe((value) => copy.setValue(value));
    follow(company_name, legal_name);
    follow(country_of_incorporation, country);
  }

  /** The persons to pick from in one row: nobody is offered twice. */
  private personsFor({ person }: Values): readonly Option[] {
    return personOptions(this.persons()).filter(({ value }) => value === person || !this.isNamed(value));
  }

  private isNamed(id: string): boolean {
    return this.personInfo.controls.some((row) => records.idOf(row.getRawValue()) === id);
  }

  private fillPicked(): void {
    for (const row of this.personInfo.controls) {
      const id = row.controls.person.value;
      if (id === (this.picked.get(row) ?? someoneElse.value)) continue;
      this.picked.set(row, id);
      const person = this.persons().find(({ ID }) => ID === id);
      const known = { NAME: '', ...person, ...inForce(person?.DOCUMENTS?.[idTypes.PASSPORT]) };
      fillPerson(row, this.personFields, known, knownOfPerson, this.lists, knownFields);
    }
  }

  private identify(): void {
    const now = this.personInfo.controls.map((row) => identityIn(row.getRawValue()));
    idsOf(now, this.known).forEach((id, index) => {
      if (id !== now[index].id) this.personInfo.at(index).controls.id.setValue(id);
    });
  }

  /** A later form may hold answers about a person who was taken off here. It is not always opened again, so they are dropped at once. */
  private forgetGone(left: readonly { id: string }[]): Observable<unknown> {
    return this.persons().every(({ ID }) => left.some(({ id }) => id === ID)) ? EMPTY : this.signatories.forgetGone();
  }

  private certify(): Save {
    const record = records.corpcustcrs(answersOf(crsFields, this.frmCRS), answersOf(declarationFields, this.frmDeclrations));
    return sends(record, () => this.draft.end(this.service.putCRS(record)));
  }
}
