import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Layout } from '../layout';
import type { PopupButton } from '../models';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import { NoticeComponent } from './notice.component';

/** Says that a code was right, or that the session is over. Without a button, it stays until its caller closes it. */
@Component({
  selector: 'app-verify-confirmation',
  imports: [NoticeComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<onb-notice [notice]="messages.verification()" [headerText]="headerText()" (pressed)="OnClick($event)" />`,
})
export class VerifyConfirmationComponent {
  protected readonly messages = inject(MessageService);
  private readonly utils = inject(CommonUtilsService);
  private readonly layout = inject(Layout);
  protected readonly headerText = computed(() => (this.layout.phone() ? 'Shell.APP' : ''));

  protected OnClick({ route }: PopupButton): void {
    this.messages.showVerifyConfirmation(false);
    if (route !== undefined) this.utils.navigateToPage(route);
  }
}
