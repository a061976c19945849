// Whatever opens a form is one row of a table. These tables load with the page: they name forms and never import them.
import { binding } from '../../framework/core/binding';
import { jsFilesLoader } from '../../framework/core/client-metadata';
import { preferences, systemPreferences } from '../../framework/core/preferences';
import { requestEvents } from '../../framework/core/request-events';
import { TWMC, TWMH, VFLR, ownContainers, VMHR, type MenuCall } from '../../framework/core/registries';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { isEmpty, isFunction } from '../../framework/core/vyr';
import { showFailure } from './ask';
import { pick, type Fill } from './fill';
import type { SetLabel } from '../../framework/binding';
import type { ContainerConfig } from '../../framework/forms/containers';
import type { FormManager } from '../../framework/forms/manager';
import type { Ids, Patch, Row } from './form';

/** The script sets of every form, in a list that the caller may add to. */
export function getFormContainerArray(): string[] {
  const framework = systemPreferences.getFramework();
  const overrides = `WSPACE_${framework}_TFD_OVERRIDES`;
  return [
    'WSPACE_FORM_CONTAINER_FRAMEWORK_VYR',
    `${framework}_FORM_COMPONENTS`,
    'FORM_FRAMEWORK',
    ...(isEmpty(jsFilesLoader.getJsMetaData(overrides)) ? [] : [overrides]),
    ...(preferences.isLangDirectionRTL() ? [`${framework}_RTL_FORM`, 'FORM_CONTAINER_FRAMEWORK_RTL'] : []),
  ];
}

/** What the opener was called with: the call of a row's menu, for instance. */
type Call = Partial<MenuCall> & { setLabel?: SetLabel } & Row;

export interface Opening {
  container: string;
  /** Without one, the container's own form opens. */
  form?: string;
  /** Script sets that the bank has for the form. */
  sets?: Ids;
  mode?: 'view' | 'edit';
  exit?: 'CANCEL' | 'CLOSE' | 'CUSTOM';
  /** A text, or a key of the container's bundle. A function where the text of another bundle is wanted: tables are older than texts. */
  title?: string | ((row: Row) => string);
  /** The form's first values: field <- field of the row. */
  fill?: Fill;
  /** First values that are always the same. */
  set?: Row;
  /** What the form's rules get beside its values (its additional configuration): a value, or what is made of the row. */
  extra?: Row | string | ((row: Row, call: Call) => unknown);
  /** Further settings of the container, such as the header of a transaction. */
  frame?: ContainerConfig;
  /** What the form begins with, other than the bank describes it: fields hidden or disabled. */
  first?: Patch;
  /** What else is done to the form before it opens: a sub-form added, for instance. */
  prepare?(fm: FormManager, row: Row, call: Call): void;
}

/** How a form really opens. The payments say so: at a desk they have windows of their own. */
export const standIns = { settle: async (opening: Opening): Promise<Opening> => opening };

const openings = new WeakMap<FormManager, Opening>();

export async function openForm(asked: Opening, row: Row = {}, call: Call = {}): Promise<void> {
  const scripts = [...getFormContainerArray(), ...(asked.sets ?? [])];
  const [opening] = await Promise.all([
    standIns.settle(asked),
    new Promise<void>((loaded) => VYRDOWNLOADMGR.requestScripts(scripts, () => loaded())),
  ]);
  const { container, form, mode, exit, title, fill, set, extra, frame, first, prepare } = opening;
  if (form) await VFLR.load(form);
  const [{ usualContainers, VYRFORMCONTAINER }, { FormManager }, { change }] = await Promise.all([
    import('../../framework/forms/containers'),
    import('../../framework/forms/manager'),
    import('./form'),
  ]);
  const config: ContainerConfig = { ...frame, ...(exit && { EXIT_ACTION: exit }) };
  if (title) VYRFORMCONTAINER.setCustomTitle(isFunction(title) ? title(row) : title);
  // The bank says which form stands there. Its buttons do the same as in the form's usual place.
  if (!form) return (await ownContainers.open({ containerId: container })) ? undefined : VYRFORMCONTAINER.getWindow(container, config);
  // What is only read needs nothing but a way out: the bank need not know what we call the place.
  if (exit === 'CLOSE' && !usualContainers.find(container))
    usualContainers.add(container, { CONTAINER_ID: container, FORM_ID: form, ACTIONS: [] });
  const fm = new FormManager({
    formId: form,
    mode,
    modelData: { ...pick(row, fill), ...set },
    additionalConfig: isFunction(extra) ? (extra as (...args: unknown[]) => unknown)(row, call) : extra,
  });
  openings.set(fm, opening);
  if (first) change(fm, first);
  prepare?.(fm, row, call);
  VYRFORMCONTAINER.getWindowByFormObj(fm, container, config);
}

