import { signal } from '@angular/core';

/** The latest popup of one kind: an empty record until the first one, false once it was cleared. */
export class PopupChannel<Popup extends object> {
  private readonly latest = signal<Popup | Record<string, never> | false>({});
  readonly open = this.latest.asReadonly();

  showMessage(popup: Popup | Record<string, never>): void {
    this.latest.set(popup);
  }

  clearNotificationObject(): void {
    this.latest.set(false);
  }
}
