// All that the framework asks of a view binding. Types only: the framework finds the classes themselves in PLCR and VFCR.
import type { TemplateResult } from 'lit';
import type { WidgetRecord } from './core/workspaces';
import type { IconName } from './elements/icons';
import type { Month, MonthConfig } from './elements/month';
import type { Choice } from './forms/choices';
import type { ItemConfig, ProcessedForm } from './forms/items';
import type { FormManager } from './forms/manager';
import type { ExportFormat } from './views/export';
import type { AppEvents, ColumnRecord, ViewMetadata } from './views/model';

export type Params = Record<string, unknown>;
export type Row = Record<string, unknown>;

export interface ViewConfig {
  appendTO: HTMLElement;
  md: ViewMetadata;
  widgetId: string;
  workspaceId: string;
  appEvents: AppEvents;
  extraParams: Params;
  formId?: string;
  viewMD?: ViewMetadata;
  /** What the view that stood there before hands on to the one that takes its place. */
  before?: unknown;
}

/** One widget's content. Views of list kinds draw themselves into `appendTO`. */
export interface View {
  /** `keepsChoice`: nothing was done to the chosen rows, so those that are still there stay chosen. */
  reloadData(extra?: Params, keepsChoice?: boolean): void;
  /** A reload leaves the user at the same place in the view. */
  readonly keepsPlace?: boolean;
  /** The user has typed something into its rows, which a reload would take away. */
  readonly holdsInput?: boolean;
  /** Export, print and custom tools are offered only while this is true. */
  isDataAvailable(): boolean;
  getSelectedData?(): Row[];
  /** The row's values have changed. */
  redrawRow?(row: Row): void;
  renderFormView?(): { getFormView(): HTMLElement };
  getGroupViewComponent?(): HTMLElement;
  updateHeight?(pixels: number): void;
  readonly legacy?: unknown;
  destroy(): void;
}

export interface FrameConfig {
  widgetConfig: WidgetRecord;
  viewConf: AppEvents;
  workspaceID: string;
  widgetMD: ViewMetadata;
}

export interface WidgetFrame {
  readonly windowid: string;
  /** 0 is the frame, 1 its header. */
  getItem(index: number): { getLayer(): HTMLElement };
  initiateWidget(scope: AppEvents): void;
  /** Builds the view anew, from its current metadata. */
  showView(extraParams: Params): void;
  generateTools(names: string[]): HTMLElement;
  setCollapsedState(collapsed: boolean): void;
  setTitle(text: string): void;
  /** The widget has left the page, or was loaded after the page had been left. */
  leave?(): void;
}

export interface WidgetContainer {
  /** The user may move its widgets, and close them. */
  readonly isArrangeable?: boolean;
  /** A widget's metadata can't be had. `retry` asks for it again. */
  showFailure?(widgetId: string, retry: () => void): void;
  appendChild(item: { PORTLET?: WidgetFrame; POSITION?: string; BLOCK_POSITION?: string; scope?: AppEvents }): void;
}

/**
 * Anything that a form draws: a field, a panel, a tab, a repeating sub-form. A binding's classes are registered in VFCR
 * under the item's `xtype` and made with its `ItemConfig`. A form operation passes over items that lack the method.
 */
export interface FormItem {
  readonly itemId: string;
  readonly xtype: string;
  readonly config?: ItemConfig;
  /** Only items with this flag are validated, marked, cleared and focused; panels and composite fields lack it. */
  isFormField: boolean;
  /** Kept by `showItem` and `hideItem`: what doesn't show isn't validated. */
  readonly hidden?: boolean;
  /** What holds this item; none for the items that stand in the form itself. */
  readonly owner?: FormItem;
  /** What this item holds; for a repeating sub-form, its rows. */
  readonly items?: readonly FormItem[];
  getComponentDOM(): HTMLElement;

