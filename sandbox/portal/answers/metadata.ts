/*
 * Answers the browser's questions about how forms, windows, events and lists are built. The
 * definitions come from the registry and are shared by all users, so each answer makes copies and
 * fits those to the user: buttons and menu entries without entitlement drop out, and the user's
 * own views and page size are laid over the bank's. A list's full answer joins these steps; the
 * answer for a single view adds only the menu.
 */
import { chosenFramework } from '../data/preferences';
import { ownViews } from '../framework/views';
import type { User } from '../ledger';
import { value } from '../refusals';
import { containers, events, forms, functions, recordFor, rowMenus, widgets } from '../registry';
import type { Answer, Call, Container, Widget } from '../share';
import { isAllowed, type Fields } from '../transactions';
import { words } from '../words';
import { fillDetailForm } from './detail-forms';
import { findOwnView } from './own-views';

/** The keys that every item of a form carries travel short. */
const shortKeys: Record<string, string> = {
  itemId: 'iId',
  itemType: 'iTy',
  xtype: 'xTy',
  formId: 'fId',
  displayNmKey: 'dKy',
  plainLbl: 'pLb',
  requiredInd: 'rqI',
  visibleInd: 'vsI',
  readOnlyInd: 'roI',
  editableInd: 'edI',
  children: 'chd',
};

/**
 * Renames keys at every depth and leaves unlisted ones as they are: { itemId: 'A', children: [{
 * formId: 'B' }] } becomes { iId: 'A', chd: [{ fId: 'B' }] }.
 */
function shorten(item: unknown): unknown {
  if (Array.isArray(item)) return item.map(shorten);
  // Only plain objects are rebuilt. Strings, null and instances of classes pass through unchanged;
  // taking an instance apart with Object.entries would lose its methods.
  if (item?.constructor !== Object) return item;
  return Object.fromEntries(Object.entries(item).map(([key, inner]) => [shortKeys[key] ?? key, shorten(inner)]));
}

const formMetadata: Answer = ({ params, user }) => {
  const definition = recordFor(forms, params.FORM_ID, user.gcif);
  return value(definition && { HEADER_FORM_METADATA: shorten(definition) });
};

/** Only the buttons that the user may press. */
const buttonsFor = (container: Container, { user }: Call): object => ({
  ...container,
  ACTIONS: container.ACTIONS.filter(({ ENTITLED_ACTION }) => isAllowed(user, ENTITLED_ACTION)),
  ENTL_FUNCTIONS: [...functions.values()],
});

const containerMetadata: Answer = (call) => {
  const id = call.params.FORM_CONTAINER_ID;
  const container = containers.get(id);
  return value(container && { HEADER_FORM_CONTAINER_METADATA: { [id]: buttonsFor(container, call) } });
};

/**
 * The order matters: the values are joined with underscores and compared with EVENT_PRODUCT_KEY,
 * so A, B, C and D find only the event with the key A_B_C_D.
 */
const eventCodes = ['EVM_PRODUCT_CODE', 'EVM_SUBPRODUCT_CODE', 'EVM_FUNCTION_CODE', 'EVM_ACTION_CODE'];

const eventDetails: Answer = ({ params, data }) => {
  const key = eventCodes.map((code) => data[code]).join('_');
  // An event ID takes precedence; the joined key counts only when no ID was sent.
  const event = events.find((each) => (params.EVENT_ID ? each.EVENT_ID === params.EVENT_ID : each.EVENT_PRODUCT_KEY === key));
  return value(event && { HEADER_EVENT_DTLS_METADATA: event });
};

/** The bar below a list, without what the user may not do. If no button is left, there is no reason to choose rows. */
function barFor(user: User, bar: object = {}): Fields {
  const mayPress = ({ ACTION_CODE = '' }: { ACTION_CODE?: string }) => isAllowed(user, ACTION_CODE);
  const left = Object.entries(bar).map(([side, buttons]) => [side, buttons.filter(mayPress)]);
  // True only if the bar had buttons and the user may press none of them. A bar that was empty
  // from the start keeps its selection type, since its rows may be chosen for another purpose.
  const isTaken = Object.values(bar).some((buttons) => buttons.length) && left.every(([, buttons]) => !buttons.length);
  return { FLD_BBAR_BUTTONS: Object.fromEntries(left), ...(isTaken && { FLD_SELECTION_TYPE: '' }) };
}

/** What the portal "jqtbs" calls the choice of rows. */
const rowSelections: Record<string, string | undefined> = { SINGLE: 'ROWSINGLE', MULTIPLE: 'ROWMULTI' };

