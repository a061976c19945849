import type { FormItem } from '../../binding';
import { tellGap } from '../../core/logger';
import { VFCR } from '../../core/registries';
import { DEFAULT_FORM_MODE } from '../../forms/constants';
import { startsHidden, type ItemConfig, type ItemSettings } from '../../forms/items';
import { afterPress } from '../press';

/** An item's configuration as its class gets it. */
export interface DrawnConfig extends ItemConfig {
  /** What holds the item. */
  owner?: FormItem;
}

const HIDDEN = 'jqm-display-hide';

export const isYes = (value: unknown): boolean =>
  String(value ?? '')
    .trim()
    .toUpperCase() === 'Y';

/** The row of a repeating sub-form that an item stands in, as the form's rules get it. */
export const rowOf = ({ multiInd, index, multiFormId }: ItemSettings): [index?: number, formId?: string] =>
  multiInd && index !== undefined ? [index, multiFormId] : [];

/** One thing on the form, whatever it is. */
export abstract class Item implements FormItem {
  readonly itemId: string;
  readonly xtype: string;
  readonly owner?: FormItem;
  readonly bundleKey: string;
  isFormField = false;
  hidden = false;

  constructor(
    readonly config: DrawnConfig,
    protected readonly element: HTMLElement = document.createElement('div'),
  ) {
    this.itemId = config.itemId;
    this.xtype = config.xtype ?? '';
    this.owner = config.owner;
    this.bundleKey = config.bundleKey ?? '';
    if (config.itemCls?.trim()) this.addClass(config.itemCls);
    if (config.startsRow) this.element.style.gridColumnStart = '1';
    if (startsHidden(config)) this.hideItem();
  }

  getComponentDOM(): HTMLElement {
    return this.element;
  }

  showItem(): void {
    this.hidden = false;
    afterPress(() => this.drawHidden());
  }

  hideItem(): void {
    this.hidden = true;
    afterPress(() => this.drawHidden());
  }

  private drawHidden(): void {
    this.element.classList.toggle(HIDDEN, this.hidden);
  }

  addClass(names: string): void {
    this.element.classList.add(...names.trim().split(/\s+/));
  }

  removeClass(names: string): void {
    this.element.classList.remove(...names.trim().split(/\s+/));
  }
}

/** On a form that is only read, their text needs more room than a box of one line. */
const readAsText = new Set(['vyr-autoSuggest', 'vyr-editablelookup', 'vyr-spinnerfield']);

/** Kinds that are only read, and the kinds that draw them. */
const readKinds: Record<string, string> = {
  'vyr-radiogroupstaticfield': 'vyr-radiogroup',
  'vyr-checkboxgroupstaticfield': 'vyr-checkboxgroup',
  'vyr-staticitemselector': 'vyr-itemselector',
};

/** Older descriptions call some kinds by other names. All kinds that aren't here have kept theirs. */
const olderNames: Record<string, string> = {
  datecombobox: 'combobox',
  lookup: 'editablelookup',
  lookupfield: 'editablelookup',
  fluidform: 'formpanel',
};
const todaysName = (xtype: string): string => xtype.replace(/^telvori-(\w+)$/, (_, name: string) => `vyr-${olderNames[name] ?? name}`);

/** An item of a kind that the binding doesn't have is left out: the rest of the form still serves. */
export function makeItem(config: DrawnConfig, owner?: FormItem): FormItem | undefined {
  config.xtype = todaysName(config.xtype);
  const kind = readKinds[config.xtype];
  if (kind) Object.assign(config, { xtype: kind, mode: DEFAULT_FORM_MODE });
  if (config.mode === DEFAULT_FORM_MODE && config.xtype === 'vyr-ratefield') config.xtype = 'vyr-staticratefield';
  if (config.xtype === 'vyr-textfield' && config.fm.numberFields.includes(config.itemId)) config.xtype = 'vyr-numberfield';
  const isText = config.mode === DEFAULT_FORM_MODE && readAsText.has(config.xtype);
  const ItemClass = VFCR.getFormCmp({ COMP_TYPE: isText ? 'vyr-statictextarea' : config.xtype });
  if (ItemClass) return new ItemClass(Object.assign(config, { owner }));
  tellGap(`Item ${config.itemId} isn't shown: "${config.xtype}" is none of the portal's kinds.`);
  return undefined;
}

export const makeItems = (configs: readonly DrawnConfig[], owner?: FormItem): FormItem[] =>
  configs.map((config) => makeItem(config, owner)).filter((item) => item !== undefined);
