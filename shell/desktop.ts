import '../framework/bindings/desktop';
import '../framework/bindings/desktop/views';
import '../portal/samples';

export { headerMenus } from '../portal/menus';
