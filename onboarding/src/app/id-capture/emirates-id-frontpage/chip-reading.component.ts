import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { ChipPictureComponent } from './chip-picture.component';
import { NfcInstructionComponent } from './nfc-instruction.component';

/** Stands behind the instruction, and is in sight while the chip is read. */
@Component({
  selector: 'onb-chip-reading',
  imports: [ChipPictureComponent, NfcInstructionComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="Chip.SCREEN" />
    <onb-chip-picture />
    <p role="status">{{ 'Chip.READING' | translate }}</p>
    <onb-nfc-instruction />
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
    onb-chip-picture {
      width: min(70%, 260px);
      margin: var(--space-l) auto 0;
    }
    p {
      margin: 0;
      font-size: 19px;
    }
  `,
})
export class ChipReadingComponent {}
