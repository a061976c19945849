// A form's behaviour is data: a table of rules by event and field, and a list of steps for each button.
import { withoutMarks } from '../../platform/numbers';
import { VABR, VFLR } from '../../framework/core/registries';
import { settle } from '../../framework/forms/actions';
import { HelpRegistry } from '../../framework/forms/help-files';
import { answers, isAnswered, run } from './answers';
import { showFailure } from './ask';
import { usualEntry } from './bars';
import { isViewMode } from './fields';
import { pick } from './fill';
import { keepOwnership, ownedBy, type Owned, type Ownership } from './owned';
import { acceptValues, refuseValue, standingRefusals, valueOf } from './refusals';
import { keepStates, maskCards, unasked, type States } from './shown';
import { formIn } from './transactions';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { FormEvent } from '../../framework/forms/events';
import type { FormManager } from '../../framework/forms/manager';
import type { FieldValue, ModelData } from '../../framework/forms/model';
import type { Fill } from './fill';

export { pick, same, type Fill } from './fill';
export type Ids = readonly string[];
export type Row = ModelData;
/** Which row of which repeating sub-form; empty for a field of the form itself. */
export type Where = [row?: number, subForm?: string];

/** One change to an open form. Its parts apply in the order in which they stand here. */
export interface Patch {
  /** Value emptied and field reset, which takes its mark away. */
  reset?: Ids;
  /** Only the value emptied. */
  empty?: Ids;
  set?: Row;
  /** Set as if the user had: where that is a change, the fields' own rules for it run. */
  choose?: Row;
  /** The lowest value or earliest date that a field takes. */
  least?: Row;
  show?: Ids;
  hide?: Ids;
  enable?: Ids;
  disable?: Ids;
  unmark?: Ids;
  /** What is wrong, by field: a text, or a key of the field's bundle. The form isn't sent with such a value. */
  mark?: Record<string, string>;
  focus?: string;
}

export function change(fm: FormManager, patch: Patch, ...at: Where): void {
  const { reset, empty = [], set = {}, choose = {}, least = {}, show, hide, enable, disable, unmark = [], mark = {}, focus } = patch;
  acceptValues(fm, [...(reset ?? []), ...unmark], at);
  if (reset) fm.clearValues(reset, undefined, ...at);
  // What no field shows would otherwise stay, and be sent: the code of the bank before, for instance.
  for (const id of reset ?? []) if (valueOf(fm, id, at)) fm.model.setValue(id, '', undefined, ...at);
  for (const id of empty) fm.model.setValue(id, '', undefined, ...at);
  for (const [id, value] of Object.entries(set)) fm.model.setValue(id, value, undefined, ...at);
  for (const [id, value] of Object.entries(choose)) {
    if (value === (valueOf(fm, id, at) ?? '')) continue;
    fm.model.setValue(id, value, undefined, ...at);
    fm.handlerEvent('vyrchange', id, value, ...at);
  }
  for (const [id, value] of Object.entries(least)) fm.setMinValue(id, value, ...at);
  if (show) fm.setVisibleFields(show, true, ...at);
  if (hide) fm.setVisibleFields(hide, false, ...at);
  if (enable) fm.setEnabledFields(enable, true, ...at);
  if (disable) fm.setEnabledFields(disable, false, ...at);
  for (const id of unmark) fm.clearInvalid(id, ...at);
  for (const [id, message] of Object.entries(mark)) {
    fm.markInvalid(id, message, ...at);
    refuseValue(fm, id, message, at);
  }
  if (focus) fm.focus(focus, ...at);
}

/** `value` is what the event is about: a field's new value, a chosen row, a reply. `args` are the event's arguments as they came. */
type Decision = (fm: FormManager, value: FieldValue, at: Where, args: FieldValue[]) => unknown;
/**
 * What happens on an event: a change, a decision, or a list of them that ends at the first `false`. The last answer counts.
 * A decision that asks the bank holds up nothing: the list goes on at once, and what needs the bank's answer belongs into the same decision. Only
 * the form's buttons wait, and a form that lacks an answer isn't sent.
 */
export type Rule = Patch | Decision | readonly Rule[];
/** By event and field; `form` stands for the form itself. `fills` and `owns` say which values belong to the choice in a field. */
export type Rules = Partial<Record<FormEvent, Record<string, Rule>>> & Ownership;

