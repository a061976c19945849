import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PopupMessageImage } from '../../core/models';

/** The chip reader is off on many phones. An applicant who turns it on here need not stop later. */
@Component({
  selector: 'app-activate-nfc',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<img alt="" [src]="picture" /><span>{{ 'Chip.ACTIVATE' | translate }}</span>`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 12px var(--space-m);
      border-radius: var(--radius);
      background: color-mix(in srgb, var(--color-brand) 8%, transparent);
      font-size: 15px;
    }
    img {
      flex: none;
      width: 44px;
      height: 44px;
      border-radius: 50%;
    }
  `,
})
export class ActivateNfcComponent {
  protected readonly picture = PopupMessageImage.scanningNFC;
}
