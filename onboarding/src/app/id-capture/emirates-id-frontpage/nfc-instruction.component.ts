/*
 * Shows a dialog on holding the card and starts the chip reading with the card data that the
 * document service has. The dialog closes while the reader works. Success leads to the card's
 * page; failure opens the same dialog again, with other texts and a way back to scanning. Skipping
 * or dismissing the dialog also leads to the card's page.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { ScreenId } from '../../core/models';
import { ShownDirective } from '../../core/overlays/shown.directive';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { EnableNfeService } from '../../core/services/enable-nfe-service';
import { RegulaOcrService } from '../../core/services/regula-ocr-service';
import { ChipPictureComponent } from './chip-picture.component';

/** How to hold the card, and another try when it was held badly. Nobody is kept out by a chip that does not answer. */
@Component({
  selector: 'onb-nfc-instruction',
  imports: [ChipPictureComponent, MatButton, ShownDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dialog class="popup" aria-labelledby="chip-title" [shown]="show()" (dismissed)="OnClick()">
      <onb-chip-picture />
      <h2 id="chip-title">{{ (hasFailed() ? 'Chip.FAILED' : 'Chip.TITLE') | translate }}</h2>
      <p class="muted">{{ (hasFailed() ? 'Chip.FAILED_HELP' : 'Chip.HELP') | translate }}</p>
      <div class="buttons">
        <button matButton="filled" type="button" (click)="onContinue()">
          {{ (hasFailed() ? 'Chip.TRY_AGAIN' : 'Chip.READ') | translate }}
        </button>
        @if (hasFailed()) {
          <button matButton type="button" (click)="routes(scan)">{{ 'Chip.SCAN_AGAIN' | translate }}</button>
        }
        <button matButton type="button" (click)="OnClick()">{{ 'Chip.SKIP' | translate }}</button>
      </div>
    </dialog>
  `,
  styles: `
    dialog {
      text-align: center;
    }
    onb-chip-picture {
      width: 200px;
      margin: 0 auto var(--space-m);
    }
    h2 {
      margin: 0 0 var(--space-s);
      font-size: 21px;
      line-height: 1.3;
    }
  `,
})
export class NfcInstructionComponent {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly reader = inject(RegulaOcrService);
  private readonly utils = inject(CommonUtilsService);
  private readonly left = inject(DestroyRef);
  protected readonly scan = ScreenId.EMIRATES_ID_MOBILE;
  protected readonly show = signal(true);
  /**
   * Stays true once set, so later tries keep the failure texts and the button for a new scan.
   */
  protected readonly hasFailed = signal(false);

  constructor() {
    const messages = inject(EnableNfeService);
    this.left.onDestroy(() => messages.clearNotificationObject());
  }

  openMessage(): void {
    this.show.set(true);
  }

  close(): void {
    this.show.set(false);
  }

  protected routes(path: string): void {
    this.utils.navigateToPage(path);
    this.close();
  }

  /**
   * Shared by skipping, dismissal and a successful reading, as all three end on the card's page.
   */
  protected OnClick(): void {
    this.close();
    this.utils.navigateToPage(ScreenId.EMIRATES_ID);
  }

  protected async onContinue(): Promise<void> {
    this.close();
    // Without card data the reader still gets called, with empty strings. The defaults replace
    // undefined only.
    const { identityCardNumber = '', dateOfExpiry = '', dateOfBirth = '', eidtype = '' } = this.documents.getEmirateData() ?? {};
    const isRead = await this.reader.loadNfc(identityCardNumber, dateOfExpiry, dateOfBirth, eidtype);
    // The reading can outlast this page. Without this check a late result would take the applicant
    // away from wherever they have gone since.
    if (this.left.destroyed) return;
    if (isRead) return this.OnClick();
    // The failure is marked before the dialog opens again, so that it comes back with the texts
    // for another try.
    this.hasFailed.set(true);
    this.openMessage();
  }
}
