/*
 * Builds a form group for each tab from tables of fields, fills them from three sources and turns
 * the answers into records to send. The constructor first wires the rules between fields;
 * `restore` then brings in the bank's values, the draft's answers and, where nothing is filled
 * yet, what was told elsewhere, before it resumes the tabs. From then on the draft sends changed
 * answers by itself, while the tabs send their records through `save`. The persons, the bank's
 * values and the licence date arrive only with `restore`, so the rules and fields read them
 * through functions at the time of use.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { FormControl, type FormGroup } from '@angular/forms';
import { concat } from 'rxjs';
import { mustAgree } from '../../core/forms/checks';
import { Draft, type DraftValues } from '../../core/forms/draft';
import { type Fields, groupOf, type Values } from '../../core/forms/fields';
import { answersOf, fill, renamed } from '../../core/forms/fill';
import { OptionLists } from '../../core/forms/option-lists';
import { fillPerson, nameOf, type Person, personOptions } from '../../core/forms/persons';
import { noneYet, Rows } from '../../core/forms/rows';
import { type Save, sends, TabbedForm } from '../../core/forms/tabbed-form';
import { shownDate } from '../../core/forms/wire';
import { AboutYouService } from '../../core/services/about-you-service';
import { MessageService } from '../../core/services/message-service';
import { addUp, hasZeroTotal } from '../shared/activity';
import { activityKinds, activityTable, activityTotals, followTurnover } from './activity.fields';
import { bankingFields } from './banking.fields';
import { basicFields, withDateOf } from './basic-details.fields';
import { type KycEntityInfo, KycEntityService } from './kyc-entity-service';
import { knownFields } from './known-fields';
import { customerFields, otherInfoFields, supplierFields } from './other-info.fields';
import { managerFields, mustAdmitUsOwners, ownershipFields, shareholderRows } from './ownership.fields';
import * as records from './records';
import { moreCustomersFields, moreSuppliersFields, sectionbFields, termsFields } from './section-b.fields';

/**
 * Handed to every list of rows below, so that managers, shareholders, partners and terms share one
 * limit.
 */
const mostRows = 10;

/** The six tabs of the company's form, what follows from what in them, and the records that each one sends. */
@Injectable()
export class KycEntityForm {
  private readonly service = inject(KycEntityService);
  private readonly application = inject(AboutYouService);
  private readonly lists = inject(OptionLists);
  private readonly messages = inject(MessageService);

  private readonly persons = signal<readonly Person[]>([]);
  /**
   * The table is built once, before the persons are known. Its list is computed from the signal,
   * so the options of `name_2` follow when `restore` sets the persons.
   */
  readonly ownershipFields = ownershipFields(computed(() => personOptions(this.persons())));

  readonly managementPersonInfo = new Rows(managerFields, mostRows);
  readonly shareHolderInfo = shareholderRows(mostRows);
  readonly suppliersInfo = new Rows(supplierFields, mostRows);
  readonly customersInfo = new Rows(customerFields, mostRows);
  readonly additionalSuppliersInfo = noneYet(new Rows(moreSuppliersFields, mostRows));
  readonly additionalCustomersInfo = noneYet(new Rows(moreCustomersFields, mostRows));
  readonly buyingAndSellingTermsInfo = new Rows(termsFields, mostRows);

  /**
   * Replaced as a whole by `restore`. Code that needs it must read it through `this` each time, as
   * a copy taken earlier would stay empty.
   */
  private known: Values = {};
  private licenceDate = '';
  /**
   * Besides the plain `basicFields`, this version can compare with the licence date. The tab and
   * the check in `restore` use it, since they deal with the hint; the group, the draft and the
   * record take the plain one.
   */
  private readonly basicFields = withDateOf(() => this.licenceDate);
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

  /**
   * The keys tie everything together: `knownFields`, `told`, the stored answers and `ofBank` go by
   * the same names. A part renamed here alone would no longer find its values.
   */
  private readonly parts = {
    basicForm: { form: this.basicForm, fields: basicFields, family: 'BasicDetails' },
    bankingForm: { form: this.bankingForm, fields: bankingFields, family: 'BankingInformation' },
    accActivityForm: { form: this.accActivityForm, fields: activityTable, family: 'AccountActivityInfo' },
    managementAndShareholdersForm: {
      form: this.managementAndShareholdersForm,
      fields: this.ownershipFields,
      family: 'Management&ShareholdersInfo',
    },
    otherInfoForm: { form: this.otherInfoForm, fields: otherInfoFields, family: 'OtherInfo' },
    sectionbForm: { form: this.sectionbForm, fields: sectionbFields, family: 'SectionB' },
  };
  /** The answers that the bank knew by itself when the form opened, by part. */
  private readonly ofBank: Record<string, readonly string[] | undefined> = {};
  /**
   * Changes pass through `entered` on their way out. Otherwise the bank's own figures would come
   * back at the next opening as answers of the applicant, and outrank newer ones from the bank.
   */
  readonly draft = new Draft('company', this.parts, (changed) => this.service.putForm(this.entered(changed)));

