import '../framework/bindings/desktop';

export { headerMenus } from '../portal/menus/header';
