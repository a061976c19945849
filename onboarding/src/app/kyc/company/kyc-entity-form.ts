import { computed, inject, Injectable, signal } from '@angular/core';
import { concat, defer, type Observable } from 'rxjs';
import { Draft } from '../../core/forms/draft';
import { groupOf, type Values } from '../../core/forms/fields';
import { fill, renamed } from '../../core/forms/fill';
import { OptionLists } from '../../core/forms/option-lists';
import { fillPerson, type Person, personOptions } from '../../core/forms/persons';
import { Rows } from '../../core/forms/rows';
import { TabbedForm } from '../../core/forms/tabbed-form';
import { AboutYouService } from '../../core/services/about-you-service';
import { MessageService } from '../../core/services/message-service';
import { addUp, hasZeroTotal } from '../shared/activity';
import { activityKinds, activityTable, activityTotals, followTurnover } from './activity.fields';
import { bankingFields } from './banking.fields';
import { basicFields } from './basic-details.fields';
import { type KycEntityInfo, KycEntityService } from './kyc-entity-service';
import { knownFields } from './known-fields';
import { customerFields, otherInfoFields, supplierFields } from './other-info.fields';
import { managerFields, ownershipFields, shareholderFields } from './ownership.fields';
import * as records from './records';
import { moreCustomersFields, moreSuppliersFields, sectionbFields, termsFields } from './section-b.fields';

const mostRows = 10;

/** The six tabs of the company's form, what follows from what in them, and the records that each one sends. */
@Injectable()
export class KycEntityForm {
  private readonly service = inject(KycEntityService);
  private readonly application = inject(AboutYouService);
  private readonly lists = inject(OptionLists);
  private readonly messages = inject(MessageService);

  private readonly persons = signal<readonly Person[]>([]);
  readonly ownershipFields = ownershipFields(computed(() => personOptions(this.persons())));

  readonly managementPersonInfo = new Rows(managerFields, mostRows);
  readonly shareHolderInfo = new Rows(shareholderFields, mostRows);
  readonly suppliersInfo = new Rows(supplierFields, mostRows);
  readonly customersInfo = new Rows(customerFields, mostRows);
  readonly additionalSuppliersInfo = new Rows(moreSuppliersFields, mostRows);
  readonly additionalCustomersInfo = new Rows(moreCustomersFields, mostRows);
  readonly buyingAndSellingTermsInfo = new Rows(termsFields, mostRows);

  readonly basicForm = groupOf(basicFields);
  readonly bankingForm = groupOf(bankingFields);
  readonly accActivityForm = groupOf(activityTable);
  readonly managementAndShareholdersForm = groupOf(this.ownershipFields, {
    managementPersonInfo: this.managementPersonInfo,
    shareHolderInfo: this.shareHolderInfo,
  });
  readonly otherInfoForm = groupOf(otherInfoFields, { suppliersInfo: this.suppliersInfo, customersInfo: this.customersInfo });
  readonly sectionbForm = groupOf(sectionbFields, {
    additionalSuppliersInfo: this.additionalSuppliersInfo,
    additionalCustomersInfo: this.additionalCustomersInfo,
    buyingAndSellingTermsInfo: this.buyingAndSellingTermsInfo,
  });

  /** How often a total of nothing held the applicant back. */
  readonly zeroTotals = signal(0);

  private readonly parts = {
    basicForm: { form: this.basicForm, fields: basicFields },
    bankingForm: { form: this.bankingForm, fields: bankingFields },
    accActivityForm: { form: this.accActivityForm, fields: activityTable },
    managementAndShareholdersForm: { form: this.managementAndShareholdersForm, fields: this.ownershipFields },
    otherInfoForm: { form: this.otherInfoForm, fields: otherInfoFields },
    sectionbForm: { form: this.sectionbForm, fields: sectionbFields },
  };
  readonly draft = new Draft(this.parts, (changed) => this.service.putForm(changed));

