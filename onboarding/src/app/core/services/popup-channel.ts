import { signal } from '@angular/core';

/** The latest popup of one kind: an empty record until the first one, false once it was cleared. */
export class PopupChannel<Popup extends object> {
  private readonly latest = signal<Popup | Record<string, never> | false>({});
  readonly open = this.latest.asReadonly();

  /** An empty record says nothing: what is on show stays. */
  showMessage(popup: Popup | Record<string, never> | false): void {
    if (!popup || Object.keys(popup).length) this.latest.set(popup);
  }

  clearNotificationObject(): void {
    this.showMessage(false);
  }
}