/** Steps run one after another, each once the one before is done; the first that answers `false` is the last. */
export type Step = (fm: FormManager, button: ActionButtonConfig) => unknown;
/** A change is a step, too. */
export type Steps = readonly (Step | Patch)[];
/** By container and action. */
export type Buttons = Record<string, Record<string, Steps>>;

type Table<Entry> = Partial<Record<string, Record<string, Entry>>>;

function combine<Entry>(tables: Table<Entry>[], join: (earlier: Entry | undefined, later: Entry) => Entry): Table<Entry> {
  const all: Table<Entry> = {};
  for (const table of tables) {
    for (const [group, entries = {}] of Object.entries(table)) {
      const known = (all[group] ??= {});
      for (const [name, entry] of Object.entries(entries)) known[name] = join(known[name], entry);
    }
  }
  return all;
}

/** Later tables win, entry by entry: the shared pattern first, the form's own rules after it. */
export const merge = <T extends Rules | Buttons>(pattern: T, ...own: NoInfer<T>[]): T =>
  combine<unknown>([pattern, ...own], (_, later) => later) as T;

/** Nobody wins: where two tables have an entry for the same thing, the later one follows the earlier. */
export const join = (pattern: Rules, ...own: Rules[]): Rules =>
  combine<unknown>([pattern, ...own], (earlier, later) => (earlier ? [earlier, later] : later)) as Rules;

/** Fills the form with what a choice brings, and empties what belonged to the choice before. */
export const take = (fm: FormManager, field: string, brought: Row, at: Where = []): void =>
  change(fm, { empty: ownedBy(fm, field).filter((name) => !(name in brought)), set: brought }, ...at);

interface Lookup {
  /** What its list is asked with; `false` keeps it shut. */
  params?: (fm: FormManager) => Row | false | void;
  /** Field of the form <- field of the chosen row. */
  fill: Fill;
  /** What else belongs to the choice. */
  owns?: Owned;
  /** What else happens when nothing is chosen any more. All that belongs to the choice goes by itself. */
  clear?: Rule;
}

/** The rules of a field that takes a row from a list. */
export const lookup = (field: string, { params, fill, owns = [], clear = {} }: Lookup): Rules => ({
  fills: { [field]: Object.keys(fill) },
  owns: { [field]: owns },
  vyrbeforeload: { [field]: (fm) => params?.(fm) },
  vyrafterselect: { [field]: (fm, row, at) => take(fm, field, pick(row, fill), at) },
  vyrclearlookup: { [field]: [(fm, _, at) => take(fm, field, { [field]: '' }, at), clear] },
});

/** The rules of any other field on whose value further answers depend: they go when it changes. */
export const decides = (field: string, ...owns: Owned[]): Rules => ({
  owns: { [field]: owns },
  vyrchange: { [field]: (fm, _, at) => change(fm, { reset: ownedBy(fm, field) }, ...at) },
});

/** Which of an event's arguments is its value, and with which the row begins. */
const places: Record<FormEvent, [value?: number, row?: number]> = {
  vyrpreinitialize: [],
  vyrpremodelload: [1],
  vyrpostmodelload: [1],
  vyrafterinitialized: [],
  vyrvalidate: [3, 4],
  vyrchange: [3, 4],
  vyrafterselect: [3, 4],
  vyrclearlookup: [3, 4],
  vyrdateclear: [3, 4],
  vyrclick: [undefined, 3],
  vyrbeforeload: [3],
  vyrwidgetselected: [3],
  vyrwidgetmodified: [3],
  vyrwidgetsingleclick: [3],
  vyrwidgetcellclick: [1],
  vyrbeforetabchange: [1],
  vyrexternalplugin: [3],
  vyrprevalidate: [1],
  beforefileadd: [2],
  fileremove: [2],
  uploadClick: [2],
  beforeupload: [2],
};

function follow(rule: Rule, fm: FormManager, field: string, value: FieldValue, at: Where, args: FieldValue[]): unknown {
  if (typeof rule === 'function') return run(fm, field, at, () => rule(fm, value, at, args), rule);
  if (!Array.isArray(rule)) return change(fm, rule as Patch, ...at);
  let answer: unknown;
  for (const each of rule as readonly Rule[]) {
    const next = follow(each, fm, field, value, at, args);
    if (next === false) return false;
    answer = next ?? answer;
  }
  return answer;
}

