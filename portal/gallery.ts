import { PRB } from '../framework/core/bundles';
import { VFLR, VMHR } from '../framework/core/registries';
import { downloadProvider, VYRDOWNLOADMGR } from '../framework/core/script-sets';
import type { FormManager } from '../framework/forms/manager';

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
        import('../framework/forms/containers'), import('../framework/forms/edit-handlers'),
      ]);
      registerEditHandlers(containerId);
      VYRFORMCONTAINER.getWindow(containerId);
    }));
}

async function showAnswer(_fm: FormManager, _event: string, itemId: string): Promise<void> {
  const { tell } = await import('../framework/forms/dialogs');
  const { [`LBL_${itemId}`]: title = '', [`MSG_${itemId}`]: message = '' } = PRB.getBundle('FORM_GALLERY');
  tell({ dialogType: 'MESSAGE', title, message });
}

/** The form's button and link answer with a message. */
VFLR.registerListener('FORM_GALLERY', class {
  constructor(private readonly config: { fm: FormManager }) {}
  registerHandlers(): void {
    for (const itemId of ['GAL_BUTTON', 'GAL_LINK']) this.config.fm.registerHandler('vyrclick', itemId, showAnswer);
  }
});
