import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, concat, EMPTY, forkJoin, last, type Observable, of, switchMap, tap } from 'rxjs';
import { Draft, type DraftValues } from '../../core/forms/draft';
import { DraftNoteComponent } from '../../core/forms/draft-note.component';
import { groupOf, type Values } from '../../core/forms/fields';
import { FieldsComponent } from '../../core/forms/fields.component';
import { answersOf, fill, recordOf, renamed } from '../../core/forms/fill';
import { NotLoadedComponent } from '../../core/not-loaded.component';
import { injectOpening } from '../../core/forms/opening';
import { type OptionListName, OptionLists } from '../../core/forms/option-lists';
import { today } from '../../core/forms/show-date';
import { type Save, sends, TabbedForm } from '../../core/forms/tabbed-form';
import { TabbedFormComponent } from '../../core/forms/tabbed-form.component';
import { flag, shownDate } from '../../core/forms/wire';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Journey } from '../../core/journey';
import { ExistenceValidationModel, ExistenceValidationRequest, FormType } from '../../core/models';
import { AboutYouService } from '../../core/services/about-you-service';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { MessageService } from '../../core/services/message-service';
import { type Failure, isRefusal } from '../../core/services/network-service';
import { startPage } from '../../core/start-page';
import { DocumentLinkComponent } from '../document-link.component';
import { QovaDirectService, type Registration, type SavedRegistration } from './qova-direct-service';
import {
  accountFields,
  accountNames,
  detailFields,
  othersFields,
  othersNames,
  subscriptionFields,
  userFields,
  userNames,
} from './registration.fields';

class UserIdTaken extends Error {}
/** Refuses a taken user ID, unless this company's own signed registration has taken it: the answer to that may have got lost. */
function refuseOthers({ SIGNATURE: signature, USERID: own }: Registration, userId: string): void {
  if (!signature || own !== userId) throw new UserIdTaken();
}
const notes = (family: string, ...names: string[]) => names.map((name) => `DirectForm.${family}.${name}`);

/** What the bank has of a record's part; nothing, unless it has all of it. */
const partOf = (saved: Registration, keys: readonly string[]) =>
  keys.every((key) => key in saved) ? Object.fromEntries(keys.map((key) => [key, saved[key]])) : undefined;

