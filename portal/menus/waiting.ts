// Menu entries for forms that the bank may describe. It only lists entries for
// those that it does. If a product has an entry of its own, that one counts.
import { TWMC, TWMH, VFLR, VMHR } from '../../framework/core/registries';
import { rowMenu, workspaceMenu, type Opener, type Opening, type Run } from '../shell/open';
import { findForm, formIn } from '../shell/transactions';

/** Marks an entry with the form that it opens, if a function opens that. */
export const opens = (form: string, run: Run): Opener => Object.assign(run, { form });

/** Whether there is a product with the entry's form: for menus that the bank doesn't list. An entry without a form needs none. */
export function isBuilt(entry: Opener): boolean {
  const { form, container } = entry as Partial<Opening>;
  if (form) return VFLR.isKnown(form) || Boolean(findForm(form));
  return !container || Boolean(formIn(container));
}

const missing = (entries: Record<string, Opener>, isThere: (id: string) => boolean): Record<string, Opener> =>
  Object.fromEntries(Object.entries(entries).filter(([id]) => !isThere(id)));

export const waitingRowMenu = (items: Record<string, Opener>): void => rowMenu(missing(items, (id) => VMHR.has(id)));
export const waitingWorkspaceMenu = (entries: Record<string, Opener>): void =>
  workspaceMenu(missing(entries, (key) => TWMH.has(key, TWMC.EVENT_CLICK)));
