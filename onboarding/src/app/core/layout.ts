/*
 * Holds the window's inner width in one signal that each resize event refreshes, and derives both
 * flags from it: 767 is a phone, 768 to 1023 a tablet, and 1024 neither.
 */
import { computed, Injectable, signal } from '@angular/core';
import { ScreenSize } from './models';

/** The window's width, and what it means for the screens. */
@Injectable({ providedIn: 'root' })
export class Layout {
  private readonly width = signal(window.innerWidth);
  readonly phone = computed(() => this.width() <= ScreenSize.MOBILE);
  readonly tablet = computed(() => this.width() > ScreenSize.MOBILE && this.width() < ScreenSize.TABLET);

  constructor() {
    window.addEventListener('resize', () => this.width.set(window.innerWidth));
  }
}
