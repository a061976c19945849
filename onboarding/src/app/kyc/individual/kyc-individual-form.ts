/*
 * Keeps one signatory's five form groups in step with the draft, the bank's records and each
 * other. The constructor builds the draft and the rules that span tabs; after that the owner opens
 * the draft and calls `restore` once, which fills the groups in a fixed order and starts tracking
 * whether the bank has everything. Saving a tab turns its group's answers into a record and puts
 * it under the person's ID. The answers by part are shared state: `restore` sets them, and each
 * draft save merges its changes into them.
 */
import { inject, signal } from '@angular/core';
import { concat, defer, merge } from 'rxjs';
import { mustAgree } from '../../core/forms/checks';
import { Draft, type DraftValues } from '../../core/forms/draft';
import { groupOf, type Values } from '../../core/forms/fields';
import { answersOf, fill, renamed } from '../../core/forms/fill';
import { OptionLists } from '../../core/forms/option-lists';
import { fillPerson, type IdentityDocument, inForce, labelOf, nameOf, type Person, personOptions } from '../../core/forms/persons';
import { type AnyRows, Rows } from '../../core/forms/rows';
import { type Save, sends, TabbedForm } from '../../core/forms/tabbed-form';
import { MessageService } from '../../core/services/message-service';
import { addUp } from '../shared/activity';
import { activityKinds, activityTable, activityTotals, occupationsBeside, remittanceFields } from './activity.fields';
import { bankingFields } from './banking.fields';
import { employmentFields } from './employment.fields';
import { KycFormIndividualService, type KycIndividualInfo } from './kyc-form-individual-service';
import { affiliationFields, directorshipFields, incomeFields, otherInfoFields, ownershipFields } from './other-info.fields';
import { personalFields } from './personal.fields';
import { accountActivity, otherInformation, ownAnswers, ownRecord, savedActivity, savedOther } from './records';

const mostRows = 10;
const otherText = (name: string) => `KycFormIndividual.OtherInfo.${name}`;
const rowTexts = (title: string, add: string) => ({ title: otherText(title), add: otherText(add) });

const ofPerson = { nationality: 'NATIONALITY', countryOfResidence: 'COUNTRYOFRESIDENCE' } as const;
/**
 * Control names on the left, properties of the person's document on the right. The keys also serve
 * as the list of fields that the bank's knowledge locks.
 */
const ofDocument = { idNumber: 'IDNUMBER', issueDate: 'ISSUEDATE', expiryDate: 'EXPIRYDATE', countryOfIssue: 'ISSUECOUNTRY' } as const;
type Known<Names> = readonly (keyof Names)[];
const knownOfPerson = Object.keys(ofPerson) as Known<typeof ofPerson>;
const knownOfDocument = Object.keys(ofDocument) as Known<typeof ofDocument>;

/**
 * One signatory's five tabs, what follows from what in them, and the records that each one sends. Make it where `inject` works.
 */
export class KycIndividualForm {
  private readonly service = inject(KycFormIndividualService);
  private readonly lists = inject(OptionLists);
  private readonly messages = inject(MessageService);

  private readonly rows = {
    ownershipOfShare: new Rows(ownershipFields, mostRows),
    detailsOfDirectorship: new Rows(directorshipFields, mostRows),
    otherProfessionalAffiliate: new Rows(affiliationFields, mostRows),
    otherSourceOfIncome: new Rows(incomeFields, mostRows),
  };
  /** Under the last tab's fields, each with the text keys of a row's title and of the way to add one. */
  readonly rowLists: readonly { rows: AnyRows; title: string; add: string }[] = [
    { rows: this.rows.ownershipOfShare, ...rowTexts('SHARE', 'SUBTITLE3') },
    { rows: this.rows.detailsOfDirectorship, ...rowTexts('DIRECTORSHIP', 'SUBTITLE4') },
    { rows: this.rows.otherProfessionalAffiliate, ...rowTexts('AFFILIATION', 'SUBTITLE5') },
    { rows: this.rows.otherSourceOfIncome, ...rowTexts('INCOME', 'SUBTITLE6') },
  ];

  private readonly personal = groupOf(personalFields);
  private readonly banking = groupOf(bankingFields);
  readonly activity = groupOf(activityTable);
  /**
   * The raw value includes disabled controls, so the occupations still count in preview, where
   * `iAmA` is disabled.
   */
  private readonly occupations = () => this.activity.getRawValue().iAmA;
  /**
   * The conditions in these fields read `activity`, which therefore has to be initialised further
   * up. The persons come through a function, so they are read when the list is needed and not
   * while the class fields are being set up.
   */
  private readonly employmentFields = employmentFields(this.occupations, () => personOptions(this.persons));
  private readonly employment = groupOf(this.employmentFields);
  /**
   * The row lists become part of this group, so their answers travel with the tab's other answers.
   */
  private readonly other = groupOf(otherInfoFields, this.rows);

  /** As they are drawn: an occupation that does not go with the one chosen cannot be picked. */
  readonly remittanceFields = {
    ...remittanceFields,
    iAmA: { ...remittanceFields.iAmA, list: () => occupationsBeside(this.occupations(), this.lists.of('getOccupationLovList')()) },
  };

