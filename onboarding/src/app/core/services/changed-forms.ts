import { inject, Injectable } from '@angular/core';
import { EMPTY, map, type Observable, switchMap, tap } from 'rxjs';
import type { ScreenKey } from '../models';
import { AboutYouService } from './about-you-service';
import { record } from './api-url';
import { NetworkService } from './network-service';
import { OtherTabs } from './other-tabs';

type Marks = Readonly<Record<string, '0' | '1'>>;
const marks = record<'corpcustchangedforms', Marks>('corpcustchangedforms');
export const formOf = (draft: string) => draft.split('.')[0];

/** Where each draft is entered that the terms cover. The drafts of all signatories, whose names go on with an ID, are one form. */
const screens: Readonly<Record<string, ScreenKey>> = {
  eligibility: 'ELIG',
  licence: 'TRADE_FORM',
  account: 'ACC_OPEN',
  controller: 'CRS_PERSON',
  company: 'KYC_ENTITY',
  person: 'KYC_INDIVIDUAL',
  bureau: 'AECB',
  indemnity: 'INDEMNITY',
};

const firstOf = (marked: Marks) => Object.entries(screens).find(([form]) => marked[form] === '1')?.[1];

/** The forms that take answers over from another, or ask them once more: these may be different once that one was corrected. */
const followers: Readonly<Record<string, readonly string[]>> = {
  licence: ['account'],
  account: ['controller', 'company', 'person', 'bureau', 'indemnity'],
};

/**
 * The forms with answers that have changed since the applicant sent them. The bank acts on what was sent, so nobody signs before they
 * are sent again. It also keeps this list: the applicant may go on elsewhere.
 */
@Injectable({ providedIn: 'root' })
export class ChangedForms {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);
  private readonly tabs = inject(OtherTabs);

  /** Marks a form as changed. An applicant who has signed already signs anew, too. */
  add = (draft: string): Observable<unknown> => this.mark({ [formOf(draft)]: '1' }, { terms: '1' });

  /** For a form that takes something over from elsewhere, when that has changed. */
  outdate = (form: string): Observable<unknown> => this.add(form).pipe(tap(() => this.tabs.tell()));

  /** The form was sent. If it had changed, those that follow from it are to be sent again. */
  remove(draft: string): Observable<unknown> {
    const form = formOf(draft);
    const later = followers[form];
    // Another tab in which the form had changed would not mark the next change.
    const sent = () => this.mark({ [form]: '0' }).pipe(tap(() => this.tabs.tell(form)));
    if (!later) return sent();
    return this.read().pipe(
      switchMap((marked) => {
        if (marked[form] !== '1') return sent();
        const marks = Object.fromEntries(later.map((one) => [one, '1'] as const));
        return this.mark({ ...marks, [form]: '0' }).pipe(tap(() => this.tabs.tell()));
      }),
    );
  }

  /** The first screen, in their order, that the applicant must send again. */
  first(): Observable<ScreenKey | undefined> {
    return this.read().pipe(map(firstOf));
  }

  /** The first screen for an applicant who has signed, if something has changed since. */
  firstSinceSigned(): Observable<ScreenKey | undefined> {
    return this.read().pipe(map((marked) => firstOf(marked) ?? (marked['terms'] === '1' ? 'DTC' : undefined)));
  }

  sign = (): Observable<unknown> => this.mark({}, { terms: '0' });

  private read = (): Observable<Marks> =>
    this.network.call(this.application.urlOf(marks), 'GET').pipe(map((reply) => reply?.corpcustchangedforms ?? {}));

  private mark = (forms: Marks, terms: Marks = {}): Observable<unknown> =>
    Object.keys(forms).every((form) => screens[form])
      ? this.application.put(marks, { corpcustchangedforms: { ...forms, ...terms } })
      : EMPTY;
}
