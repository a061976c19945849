/*
 * Reads and writes the company's consent for the credit bureau. It is kept in two records: the
 * signed consent in `corpcustaecb`, and answers still being filled in in `corpcustaecbform`. One
 * read brings both, together with the persons who may sign, while each record has its own PUT.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { DraftValues } from '../forms/draft';
import { APIUrl, format, record } from '../services/api-url';
import { NetworkService } from '../services/network-service';

/**
 * The type arguments tie a record's key to the content it carries. The same key wraps the body of
 * the matching PUT below.
 */
const consent = record<'corpcustaecb', AecbConsent>('corpcustaecb');
const answers = record<'corpcustaecbform', DraftValues>('corpcustaecbform');

interface AecbConsent {
  /**
   * The flags may come as text or as a number, so readers convert them before they compare.
   */
  concentCheck?: string | number;
  warrantyCheck?: string | number;
  /** DD-MM-YYYY */
  signDate?: string;
  authsignatoryName?: string;
}
export interface SavedConsent {
  corpcustaecb?: AecbConsent;
  /** What was entered but not signed yet. */
  corpcustaecbform?: DraftValues;
  persons?: readonly { NAME: string }[];
}

/** The company's consent to be looked up at the credit bureau. */
@Injectable({ providedIn: 'root' })
export class AecbAppFormService {
  private readonly network = inject(NetworkService);
  /** What the authorised signatory agrees to. */
  readonly authorizedSignatory = ['ASK', 'SHARE', 'LATER'].map((name) => ({ title: `AecbApplicationForm.STATEMENT.${name}` }));

  /**
   * The cast only names the type and checks nothing at run time. All parts are optional, so the
   * caller has to cope with each one missing.
   */
  getAecbAppFormData(reference: string): Observable<SavedConsent> {
    return this.network.readForm(APIUrl.Common.GET_AECB, reference) as Observable<SavedConsent>;
  }

  putAecbAppFormData(reference: string, given: AecbConsent): Observable<unknown> {
    return this.network.call(format(consent, reference), 'PUT', {}, { corpcustaecb: given });
  }

  putForm(reference: string, changed: DraftValues): Observable<unknown> {
    return this.network.call(format(answers, reference), 'PUT', {}, { corpcustaecbform: changed });
  }
}
