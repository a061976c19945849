import { loadTemplates } from '../framework/bindings/responsive/templates';
import { headerMenus } from '../portal/menus';
import '../portal/samples';

/** The portal is drawn from templates, and waits for them. */
export const device = loadTemplates().then(() => ({ headerMenus }));