/** Registers the company for online banking: its account, its user, and what they may do there. */
@Component({
  selector: 'onb-qova-direct',
  imports: [
    DocumentLinkComponent,
    DraftNoteComponent,
    FieldsComponent,
    MatCheckbox,
    NotLoadedComponent,
    PageHeadingComponent,
    TabbedFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './qova-direct.component.html',
  styleUrls: ['../../core/entry.scss', '../../core/forms/form-page.scss', './qova-direct.component.scss'],
})
export class QovaDirectComponent {
  private readonly service = inject(QovaDirectService);
  private readonly application = inject(AboutYouService);
  private readonly dropDowns = inject(DropDownInformationService);
  private readonly lists = inject(OptionLists);
  private readonly messages = inject(MessageService);
  private readonly journey = inject(Journey);
  /** Shows the form and checks what is entered, but sends nothing. */
  protected readonly isPreview = inject(ActivatedRoute).snapshot.queryParams['mode'] === 'preview';

  protected readonly QOVA_LINK = startPage;
  protected readonly userNotes = notes('USER_INFO', 'NOTE_PASSWORD', 'NOTE_TOKEN');
  protected readonly othersNotes = notes('OTHERS', 'NOTE_PRIMARY', 'NOTE_SECONDARY');
  protected readonly parts = { subscriptionFields, detailFields };

  private readonly accInfoForm = groupOf(accountFields);
  private readonly userFields = userFields(this.lists.of('getUserProfileList'));
  private readonly userInfoForm = groupOf(this.userFields);
  protected readonly othersForm = groupOf(othersFields);
  protected readonly form = new TabbedForm(
    [
      {
        title: 'DirectForm.ACCOUNT_INFO.TITLE',
        family: 'DirectForm.ACCOUNT_INFO',
        form: this.accInfoForm,
        fields: accountFields,
        save: () => this.save(0),
      },
      {
        title: 'DirectForm.USER_INFO.TITLE',
        family: 'DirectForm.USER_INFO',
        form: this.userInfoForm,
        fields: this.userFields,
        save: () => this.save(1, this.checkExistenceValidation(this.userInfoForm.getRawValue().userId)),
      },
      {
        title: 'DirectForm.OTHERS.TITLE',
        form: this.othersForm,
        // Somebody else may have got the user ID since it was chosen.
        save: () => this.save(2, this.checkExistenceValidation(this.userInfoForm.getRawValue().userId)),
      },
    ],
    { waits: true, failed: (failure) => this.explain(failure) },
  );

  protected readonly isCheckBoxClicked = signal(false);
  protected readonly isLast = computed(() => this.form.selected() === 2);
  protected readonly buttonEnable = computed(() => !this.isLast() || (this.isCheckBoxClicked() && !this.isPreview));
  private customerName = '';
  /** Which answers the bank had before anything was entered here. */
  private ofBank: Values = {};
  /** What each tab adds to the one record of the registration. */
  private readonly qovaReqestModel: readonly (() => object)[] = [
    () => ({ ...recordOf(accountFields, accountNames, answersOf(accountFields, this.accInfoForm)), ...this.knownName() }),
    () => recordOf(this.userFields, userNames, answersOf(this.userFields, this.userInfoForm)),
    () => recordOf(othersFields, othersNames, answersOf(othersFields, this.othersForm)),
  ];

  protected readonly draft = new Draft(
    'online-banking',
    {
      accInfoForm: { form: this.accInfoForm, fields: accountFields, family: 'DirectForm.ACCOUNT_INFO' },
      userInfoForm: { form: this.userInfoForm, fields: this.userFields, family: 'DirectForm.USER_INFO' },
      othersForm: { form: this.othersForm, fields: othersFields, family: 'DirectForm.OTHERS' },
    },
    (changed) => this.keep(changed),
  );
  protected readonly opening = injectOpening(
    // Without its lists the form cannot be finished.
    () => forkJoin([this.service.load(this.application.getAppRefNumber()), this.dropDowns.callForkJoinMethod(FormType.QOVA_DIRECT_FORM)]),
    ([saved]) => this.restore(saved),
    this.draft,
  );

  protected finish(): void {
    this.journey.next();
  }

  private restore({ registration: saved, answers }: SavedRegistration): void {
    this.customerName = saved['customerName'] ?? '';
    this.accInfoForm.patchValue({ fullName: this.customerName });
    const known = renamed(saved, accountNames);
    const names = Object.keys(accountNames) as (keyof typeof accountNames)[];
    // An older registration doesn't say whose choices it holds. Once it is begun, only the name is surely the bank's.
    const isBegun = Object.keys(answers).length > 0;
    const isOfBank = (name: keyof typeof accountNames) => !!known[name] && (name === 'fullName' || !isBegun);
    this.ofBank = answers['about'] ?? Object.fromEntries(names.map((name) => [name, flag(isOfBank(name))]));
    // What was chosen here can be chosen again until it is signed.
    const locks = names.filter((name) => this.service.isCompletedFlow.value || this.ofBank[name] === '1');
    fill(this.accInfoForm, accountFields, known, this.lists, locks);
    fill(this.userInfoForm, this.userFields, renamed(saved, userNames), this.lists);
    fill(this.othersForm, othersFields, renamed(saved, othersNames), this.lists);
    this.draft.restore(answers);
    const isCompleted = this.service.isCompletedFlow.value;
    // A signature that the bank has keeps its day, whatever was entered here.
    const signed = isCompleted && shownDate(saved[othersNames.directFormDate]);
    this.othersForm.patchValue({ directFormDate: signed || today() });
    for (const name of ['requestType', 'qovaDirectService'] as const) {
      const control = this.accInfoForm.controls[name];
      if (!control.value) control.setValue(this.lists.of(accountFields[name].list as OptionListName)()[0]?.value ?? '');
    }
    this.form.resume([accountNames, userNames, othersNames].map((names) => partOf(saved, Object.values(names))));
    if (isCompleted) this.isCheckBoxClicked.set(true);
    // What the bank filled in should be seen once, although nothing is missing there.
    if (isCompleted || !isBegun) this.form.selected.set(0);
  }

  private keep = (changed: DraftValues): Observable<unknown> =>
    this.isPreview ? EMPTY : this.service.putForm(this.application.getAppRefNumber(), { ...changed, about: this.ofBank });

  /** The name that the bank knows the company by counts, whatever the form says. */
  private knownName = () => this.customerName && { FULLNAME: this.customerName };

  /** The record goes out with all that the tabs before have added, also after a break. */
  private save(tab: number, allowed: Observable<unknown> = of(null)): Save | undefined {
    if (this.isPreview) return undefined;
    const parts = this.qovaReqestModel.slice(0, tab + 1).map((part) => part());
    const send = () => this.service.save(this.application.getAppRefNumber(), Object.assign({}, ...parts));
    // Afterwards the record no longer says whose choice it holds.
    const note = tab ? of(null) : this.keep({});
    return sends(parts[tab], () => concat(note, allowed.pipe(switchMap(send))).pipe(last()));
  }

  private checkExistenceValidation(userId: string): Observable<unknown> {
    const request = new ExistenceValidationRequest();
    const asked = { validationType: 'USERCREATION', validationValue: userId };
    request.corpuseriddedupe = Object.assign(new ExistenceValidationModel(), asked);
    const reference = this.application.getAppRefNumber();
    return this.service.existenceValidation(request, reference).pipe(
      catchError((failure: Failure) => {
        // An applicant who is told that a free ID is taken would go on with a name that they did not want.
        if (!isRefusal(failure)) throw failure;
        return this.service.load(reference).pipe(tap(({ registration }) => refuseOthers(registration, userId)));
      }),
    );
  }

  private explain(failure: unknown): void {
    if (!(failure instanceof UserIdTaken)) return this.messages.showWarning(failure);
    const { userId } = this.userInfoForm.controls;
    const taken = userId.value;
    // As a check, since an error that is only set goes when its section opens.
    userId.addValidators(({ value }) => (value === taken ? { incorrect: true } : null));
    userId.updateValueAndValidity();
    this.userInfoForm.markAllAsTouched();
    this.form.selected.set(1);
  }
}