  /**
   * The tab on account activity has no `save` either: no record in `records.ts` takes its answers,
   * which travel with the draft.
   */
  readonly tabs = new TabbedForm(
    [
      // These answers share a record with those on banking, and go with them.
      { title: 'BasicDetails.TITLE', family: 'BasicDetails', form: this.basicForm, fields: this.basicFields },
      {
        title: 'BankingInformation.TITLE',
        family: 'BankingInformation',
        form: this.bankingForm,
        fields: bankingFields,
        save: () => this.updateBankingInformation(),
      },
      {
        title: 'AccountActivityInfo.TITLE',
        form: this.accActivityForm,
        // A total of 0 counts as unanswered, as it does in `fillKnown`, so the tab cannot be left
        // with one.
        mayLeave: () => !hasZeroTotal(this.accActivityForm, activityTotals),
      },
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
    // Goes from the form's name of a figure to the bank's name and on to its value. The lookup
    // happens on each call, so it sees what `restore` has stored since.
    const known = (name: string) => this.known[knownFields['accActivityForm'][name]];
    addUp(this.accActivityForm, activityKinds, activityTotals, known);
    followTurnover(this.accActivityForm, known);
    mustAdmitUsOwners(this.bankingForm.controls.shareholder, this.shareHolderInfo);
    // An answer put back into `name_2` can set this off just as a choice by the applicant can.
    this.managementAndShareholdersForm.controls.name_2.valueChanges.subscribe((name) => this.onNameSelected(name));
  }

  /** What the bank knows by itself counts, and is locked; then comes what the applicant entered before. */
  restore({ known, told, answers }: KycEntityInfo, persons: readonly Person[]): void {
    // Comes before any answer is put back: `onNameSelected` clears an id that it cannot find among
    // the persons. Empty entries are dropped, as the search reads `ID` from each one.
    this.persons.set(persons.filter(Boolean));
    // Must be set before the fields are filled, because the rules on totals and turnover may ask
    // for it as soon as a value changes.
    this.known = known;
    for (const [name, names] of Object.entries(knownFields)) {
      // The stored answers go along, so that a bank value can step back where the applicant has
      // entered something else.
      this.fillKnown(name as keyof typeof this.parts, renamed(known, names), answers[name]);
    }
    // The order decides which source wins. `fillEmpty` runs after the draft and so finds only the
    // gaps that the bank and the applicant have left.
    this.draft.restore(answers);
    for (const [name, values] of Object.entries(told)) this.fillEmpty(name as keyof typeof this.parts, values);
    for (const name of ['shareholder', 'chequebook'] as const) this.compare(this.bankingForm.controls[name], told['bankingForm']?.[name]);
    // Has to precede the check of the hint below, which reads this date through the function given
    // to `withDateOf`.
    this.licenceDate = shownDate(told['basicForm']?.['incorporate_date']);
    this.tabs.resume();
    // An applicant who has answered everything would send the form without seeing that the licence says otherwise.
    const isOther = !!this.basicFields.incorporate_date.hint(this.basicForm.getRawValue());
    // A last tab without errors stands for a form that was filled in to its end. In other cases
    // the applicant stays on the tab that `resume` chose. The date of incorporation is on tab 0.
    if (isOther && !this.sectionbForm.invalid) void this.tabs.select(0);
  }

  /** For a question that the account-opening form has asked before, and whose answer may have been corrected there. */
  private compare(control: FormControl<string>, told: unknown): void {
    // `mustAgree` takes two controls, so the other answer gets one of its own that nothing changes
    // later; a missing answer becomes ''. The answer already in place is then checked again, and
    // marked as touched so that a disagreement shows before the applicant visits the field.
    mustAgree(control, new FormControl(String(told ?? ''), { nonNullable: true }), (answer, other) => answer === other);
    control.updateValueAndValidity();
    if (control.hasError('disagrees')) control.markAsTouched();
  }

  /** The bank may know some of it only from an earlier answer, which can still be corrected. */
  private fillKnown(part: keyof typeof this.parts, known: Values, entered: Values = {}): void {
    // Fills only values that say something. '0' is dropped because it converts to 0, which leaves
    // a turnover to be derived. '500,000.00' stays: its comma makes the conversion yield NaN, and
    // that differs from 0.
    const { form, fields } = this.parts[part];
    const isOpen = (name: string) => !(fields as Fields)[name].locked;
    // An earlier answer displaces the bank's value only in a field that is not marked `locked`; a
    // marked one is filled from the bank whatever the draft holds.
    const isEntered = (name: string) => isOpen(name) && String(entered[name] ?? '') !== '';
    // A total of 0 says nothing yet.
    const values = Object.fromEntries(Object.entries(known).filter(([name, value]) => !!value && Number(value) !== 0 && !isEntered(name)));
    // Remembers just the fields that can be corrected, for only there must `entered` tell the two
    // sources apart.
    this.ofBank[part] = Object.keys(values).filter(isOpen);
    fill(form, fields, values, this.lists, Object.keys(values) as never[]);
  }

  /** Leaves out what the bank knew by itself: next time, this tells it from the applicant's own answers. */
  private entered(answers: DraftValues): DraftValues {
    // What the bank knew may have been no valid answer: then the applicant has chosen one.
    const isOfBank = (part: string, name: string) =>
      this.ofBank[part]?.includes(name) && (this.parts[part as keyof typeof this.parts].form as FormGroup).controls[name].disabled;
    // Within each part, a field is left out if the bank filled it and its control is still
    // disabled. One that has been enabled since counts as the applicant's. A part without values
    // becomes an empty object.
    const own = ([part, values = {}]: [string, Values | undefined]) => [
      part,
      Object.fromEntries(Object.entries(values).filter(([name]) => !isOfBank(part, name))),
    ];
    return Object.fromEntries(Object.entries(answers).map(own));
  }

  private fillEmpty(part: keyof typeof this.parts, told: Values): void {
    const { form, fields } = this.parts[part];
    // Every name in `told` must be a control of this part, as its value is read directly. A
    // control that holds something already keeps it.
    const { controls } = form as FormGroup;
    fill(form, fields, Object.fromEntries(Object.entries(told).filter(([name]) => !controls[name].value)), this.lists);
  }

  private onNameSelected(id: string): void {
    const person = this.persons().find(({ ID }) => ID === id);
    // Clearing the field fires the subscription once more, now with an empty id, and that call
    // clears nothing further, so the two do not chase each other.
    if (!person) return id ? this.managementAndShareholdersForm.controls.name_2.setValue('') : undefined; // no longer of the company
    const names = { nationality_3: 'NATIONALITY', country_of_residence_3: 'COUNTRYOFRESIDENCE', dob_3: 'DATEOFBIRTH' } as const;
    fillPerson(this.managementAndShareholdersForm, this.ownershipFields, person, names, this.lists, [
      'nationality_3',
      'country_of_residence_3',
      'dob_3',
    ]);
  }

  private updateBankingInformation(): Save {
    // Both tabs are read at the moment of saving. A change on the first tab therefore reaches this
    // record only through a save of the banking tab.
    const basic = answersOf(basicFields, this.basicForm);
    return sends(records.corpcustkycentbasic(basic, answersOf(bankingFields, this.bankingForm)), (record) =>
      this.service.putBasicDetailsInfo(record),
    );
  }

  private updateManagementandShareholderInfo(): Save {
    const reference = this.application.getAppRefNumber();
    const ownership = answersOf(this.ownershipFields, this.managementAndShareholdersForm);
    // The select holds a person's id, but the record takes a name. The name is put into a copy, so
    // `ownership` keeps the id.
    const attorney = { ...ownership, name_2: nameOf(this.persons(), ownership.name_2) };
    const record = {
      managers: records.corpcustkycentmgmt(reference, ownership.managementPersonInfo),
      shareholders: records.corpcustkycentshhld(reference, ownership.shareHolderInfo),
      signatory: records.corpcustkycentauthsign(reference, attorney),
    };
    // `concat` starts a request when the one before it has completed. If the managers fail,
    // neither the shareholders nor the signatory are sent.
    return sends(record, ({ managers, shareholders, signatory }) =>
      concat(
        this.service.putManagementInfo(managers),
        this.service.putShareholdersInfo(shareholders),
        this.service.putAuthSignInfo(signatory),
      ),
    );
  }

  private updateOtherInfo(): Save {
    const other = answersOf(otherInfoFields, this.otherInfoForm);
    return sends(records.corpcustkycentotherinfo(other, other.suppliersInfo, other.customersInfo), (record) =>
      this.service.putOtherInfo(record),
    );
  }

  private updateSectionB(): Save {
    // Takes the three lists out, so that `profile` keeps the plain answers alone.
    const { additionalSuppliersInfo, additionalCustomersInfo, buyingAndSellingTermsInfo, ...profile } = answersOf(
      sectionbFields,
      this.sectionbForm,
    );
    const record = records.corpcustkycentsectionb(profile, additionalSuppliersInfo, additionalCustomersInfo, buyingAndSellingTermsInfo);
    // Only this request is handed to `draft.end`: the draft's end is tied to the last tab, not to
    // the saves before it.
    return sends(record, () => this.draft.end(this.service.putSectionB(record)));
  }
}
