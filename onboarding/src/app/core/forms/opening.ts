import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { forkJoin, type Observable } from 'rxjs';
import { Requests } from '../requests';
import { MessageService } from '../services/message-service';
import type { Draft } from './draft';

/**
 * For a component's last field: fetches the saved answers, puts them back, and keeps with the bank what is entered from then on. Show
 * the form only while it is `open`: entered any earlier, an answer would replace the saved ones. Once `failed`, offer to `load` again.
 */
export function injectOpening<Saved>(saved: () => Observable<Saved>, restore: (saved: Saved) => void, draft: Draft) {
  const requests = inject(Requests);
  const messages = inject(MessageService);
  const destroyed = inject(DestroyRef);
  const state = signal<'loading' | 'failed' | 'open'>('loading');

  const open = ([reply]: [Saved, void]) => {
    restore(reply);
    const watching = draft.watch();
    destroyed.onDestroy(() => watching.unsubscribe());
    state.set('open');
  };
  const fail = (failure: unknown) => {
    state.set('failed');
    messages.showWarning(failure);
  };
  const load = () => {
    state.set('loading');
    requests.send(forkJoin([saved(), draft.open()]).pipe(takeUntilDestroyed(destroyed)), open, fail);
  };
  load();
  return { state: state.asReadonly(), load };
}
