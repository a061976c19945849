/*
 * Stands in for a page, so that tests can drive forms without one. Importing it is enough: at the
 * end it registers its wrapper, containers, dialog and upload box, and hands its binding to the
 * framework. Forms then build `Field` objects from their item configurations, while dialogs,
 * upload progress and opened widgets are noted in `screen`. Tests read `screen` and act through
 * its `type`, `press` and `answer`.
 */
import { readingTime } from '../../platform/reading-time';
import { useBinding } from '../core/binding';
import { PLCR } from '../core/component-registry';
import { buttonBars } from './buttons';
import { VYRFORMCONTAINER } from './containers';
import { selectValue } from './choices';
import { syncModelData } from './field-sync';
import { FileUploads } from './file-uploads';
import { createItems, startsHidden, type ItemConfig, type ProcessedForm } from './items';
import type {
  DialogConfig,
  DialogWindow,
  FormContainer,
  FormContainerConfig,
  FormItem,
  FormWrapper,
  OpenWidget,
  UploadProgress,
  UploadProgressSettings,
} from '../binding';
import type { UploadPanel } from './upload';

// A binding without a screen, for tests: what a person would see stands in lists, what they do are functions.

class Field implements FormItem {
  readonly itemId: string;
  readonly xtype: string;
  readonly isFormField: boolean;
  readonly items: Field[];
  hidden = false;
  enabled = true;
  value: unknown;
  message?: string;

  constructor(
    readonly config: ItemConfig,
    readonly owner?: Field,
  ) {
    this.itemId = config.itemId;
    this.xtype = config.xtype;
    // Whatever has children only groups others and holds no value of its own.
    this.isFormField = !config.children && config.xtype !== 'vyr-externalplugin';
    this.value = config.model.getValue(config.itemId);
    this.hidden = startsHidden(config);
    this.enabled = !config.disabled;
    // A lazy panel starts without items even if its configuration has children.
    const isHolder = config.children && config.xtype !== 'vyr-lazzyformpanel';
    this.items = isHolder ? createItems(config).map((item) => makeField(item, this)) : [];
  }

  getComponentDOM = () => ({}) as HTMLElement;
  getValue = () => this.value;
  /**
   * Changes only what the field shows. The model stays as it is, unlike with `screen.type`. It is
   * a method, not an arrow function like its neighbours, so that subclasses can override it on the
   * prototype.
   */
  setValue(value: unknown): void {
    this.value = value;
  }
  validate(): boolean {
    // Any falsy value counts as missing, so 0 does too. A read-only field passes even when empty,
    // since nobody could fill it.
    const isMissing = this.config.requiredInd === 'Y' && !this.config.readOnly && !this.value;
    this.message = isMissing ? 'missing' : undefined;
    return !isMissing;
  }
  markInvalid = (message?: string) => void (this.message = message);
  showItem = () => void (this.hidden = false);
  hideItem = () => void (this.hidden = true);
  enable = () => void (this.enabled = true);
  disable = () => void (this.enabled = false);
  clearInvalid = () => void (this.message = undefined);
  reset = () => void (this.value = '');
}

/** Unless it has an empty entry, a list shows one of its own. */
class ComboField extends Field {
  /**
   * `selectValue` matches the value to the list. View mode is treated like a list with an empty
   * entry, so nothing is chosen in the user's place. If no key is found, the given value stays;
   * where `sync` is set, the key goes to the model too, so that both agree.
   */
  override setValue(value: unknown): void {
    const { addData = [], includeSelectInd, mode } = this.config;
    const { key, sync } = selectValue(addData, value, String(this.value ?? ''), includeSelectInd === 'Y' || mode === 'view');
    this.value = key || value;
    if (sync) syncModelData(this.config, key);
  }
}

/**
 * Leaves the work to `FileUploads` and keeps no value in the field: what is set goes to the list
 * of files.
 */
class UploadField extends Field implements UploadPanel {
  private readonly files: FileUploads;

  constructor(config: ItemConfig, owner?: Field) {
    super(config, owner);
    this.files = new FileUploads(config, () => {});
  }

  get store() {
    return this.files.store;
  }
  override setValue(value: unknown): void {
    this.files?.show(value);
  }
  /**
   * Counts files, whatever their state: a required panel passes as soon as one is chosen, even if
   * it hasn't been sent.
   */
  override validate = () => this.config.requiredInd !== 'Y' || this.store.length > 0;
  add = (file: File) => this.files.add(file);
  takeOut = (fileId: string) => this.files.remove(fileId);
  removeAll = () => this.files.removeAll();
  requeue = () => this.files.requeue();
  stopUpload = () => this.files.stopUpload();
  onUpload: UploadPanel['onUpload'] = (...call) => this.files.onUpload(...call);
}

