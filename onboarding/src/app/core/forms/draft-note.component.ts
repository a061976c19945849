import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import type { Draft } from './draft';

/** One quiet line: answers are kept as they are given, or are not with the bank yet. */
@Component({
  selector: 'onb-draft-note',
  imports: [IconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p role="status" [class.failed]="draft().failed()">
      <onb-icon [name]="draft().failed() ? 'upload' : 'check'" />
      {{ (draft().failed() ? 'Fields.NOT_KEPT' : 'Fields.KEPT') | translate }}
    </p>
  `,
  styles: `
    p { display: flex; gap: var(--space-s); align-items: center; margin: 0; color: var(--color-muted); font-size: 14px; line-height: 1.35; }
    .failed { color: var(--color-error); }
  `,
})
export class DraftNoteComponent {
  readonly draft = input.required<Draft>();
}