function listen(fm: FormManager, event: FormEvent, field: string, rule: Rule): void {
  const [value, row] = places[event];
  const handler = (...args: FieldValue[]): unknown => {
    const at: Where = row === undefined ? [] : [args[row], args[row + 1]];
    const decide = (): unknown => follow(rule, fm, field, value === undefined ? undefined : args[value], at, args);
    // A form may be drawn before the bank has said what it holds: its rules need both.
    return event === 'vyrafterinitialized' && fm.loading
      ? run(fm, field, at, () => fm.loading!.then(() => fm.destroyed || decide()), rule)
      : decide();
  };
  fm.registerHandler(event, field === 'form' ? fm.formId : field, handler as never);
}

/** Marks them again, since the fields' own checks take such marks away, and goes to the first. */
function hasRefusals(fm: FormManager): boolean {
  const standing = standingRefusals(fm);
  for (const { field, message, at } of standing) change(fm, { mark: { [field]: message } }, ...at);
  if (standing[0]) fm.focus(standing[0].field, ...standing[0].at);
  return standing.length > 0;
}

/** Whether the form could be sent as it is. Whatever is missing or wrong is marked. */
export async function isComplete(fm: FormManager): Promise<boolean> {
  if (!(await settle(fm))) return false;
  const isValid = fm.isFormValid();
  return !hasRefusals(fm) && isValid;
}

/** Forms whose button is at work: a second press must not overtake the first. */
const busy = new WeakSet<FormManager>();

/** Answers `false` when one of the steps did. */
export async function runSteps(steps: Steps, button: ActionButtonConfig): Promise<false | void> {
  const { formObj } = button;
  for (const step of steps) {
    if ((await (typeof step === 'function' ? step(formObj, button) : change(formObj, step))) === false) return false;
  }
}

async function press(steps: Steps, button: ActionButtonConfig): Promise<false | void> {
  const { formObj } = button;
  // A form that couldn't be loaded has only its ways out, which don't wait for answers that may never come.
  const waits = !formObj.failed;
  if (waits && busy.has(formObj)) return;
  busy.add(formObj);
  try {
    if (waits) await answers(formObj);
    return await runSteps(steps, button);
  } catch (error) {
    showFailure(error);
  } finally {
    busy.delete(formObj);
  }
}

export type Sent = Record<string, (value: FieldValue, data: Row) => unknown>;
type Copies = Record<string, string>;
/** For `sent`, where the bank reads a value under another name than the form has it. By kind: the bank's field -> the form's. */
export const readByKind = (kindOf: (data: Row) => string, copies: Record<string, Copies>): Sent =>
  Object.fromEntries(
    [...new Set(Object.values(copies).flatMap((of) => Object.keys(of)))].map((to) => [
      to,
      (value, data) => {
        const from = copies[kindOf(data)]?.[to];
        return from ? (data[from] ?? '') : value;
      },
    ]),
  );
/** The same where there is one kind, or none. */
export const readFrom = (copies: Copies, isSo: (data: Row) => unknown = () => true): Sent =>
  readByKind((data) => (isSo(data) ? 'so' : ''), { so: copies });

export interface Form {
  formId: string;
  /** Field -> what the bank gets of it, where that isn't what the form shows or holds. What is only made for the request is made here. */
  sent?: Sent;
  /** Fields with the number of a card: whoever only reads the form sees its last digits. */
  masked?: Ids;
  /** Those of them that offer registered cards, but also take the number of a new one. */
  newCards?: Ids;
  /**
   * Fields of text with numbers that are no money, such as units: people type and read them in their own way of writing, and the form holds plain ones.
   * Of a price that is only read they keep all places.
   */
  numbers?: Ids;
  /**
   * Field -> when it shows. Other fields show as the bank describes them, unless a rule hides them. What doesn't show isn't asked: neither
   * those who sign or approve nor the bank get an answer. It stays in the form, for when the question comes back.
   */
  shown?: States;
  /** Field -> when it can be filled in; otherwise it is disabled, and nothing that was wrong in it counts. Other fields are as the bank describes them. */
  enabled?: States;
  /** Further fields that are sent while they don't show: the form has worked them out for the bank. */
  carried?: Ids;
  on?: Rules;
  buttons?: Buttons;
  /** The page of the bank's help that explains it, wherever it has buttons. */
  help?: string;
  /** What is done when the user gives the form up, as on its summary. */
  cancelled?(fm: FormManager): unknown;
}

