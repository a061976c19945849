/*
 * Keeps one BehaviorSubject per option list, filed under the list's code, and fills them from the
 * bank's service. A fetch asks for a form's lists in parallel; once every reply is there, each is
 * unpacked, filed under its code as it came, and emitted in the wording of the current language.
 * The untouched rows stay behind, so a change of language needs no new request. Two signals report
 * on the fetch for the individual's form.
 */
import { inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AsyncSubject, BehaviorSubject, forkJoin, map, type Observable } from 'rxjs';
import { FormLovList, FormType, listOf, type ListReply, type OptionRow } from '../models';
import { APIUrl, format } from './api-url';
import { NetworkService } from './network-service';

type Rows = readonly OptionRow[];

/**
 * Shared by three of the forms below; `QOVA_DIRECT_FORM` takes only `SALUTATION` of these.
 */
const personLists = ['COUNTRY', 'SALUTATION', 'PEP_STATUS', 'SIGNER', 'RESIDENT_STATUS'] as const;
/**
 * Each code costs one request, so `KYC_INDIVIDUAL_FORM` sends 5 + 6 + 7 = 18. A code added here
 * also needs a field made with `list` in the service, or its rows are dropped on arrival.
 */
const formLists: Record<FormType, readonly FormLovList[]> = {
  KYC_INDIVIDUAL_FORM: [
    ...personLists,
    ...(['REMITTANCE_PURPOSE', 'REMITTANCE_VALUE', 'OCCUPATION', 'ID_TYPE', 'EDUCATION_LEVEL', 'RESIDENT_TYPE'] as const),
    ...(['CURRENCY', 'ACC_OPEN_PURPOSE', 'LANGUAGE', 'INTRODUCER', 'OTHER_SERVICES', 'SOURCE_OF_DEPOSIT', 'SOURCE_OF_WEALTH'] as const),
  ],
  KYC_ENTITY_FORM: [
    ...personLists,
    ...(['NATURE_OF_BUSINESS', 'INDICATOR', 'RIM_CLASS', 'LANGUAGE', 'INTRODUCER', 'CURRENCY', 'APPLICANT_TYPE'] as const),
    ...(['OWNERSHIP', 'ACC_OPEN_PURPOSE', 'OTHER_SERVICES', 'STAFF_STRENGTH'] as const),
  ],
  ACC_OPEN_FORM: [
    ...personLists,
    ...(['ENTITY_TYPE', 'ACCOUNT_CLASS', 'ACCOUNT_TYPE', 'CURRENCY', 'LANGUAGE', 'RELATIONSHIP_SOURCE'] as const),
    ...(['CITY', 'FATCA_STATUS', 'NO_TIN_REASON', 'GENDER', 'BRANCH'] as const),
  ],
  QOVA_DIRECT_FORM: ['DIR_SER_TYPE', 'DIRECT_REQ_TYPE', 'DIR_USR_PROFILE', 'DIRECT_ACCESS_TYPE', 'DIR_PAYMENT_PROFILE', 'SALUTATION'],
};

/**
 * The bank's option lists. Each starts empty, holds the last list that arrived, and comes again when the language changes.
 * `callForkJoinMethod` fetches the lists of a form.
 */
@Injectable({ providedIn: 'root' })
export class DropDownInformationService {
  private readonly network = inject(NetworkService);
  private readonly words = inject(TranslateService);
  /**
   * Must stand above the list fields: their initialisers run in order and register themselves
   * here.
   */
  private readonly lists = new Map<string, BehaviorSubject<Rows>>();
  /**
   * Rows before `worded` touched them, so that going back from Arabic finds the first texts again.
   */
  private readonly received = new Map<string, Rows>();

  /**
   * The code passed in, not the field's name, decides which rows arrive in a list.
   */
  readonly countryLovList = this.list('COUNTRY');
  readonly salutationLovList = this.list('SALUTATION');
  readonly getServiceTypeList = this.list('DIR_SER_TYPE');
  readonly getRequestTypeList = this.list('DIRECT_REQ_TYPE');
  readonly getUserProfileList = this.list('DIR_USR_PROFILE');
  readonly getAccountAccessList = this.list('DIRECT_ACCESS_TYPE');
  readonly getPaymentProfileList = this.list('DIR_PAYMENT_PROFILE');
  readonly accountCurrencyLovList = this.list('CURRENCY');
  readonly cityTypeLovList = this.list('CITY');
  readonly foreignFinTypeFatcaReasonLovList = this.list('FATCA_STATUS');
  readonly getAccOpeningPurposeLovList = this.list('ACC_OPEN_PURPOSE');
  readonly getAnticipatedPurposeLovList = this.list('REMITTANCE_PURPOSE');
  readonly getEducationLvlLovList = this.list('EDUCATION_LEVEL');
  readonly getOccupationLovList = this.list('OCCUPATION');
  readonly getOtherSerTypeLovList = this.list('OTHER_SERVICES');
  readonly getRemittenceValuelLovList = this.list('REMITTANCE_VALUE');
  readonly getResidentStatusLovList = this.list('RESIDENT_STATUS');
  readonly getResidentTypeLovList = this.list('RESIDENT_TYPE');
  readonly getStaffStrengthLovList = this.list('STAFF_STRENGTH');
  readonly idTypeLovList = this.list('ID_TYPE');
  readonly otherReasonLovList = this.list('NO_TIN_REASON');
  readonly pepStatusLovList = this.list('PEP_STATUS');
  readonly signerOrNotLovList = this.list('SIGNER');
  readonly indicatorLovList = this.list('INDICATOR');
  readonly rimClassLovList = this.list('RIM_CLASS');
  readonly languageLovList = this.list('LANGUAGE');
  readonly introducerLovList = this.list('INTRODUCER');
  readonly accountClassLovList = this.list('ACCOUNT_CLASS');
  readonly accountTypeLovList = this.list('ACCOUNT_TYPE');
  readonly relationshipSourceLovList = this.list('RELATIONSHIP_SOURCE');
  readonly ownershipLovList = this.list('OWNERSHIP');
  readonly applicantTypeLovList = this.list('APPLICANT_TYPE');
  readonly natureOfBusinessLovList = this.list('NATURE_OF_BUSINESS');
  readonly entityTypeLovList = this.list('ENTITY_TYPE');
  readonly sourceOfInitialDepositLovList = this.list('SOURCE_OF_DEPOSIT');
  readonly sourceOfWealthLovList = this.list('SOURCE_OF_WEALTH');
  readonly genderLovList = this.list('GENDER');
  /** Where a card can be fetched. */
  readonly branchLovList = this.list('BRANCH');