  getValue?(): unknown;
  /** Shows what the model holds. */
  setValue?(modelValue: unknown): void;
  /** The field holds a text that it can't read: the form has no value for it. */
  readonly isMisread?: boolean;
  /** The form holds a choice that the list doesn't offer, so the field shows none. */
  readonly isOutdated?: boolean;
  /** Marks the field when its value isn't acceptable; true when it is. */
  validate?(): boolean;
  showItem?(): void;
  hideItem?(): void;
  enable?(): void;
  disable?(): void;
  focus?(): void;
  reset?(): void;
  markInvalid?(message?: string): void;
  clearInvalid?(): void;
  addClass?(name: string): void;
  removeClass?(name: string): void;
  /** Takes the item out of the form. */
  remove?(): void;
  doLayout?(): void;
  /** Makes room for the error icon where a toolkit needs it. */
  doResize?(): void;

  /** False: the field must not stay empty. */
  allowBlank?: boolean;
  setFieldLabel?(label: string): void;
  setTitle?(title: string): void;
  setdefaultValue?(value: unknown): void;
  setDecimalPrecision?(places: number): void;
  setMinValue?(value: unknown): void;
  setMaxValue?(value: unknown): void;
  setDisabledDates?(dates: readonly string[], text?: string): void;
  setDisabledDatesText?(text: string): void;
  updateComboRawStore?(keys: readonly string[], values: readonly string[]): void;
  getDisplayValue?(key: string): string | undefined;

  /** An embedded list loads again. */
  reloadData?(): void;
  /** Repeating sub-form: a row's field, one more row, one row less (its model values are already gone). */
  findField?(row: number, name: string): FormItem | undefined;
  addNext?(): void;
  removeAt?(row: number): void;
  /** Tab panel: by the sub-form's ID, or by the tab itself. `skipValidation` lets the next switch pass unchecked. */
  activateTab?(formId: string): void;
  activate?(tab: FormItem): void;
  skipValidation?: boolean;
}

/** A field only draws the model's value and reports what the user did. */
export interface FormField extends FormItem {
  readonly config: ItemConfig;
  readonly canValidate: boolean;
  getValue(): unknown;
  setValue(modelValue: unknown): void;
  /** The user's change: raises "vyrvalidate", then writes the model. */
  syncModelData?(): void;
  markInvalid(message?: string): void;
  clearInvalid(): void;
  reset(): void;
  focus(): void;
  showItem(): void;
  hideItem(): void;
  enable(): void;
  disable(): void;
  rePopulateAdditionaldata?(records: readonly Choice[]): void;
}

/** One value for the form to show; `index` and `multiFormId` name the row of a repeating sub-form. */
interface FieldEntry {
  id: string;
  value: unknown;
  index?: number;
  multiFormId?: string;
}

/** Holds one drawn form. Registered in PLCR under { COMP_TYPE: 'FORM_WRAPPER' }; the form manager makes it with { fm }. */
export interface FormWrapper {
  readonly items: readonly FormItem[];
  /** Something was typed or ticked in it, perhaps in a field that hasn't reported it yet. */
  readonly isTouched?: boolean;
  /** The user has pressed something in it. */
  readonly isEntered?: boolean;
  getFormView(): HTMLElement;
  /** Draws the form's items below those there are, or above them, but below a logo, when `formConfig` says "TOP". */
  addForm(form: ProcessedForm): void | Promise<void>;
  /** The form can't be had. `retry` asks for it again. */
  showFailure?(retry: () => void): void;
  /** The bank hasn't said what the form holds. `retry` asks again; the fields wait until then. */
  showUnanswered(retry: () => void): void;
  /** Shows many values at once. Without it, or when it answers false, the manager sets field by field. */
  setValues?(entries: readonly FieldEntry[]): boolean;
  doLayout?(): void;
  /** Brings the window or frame around the form to the front and tells its title. */
  getTitle?(): string;
  destroy?(): void;
}

