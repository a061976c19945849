/*
 * Runs `FormManager` through the life of a form: fetching its definition, drawing, loading values,
 * user input, validation, reset and closing. Requests end in the `bank` object, and `Item` and
 * `Wrapper` take the place of a real binding, so the manager, the definitions, the model and the
 * item configs work together as they do in a portal. Replies and drawing both take a turn of the
 * microtask queue, which lets the tests observe the order of steps. Definitions and listeners are
 * registered by form ID and outlive a test, so most tests use an ID of their own, and PAY is
 * defined anew before each.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { useBinding } from '../core/binding';
import { setBundles } from '../core/bundles';
import { PLCR } from '../core/component-registry';
import { setLogging } from '../core/logger';
import { VFLR } from '../core/registries';
import { VFR } from './definitions';
import { createItems } from './items';
import { syncModelData } from './field-sync';
import { FormManager } from './manager';
import type { Binding, FormItem, FormWrapper, Params } from '../binding';
import type { ItemConfig, ProcessedForm } from './items';

/** The bank: answers with what a test has put here, and keeps what it was asked. */
const bank = vi.hoisted(() => ({ asked: [] as Params[], answer: (): unknown => undefined }));
// Vitest lifts this call above the imports, which is why `bank` has to come from `vi.hoisted`.
vi.mock('../core/request', () => ({
  ajax({ params, success, failure }: { params: Params; success(reply: unknown): void; failure(reply: unknown): void }) {
    bank.asked.push(params);
    // The answer is picked when the request is made, so changing `bank.answer` later doesn't
    // affect a request under way.
    const reply = bank.answer();
    // The callbacks run after `ajax` has returned, as with a real request. An answer of undefined
    // counts as a lost connection and goes to `failure`.
    void Promise.resolve().then(() => (reply === undefined ? failure({ status: 0 }) : success(reply)));
  },
}));

/** The least that a binding draws. */
class Item implements FormItem {
  readonly itemId: string;
  readonly xtype: string;
  readonly items: Item[];
  isFormField: boolean;
  hidden = false;
  enabled = true;
  focused = false;
  value: unknown;
  message?: string;

  constructor(
    readonly config: ItemConfig,
    readonly owner?: Item,
  ) {
    this.itemId = config.itemId;
    this.xtype = config.xtype;
    // A holder counts as such even with an empty list of children.
    this.isFormField = !config.children;
    // Read once, when the item is made: later changes of the model get here only through
    // `setValue`.
    this.value = config.model.getValue(config.itemId);
    // `createItems` passes on mode, lists and row, and `owner` lets the children be traced back to
    // their holder.
    this.items = config.children ? createItems(config).map((child) => new Item(child, this)) : [];
  }

  getComponentDOM = () => ({}) as HTMLElement;
  getValue = () => this.value;
  /**
   * Changes only what is shown. `type` is the way that also writes to the model.
   */
  setValue = (value: unknown) => void (this.value = value);
  /**
   * Only an empty mandatory field is invalid.
   */
  validate = () => !(this.config.requiredInd === 'Y' && !this.value);
  showItem = () => void (this.hidden = false);
  hideItem = () => void (this.hidden = true);
  enable = () => void (this.enabled = true);
  disable = () => void (this.enabled = false);
  focus = () => void (this.focused = true);
  reset = () => void (this.value = '');
  markInvalid = (message?: string) => void (this.message = message);
  clearInvalid = () => void (this.message = undefined);
  /** What the user does. */
  type(value: unknown) {
    this.value = value;
    // Tells the model as a real field would after input, so that validation and change handlers
    // get their turn.
    syncModelData(this.config, value);
  }
}

let drawn: string[];
class Wrapper implements FormWrapper {
  showUnanswered = () => {};
  items: Item[] = [];
  getFormView = () => ({}) as HTMLElement;
  async addForm({ formData, formConfig }: ProcessedForm) {
    // Drawing takes a moment, so a manager that didn't wait for it would find no fields.
    await Promise.resolve();
    drawn.push(formData.formId);
    const items = formData.items.map((config) => new Item(config));
    // Only sub-forms have a `formConfig`; the main form is appended to the empty list.
    this.items = formConfig?.direction === 'TOP' ? [...items, ...this.items] : [...this.items, ...items];
  }
}
PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, Wrapper);
setLogging(false);
useBinding({ hidesUnmarkedItems: true } as Binding);

