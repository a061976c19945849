/*
 * Passes a question to `agreed` and later calls back with 'YES' or 'NO'.
 */
import { agreed } from './ask';

type Answer = 'YES' | 'NO';

export const confirmationDialog = {
  getconfirmDialog(title: string, message: string, callback: (answer: Answer) => void, scope?: unknown): void {
    void agreed({ title, message }).then((yes) => callback.call(scope, yes ? 'YES' : 'NO'));
  },
};
