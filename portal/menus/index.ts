// What only a desk has: the menus of its header and its workspaces. Entries that wait for a form ask what the products have brought.
import '..';
import './left-open';
import './workspace';

export { headerMenus } from './header';
