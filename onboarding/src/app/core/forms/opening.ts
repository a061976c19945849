import { DestroyRef, inject } from '@angular/core';
import { defer, type Observable, switchMap } from 'rxjs';
import { injectLoading } from '../loading';
import type { Draft } from './draft';

/**
 * `injectLoading` for a form with a draft: puts the saved answers back, and keeps with the bank what is entered from then on. Entered
 * before the form is `open`, an answer would replace the saved ones.
 */
export function injectOpening<Saved>(saved: () => Observable<Saved>, restore: (saved: Saved) => void, draft: Draft) {
  const destroyed = inject(DestroyRef);
  return injectLoading(
    () => defer(() => draft.open()).pipe(switchMap(saved)),
    (reply) => {
      restore(reply);
      const watching = draft.watch();
      destroyed.onDestroy(() => watching.unsubscribe());
    },
  );
}
