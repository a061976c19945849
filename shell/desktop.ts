import '../framework/bindings/desktop';
import '../framework/bindings/desktop/views';

export { mayEnter } from '../framework/bindings/desktop/leaving';
export { headerMenus } from '../portal/menus';
