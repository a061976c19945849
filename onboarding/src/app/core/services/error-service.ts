/*
 * Passes connection trouble on to the screen, as a text through `showLoading` or as a popup of
 * `MessageService`. `showLoading` replays nothing, so a text sent before somebody subscribes is
 * lost.
 */
import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { Message } from '../models';
import { MessageService } from './message-service';

@Injectable({ providedIn: 'root' })
export class ErrorService {
  private readonly messages = inject(MessageService);
  readonly showLoading = new Subject<string>();

  showInternetError(): void {
    this.showLoading.next('Kindly check your connectivity and try again!');
  }

  showError(errorCode: number): void {
    // 500 sends the text, 499 sends nothing.
    if (errorCode >= 500) this.showLoading.next('Unable to communicate with Server! Please try again!');
  }

  callTimeOut(): void {
    this.messages.showMessage(Message.apiCallIssue);
  }
}
