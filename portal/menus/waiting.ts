// Entries for forms that the bank may have. It lists those that it describes, so none asks for rules of ours; a product's own entry wins.
import { TWMC, TWMH, VFLR, VMHR } from '../../framework/core/registries';
import { rowMenu, workspaceMenu, type Opener, type Opening, type Run } from '../shell/open';
import { findForm, formIn } from '../shell/transactions';

/** An entry that opens its form in another way than an opening does says which form that is. */
export const opens = (form: string, run: Run): Opener => Object.assign(run, { form });

/** Whether a product has the form that the entry opens: for menus that the bank doesn't list. One that opens no form needs none. */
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