/** Any payment in another currency may have them. */
const bookedRates = ['DEAL_RATE', 'CONTRACT_RATE'];
/** Texts of the bank with numbers in them. An approver may write numbers otherwise than the maker, so each reads them in their own way. */
const bankTexts = [
  'INPUT_AVAILABLE_BAL',
  'INPUT_FROZEN_AMT',
  'INPUT_OVERDRAFT_LIMIT',
  'UNCOLLECT_BAL',
  'DEBIT_AVAL_BAL',
  'AVAILABLE_BALANCE',
  'AVL_CREDIT_LMT',
  'FILE_CHARGES',
  'SKIPPED',
];

/** Sentences of the form's own about rates. An Arabic page needs marks in them, which the bank's systems would keep. */
const workedOut = ['EXCHNG_RATE_DTLS', 'EXCHNG_RATE_DTLS_M', 'RATE_CONV_11', 'RATE_CONV_12'];
const plainText = (text: string): string => withoutMarks(text).replaceAll('\u00a0', ' ');

const lock = (field: string): Patch => ({ disable: [field], unmark: [field] });

/** Importing a file that calls this is all that a form needs to work. */
export function defineForm(form: Form): void {
  const {
    formId,
    sent = {},
    masked = [],
    newCards = [],
    numbers = [],
    shown = {},
    enabled = {},
    carried = [],
    on = {},
    buttons = {},
    help,
    cancelled,
  } = form;
  const { fills, owns, ...table } = join({ vyrprevalidate: { form: (fm) => (hasRefusals(fm) ? false : undefined) } }, on);
  VFLR.registerListener(
    formId,
    class {
      constructor(private readonly config: { fm: FormManager }) {}
      registerHandlers(): void {
        const { fm } = this.config;
        keepOwnership(fm, { fills, owns });
        keepStates(fm, shown, (field, isShown) => fm.setVisibleFields([field], isShown));
        // Enabling would unlock what is only read.
        if (!isViewMode(fm)) keepStates(fm, enabled, (field, isOpen) => change(fm, isOpen ? { enable: [field] } : lock(field)));
        maskCards(fm, masked);
        fm.newCardFields = newCards;
        fm.numberFields = [...numbers, ...bookedRates];
        fm.bankTexts = bankTexts;
        for (const [event, rules] of Object.entries(table)) {
          for (const [field, rule] of Object.entries(rules)) listen(fm, event as FormEvent, field, rule);
        }
      }
      isAnswered = (): Promise<boolean> => isAnswered(this.config.fm);
      cancelled = (): void => void cancelled?.(this.config.fm);
      getAnswers(data: Row): Row {
        // What is only read came without them.
        if (isViewMode(this.config.fm)) return data;
        const gone = unasked(this.config.fm, shown).filter((field) => data[field] && !carried.includes(field));
        return { ...data, ...Object.fromEntries(gone.map((field) => [field, ''])) };
      }
      getSentData = (data: Row): Row => ({
        ...data,
        ...Object.fromEntries(workedOut.filter((field) => data[field]).map((field) => [field, plainText(String(data[field]))])),
        ...Object.fromEntries(Object.entries(sent).map(([field, make]) => [field, make(data[field], data)])),
      });
    },
  );
  defineButtons(buttons, formId);
  for (const [container, steps] of Object.entries(buttons)) {
    // Each form there brings the buttons. Whoever only names the place still gets the first form, whichever was loaded.
    const first = formIn(container);
    if (first && formIn(container, formId) && steps.SUBMIT) usualEntry(first, steps);
  }
  if (help) for (const container of Object.keys(buttons)) HelpRegistry.getInstance().registerHelpFile(container, formId, help);
}

const ownSteps = new Map<string, Steps>();
/** For containers that show more than one form. Each form keeps its own steps there, whichever was loaded last. */
export function defineButtons(buttons: Buttons, formId = ''): void {
  for (const [container, actions] of Object.entries(buttons)) {
    for (const [action, steps] of Object.entries(actions)) {
      const stepsOf = (id: string): string => [id, container, action].join();
      ownSteps.set(stepsOf(formId), steps);
      VABR.registerHandler(action, container, (button: ActionButtonConfig) =>
        press(ownSteps.get(stepsOf(button.formObj.formId)) ?? steps, button),
      );
    }
  }
}

/** A bank may show a form in a place that only it knows: the form's buttons do the same there. */
export function lendButtons({ form, container }: { form: string; container: string }, place: string): void {
  for (const [id, steps] of [...ownSteps]) {
    const [owner, from, action] = id.split(',');
    if (owner === form && from === container) defineButtons({ [place]: { [action]: steps } }, form);
  }
}