const reopened = new WeakSet<FormManager>();
/** The form holds what the user has typed: nothing that the bank has takes its place. */
export const isReopened = (fm: FormManager): boolean => reopened.has(fm);

/** What a form says when it is to be read: without the answers to questions that it doesn't ask any more. */
const answersIn = (fm: FormManager): Row => fm.listenerScope?.getAnswers?.(fm.getModelData()) || fm.getModelData();

/** What the bank has answered, with what the form `held` when it was asked, and what of that `counts`: not what its user had left behind. */
export interface Answered<Reply = Row> {
  reply: Reply;
  held: Row;
  counts: Row;
}
/** For a form that is shown again after it was sent: it must not show what somebody has typed while the bank was answering. */
export async function asSent<Reply>(fm: FormManager, answer: Promise<Reply>): Promise<Answered<Reply>> {
  const [held, counts] = [{ ...fm.getModelData() }, { ...answersIn(fm) }];
  return { held, counts, reply: await answer };
}

/**
 * Opens a form anew in its own place, in another container or another mode. To be changed, it has all its values. To be read, it has only those
 * that count, as they were `sent`, if it has been.
 */
export async function reopen(fm: FormManager, changes: Partial<Opening>, sent?: Answered<unknown>): Promise<void> {
  const { offerTheSame } = await import('./choices');
  const data = sent?.counts ?? (changes.mode === 'view' ? answersIn(fm) : fm.getModelData());
  const opening = { container: '', form: fm.formId, ...openings.get(fm), extra: fm.additionalConfig, ...changes };
  return openForm({
    ...opening,
    fill: undefined,
    set: { ...data, ...changes.set },
    frame: { ...opening.frame, replaces: fm },
    prepare(next, row, call) {
      reopened.add(next);
      next.firstData = fm.firstData;
      opening.prepare?.(next, row, call);
      offerTheSame(next, fm);
    },
  });
}

export type Run = (call: Call) => unknown;
export type Opener = Opening | Run;

/** What a menu runs: it opens a form for the row that the call is about, or does what else the entry says. */
export const opener =
  (entry: Opener) =>
  async (call: Call): Promise<void> => {
    try {
      await (typeof entry === 'function' ? entry(call) : openForm(entry, call.record?.data, call));
    } catch (error) {
      showFailure(error);
    }
  };

/** An entry that only loads when somebody wants it: a page has many that nobody presses. */
export const late =
  (load: () => Promise<Opener>): Run =>
  async (call) =>
    opener(await load())(call);

/** Does what that item of a row's menu does. */
export const asItem =
  (menuId: string): Run =>
  (call) =>
    VMHR.executeHandler(menuId, { ...call, menuId });

/** The list whose row was acted on last. */
let actedOn: { refresh?(): void } | undefined;
for (const end of ['requestcomplete', 'requestexception'] as const) {
  requestEvents.registerHandler(end, ({ params }) => {
    // Only what changes something at the bank has an ID. Without an answer it may have been carried out all the same.
    if (params?.REQUEST_ID) actedOn?.refresh?.();
  });
}

/** What is done to rows: their list shows what becomes of them. */
export const actOn =
  (entry: Opener) =>
  (call: Call): Promise<void> => {
    actedOn = call.record?.that;
    return opener(entry)(call);
  };

/** Items of the menus on rows, and cells that open something, by their ID. */
export function rowMenu(items: Record<string, Opener>): void {
  for (const [id, entry] of Object.entries(items)) VMHR.registerHandler(id, actOn(entry));
}

/** Entries of the desktop's workspace menus, by their key. Where the bank's menu names a container itself, none is needed. */
export function workspaceMenu(entries: Record<string, Opener>): void {
  for (const [key, entry] of Object.entries(entries)) TWMH.registerHandler(key, TWMC.EVENT_CLICK, opener(entry));
}

/** A widget of several lists, on the desktop in a window: which of them stands in front, the window's size, the script sets of its lists. */
export const inWindow =
  (widgetId: string, selectedIndex = 0, height?: number, width?: number, sets: Ids = ['WSPACE_ACTIVITY_SUMMARY']): Opener =>
  () =>
    VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), ...sets], () =>
      binding().openWidget({ renderTo: 'INLINE', widgetId, isContainer: 'Y', extraParams: { selectedIndex }, height, width }),
    );
