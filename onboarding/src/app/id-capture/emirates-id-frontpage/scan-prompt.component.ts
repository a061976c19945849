/*
 * Names the wanted side of the card and starts its scan at once, without a press. The side input
 * decides the picture, the translated name and the document type that goes to CardCapture. When
 * the scan ends, the same service is told to go to the next step if a picture was taken, or else
 * to the review.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, type OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant } from '../../core/models';
import { CardCapture } from '../card-capture';
import { CardPictureComponent } from './card-picture.component';

/** Says which side is wanted while the reader opens. */
@Component({
  selector: 'onb-scan-prompt',
  imports: [CardPictureComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="DocumentSubmission.EMIRATES_ID" />
    <div class="pictures">
      <onb-card-picture [side]="side()" />
      <svg class="frame" viewBox="0 0 200 136" aria-hidden="true">
        <path
          d="M4 30V14A10 10 0 0 1 14 4h16M170 4h16a10 10 0 0 1 10 10v16M196 106v16a10 10 0 0 1-10 10h-16M30 132H14a10 10 0 0 1-10-10v-16"
        />
      </svg>
    </div>
    <p role="status">
      {{ 'Capture.PLEASE_SCAN' | translate }} <strong>{{ 'Capture.' + name() | translate }}</strong> {{ 'Capture.OF_CARD' | translate }}
    </p>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-l);
      text-align: center;
    }
    page-heading {
      text-align: start;
    }
    .pictures {
      position: relative;
      width: min(100%, 320px);
      box-sizing: border-box;
      margin: 24px auto 0;
      padding: 28px;
    }
    .frame {
      position: absolute;
      inset: 0;
      fill: none;
      stroke: var(--color-brand);
      stroke-width: 4;
      stroke-linecap: round;
    }
    p {
      margin: 0;
      font-size: 19px;
    }
    strong {
      color: var(--color-brand);
    }
  `,
})
export class ScanPromptComponent implements OnInit {
  readonly side = input.required<'front' | 'back'>();
  private readonly capture = inject(CardCapture);
  private readonly left = inject(DestroyRef);
  /**
   * For 'front' this gives FRONT_SIDE, which the template completes to the key Capture.FRONT_SIDE.
   */
  protected readonly name = computed(() => (this.side() === 'front' ? 'FRONT_SIDE' : 'BACK_SIDE'));

  /**
   * The scan starts here and not in the constructor, because a required input has no value there
   * yet and reading it would throw. The side is read once: changing it later would alter the texts
   * but start no other scan.
   */
  async ngOnInit(): Promise<void> {
    const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;
    const isTaken = await this.capture.scan(this.side() === 'front' ? EMIRATES_ID : EMIRATES_ID_BACK, this.left);
    // The scan may end after the applicant has left, and then neither call below may move them.
    if (this.left.destroyed) return;
    if (isTaken) this.capture.next();
    else this.capture.review();
  }
}
