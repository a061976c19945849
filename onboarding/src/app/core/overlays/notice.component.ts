import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PopupButton, PopupRecord } from '../models';
import { ShownDirective } from './shown.directive';

/**
 * The one look of all popups that say something: picture, title, text and what the applicant can do next. They load with the first
 * screen, so their buttons are plain ones that only look like the others.
 */
@Component({
  selector: 'onb-notice',
  imports: [ShownDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './notice.component.html',
  styleUrl: './notice.component.scss',
})
export class NoticeComponent {
  readonly notice = input.required<PopupRecord | false>();
  /** The text key of a bar above the notice. */
  readonly headerText = input('');
  readonly pressed = output<PopupButton>();

  /** Leaving without a choice is the last button: "not now", or the only way on. */
  protected dismiss(): void {
    const notice = this.notice();
    const last = notice && notice.button.at(-1);
    if (last) this.pressed.emit(last);
  }
}
