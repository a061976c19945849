import '../framework/bindings/desktop';

export { mayEnter } from '../framework/bindings/desktop/leaving';
export { headerMenus } from '../portal/menus/header';