  readonly tabs = new TabbedForm(
    [
      {
        title: 'BasicDetails.TITLE',
        family: 'BasicDetails',
        form: this.basicForm,
        fields: basicFields,
        save: () => this.updateBasicDetails(),
      },
      {
        title: 'BankingInformation.TITLE',
        family: 'BankingInformation',
        form: this.bankingForm,
        fields: bankingFields,
        save: () => this.updateBankingInformation(),
      },
      { title: 'AccountActivityInfo.TITLE', form: this.accActivityForm, mayLeave: () => this.hasTotals() },
      {
        title: 'Management&ShareholdersInfo.TITLE',
        form: this.managementAndShareholdersForm,
        save: () => this.updateManagementandShareholderInfo(),
      },
      {
        title: 'OtherInfo.TITLE',
        family: 'OtherInfo',
        form: this.otherInfoForm,
        fields: otherInfoFields,
        save: () => this.updateOtherInfo(),
      },
      { title: 'SectionB.TITLE', form: this.sectionbForm, save: () => this.updateSectionB() },
    ],
    { waits: false, failed: (failure) => this.messages.showWarning(failure) },
  );

  constructor() {
    addUp(this.accActivityForm, activityKinds, activityTotals);
    followTurnover(this.accActivityForm);
    this.managementAndShareholdersForm.controls.name_2.valueChanges.subscribe((name) => this.onNameSelected(name));
  }

  /** What the bank knows counts, and is locked; then comes what the applicant entered before. */
  restore({ known, answers }: KycEntityInfo, persons: readonly Person[]): void {
    this.persons.set(persons);
    for (const [name, names] of Object.entries(knownFields)) this.fillKnown(name as keyof typeof this.parts, renamed(known, names));
    this.draft.restore(answers);
    this.tabs.resume();
  }

  private fillKnown(part: keyof typeof this.parts, known: Values): void {
    const { form, fields } = this.parts[part];
    const values = Object.fromEntries(Object.entries(known).filter(([, value]) => !!value)); // a total of 0 says nothing yet
    fill(form, fields, values, this.lists, Object.keys(values) as never[]);
  }

  private onNameSelected(name: string): void {
    const person = this.persons().find(({ NAME }) => NAME === name);
    if (!person) return;
    const names = { nationality_3: 'NATIONALITY', country_of_residence_3: 'COUNTRYOFRESIDENCE', dob_3: 'DATEOFBIRTH' } as const;
    fillPerson(this.managementAndShareholdersForm, this.ownershipFields, person, names, this.lists, [
      'nationality_3',
      'country_of_residence_3',
      'dob_3',
    ]);
  }

  private hasTotals(): boolean {
    if (!hasZeroTotal(this.accActivityForm, activityTotals)) return true;
    this.zeroTotals.update((count) => count + 1);
    return false;
  }

  /** They share a record with the banking answers, and wait until those are there. */
  private updateBasicDetails(): Observable<unknown> | undefined {
    return this.bankingForm.invalid ? undefined : this.updateBankingInformation();
  }

  private updateBankingInformation(): Observable<unknown> {
    return this.service.putBasicDetailsInfo(records.corpcustkycentbasic(this.basicForm.getRawValue(), this.bankingForm.getRawValue()));
  }

  private updateManagementandShareholderInfo(): Observable<unknown> {
    const reference = this.application.getAppRefNumber();
    const ownership = this.managementAndShareholdersForm.getRawValue();
    return concat(
      this.service.putManagementInfo(records.corpcustkycentmgmt(reference, ownership.managementPersonInfo)),
      this.service.putShareholdersInfo(records.corpcustkycentshhld(reference, ownership.shareHolderInfo)),
      this.service.putAuthSignInfo(records.corpcustkycentauthsign(reference, ownership)),
    );
  }

  private updateOtherInfo(): Observable<unknown> {
    const other = this.otherInfoForm.getRawValue();
    return this.service.putOtherInfo(records.corpcustkycentotherinfo(other, other.suppliersInfo, other.customersInfo));
  }

  /** Ends the form, so everything entered must have arrived before. */
  private updateSectionB(): Observable<unknown> {
    const { additionalSuppliersInfo, additionalCustomersInfo, buyingAndSellingTermsInfo, ...profile } = this.sectionbForm.getRawValue();
    const record = records.corpcustkycentsectionb(profile, additionalSuppliersInfo, additionalCustomersInfo, buyingAndSellingTermsInfo);
    return concat(defer(() => this.draft.keep()), this.service.putSectionB(record));
  }
}