  readonly name: string;
  /** The bank has this signatory's form whole. */
  readonly submitted = signal(false);
  private answers: DraftValues = {};
  /**
   * Set in the constructor, because its key needs the person's ID.
   */
  readonly draft: Draft;

  readonly tabs = new TabbedForm(
    [
      {
        title: 'KycFormIndividual.PersonalDetails.TITLE',
        family: 'KycFormIndividual.PersonalDetails',
        form: this.personal,
        fields: personalFields,
        // The record is built once and handed over beside the function that puts it, so the record
        // that is reported and the one that is sent are the same.
        save: () => {
          const record = ownRecord(personalFields, answersOf(personalFields, this.personal));
          return sends(record, () => this.service.saveKYCBasicDetails(this.person.ID, record));
        },
      },
      {
        title: 'KycFormIndividual.BankingInformation.TITLE',
        family: 'KycFormIndividual.BankingInformation',
        form: this.banking,
        fields: bankingFields,
        save: () => {
          const record = ownRecord(bankingFields, answersOf(bankingFields, this.banking));
          return sends(record, () => this.service.saveKYCBankingdetails(this.person.ID, record));
        },
      },
      {
        title: 'KycFormIndividual.AccActivityInfo.TITLE',
        form: this.activity,
        save: () => {
          // The bank's names differ from the control names here, for instance `perposeOfRemitt`
          // for `perposeOfRemittence`, so `ownRecord` would not do.
          const record = accountActivity(answersOf(activityTable, this.activity));
          return sends(record, () => this.service.saveKYCAccActdetails(this.person.ID, record));
        },
      },
      {
        title: 'KycFormIndividual.MagmtShareHolderInfo.TITLE',
        family: 'KycFormIndividual.MagmtShareHolderInfo',
        form: this.employment,
        fields: this.employmentFields,
        save: () => {
          const work = answersOf(this.employmentFields, this.employment);
          // The control holds a person's ID but the record a name: 'karim' goes out as 'Karim
          // Haddad'. `answersOfBank` turns it back.
          const record = ownRecord(this.employmentFields, { ...work, nameOnGPA: nameOf(this.persons, work.nameOnGPA) });
          return sends(record, () => this.service.saveKYCAdditionaldetails(this.person.ID, record));
        },
      },
      {
        title: 'KycFormIndividual.OtherInfo.TITLE',
        family: 'KycFormIndividual.OtherInfo',
        form: this.other,
        fields: otherInfoFields,
        save: () => this.saveOtherInfo(),
      },
    ],
    { waits: false, failed: (failure) => this.messages.showWarning(failure) },
  );

  constructor(
    readonly person: Person,
    private readonly persons: readonly Person[],
  ) {
    this.name = labelOf(person, persons);
    // The keys name the parts in the saved answers and must match those in `answersOfBank`; after
    // a renaming, answers saved under the old key would no longer be found.
    const parts = {
      frm_personal_info: { form: this.personal, fields: personalFields, family: 'KycFormIndividual.PersonalDetails' },
      frm_banking_info: { form: this.banking, fields: bankingFields, family: 'KycFormIndividual.BankingInformation' },
      frm_acc_activity_info: { form: this.activity, fields: activityTable, family: 'KycFormIndividual.AccActivityInfo' },
      frm_mgmt_share_holder_info: {
        form: this.employment,
        fields: this.employmentFields,
        family: 'KycFormIndividual.MagmtShareHolderInfo',
      },
      frm_other_info: { form: this.other, fields: otherInfoFields, family: 'KycFormIndividual.OtherInfo' },
    };
    // The ID in the key keeps the signatories' drafts apart. The draft reports the parts that
    // changed, and the put sends them laid over all the other parts.
    this.draft = new Draft(`person.${person.ID}`, parts, (changed) =>
      this.service.putForm(person.ID, (this.answers = { ...this.answers, ...changed })),
    );
    addUp(this.activity, activityKinds, activityTotals);
    const { usPerson } = this.banking.controls;
    // 'Yes' agrees with any nationality. With LB as the first nationality and US as the second,
    // 'No' does not agree. The first is read from the control, the second from the person, as it
    // has no control here.
    mustAgree(
      usPerson,
      this.personal.controls.nationality,
      (answer, nationality) => answer === 'Yes' || ![nationality, person.SECONDNATIONALITY].includes('US'),
    );
    // The conditions in `employment` depend on a control of another group, whose changes Angular
    // does not pass on. Without this call they would stay as they were until something in
    // `employment` itself changed.
    this.activity.controls.iAmA.valueChanges.subscribe(() => this.employment.updateValueAndValidity());
    this.employment.controls.nameOnGPA.valueChanges.subscribe((name) => this.onNameSelected(name));
  }

