import { VMHR } from '../framework/core/registries';
import { downloadProvider, VYRDOWNLOADMGR } from '../framework/core/script-sets';

/** Menu items of the bank's form gallery, and the containers that they open. */
const galleryForms = {
  GALLERY_OPEN: 'CONT_GALLERY',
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