/** The frame around a form and its buttons. Registered in PLCR under { COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' | 'WINDOW' }. */
export interface FormContainerConfig {
  /** "wrapper-owner_" and the container's ID. */
  itemId: string;
  title: string;
  formObj: FormManager;
  items: BarItem[];
  config: Params;
  /** Runs on the phone's own Back. It may ask the user first, so the binding doesn't close the container by itself. */
  goBack(): void;
  /** Called once when the container has gone, by whatever way. */
  onClose(): void;
}

export interface FormContainer {
  readonly itemId: string;
  readonly formObj: FormManager;
  close(): void;
  /** The form's title often arrives only with the form. */
  setTitle?(text: string): void;
  /** Lets the user see that the action buttons take no press for a moment. Those that only leave the form still do. */
  pauseActions?(paused: boolean): void;
}

/** A button of the bar. `handler` gets the `scope` when there is one, else the item itself. */
export interface BarItem {
  text: string;
  /** "portal_neg_btn" marks a negative button. */
  cls?: string;
  itemId?: string;
  buttonId?: string;
  /** Set only for a button that sends something. */
  eventId?: string;
  btnPosition?: string;
  scope?: unknown;
  handler(arg: unknown): void;
}

/** Covers the form while its files are sent. Registered in PLCR under { COMP_TYPE: 'UPLOAD_BOX' }, made with { showConf: {} }. */
export interface UploadBox {
  getItem(index: 0): UploadProgress;
}

export interface UploadProgressSettings {
  msg: string;
  title: string;
  progressText: string;
  width: number;
  wait: boolean;
  waitConfig: { interval: number };
  cls: string;
  icon: string;
  modal: boolean;
  /** Stops the file that is being sent; the others go on. */
  stop(): void;
}

export interface UploadProgress {
  show(settings: UploadProgressSettings): void;
  /** From 0 to 1 over all files, and the name of the one being sent. */
  updateProgress?(share: number, fileName: string): void;
  /** It may need a moment to go, and then gives the focus back. */
  hide(): void | Promise<void>;
}

export interface DialogConfig {
  /** Names the dialog's element in the page. */
  id?: string;
  dialogType: 'ERROR' | 'WARNING' | 'MESSAGE' | 'USERDEFINED' | 'CONFIRMATION';
  dialogStyle?: string;
  cls?: string;
  title: string;
  /** The text may quote what people typed, so only bare tags in it count as markup. For more, pass a template. */
  message: string | TemplateResult;
  okHandler?(): void;
  cancelHandler?(): void;
  yesHandler?(): void;
  noHandler?(): void;
  close_Handler?(): void;
  rePrintHandler?(): void;
  printLglHandler?(): void;
  /** The dialog was closed by its header and not by a button. */
  closeHandler?(): void;
  /** In place of the usual texts of the first and the second button. */
  buttonText1?: string;
  buttonText2?: string;
}

export interface DialogWindow {
  show(): void;
  close(): void;
  setTitle(text: string): void;
}

export interface OpenWidget {
  /** "INLINE": in a window, or in the place of the workspace where the binding has no windows. */
  renderTo: 'INLINE' | 'INLINE_DIV';
  widgetId: string;
  renderEle?: HTMLElement;
  extraParams?: Params;
  /** "Y" for a container of several widgets. */
  isContainer?: string;
  /** The window's size, in pixels. */
  width?: number;
  height?: number;
}

/** What a widget's own code gets when the widget's template is drawn, and again after each "more". */
export interface DrawnTemplate {
  /** Holds the template. */
  elem: HTMLElement;
  /** All rows so far. */
  records: Row[];
  MVobj: AppEvents;
  /** True after a "more". */
  paginated?: boolean;
  /** The rows' elements that the "more" added. */
  paginatedRecords?: readonly Element[];
}

export interface GroupedList extends DrawnTemplate {
  columns: readonly ColumnRecord[];
  /** The column that the rows of a group share. */
  groupBy: string;
  /** What a press on a row opens. Without it a row shows its details and its menu. Once it is over, the row is drawn again. */
  open?(row: Row): unknown;
}

/** Writes an entry's answer in the place of its label. Its menu then stays open. */
export type SetLabel = (label: string) => void;