  /** True once all lists of the individual's form are there, or once fetching them failed. */
  readonly kycIndividualGetCall = signal(false);
  readonly kycIndividualLovError = signal(false);

  constructor() {
    // Lists that have received nothing yet are not emitted again.
    this.words.onLangChange.subscribe(() => this.received.forEach((rows, code) => this.lists.get(code)?.next(this.worded(rows))));
  }

  /** Fetches the lists of a form together and hands them out once the last one is there. The reply tells when, or that it failed. */
  callForkJoinMethod(form: FormType): Observable<void> {
    const individual = form === FormType.KYC_INDIVIDUAL_FORM;
    if (individual) {
      this.kycIndividualGetCall.set(false);
      this.kycIndividualLovError.set(false);
    }
    // The fetch starts with the call, not with a subscription. The subject replays its outcome, so
    // a late or second subscriber sends nothing anew, and unsubscribing does not stop the
    // requests.
    const arrived = new AsyncSubject<void>();
    // Subscribed before the caller can be, so the signals are set before the caller hears of the
    // outcome. It also means a failure has a handler when the caller ignores the returned
    // observable.
    arrived.subscribe({
      next: () => individual && this.kycIndividualGetCall.set(true),
      error: () => individual && this.kycIndividualLovError.set(true),
    });
    // One failed request fails the whole form before any list changes. Replies are handed out in
    // the order of `formLists`, whichever came first. If one of them throws in `dispatch`, the
    // lists handed out before it keep their new rows.
    forkJoin(formLists[form].map((code) => this.request(code)))
      .pipe(map((replies) => replies.forEach((reply) => this.dispatch(reply))))
      .subscribe(arrived);
    return arrived;
  }

  /**
   * Use each code once: a second call would replace the first subject in the map, which would then
   * get no more rows.
   */
  private list(code: FormLovList): BehaviorSubject<Rows> {
    const list = new BehaviorSubject<Rows>([]);
    this.lists.set(code, list);
    return list;
  }

  private request(code: FormLovList): Observable<ListReply> {
    return this.network.call(format(APIUrl.Common.OPTION_LIST, code), 'GET');
  }

  /** Rows say themselves which list they belong to; countries may also come under a name of their own. */
  private dispatch({ country, Data }: ListReply): void {
    // Thrown inside `map`, this reaches the caller as a failure of the fetch.
    if (!country && !Data) throw new Error('An answer without a list');
    // Countries need no `lov` in their rows, and `Data` is not looked at when they are there.
    if (country) return this.deliver(FormLovList.COUNTRY, listOf(country).filter(Boolean));
    // The rows may lie directly in `Data` or one level deeper, in `Data.Data`.
    const given = Data && 'Data' in Data ? Data.Data : (Data as Rows | null | undefined);
    const rows = listOf(given).filter(Boolean); // one empty row must not cost a whole form
    // The first row speaks for all: with `lov` "CITY" there, every row goes to `cityTypeLovList`.
    // Without rows there is no code to go by, and the list keeps what it had.
    if (rows.length) this.deliver(rows[0].lov, rows);
  }

  /**
   * Rows under a code that no field registered are ignored without an error.
   */
  private deliver(code: string, rows: Rows): void {
    const list = this.lists.get(code);
    if (!list) return;
    this.received.set(code, rows);
    list.next(this.worded(rows));
  }

  /**
   * Returns copies for Arabic and never changes the given rows, because `received` holds the same
   * objects.
   */
  private worded(rows: Rows): Rows {
    if (this.words.getCurrentLang() !== 'ar') return rows;
    // A row without Arabic keeps its text, under whichever name it has it.
    return rows.map((row) => {
      const { textAr: text } = row;
      // The Arabic text goes under each name that a row's text may have. A row with `text` "Blue",
      // `description` "Blue" and a `textAr` shows the Arabic in `text`, `ELABORATED_VALUE` and
      // `description`; without a `description` it gets none.
      return text ? { ...row, text, ELABORATED_VALUE: text, ...(row.description && { description: text }) } : row;
    });
  }
}
