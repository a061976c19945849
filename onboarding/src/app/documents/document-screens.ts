/*
 * Binds each document screen to the rules that drive the one shared page component. Six screens
 * hand over a constant, while the last two read the document type from the `doctype` query
 * parameter and compute their rules from it, again whenever the parameter changes. The routes pick
 * these classes by their exported names, so a renamed class must be renamed there too.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { DocumentTypeConstant } from '../core/models';
import { DocumentPageComponent } from './document-page/document-page.component';
import { addressProofs, idCard, other, passports, photo, residenceVisa, supporting, tradeLicense } from './document-pages';

/* One screen for each kind of document: the same page, with rules of its own. */

@Component({
  selector: 'onb-trade-license',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page" />',
})
export class QovaTradeLicenseComponent {
  protected readonly page = tradeLicense;
}

@Component({
  selector: 'onb-id-card',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page" />',
})
export class QovaEmiratesIdComponent {
  protected readonly page = idCard;
}

@Component({
  selector: 'onb-photo',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page" />',
})
export class QovaPhotoComponent {
  protected readonly page = photo;
}

@Component({
  selector: 'onb-passports',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page" />',
})
export class QovaPassportComponent {
  /**
   * Only the first passport is required by these rules; the second may stay away without holding
   * the applicant up.
   */
  protected readonly page = passports;
}

@Component({
  selector: 'onb-residence-visa',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page" />',
})
export class QovaVisaComponent {
  protected readonly page = residenceVisa;
}

@Component({
  selector: 'onb-address-proofs',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page" />',
})
export class QovaAddressProofComponent {
  /**
   * One proof of the two is enough, unless the bank marks a type as mandatory: then that one must
   * be among those given.
   */
  protected readonly page = addressProofs;
}

/** The type that the address names. */
const chosenType = () => toSignal(inject(ActivatedRoute).queryParams.pipe(map(({ doctype }) => doctype as string | undefined)));

@Component({
  selector: 'onb-supporting-submit',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page()" />',
})
export class SupportingSubmitComponent {
  /**
   * The helper calls `inject` and `toSignal`, which work only in an injection context, so it has
   * to run in a field initializer or the constructor, not in a later method.
   */
  private readonly type = chosenType();
  /**
   * Without a type in the address the page asks for the memorandum. With
   * `?doctype=POWER_OF_ATTORNEY` it asks for that type, under the label
   * `DocumentSubmission.POWER_OF_ATTORNEY`.
   */
  protected readonly page = computed(() => supporting(this.type() ?? DocumentTypeConstant.MOAAOA));
}

@Component({
  selector: 'onb-document-upload',
  imports: [DocumentPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-page [page]="page()" />',
})
export class DocumentUploadComponent {
  private readonly type = chosenType();
  /**
   * The fallback is there for the type checker: the route's `hasType` guard admits only a
   * `doctype` made of word characters.
   */
  protected readonly page = computed(() => other(this.type() ?? ''));
}
