/*
 * Shows the latest selfie and lets the applicant keep it or take another. The picture comes from
 * the documents service, and both answers merely navigate: nothing is saved or removed here.
 * Without a picture the page goes to the selfie screen as soon as it is created.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant, ScreenId } from '../../core/models';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';

/** The applicant decides whether the selfie becomes the application's photo. */
@Component({
  selector: 'onb-efr-preview',
  imports: [MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="Selfie.PREVIEW" />
    <p class="intro">{{ 'Selfie.MATCHES' | translate }}</p>
    <img [src]="picture()" [alt]="'Selfie.PICTURE' | translate" />
    <div class="answers">
      <button matButton="filled" type="button" (click)="open(photo)">{{ 'Selfie.USE' | translate }}</button>
      <button matButton type="button" (click)="open(selfie)">{{ 'Selfie.ANOTHER' | translate }}</button>
    </div>
  `,
  styleUrl: '../../core/entry.scss',
  styles: `
    img {
      width: min(100%, 320px);
      aspect-ratio: 1;
      margin: 0 auto;
      border-radius: 50%;
      object-fit: cover;
    }
    .answers {
      gap: var(--space-s);
    }
  `,
})
export class EfrPreviewComponent {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly router = inject(Router);
  /**
   * The screen ids are members because a template can't reach imported constants.
   */
  protected readonly photo = ScreenId.PHOTO;
  protected readonly selfie = ScreenId.SELFIE;
  /**
   * Searches from the end, so after several attempts the last selfie is the one shown. It is
   * undefined when the list has no photo, and the constructor relies on that.
   */
  protected readonly picture = computed(
    () => this.documents.getUploadedDocumentsMobile().findLast(({ documentType }) => documentType === DocumentTypeConstant.PHOTO)?.document,
  );

  constructor() {
    if (!this.picture()) this.open(this.selfie); // after a reload there is nothing to show
  }

  /**
   * Replaces the history entry, so "back" doesn't return to this preview once an answer was given.
   */
  protected open(path: string): void {
    void this.router.navigateByUrl(`/${path}`, { replaceUrl: true });
  }
}