/** The menu of a list's rows, without what the user may not do. */
function menuFor(user: User, { VIEW_MD: view }: Widget): object[] {
  // Menus are registered under the widget ID of the view. An entry without needs is checked with
  // an empty action code.
  const allowed = (rowMenus.get(String(view?.WIDGET_ID)) ?? []).filter(({ needs = '' }) => isAllowed(user, needs));
  const child_nodes = allowed.map(({ id, container = '', form, isApp, isInRow }) => ({
    menu_id: id,
    display_key_nm: id,
    view_id: view?.VIEW_ID,
    formContainerId: container,
    formId: form,
    context_type: isInRow ? 'ICON' : isApp ? 'APP' : '',
    productCode: view?.PRODUCT_CODE,
    subProductCode: view?.SUB_PRODUCT_CODE,
    functionCode: view?.FUNCTION_CODE,
  }));
  // One entry that stands in the row is enough to make the whole menu an icon menu.
  const context_type = allowed.some(({ isInRow }) => isInRow) ? 'ICON' : '';
  return child_nodes.length ? [{ child_nodes, context_type }] : [];
}

const withMenu = (user: User, widget?: Widget) => widget && { ...widget, CONTEXT_MENU_LIST: menuFor(user, widget) };

/** Lists with columns of their own: the user may shape them. */
const isShapeable = /^(LIST|PAGING|CLASSIC_GRID|GROUP|ADVGROUP)$/;

const widgetMetadata: Answer = ({ params, user, ledger }) => {
  const widget = widgets.get(params.WIDGET_ID);
  const view = widget?.VIEW_MD;
  // Widgets without a view have no columns, bar or menu to fit, so they go out as registered.
  if (!view) return value(widget);
  const own = ownViews(ledger, user, params.WIDGET_ID);
  // At most one view is the default: the first own view that is marked so, or else the bank's.
  const first = own.find(({ isDefault }) => isDefault);
  const systemView = {
    VIEW_ID: view.VIEW_ID,
    VIEW_DISPLAY_NM: view.VIEW_DISPLAY_NM,
    DEFAULT_VIEW_IND: first ? 'N' : 'Y',
    OD_USER_NO: '-1',
    OD_GCIF: '-1',
    IS_ENTITLED: 'Y',
    CUSTOMIZE_IND: isShapeable.test(String(view.FLD_VIEW_TYPE)) ? 'Y' : 'N',
  };
  const userViews = own.map(({ id, name }) => ({
    VIEW_ID: id,
    VIEW_DISPLAY_NM: name,
    DEFAULT_VIEW_IND: id === first?.id ? 'Y' : 'N',
    OD_USER_NO: user.id,
    OD_GCIF: user.gcif,
    IS_ENTITLED: 'Y',
    CUSTOMIZE_IND: 'Y',
  }));
  const accountGroup = { ACC_GR_ID: '-1', ACC_GR_NAME: words('All accounts', 'كل الحسابات') };
  // Without a default of the user's own, the ID is undefined, no view is found and the bank's is
  // shown.
  const shown = findOwnView(ledger, user, first?.id)?.VIEW_MD ?? view;
  // The order of the spreads decides. The page size replaces that of the view, and the bar comes
  // last so that its empty selection type wins when no button is left.
  const VIEW_MD: Fields = {
    ...shown,
    ...(user.settings.PAGE_SIZE && { FLD_RECORDS_PER_PAGE: user.settings.PAGE_SIZE }),
    ...barFor(user, view.FLD_BBAR_BUTTONS as object),
  };
  const selection = rowSelections[VIEW_MD.FLD_SELECTION_TYPE as string];
  // Runs after the bar was fitted: an empty selection type has no translation and stays empty. The
  // assignment changes the new object, not the registry's view.
  if (chosenFramework() === 'jqtbs' && selection) VIEW_MD.FLD_SELECTION_TYPE = selection;
  return value({ ...withMenu(user, widget), VIEW_MD, VIEWS_LIST: [systemView, ...userViews], ACC_GRP_LIST: [accountGroup] });
};

export const metadataAnswers: Record<string, Answer> = {
  INIT_MULTI_HEADER_ACTION: ({ params }) => value(widgets.get(params.WIDGET_ID)),
  INIT_HEADER_ACTION: widgetMetadata,
  // Own views are tried first, and only those of this user are found; any other ID is looked up
  // among the bank's views.
  INIT_VIEW: ({ params, user, ledger }) =>
    value(
      withMenu(
        user,
        findOwnView(ledger, user, params.VIEW_ID) ?? [...widgets.values()].find(({ VIEW_MD }) => VIEW_MD?.VIEW_ID === params.VIEW_ID),
      ),
    ),
  GET_FORM_METADATA: formMetadata,
  GET_FORM_CONTAINER_METADATA: containerMetadata,
  GET_EVENT_DTLS: eventDetails,
  GET_DETAIL_FORM_RESPONSE: fillDetailForm,
};