/**
 * Has to stand below the classes it names, as it reads them at once. `makeField` may be used
 * further up, since constructors only run later. Any other xtype becomes a plain `Field`.
 */
const kinds: Record<string, typeof Field | undefined> = { 'vyr-fileuploadpanel': UploadField, 'vyr-combobox': ComboField };
const makeField = (config: ItemConfig, owner?: Field): Field => new (kinds[config.xtype] ?? Field)(config, owner);

class Wrapper implements FormWrapper {
  items: Field[] = [];
  showUnanswered = (retry: () => void) => void (screen.askAgain = retry);
  getFormView = () => ({}) as HTMLElement;
  /**
   * A form added with direction "TOP" goes before those already there, any other behind them.
   */
  addForm({ formData, formConfig }: ProcessedForm): void {
    const items = formData.items.map((config) => makeField(config));
    this.items = formConfig?.direction === 'TOP' ? [...items, ...this.items] : [...this.items, ...items];
  }
}

class Container implements FormContainer {
  readonly itemId: string;
  readonly formObj: FormContainerConfig['formObj'];

  constructor(readonly config: FormContainerConfig) {
    this.itemId = config.itemId;
    this.formObj = config.formObj;
    this.formObj.getFormView();
  }
  close = () => this.config.onClose();
}

/**
 * An open dialog is its configuration in `screen.dialogs`, the newest last. Closing finds it by
 * identity, so it must be the same object that was shown.
 */
class TestDialog implements DialogWindow {
  constructor(private readonly config: DialogConfig) {}
  show = () => void screen.dialogs.push(this.config);
  close = () => void screen.dialogs.splice(screen.dialogs.indexOf(this.config), 1);
  setTitle() {}
}

/**
 * `screen.upload` holds the settings just while the box is open, so a test can call their `stop`
 * and can tell from `undefined` that the box is gone.
 */
class Progress implements UploadProgress {
  show = (settings: UploadProgressSettings) => void (screen.upload = settings);
  hide = () => void (screen.upload = undefined);
}

/** What a person has before them. */
export const screen = {
  dialogs: [] as DialogConfig[],
  upload: undefined as UploadProgressSettings | undefined,
  widgets: [] as OpenWidget[],
  helpFiles: [] as (string | undefined)[],
  /** Offered in place of a form whose values were lost. */
  askAgain: undefined as (() => void) | undefined,

  // Looked up anew at each access, so it follows the form when one container replaces another.
  get container(): Container | undefined {
    return VYRFORMCONTAINER.getActiveFormContainer() as Container | undefined;
  },
  get form() {
    return this.container!.formObj;
  },
  field: (name: string) => screen.form.findField(name) as Field | undefined,
  uploads: (name: string) => screen.form.findField(name) as UploadField,

  // Puts the value in directly, past `setValue`, so a combo box takes it without matching it to
  // its list. The model is then synced, as the framework reads values from there.
  type(values: Record<string, unknown>): void {
    for (const [name, value] of Object.entries(values)) {
      const field = this.field(name)!;
      field.value = value;
      syncModelData(field.config, value);
    }
  },

  /** Presses a button of the bar. The pause that the page makes between two presses is over. */
  press(id: string): void {
    buttonBars.btnActionEventRasiedTimeStamp = undefined;
    this.pressAgain(id);
  },

  // Leaves the time of the last press alone, so a test can see what a second press within the
  // pause does.
  pressAgain(id: string): void {
    // An item's `itemId` counts only if it has no `buttonId`.
    const item = this.container!.config.items.find(({ buttonId, itemId }) => id === (buttonId ?? itemId));
    if (!item) throw new Error(`There is no button "${id}".`);
    item.handler(item.scope ?? item);
  },

  // Acts on the newest dialog and only calls its handler. The dialog stays in the list until
  // something closes it.
  answer(handler: 'okHandler' | 'cancelHandler' | 'yesHandler' | 'noHandler' | 'close_Handler' | 'closeHandler'): void {
    screen.dialogs.at(-1)![handler]!();
  },
};

readingTime.least = 0;
PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, Wrapper);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, Container);
PLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, Container);
PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' }, TestDialog);
// The registered class is only a holder: each `getItem` gives a new `Progress`, and all of them
// write to the same `screen.upload`.
PLCR.registerCmp(
  { COMP_TYPE: 'UPLOAD_BOX' },
  class {
    getItem = () => new Progress();
  },
);
// What would lead away from the page is only noted, except that leaving a container closes it.
useBinding({
  code: 'jqm',
  openWidget: (request) => void screen.widgets.push(request),
  leaveContainer: (container) => container.close(),
  leavePortal() {},
  openHelp: (file) => void screen.helpFiles.push(file),
});