export interface MenuEntry {
  id?: string;
  label: string;
  icon?: IconName;
  /** Stands above the others, as a tile; on a phone they all look alike. */
  isTile?: boolean;
  run?(setLabel: SetLabel): void;
  /** A menu of its own; a phone shows none. */
  children?: MenuEntry[];
}

export interface ExportRequest {
  format: ExportFormat;
  widgetId: string;
  md: ViewMetadata;
  view: View;
}

export interface NoticeConfig {
  title?: string;
  /** Several messages are shown one at a time. */
  messages?: string | readonly string[];
  /** Milliseconds until it goes by itself. Without a number, as long as it takes to read. */
  delay?: number;
  /** The notice stays until the user lets it go. */
  isPinned?: boolean;
  /** Milliseconds after which the next message is shown, also when the notice has gone by then. */
  interval?: number;
  help?(): void;
  closed?(): void;
}

/** What the user has to see, the newest first. */
export interface FootNotice {
  title: string;
  lines: readonly { text: string; isOpened: boolean; read(): void }[];
  /** Says that there are further notices. */
  more?: string;
  close(): void;
}

/** What differs between bindings and is no component. A binding's entry module hands one over with `useBinding`. */
export interface Binding {
  readonly code: 'jqm' | 'ext' | 'jqtbs' | 'jqui';
  openWidget(request: OpenWidget): void;
  /** The last step when a form container is left and nothing else names what follows: close it, show what was there before. */
  leaveContainer(open: FormContainer, config: Params): void;
  /** Where a container lies inside the widget that opened it: gives that widget its place back. */
  loadContextApp?(config: Params): void;
  /** Whether only those of the bank's form items show that it marks as visible. Elsewhere all show but those that it marks as hidden. */
  readonly hidesUnmarkedItems?: boolean;
  /** Close only leaves the form. Elsewhere the user goes on in the activity list of the transaction's product. */
  readonly closeOnlyLeaves?: boolean;
  /** Ends the login without asking. */
  logOut?(): void;
  /** What follows the reply to a logout. */
  leavePortal(): void;
  /** As if the user had chosen it in the menu. `there` runs once it is open: the user may want to stay, for a form that would be lost. */
  openWorkspace?(workspaceId: string, layoutId?: string, there?: () => void): void;
  /** The menu of all workspaces, in the place of the one on show. */
  showWorkspaceMenu?(): void;
  /** A phone's menu rises from below, a desktop's hangs on the element that was pressed, or where the mouse is. */
  openMenu?(title: string, entries: MenuEntry[], at?: HTMLElement | MouseEvent): void;
  /** A page of the bank, where the browser can't open windows. */
  openPage?(address: string, title: string): void;
  /** The menu that the server defined for the rows of the view. */
  openRowMenu?(view: AppEvents, row: Row, at?: HTMLElement | MouseEvent): void;
  /** Only where the bank writes files. Elsewhere the browser makes what it can. */
  requestFile?(request: ExportRequest): void;
  drawGroupedList?(list: GroupedList): void;
  /** One month, to read or to choose a day. */
  makeMonth?(config: MonthConfig): Month;
  /** A file of the bank's help, on the desktop. */
  openHelp?(file?: string): void;
  openTerms?(functionCode: string): void;
  /** What stands in the form, on paper. Titled like its window unless a title is given. */
  printForm?(fm: FormManager, title?: string): void;
  /** Shows a file of the bank, for bindings that can't open it in a window of the browser. */
  openFile?(address: string): void;
  /** A message beside the work, on the desktop. The focus stays where it is. */
  showNotice?(config: NoticeConfig): void;
  /** Shows this notice at the page's foot, on the desktop. Without a notice it clears the place. */
  showAtFoot?(notice?: FootNotice): void;
  /** Only where pages open beside the portal. `null` when the browser opens a window only after a press of the user's. */
  openNewWindow?(path: string, name: string, features: string): Window | null | undefined | void;
}
