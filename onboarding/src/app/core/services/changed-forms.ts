import { inject, Injectable } from '@angular/core';
import { EMPTY, map, type Observable } from 'rxjs';
import type { ScreenKey } from '../models';
import { AboutYouService } from './about-you-service';
import { format, record } from './api-url';
import { NetworkService } from './network-service';

const marks = record<'corpcustchangedforms', Readonly<Record<string, '0' | '1'>>>('corpcustchangedforms');

/** Where each draft is entered that the terms cover. The drafts of all signatories, whose names go on with an ID, are one form. */
const screens: Readonly<Record<string, ScreenKey>> = {
  licence: 'TRADE_FORM',
  account: 'ACC_OPEN',
  controller: 'CRS_PERSON',
  company: 'KYC_ENTITY',
  person: 'KYC_INDIVIDUAL',
  bureau: 'AECB',
  indemnity: 'INDEMNITY',
};

/**
 * The forms with answers that have changed since the applicant sent them. The bank acts on what was sent, so nobody signs before they
 * are sent again. It also keeps this list: the applicant may go on elsewhere.
 */
@Injectable({ providedIn: 'root' })
export class ChangedForms {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);

  add = (draft: string): Observable<unknown> => this.mark(draft, '1');
  remove = (draft: string): Observable<unknown> => this.mark(draft, '0');

  /** The first screen, in their order, that the applicant must send again. */
  first(): Observable<ScreenKey | undefined> {
    return this.network.call(this.own(), 'GET').pipe(
      map((reply) => {
        const isChanged = (form: string) => reply?.corpcustchangedforms?.[form] === '1';
        return Object.entries(screens).find(([form]) => isChanged(form))?.[1];
      }),
    );
  }

  private mark(draft: string, mark: '0' | '1'): Observable<unknown> {
    const [form] = draft.split('.');
    return screens[form] ? this.network.call(this.own(), 'PUT', {}, { corpcustchangedforms: { [form]: mark } }) : EMPTY;
  }

  private own = () => format(marks, this.application.getAppRefNumber());
}
