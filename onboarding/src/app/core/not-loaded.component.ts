import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import type { Loading } from './loading';

/** In the place of what did not arrive. Answers that were entered over saved ones would replace them. */
@Component({
  selector: 'onb-not-loaded',
  imports: [MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (opening().state() === 'failed') {
      <p>{{ 'Fields.NOT_LOADED' | translate }}</p>
      <button matButton="filled" type="button" (click)="opening().load()">{{ 'Fields.LOAD_AGAIN' | translate }}</button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin: 0;
      color: var(--color-muted);
    }
    button {
      min-height: var(--touch);
    }
  `,
})
export class NotLoadedComponent {
  readonly opening = input.required<Loading>();
}
