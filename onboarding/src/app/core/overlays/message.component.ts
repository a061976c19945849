/*
 * Shows the current message of the message service and carries out what the pressed button asks
 * for. That can be a one-time code flow, a change of page, an action of the button's own, or just
 * closing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { type PopupButton, PopupMessageImage } from '../models';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import { Codes } from './codes';
import { NoticeComponent } from './notice.component';

@Component({
  selector: 'app-message-component',
  imports: [NoticeComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<onb-notice [notice]="messages.message()" (pressed)="OnClick($event)" />`,
})
export class MessageComponent {
  protected readonly messages = inject(MessageService);
  private readonly codes = inject(Codes);
  private readonly utils = inject(CommonUtilsService);
  /** Fetched ahead: the message that the network is gone needs its picture too. */
  protected readonly ahead = Object.assign(new Image(), { src: PopupMessageImage.oops });

  protected OnClick({ flow, route, press }: PopupButton): void {
    // Has to come first: the flow or the button's action may show a message of its own, which a
    // later call would wipe out.
    this.messages.showMessage(false);
    if (flow) void this.codes.start(flow);
    else if (route !== undefined) this.utils.navigateToPage(route);
    // Runs in addition to a flow or a route, whereas a flow takes precedence over a route when a
    // button has both.
    press?.();
  }
}