  /**
   * What the applicant entered before, and over it what the bank knows, which is locked. The bank has the records of some tabs:
   * whatever has changed since, here or in what the bank knows, has to be submitted again. Nobody gets a cheque book that the company
   * does not want, and a signatory with a US passport or a green card is a US person.
   */
  restore(answers: DraftValues | undefined, { recordsOf, chequeBook: ofCompany, hasUsPapers }: KycIndividualInfo): void {
    // A second call of this method would add these validators and the subscriptions below again.
    // The validators come before the filling, because adding one does not check the value already
    // there.
    const { chequeBook, usPerson } = this.banking.controls;
    // If the company has not answered, either answer is accepted.
    chequeBook.addValidators(({ value }) => (value === 'Yes' && ofCompany === 'No' ? { disagrees: true } : null));
    usPerson.addValidators(({ value }) => (value === 'No' && hasUsPapers(this.person.ID) ? { disagrees: true } : null));
    // Comes first, so that saved answers replace the guesses.
    this.propose();
    // Laid over by whole parts, not by single fields: where the applicant has entered a banking
    // part, nothing of the bank's banking part remains.
    this.draft.restore((this.answers = { ...this.answersOfBank(recordsOf(this.person.ID)), ...answers }));
    fill(this.personal, personalFields, renamed({ ...this.person }, ofPerson), this.lists, knownOfPerson);
    const { idType } = this.personal.controls;
    // Needs the restored `idType`, since the type decides which document supplies the number and
    // dates.
    fill(this.personal, personalFields, renamed({ ...this.documentOf(idType.value) }, ofDocument), this.lists, knownOfDocument);
    // Subscribed after the filling, so a later change of the type refills the document's fields,
    // but the restoring does not.
    idType.valueChanges.subscribe((type) => this.patchDataForSelectedIdType(type));
    // Has to follow all the filling, because what the bank has taken is judged against the values
    // that the tabs now hold.
    this.tabs.resume(recordsOf(this.person.ID));
    this.submitted.set(this.tabs.isTaken());
    // An edit in one of the tabs can take the form back to not submitted.
    merge(...this.tabs.tabs.map(({ form }) => form.valueChanges)).subscribe(() => this.submitted.set(this.tabs.isTaken()));
  }

  /** Of a signatory whom the bank knows from elsewhere, it has the tabs' records, but not what was entered here. */
  private answersOfBank(records: readonly unknown[]): DraftValues {
    // Taken by position, so the order must match `tabRecords` in the service. A tab without a
    // record is undefined here, and so is its part of the answers.
    const [personal, banking, activity, employment, other] = records as readonly (Values | undefined)[];
    const attorney = this.persons.find(({ NAME }) => NAME === employment?.['nameOnGPA'])?.ID;
    return {
      frm_personal_info: personal && ownAnswers(personalFields, personal),
      frm_banking_info: banking && ownAnswers(bankingFields, banking),
      frm_acc_activity_info: activity && savedActivity(activity),
      frm_mgmt_share_holder_info: employment && { ...ownAnswers(this.employmentFields, employment), nameOnGPA: attorney },
      frm_other_info: other && savedOther(other),
    };
  }

  /**
   * First answers. Where a name divides is a guess, so it stays open to correction. So does the choice among the documents that the bank
   * has read.
   */
  private propose(): void {
    // 'Amira  El Haddad ' gives 'Amira' and 'El Haddad'. A name of one word leaves the last name
    // empty.
    const [firstName, ...lastName] = this.person.NAME.trim().split(/\s+/);
    const { idType } = personalFields;
    const read = Object.keys(this.person.DOCUMENTS ?? {});
    // The usual type wins if such a document was read, otherwise the first one read. With
    // documents 2 and 3 and a usual type of 1, the proposal is 2; with no documents it is 1.
    const proposed = read.includes(idType.start) ? idType.start : (read[0] ?? idType.start);
    this.personal.patchValue({ firstName, lastName: lastName.join(' '), idType: proposed });
  }

  private documentOf = (idType: string): IdentityDocument => inForce(this.person.DOCUMENTS?.[idType]);

  private patchDataForSelectedIdType(idType: string): void {
    fillPerson(this.personal, personalFields, this.documentOf(idType), ofDocument, this.lists, knownOfDocument);
  }

  private onNameSelected(id: string): void {
    const person = this.persons.find(({ ID }) => ID === id);
    // Clearing the control calls this method again with an empty ID, and that second call ends
    // here without another write.
    if (!person) return id ? this.employment.controls.nameOnGPA.setValue('') : undefined; // no longer of the company
    const names = { gpaNationality: 'NATIONALITY', counrtyOfResidenceGPA: 'COUNTRYOFRESIDENCE', dobGPA: 'DATEOFBIRTH' } as const;
    // Only the nationality is passed as known; country of residence and date of birth are filled
    // in without that mark.
    fillPerson(this.employment, this.employmentFields, person, names, this.lists, ['gpaNationality']);
  }

  /** Ends the form, so everything entered must have arrived before. */
  private saveOtherInfo(): Save {
    const record = otherInformation(answersOf(otherInfoFields, this.other));
    // `concat` starts the second request when the draft has been kept, and not at all if keeping
    // it fails. `defer` holds back `keep` until the sending begins.
    return sends(record, () =>
      concat(
        defer(() => this.draft.keep()),
        this.service.saveKYCOtherInfos(this.person.ID, record),
      ),
    );
  }
}
