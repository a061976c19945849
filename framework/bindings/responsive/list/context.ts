import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { fillText } from '../../../core/safe-html';
import { hasRowMenu, labelOf, offeredTree, runItem } from '../../../views/context-menu';
import { TMM, type AppEvents, type MenuNode } from '../../../views/model';

// What a row can be used for, as markup for templates: pictures in the row, or a button with a menu.

type Root = { context_type?: string; child_nodes?: (MenuNode | null)[] };
const rootOf = (viewId = ''): Root => TMM.getContextMenuList(viewId)?.[0] ?? {};

const actionsIn = (node: MenuNode): MenuNode[] => {
  const inner = (node.child_nodes as MenuNode[] | undefined) ?? [];
  return node.container_flag === 'Y' && inner.length ? inner.flatMap(actionsIn) : [node];
};

/** "ICON" or "MENU". */
export const contextType = (viewId?: string): string => rootOf(viewId).context_type || 'MENU';

/** Only what this row allows: a picture that does nothing would be a riddle. */
function icons(viewId: string, row: Row): string {
  const actions = offeredTree(viewId, row)
    .filter(({ context_type }) => context_type === 'ICON')
    .flatMap(actionsIn);
  const links = actions.map((node) =>
    fillText(
      '<button type="button" class="{0}_{1}_ACTION" data-context-id="{1}" data-toggle="tooltip" title="{2}">{2}</button>',
      viewId,
      node.menu_id,
      labelOf(node, viewId),
    ),
  );
  return `<span class="context-icons" data-icns-context="true">${links.join('')}</span>`;
}

const button = (icon: string, name: string): string =>
  fillText(
    '<span data-context-paging="true"><button type="button" data-icn-action="context" aria-haspopup="menu" aria-label="{0} {1}"><i data-icon="{2}"></i></button></span>',
    frameworkText('LBL_ROW_MENU'),
    name,
    icon,
  );

const hasMenu = (that: AppEvents, row: Row): boolean => row.DISABLED_CONTEXT_IND !== 'Y' && hasRowMenu(that, row);

/** `name` tells the row apart for those who only hear it. */
export function contextMarkup(that: AppEvents, row: Row, { type, icon, name }: Record<'type' | 'icon' | 'name', string>): string {
  if (type === 'ICON') return icons(that.viewId, row);
  return type === 'MENU' && hasMenu(that, row) ? button(icon, name) : '';
}

/** One line of a row that stands as a card. */
export const lineMarkup = (key: string, label: string, value: string): string =>
  fillText(
    '<div class="vq-tr"><span class="vq-td vq-listview-key">{1}</span> <span class="vq-td vq-listview-val" data-item-data="{0}">{2}</span></div>',
    key,
    label,
    value,
  );

/** Does what a picture stands for, where the row allows it. */
export function runAction(that: AppEvents, menuId: string, row: Row): void {
  const node = offeredTree(that.viewId, row)
    .flatMap(actionsIn)
    .find(({ menu_id }) => menu_id === menuId);
  if (node) runItem(node, that.viewId, { data: row, json: row, that } as Parameters<typeof runItem>[2]);
}
