import { Injectable, signal } from '@angular/core';

/** One flag for the whole app: a single `hide` ends any number of `show`s. */
@Injectable({ providedIn: 'root' })
export class SpinnerService {
  readonly visibility = signal(false);

  show(): void {
    this.visibility.set(true);
  }

  hide(): void {
    this.visibility.set(false);
  }
}