/**
 * Without a mode from the form, `editableInd` makes the field editable; otherwise it would become
 * a static one.
 */
const text = (itemId: string, more = {}) => ({ itemId, itemType: 'TEXT', editableInd: 'Y' as const, ...more });

beforeEach(() => {
  drawn = [];
  bank.asked = [];
  // Unless a test sets an answer, every request fails.
  bank.answer = () => undefined;
  // PAY is registered here, so opening it asks the bank for no definition.
  VFR.addFormDef('PAY', { formTitle: 'Payment', children: [text('NAME'), text('CITY')] });
});

/**
 * The view is requested before `open`. The returned function searches at each call, so it also
 * finds fields that were drawn later.
 */
async function open(fm: FormManager): Promise<(name: string) => Item> {
  fm.getFormView();
  await fm.open();
  return (name) => fm.findField(name) as Item;
}

test('a definition is asked for once, and its short keys are written out', async () => {
  // The title has the same text as a short key, to show that only keys are written out and values
  // stay.
  const definition = { formTitle: 'iTy', chd: [{ iId: 'A', iTy: 'TEXT', edI: 'Y' }] };
  bank.answer = () => ({ response: { value: { HEADER_FORM_METADATA: definition } } });
  const field = await open(new FormManager({ formId: 'FETCHED' }));
  // A second manager for the same form finds the definition that the first one fetched.
  await open(new FormManager({ formId: 'FETCHED' }));
  expect(bank.asked).toEqual([expect.objectContaining({ INPUT_ACTION: 'GET_FORM_METADATA', FORM_ID: 'FETCHED' })]);
  expect(field('A').xtype).toBe('vyr-textfield');
  expect(VFR.getFormDef('FETCHED')?.formTitle).toBe('iTy');
});

test('a gap among the items leaves the others, and a holder shows its field’s mark', async () => {
  const [seen, unmarked] = ['SEEN', 'UNMARKED'].map((itemId) => text(itemId));
  const panel = { itemId: 'PANEL', itemType: 'PANEL', children: [unmarked, null, { ...seen, visibleInd: 'Y' }] };
  // "N" is a non-empty string and would pass for true in `FormCreator`, which would then make a
  // repeating panel. It has to be turned into a real false first.
  const once = { itemId: 'ONCE', itemType: 'FORM', multiInd: 'N', children: [] };
  bank.answer = () => ({ response: { value: { HEADER_FORM_METADATA: { children: [null, panel, once] } } } });
  const fm = new FormManager({ formId: 'GAPS' });
  const field = await open(fm);
  // The unmarked field gets an explicit "N", while PANEL shows because a field inside it is
  // marked.
  expect([field('PANEL').hidden, field('SEEN').config.visibleInd, field('UNMARKED').config.visibleInd]).toEqual([false, 'Y', 'N']);
  expect(field('ONCE').xtype).toBe('vyr-formpanel');
  // With this one hidden, the message for PANEL has to pass it by and land on the next field.
  field('UNMARKED').hideItem();
  fm.markInvalid('PANEL', 'Wrong');
  expect(field('SEEN').message).toBe('Wrong');
});

test('what is done before the form is drawn happens afterwards, in its order', async () => {
  const fm = new FormManager({ formId: 'PAY', modelData: { NAME: 'Ann' } });
  fm.setVisibleFields(['NAME', 'CITY', 'UNKNOWN'], false);
  // The order counts: played back the other way round, CITY would end up hidden. UNKNOWN has no
  // item and is passed over.
  fm.setVisibleFields(['CITY'], true);
  fm.markInvalid('NAME', 'TAKEN');
  fm.model.setValue('CITY', 'Cairo');
  // Set after `markInvalid`, so the key TAKEN must be looked up when the message is shown and not
  // when it is given.
  setBundles({ PELMOR: { ERR_TAKEN: 'This name is taken.' } });
  const field = await open(fm);
  expect(field('NAME')).toMatchObject({ value: 'Ann', hidden: true, message: 'This name is taken.' });
  expect(field('CITY')).toMatchObject({ value: 'Cairo', hidden: false });
});

