import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DocumentRecord } from '../../core/models';

/** What the bank read from a document. */
@Component({
  selector: 'app-uploaded-doc-info-box',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (row of docData(); track row.text) {
        <div>
          <dt>{{ row.text | translate }}</dt>
          <dd><bdi>{{ row.value }}</bdi></dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      gap: 14px;
      margin: 0;
      padding: var(--space-m);
      border-radius: var(--radius);
      background: var(--color-surface);
    }
    dt { color: var(--color-muted); font-size: 14px }
    dd { margin: 0; font-size: 17px; font-weight: 600; overflow-wrap: anywhere }
    @media (min-width: 768px) { dl { grid-template-columns: 1fr 1fr } }
  `,
})
export class UploadedDocInfoBoxComponent {
  readonly docData = input<NonNullable<DocumentRecord['ocrResp']>>([]);
}
