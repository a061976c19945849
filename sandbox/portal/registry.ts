import type { ActionRecord, Container, FunctionCodes, MenuNode, Share } from './share';
import { shares } from './shares';
import type { Fields } from './transactions';

/** Several shares add to these. */
type Joined = 'texts' | 'rowMenus' | 'workspaceMenus' | 'rights' | 'makersRights';
type Kind = Exclude<keyof Share, Joined>;

/** All records of a kind, by ID. A map, so that a request for "constructor" finds nothing. */
const all = <K extends Kind>(kind: K) =>
  new Map(shares.flatMap((share) => Object.entries(share[kind] ?? {}))) as Map<string, NonNullable<Share[K]>[string]>;

export const workspaces = all('workspaces');
export const widgets = all('widgets');
export const forms = all('forms');
export const abouts = all('about');
export const checks = all('checks');
export const asksApprover = all('asksApprover');
export const outcomes = all('outcomes');
export const containers = all('containers');
const sentBy = all('sentBy');
const sentAs = all('sentAs');
export const rows = all('rows');
export const additionalData = all('additionalData');
export const replies = all('replies');
export const help = all('help');
export const scriptSets = all('scriptSets');

/** A company may have a record of its own kind: their two IDs, with a blank between. */
export const recordFor = <T>(records: Map<string, T>, id: string, gcif: string): T | undefined =>
  records.get(`${id} ${gcif}`) ?? records.get(id);

/** Several shares may add to the same menu inside a menu, and say more of the same item. */
function merged(nodes: MenuNode[]): MenuNode[] {
  const items = new Map<string, MenuNode>();
  for (const node of nodes) {
    const known = items.get(node.id);
    items.set(node.id, { ...known, ...node, ...(node.entries && { entries: merged([...(known?.entries ?? []), ...node.entries]) }) });
  }
  return [...items.values()];
}

const joined = (kind: 'rowMenus' | 'workspaceMenus'): Map<string, MenuNode[]> => {
  const menus = new Map<string, MenuNode[]>();
  for (const [id, nodes] of shares.flatMap((share) => Object.entries(share[kind] ?? {})))
    menus.set(id, merged([...(menus.get(id) ?? []), ...nodes]));
  return menus;
};
export const rowMenus = joined('rowMenus');
export const workspaceMenus = joined('workspaceMenus');

const rightsIn = (...kinds: ('rights' | 'makersRights')[]): Record<string, Record<string, string[]>> => {
  const all: Record<string, Record<string, string[]>> = {};
  for (const [product, contexts] of shares.flatMap((share) => kinds.flatMap((kind) => Object.entries(share[kind] ?? {})))) {
    for (const [context, actions] of Object.entries(contexts)) ((all[product] ??= {})[context] ??= []).push(...actions);
  }
  return all;
};
/** What every user may do, by product and context, and what makers of transactions may do besides. */
export const rights = rightsIn('rights');
export const makersRights = rightsIn('rights', 'makersRights');

export const functionKey = ({ PRODUCT, SUBPROD, FUNCTION }: FunctionCodes): string => [PRODUCT, SUBPROD, FUNCTION].join('_');

const actions = [...containers.values()].flatMap((container) => container.ACTIONS.map((action) => ({ ...action, container })));
const functionOfButton = (action: ActionRecord): FunctionCodes => ({
  PRODUCT: action.PRODUCT_CODE,
  SUBPROD: action.SUBPRODUCT_CODE,
  FUNCTION: action.FUNCTION_CODE,
});

const offered: FunctionCodes[] = [
  { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION: 'VSBLTY' },
  { PRODUCT: 'PELMOR', SUBPROD: 'PELMOR', FUNCTION: 'VSBLTY' },
  { PRODUCT: 'PELMOR', SUBPROD: 'PELMOR', FUNCTION: 'NOTES' },
  ...all('functions').values(),
  ...actions.map(functionOfButton),
  ...[...widgets.values()].flatMap(({ VIEW_MD: view }) =>
    view ? { PRODUCT: view.PRODUCT_CODE, SUBPROD: view.SUB_PRODUCT_CODE, FUNCTION: view.FUNCTION_CODE } : [],
  ),
];

/** All that the bank offers, each once. */
export const functions = new Map(offered.map((codes) => [functionKey(codes), codes]));

interface EventRecord {
  EVENT_ID: string;
  EVENT_PRODUCT_KEY: string;
  PAGE_CODE: string;
}

/** Events of the activity lists; each button with an event adds its own. */
const listEvents = ['AUTH_TXN', 'REJECT_TXN', 'DEL_TXN', 'TXN_SEND', 'VIEW_HISTORY', 'VIEW_APPROVE_DETAIL'].map((action) => ({
  EVENT_ID: `ACTVY_LIST_VIEW_${action}`,
  EVENT_PRODUCT_KEY: `CUSER_CUSER_VSBLTY_${action}`,
  PAGE_CODE: 'ACTVY_LIST_VIEW',
}));
export const events: EventRecord[] = [
  ...listEvents,
  ...actions
    .filter(({ EVENT_ID }) => EVENT_ID)
    .map((action) => ({
      EVENT_ID: action.EVENT_ID,
      EVENT_PRODUCT_KEY: `${functionKey(functionOfButton(action))}_${action.ACTION_CODE}`,
      PAGE_CODE: action.PAGE_CODE,
    })),
];

export interface Submission {
  action: ActionRecord;
  container: Container;
}

/** A standing instruction has codes of its own: the form that it was made with stands in its data. */
export const madeWith = (
  codes: FunctionCodes,
  { PAYMENT_MODE, INPUT_SUB_PRODUCT = PAYMENT_MODE, INPUT_FUNCTION_CODE }: Fields,
): FunctionCodes =>
  codes.FUNCTION === 'RECUR' ? { ...codes, SUBPROD: String(INPUT_SUB_PRODUCT), FUNCTION: String(INPUT_FUNCTION_CODE) } : codes;

/** The form that has sent these data from a container. */
export const formIn = ({ CONTAINER_ID, FORM_ID }: Container, data: Fields): string => sentBy.get(CONTAINER_ID)?.(data) ?? FORM_ID;

/** The button for an action on existing transactions. It may serve many kinds of them: its request has the codes of the transaction. */
export const findButton = (actionCode: string, event: string): ActionRecord | undefined =>
  actions.find(({ ACTION_CODE, EVENT_ID }) => ACTION_CODE === actionCode && EVENT_ID === event);

/** The button that sends such a request, with its container. Where several forms have one function, its event tells them apart. */
export function findSubmission(codes: FunctionCodes, actionCode: string, event?: string): Submission | undefined {
  const key = functionKey({ ...codes, FUNCTION: sentAs.get(codes.FUNCTION) ?? codes.FUNCTION });
  const fitting = actions.filter((each) => functionKey(functionOfButton(each)) === key && each.ACTION_CODE === actionCode);
  const action = fitting.find(({ EVENT_ID }) => EVENT_ID === event) ?? fitting[0];
  return action && { action, container: action.container };
}