test('the listener loads the model, refuses a value, and hears only what the user does', async () => {
  const heard: unknown[] = [];
  VFLR.registerListener(
    'PAY',
    class {
      constructor(private readonly config: { fm: FormManager }) {}
      registerHandlers() {
        const { fm } = this.config;
        // What this handler returns is added to the request for the form's values.
        fm.registerHandler('vyrpremodelload', () => ({ INPUT_ACTION: 'INIT_ACTION' }));
        // Picks the part of the reply that goes into the model.
        fm.registerHandler('vyrpostmodelload', (_fm, reply) => reply.DETAIL);
        fm.registerHandler('vyrvalidate', 'CITY', (_fm, _event, _field, value) => value !== 'Atlantis');
        // A plain function and no arrow, since the test checks the `this` that the manager calls
        // it with.
        fm.registerHandler('vyrchange', 'CITY', function (this: unknown, form, _event, _field, value) {
          heard.push(value, this === fm.listenerScope);
          form.markInvalid('CITY', 'Far away');
        });
      }
    },
  );
  bank.answer = () => ({ DETAIL: { NAME: 'Ben', CITY: '' } });
  const fm = new FormManager({ formId: 'PAY', modelData: { CITY: 'Rome' } });
  const field = await open(fm);
  expect(bank.asked).toEqual([{ FORM_ID: 'PAY', forceCallbacks: true, INPUT_ACTION: 'INIT_ACTION' }]);
  // The empty CITY from the bank doesn't replace "Rome", and loading doesn't count as a change.
  expect(fm.model).toMatchObject({ initModel: '{"CITY":"Rome","NAME":"Ben"}', dataChanged: false });

  field('CITY').type('Atlantis');
  expect(fm.model.getValue('CITY')).toBe('Rome');
  field('CITY').type('Oslo');
  expect(field('CITY').message).toBe('Far away');
  // The same value again is no change, so the handler isn't called a second time.
  field('CITY').type('Oslo');
  // A value set by code reaches the field but not the handler, so `heard` holds one "Oslo" only.
  fm.model.setValue('CITY', 'Bonn');
  expect(field('CITY').value).toBe('Bonn');
  expect(heard).toEqual(['Oslo', true]);
  // Replaces the listener, which would otherwise serve the later tests that open PAY.
  VFLR.registerListener('PAY', class {});
});

test('sub-forms come one after another, and then the form is complete', async () => {
  for (const formId of ['HEAD', 'SIGN', 'LATE']) VFR.addFormDef(formId, { children: [text(`${formId}_FIELD`)] });
  const complete = vi.fn();
  // `drawn` is copied because the mock keeps references, and LATE is added to the same array
  // afterwards.
  const fm = new FormManager({ formId: 'PAY', listeners: { initialized: ({ formTitle }) => complete(formTitle, [...drawn]) } });
  fm.addForm({ formId: 'SIGN', direction: 'BOTTOM' });
  fm.addForm({ formId: 'HEAD', mode: 'view', direction: 'TOP' });
  const field = await open(fm);
  // Forms are drawn in the order they were added, SIGN before HEAD, whatever their place on the
  // screen.
  expect(complete).toHaveBeenCalledExactlyOnceWith('Payment', ['PAY', 'SIGN', 'HEAD']);
  expect(field('HEAD_FIELD').config.mode).toBe('view');
  expect(fm.screenView.getFormScreenView().formIds).toEqual(['PAY', 'HEAD', 'SIGN']);

  // Added after the form was complete: it is still drawn, but `initialized` doesn't fire again.
  fm.addForm({ formId: 'LATE', direction: 'BOTTOM' });
  await vi.waitFor(() => expect(field('LATE_FIELD')).toBeDefined());
  expect(complete).toHaveBeenCalledOnce();
});

