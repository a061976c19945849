import { emptyFn } from './vyr';

type Task = (...args: never[]) => void;

/** Calls a function once, a while after the last time it was asked for. */
export class DelayedTask {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    private task: Task = emptyFn,
    private scope?: unknown,
    private args: unknown[] = [],
  ) {}

  /** Asking again postpones the call. A new function, receiver or arguments stay for later calls. */
  delay(milliseconds: number, task = this.task, scope = this.scope, args = this.args): void {
    this.cancel();
    Object.assign(this, { task, scope, args });
    this.timer = setTimeout(() => task.apply(scope, args as never[]), milliseconds);
  }

  cancel(): void {
    clearTimeout(this.timer);
  }
}
