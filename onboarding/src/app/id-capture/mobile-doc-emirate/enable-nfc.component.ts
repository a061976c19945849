/*
 * Shows a dialog with a picture and a list of steps for reading the card's chip. The parent opens
 * it through the show model, and both the button and a dismissal set that back to false. The
 * content is built only while the dialog is shown.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { ShownDirective } from '../../core/overlays/shown.directive';
import { ChipPictureComponent } from '../emirates-id-frontpage/chip-picture.component';

/** Explains how a phone reads a card. */
@Component({
  selector: 'onb-enable-nfc',
  imports: [ChipPictureComponent, MatButton, ShownDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dialog class="popup" aria-labelledby="nfc-title" [shown]="show()" (dismissed)="show.set(false)">
      @if (show()) {
        <onb-chip-picture />
        <h2 id="nfc-title">{{ 'Chip.HOW_TITLE' | translate }}</h2>
        <ol>
          @for (step of steps; track step) {
            <li>{{ step | translate }}</li>
          }
        </ol>
        <div class="buttons">
          <button matButton="filled" type="button" (click)="show.set(false)">{{ 'Chip.UNDERSTOOD' | translate }}</button>
        </div>
      }
    </dialog>
  `,
  styles: `
    onb-chip-picture {
      width: 180px;
      margin: 0 auto var(--space-m);
    }
    h2 {
      margin: 0 0 var(--space-s);
      font-size: 21px;
      line-height: 1.3;
      text-align: center;
    }
    ol {
      display: grid;
      gap: var(--space-s);
      margin: 0;
      padding-inline-start: 24px;
    }
  `,
})
export class EnableNFCComponentComponent {
  /**
   * A model and not a plain input, because closing happens in here: a parent bound both ways gets
   * the false back and can open the dialog again by setting true.
   */
  readonly show = model(false);
  /**
   * Translation keys in reading order. Each is its own track key, so they must differ.
   */
  protected readonly steps = ['Chip.HOW_PICTURES', 'Chip.HOW_NFC', 'Chip.HOW_HOLD'];
}