test('validation marks what shows, also in a tab that is closed, and never what is hidden', async () => {
  const activate = vi.fn();
  const needed = { requiredInd: 'Y' };
  VFR.addFormDef('TABS', {
    children: [
      { itemId: 'HIDDEN_SET', itemType: 'FIELD-SET', children: [text('UNSEEN', needed)] },
      {
        itemId: 'TABS',
        itemType: 'TABPANEL',
        children: [{ itemId: 'TAB', itemType: 'vyr-tabinnerpanel', children: [text('STREET', needed)] }],
      },
    ],
  });
  const fm = new FormManager({ formId: 'TABS' });
  fm.setVisibleFields(['HIDDEN_SET'], false);
  fm.getFormView();
  // A form whose fields don't stand yet can't be called valid.
  expect(fm.isFormValid()).toBe(false);
  const field = await open(fm);
  // `Item` has no `activate`, so the tab panel gets one here to record which tab is opened.
  Object.assign(field('TABS'), { activate });
  expect(fm.isFormValid()).toBe(false);
  expect(activate).toHaveBeenCalledWith(field('TAB'));
  // UNSEEN is mandatory and empty too, but its holder is hidden. It neither takes the focus nor,
  // once STREET is filled, keeps the form from being valid.
  expect([field('STREET').focused, field('UNSEEN').focused]).toEqual([true, false]);
  field('STREET').type('Main Street');
  expect(fm.isFormValid()).toBe(true);
});

test('a cleared form sends nothing that the user no longer sees', async () => {
  VFR.addFormDef('CLEAR', { children: [text('NAME'), { itemId: 'CODE', itemType: 'HIDDEN' }] });
  const fm = new FormManager({ formId: 'CLEAR', modelData: { NAME: 'Ann', CODE: 'X', OTHER: 'kept' } });
  await open(fm);
  fm.reset();
  // CODE is of the kind HIDDEN and OTHER has no field at all, so both keep their values.
  expect(fm.getModelData()).toEqual({ NAME: '', CODE: 'X', OTHER: 'kept' });
});

test('a reply that comes after the form was closed does no harm', async () => {
  const handler = vi.fn();
  const fm = new FormManager({ formId: 'PAY' });
  fm.registerHandler('vyrchange', 'NAME', handler);
  await open(fm);
  const sent = fm.getModelData();
  fm.model.setValue('NAME', 'Ann');
  fm.destroy();
  fm.model.updateValue('NAME', 'Ben');
  fm.clearValues(['NAME']);
  expect(handler).not.toHaveBeenCalled();
  // `sent` was taken before "Ann" was set and shows it all the same: it is the model's live
  // object. What came after `destroy` left it alone.
  expect(sent).toEqual({ NAME: 'Ann' });
});

test('a form that waits for a lost answer is ready once its values are loaded anew', async () => {
  const fm = new FormManager({ formId: 'PAY' });
  fm.registerHandler('vyrpremodelload', () => ({ INPUT_ACTION: 'INIT_ACTION' }));
  fm.registerHandler('vyrpostmodelload', (_fm, reply) => reply as object);
  const field = await open(fm);
  await vi.waitFor(() => expect(fm.failed).toBe(true));
  // Taken before the second attempt: whoever already waits on this promise must be served by the
  // reload.
  const { loading } = fm;
  bank.answer = () => ({ NAME: 'Ann' });
  fm.initiateModel();
  await loading;
  expect([fm.failed, field('NAME').value]).toEqual([false, 'Ann']);
});

test('what the bank says of a form is taken once its fields stand, however fast the answer comes', async () => {
  bank.answer = () => ({ success: 'true' });
  const fm = new FormManager({ formId: 'PAY' });
  const fields: unknown[] = [];
  fm.registerHandler('vyrpremodelload', () => ({ INPUT_ACTION: 'INIT' }));
  // Records undefined if the field isn't drawn yet, so a handler that ran too early would show in
  // the list.
  fm.registerHandler('vyrpostmodelload', (form: FormManager) => void fields.push(form.findField('NAME')?.itemId));
  await open(fm);
  await vi.waitFor(() => expect(fields).toEqual(['NAME']));
});
