// The menus in the header and the workspaces, which only a desk has. They load after the products, because some entries depend on those.
import '..';
import './left-open';
import './workspace';

export { headerMenus } from './header';
