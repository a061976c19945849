import { entriesOf } from '../lists';

export interface SearchItem {
  /** "FORM" for a form that a menu entry opens. */
  ITEM_TYPE: string;
  /** The menu entry that opens the form. */
  WS_MENU_ID?: string;
  WORKSPACE_ID?: string;
  /** Where an item stands that is no form. */
  LAYOUT_ID?: string;
  [field: string]: unknown;
}
export interface MenuNode {
  item_id: string;
  child_nodes?: MenuNode[];
}

const items: SearchItem[] = [];
let entitledMenus = new Set<string>();

const leaves = (node: MenuNode): string[] => (node.child_nodes?.length ? node.child_nodes.flatMap(leaves) : [node.item_id]);

/** What the quick search finds. */
export const prask = {
  /** Only forms whose menu entry the user has are found. */
  setMenuTree: (nodes: MenuNode[]): void =>
    void (entitledMenus = new Set(nodes.filter((node) => node.child_nodes?.length).flatMap(leaves))),
  /** Adds to the items held. */
  setPraskMetaData: (received: SearchItem | (SearchItem | null)[]): void => void items.push(...entriesOf(received)),
  getPraskMetadata: (): SearchItem[] =>
    items.filter(({ ITEM_TYPE, WS_MENU_ID }) => ITEM_TYPE !== 'FORM' || entitledMenus.has(WS_MENU_ID ?? '')),
};
