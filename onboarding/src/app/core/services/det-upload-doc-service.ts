import { Injectable, signal } from '@angular/core';

/** Tells the upload widget whether it takes a signature or documents. */
@Injectable({ providedIn: 'root' })
export class DetUploadDocService {
  private readonly signature = signal(false);
  /** True while the widget takes the applicant's signature for the terms, false for documents. */
  readonly getTermsSignatureVisibleValue = this.signature.asReadonly();

  setTermsSignatureVisibleValue(signature: boolean): void {
    this.signature.set(signature);
  }
}
