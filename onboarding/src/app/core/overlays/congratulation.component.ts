/*
 * Shows the notice that the congratulation service holds and leads on when a button is pressed.
 * The computed record feeds the template, and a press clears the service's notice before any
 * navigation.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { PopupButton, PopupRecord } from '../models';
import { CongratulationService } from '../services/congratulation-service';
import { NoticeComponent } from './notice.component';

@Component({
  selector: 'congratulation-component',
  imports: [NoticeComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<onb-notice [notice]="messageData()" (pressed)="OnClick($event)" />`,
})
export class CongratulationComponent {
  private readonly service = inject(CongratulationService);
  private readonly router = inject(Router);
  protected readonly messageData = computed(() => {
    const latest = this.service.open();
    return latest && 'title' in latest ? (latest as PopupRecord) : false;
  });

  protected OnClick({ route }: PopupButton): void {
    this.service.clearNotificationObject();
    // Compared with undefined rather than tested for truth, so that a blank route still navigates,
    // to the root. A button without a route only closes the notice.
    if (route !== undefined) void this.router.navigateByUrl(`/${route}`);
  }
}
