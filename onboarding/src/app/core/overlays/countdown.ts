import { computed, signal } from '@angular/core';

/** Counts whole seconds down by the clock, so a phone that slept in between does not lengthen the time. */
export class Countdown {
  private readonly left = signal(0);
  private timer?: ReturnType<typeof setInterval>;
  readonly over = computed(() => this.left() === 0);
  readonly text = computed(() => [this.left() / 60, this.left() % 60].map((part) => `${Math.floor(part)}`.padStart(2, '0')).join(':'));

  start(seconds = this.left()): void {
    this.stop();
    const end = Date.now() + seconds * 1000;
    this.left.set(seconds);
    this.timer = setInterval(() => {
      this.left.set(Math.max(0, Math.ceil((end - Date.now()) / 1000)));
      if (this.over()) this.stop();
    }, 1000);
  }

  stop(): void {
    clearInterval(this.timer);
  }
}
