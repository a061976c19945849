import '../framework/bindings/desktop';
import '../framework/bindings/desktop/views';
import '../portal/samples';

export { mayEnter } from '../framework/bindings/desktop/leaving';
export { headerMenus } from '../portal/menus';
