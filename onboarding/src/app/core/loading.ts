import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Observable, Subject, takeUntil } from 'rxjs';
import { Requests } from './requests';
import { MessageService } from './services/message-service';

/**
 * For a component's last field: asks the service for what the screen cannot do without, and hands the answer to `use`. Show what
 * depends on it only while it is `open`; once `failed`, `<onb-not-loaded>` offers to `load` again. A screen that waits for its inputs
 * begins `later`, with a `load` of its own.
 */
export function injectLoading<Reply>(ask: () => Observable<Reply>, use: (reply: Reply) => void, begin: 'now' | 'later' = 'now') {
  const requests = inject(Requests);
  const messages = inject(MessageService);
  const destroyed = inject(DestroyRef);
  const state = signal<'loading' | 'failed' | 'open'>('loading');
  const askedAgain = new Subject<void>();

  const open = (reply: Reply) => {
    use(reply);
    state.set('open');
  };
  const fail = (failure: unknown) => {
    state.set('failed');
    messages.showWarning(failure);
  };
  const load = () => {
    askedAgain.next();
    state.set('loading');
    requests.send(ask().pipe(takeUntil(askedAgain), takeUntilDestroyed(destroyed)), open, fail);
  };
  if (begin === 'now') load();
  return { state: state.asReadonly(), load };
}
export type Loading = ReturnType<typeof injectLoading>;
