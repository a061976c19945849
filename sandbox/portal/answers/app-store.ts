/*
 * Lets users compose workspaces from the bank's widgets, and change or delete them. The answers
 * work on the workspaces array of the user who calls, so an ID that isn't in it is refused,
 * whoever it belongs to. The stored layout keeps the shape that the browser sent, with widgets
 * grouped by side; one helper flattens it for the store, for the metadata record and for the check
 * that a design isn't empty.
 */
import { refuse } from '../refusals';
import { widgets, workspaces } from '../registry';
import type { Answer } from '../share';
import { bundleText } from '../texts';
import type { Fields } from '../transactions';
import { words, type Words } from '../words';

/** A workspace that a user has put together from the bank's widgets. */
export interface OwnWorkspace {
  id: string;
  name: string;
  /** Grows with each change: browsers keep how a layout was arranged. */
  version: number;
  layout: { PROPORTION: string; LAYOUT_CATAGORY: string; CHILD_WIDGETS: Record<string, { WIDGET_ID: string; WGT_INDEX: string }[]> };
}

/**
 * Sides come in a fixed order and a missing one counts as empty; other keys are ignored. Positions
 * restart on each side: two widgets on the left and one on the right become LEFT 0, LEFT 1 and
 * RIGHT 0.
 */
const placesOf = ({ layout: { CHILD_WIDGETS } }: OwnWorkspace) =>
  ['LEFT', 'CENTER', 'RIGHT'].flatMap((side) =>
    (CHILD_WIDGETS[side] ?? []).map((widget, index) => ({ ...widget, BLOCK_POSITION: side, POSITION: String(index) })),
  );

const named = (bundle: string): Words => words(...bundleText(bundle, bundle));
const isContainer = (id: string): boolean => !widgets.get(id)?.VIEW_MD;

/** A user's workspace, as the metadata servlet describes all workspaces. Only computers show it. */
export const recordOf = (own: OwnWorkspace): Fields => ({
  WORKSPACE_ID: own.id,
  WORKSPACE_DISPLAY_NM: own.name,
  BUNDLE_KEY: 'PELMOR',
  SYSTEM_WORKSPACE_IND: 'N',
  SYSTEM_WORKSPACE_ID: '',
  WORKSPACE_LAYOUT: 'TAB',
  MENUS: [],
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: `${own.id}_${own.version}`,
      LAYOUT_DISPLAY_NM: own.name,
      LD_CHANNEL_ID: '1',
      LAYOUT_PROPORTION: own.layout.PROPORTION,
      CHILD_WIDGETS: placesOf(own).map(({ WIDGET_ID, BLOCK_POSITION, POSITION }) => ({
        WIDGET_ID,
        WI_CHANNEL_ID: '1',
        WGT_TITLE: WIDGET_ID,
        WIDGET_BUNDLE_KEY: WIDGET_ID,
        WGT_HEADER_IND: 'Y',
        VER_NO: '1',
        BLOCK_POSITION,
        POSITION,
        CLOSED_IND: 'N',
        CONTAINER_FLAG: isContainer(WIDGET_ID) ? 'Y' : 'N',
      })),
    },
  ],
});

interface Place {
  WIDGET_ID: string;
}
interface Layout {
  CHILD_WIDGETS: Place[];
}

/** The widgets to choose from, sorted by the bank's workspaces. Each widget is offered once. */
function catalogue() {
  // Shared by all categories, so a widget that two workspaces contain stays with the first. The
  // filter below can mark and keep in one step because add returns the set, which is truthy.
  const seen = new Set<string>();
  // Runs on across categories: if the first offers three widgets, they get 1 to 3 and the next
  // category starts at 4.
  let index = 0;
  return [...workspaces]
    .map(([id, record]) => ({
      CATEGORY_ID: id,
      CATEGORY_NAME: named(id),
      WIDGETS: (record as { CHILD_LAYOUTS: Layout[] }).CHILD_LAYOUTS.flatMap(({ CHILD_WIDGETS }) => CHILD_WIDGETS)
        .filter(({ WIDGET_ID }) => !seen.has(WIDGET_ID) && seen.add(WIDGET_ID))
        .map(({ WIDGET_ID }) => ({
          WIDGET_ID,
          WIDGET_NAME: named(WIDGET_ID),
          SHORT_DESC: named(id),
          PRODUCT_CATEGORY: id,
          WGT_INDEX: String(++index),
        })),
    }))
    .filter(({ WIDGETS }) => WIDGETS.length);
}

export const appStoreAnswers: Record<string, Answer> = {
  GET_APPSTORE_METADATA({ params, user }) {
    const own = user.workspaces.find(({ id }) => id === params.WORKSPACE_ID);
    // Without an ID the store opens for a new workspace: only the catalogue is sent, and WORKSPACE
    // stays undefined.
    if (params.WORKSPACE_ID && !own) return refuse('NOT_ENTITLED');
    const WORKSPACE = own && { WORKSPACE_DISPLAY_NM: own.name, ...own.layout, WIDGETS: placesOf(own) };
    return { response: { value: { CATEGORIES: catalogue(), WORKSPACE } } };
  },
  SAVE_WORKSPACE_DESIGN({ params, data, user }) {
    const { WORKSPACE_DISPLAY_NM, ...layout } = data;
    const name = String(WORKSPACE_DISPLAY_NM ?? '').trim();
    const known = user.workspaces.find(({ id }) => id === params.WORKSPACE_ID);
    if (params.WORKSPACE_ID && !known) return refuse('NOT_ENTITLED');
    // Names must differ by more than case. The workspace being changed is left out of the
    // comparison, or it could never be saved under its present name.
    if (!name || user.workspaces.some((each) => each !== known && each.name.toLowerCase() === name.toLowerCase()))
      return refuse('WORKSPACE_NAME');
    // A new workspace starts at version 1. The version is part of the LAYOUT_ID in recordOf, so
    // each save yields a new layout ID.
    const own = { id: known?.id ?? `OWN_${Date.now()}`, name, version: (known?.version ?? 0) + 1, layout } as OwnWorkspace;
    // Must come before anything is stored: a refused design leaves the user's workspaces
    // untouched.
    if (!placesOf(own).length) return refuse('INVALID_DATA');
    if (known) Object.assign(known, own);
    else user.workspaces.push(own);
    return { success: 'true' };
  },
  DELETE_WORKSPACE_DESIGN({ params, user }) {
    const at = user.workspaces.findIndex(({ id }) => id === params.WORKSPACE_ID);
    if (at < 0) return refuse('NOT_ENTITLED');
    user.workspaces.splice(at, 1);
    return { success: 'true' };
  },
};
