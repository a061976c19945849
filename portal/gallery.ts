/*
 * Registers handlers while it loads, and does the real work only when one of them is called. Menu
 * items open their containers, two items of the gallery form answer with a message from the
 * bundle, and a drill-down in a ledger runs the entry of that view's own menu. The modules for
 * containers, edit handlers and dialogs are imported inside the handlers, so these handlers fetch
 * them on first use.
 */
import type { Row } from '../framework/binding';
import { PRB } from '../framework/core/bundles';
import { VFLR, VMHR, VWEH } from '../framework/core/registries';
import { downloadProvider, VYRDOWNLOADMGR } from '../framework/core/script-sets';
import type { FormManager } from '../framework/forms/manager';
import { findItem, runItem } from '../framework/views/context-menu';
import { VWEC, type MultiView } from '../framework/views/multi-view';

/** Menu items of the bank's form gallery, and the containers that they open. */
const galleryForms = {
  GALLERY_OPEN: 'CONT_GALLERY',
  GALLERY_OPEN_MORE: 'CONT_GALLERY_MORE',
  GALLERY_OPEN_PLAIN: 'CONT_GALLERY_PLAIN',
  GALLERY_OPEN_SIGNED: 'CONT_GALLERY_SIGNED',
};

for (const [menuId, containerId] of Object.entries(galleryForms)) {
  VMHR.registerHandler(menuId, () =>
    VYRDOWNLOADMGR.requestScripts(downloadProvider.getConstant('FORM_CONTAINER'), async () => {
      const [{ VYRFORMCONTAINER }, { registerEditHandlers }] = await Promise.all([
        import('../framework/forms/containers'),
        import('../framework/forms/edit-handlers'),
      ]);
      // Comes before the window is asked for, so that the container's edit handlers are already
      // registered by then.
      registerEditHandlers(containerId);
      VYRFORMCONTAINER.getWindow(containerId);
    }),
  );
}

async function showAnswer(_fm: FormManager, _event: string, itemId: string): Promise<void> {
  const { tell } = await import('../framework/forms/dialogs');
  // The item's name makes the keys: GAL_LINK reads LBL_GAL_LINK and MSG_GAL_LINK. A missing text
  // becomes an empty one.
  const { [`LBL_${itemId}`]: title = '', [`MSG_${itemId}`]: message = '' } = PRB.getBundle('FORM_GALLERY');
  tell({ dialogType: 'MESSAGE', title, message });
}

/** The form's button and link answer with a message. */
VFLR.registerListener(
  'FORM_GALLERY',
  class {
    constructor(private readonly config: { fm: FormManager }) {}
    registerHandlers(): void {
      for (const itemId of ['GAL_BUTTON', 'GAL_LINK']) this.config.fm.registerHandler('vyrclick', itemId, showAnswer);
    }
  },
);

/** The reference of a booking opens its details, as its menu does. */
for (const ledger of ['WGT_LEDGER', 'WGT_LEDGER_GROUPS', 'WGT_LEDGER_FEES']) {
  // A plain function, because the view arrives as "this", which an arrow function would not
  // receive. If the view's menu has no LEDGER_DETAILS, nothing happens.
  VWEH.registerHandler(ledger, VWEC.DRILL_DOWN, function (this: MultiView, _reference: string, _column: string, { data }: { data: Row }) {
    const details = findItem(this.viewId, 'LEDGER_DETAILS');
    if (details) runItem(details, this.viewId, { data, json: data, that: this });
  });
}
