/*
 * Opens a window with a catalogue of widgets, the workspace being put together, and a bar of
 * buttons. One object holds all the state: loading fills it from the bank's metadata, each edit
 * puts a new design in place of the old one, and every redraw starts from that state. Nothing is
 * sent before the user saves or confirms a deletion. Both requests share one path, which reports a
 * problem and keeps the window as it is, or confirms and reloads the page. While there are unsaved
 * changes, leaving or turning to another workspace asks first.
 */
import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../../../core/bundles';
import { VWEH } from '../../../core/registries';
import { savedState } from '../../../core/saved-state';
import { workspaceMetadata, workspaceTitle } from '../../../core/workspaces';
import { icon } from '../../../elements/icons';
import { failed, nothingHere, waiting } from '../../../elements/states';
import { openWindow, type OpenWindow } from '../../../elements/windows/window';
import { askUser, tell } from '../../../forms/dialogs';
import { VWEC } from '../../../views/multi-view';
import {
  addWidget,
  chosenIn,
  countOf,
  emptyDesign,
  getLayoutData,
  indexOf,
  moveWidget,
  percentages,
  removeWidget,
  setColumnCount,
  type CatalogueWidget,
  type Design,
  type Step,
} from '../../../views/workspace-design';
import { makeColumns } from '../columns';
import { openHelp } from '../help';
import { openMenu } from '../menu';
import { deleteDesign, getAppstoreMetadata, saveDesign, type DesignReply, type StoreMetadata } from './requests';
import './app-store.css';

const text = (key: string): string => frameworkText(key);
/**
 * A block's menu lists the steps in this order.
 */
const steps: [Step, string][] = [
  ['up', 'LBL_MOVE_UP'],
  ['left', 'LBL_MOVE_BEFORE'],
  ['right', 'LBL_MOVE_AFTER'],
  ['down', 'LBL_MOVE_DOWN'],
];
const valueOf = ({ target }: Event): string => (target as HTMLInputElement).value;
/**
 * Only these can be picked for editing; the workspaces of the system are left out.
 */
const ownWorkspaces = () => workspaceMetadata.getWorkspaces().filter(({ SYSTEM_WORKSPACE_IND }) => SYSTEM_WORKSPACE_IND === 'N');

/** The workspace as it stood when the user began, without widgets that the bank has withdrawn. */
function readDesign({ CATEGORIES, WORKSPACE: saved }: StoreMetadata): Design {
  if (!saved) return emptyDesign();
  // A widget that stands in several categories gets one entry, the last one read. The design takes
  // the catalogue's record and not the saved one, because names and descriptions are drawn from
  // it.
  const known = new Map(CATEGORIES.flatMap(({ WIDGETS }) => WIDGETS).map((widget) => [indexOf(widget), widget]));
  const empty = emptyDesign(countOf(saved.LAYOUT_CATAGORY));
  const shares = saved.PROPORTION.split(',').map(Number);
  // The saved shares count only when there is one for each column: "30,70" becomes [30, 70] and
  // fits two columns. With three columns the lengths differ, and the empty design keeps its own
  // shares.
  const begun = shares.length === empty.columns.length ? { ...empty, shares } : empty;
  return saved.WIDGETS.reduce((design, each) => {
    const widget = known.get(indexOf(each));
    return widget ? addWidget(design, widget, each.BLOCK_POSITION) : design;
  }, begun);
}

/** Where users put workspaces together from the bank's widgets, change their own ones and delete them. */
class AppStore {
  /**
   * Unset until a load has succeeded. The catalogue reads it without a check, so nothing may draw
   * before that.
   */
  private metadata?: StoreMetadata;
  private design = emptyDesign();
  private name = '';
  private categoryId = '';
  private filter = '';
  /**
   * Set by edits of the design and by typing a name, and cleared by a load. Searching or turning
   * to another category doesn't count.
   */
  private isChanged = false;
  /** Drawn anew only for another number of columns: a user who drags a column's edge must not lose it. */
  private board?: { row: HTMLElement; columns: HTMLElement[] };
  /**
   * Drawn separately from the window's content. While a request is on its way it is inert, and
   * that flag is also what holds off a second request.
   */
  private readonly bar = document.createElement('footer');
  private readonly window: OpenWindow;

  constructor(private workspaceId = '') {
    this.window = openWindow({
      id: 'app-store',
      title: text('LBL_DYC'),
      content: waiting(),
      bar: this.bar,
      width: Math.min(1180, innerWidth - 40),
      height: innerHeight - 40,
      leave: () => this.leave(),
    });
    void this.load(workspaceId);
  }

  private async load(workspaceId: string): Promise<void> {
    // Set before the request goes out, so that the reply can be compared with what is wanted by
    // then.
    this.workspaceId = workspaceId;
    this.window.update(waiting());
    // The buttons act on a loaded design, so they go until the next draw. After a failure the bar
    // stays empty and only the retry is offered.
    render('', this.bar);
    const metadata = await getAppstoreMetadata(workspaceId);
    // If a load for A is followed by one for B, A's late reply finds B here and is dropped.
    // Otherwise it would replace B's design while saving still went to B.
    if (this.workspaceId !== workspaceId) return;
    if (!metadata?.CATEGORIES) return this.window.update(failed(() => void this.load(workspaceId)));
    this.metadata = metadata;
    this.design = readDesign(metadata);
    this.name = metadata.WORKSPACE?.WORKSPACE_DISPLAY_NM ?? '';
    // A user who turns to another workspace stays in the same category; only the first load picks
    // the first one.
    this.categoryId ||= metadata.CATEGORIES[0]?.CATEGORY_ID ?? '';
    this.isChanged = false;
    // The old columns would be kept if the new workspace has as many, and would still show the old
    // shares. Without a board, drawing makes them from the loaded design.
    this.board = undefined;
    this.draw();
  }

  /**
   * Every edit of the design comes through here, so none can miss the flag or the redraw.
   */
  private change(design: Design): void {
    this.design = design;
    this.isChanged = true;
    this.draw();
  }

  private draw(): void {
    this.window.update(html`<div class="app-store">${this.catalogue()}${this.selection()}</div>`);
    const button = (key: string, run: () => void, isOff = false) =>
      html`<button type="button" ?disabled=${isOff} @click=${run}>${text(key)}</button>`;
    // A new workspace has an empty ID and so nothing to delete. Saving is off as long as the
    // design holds no widget.
    render(
      html` ${button('LBL_CANCEL', () => this.leave())} ${this.workspaceId ? button('LBL_DELETE', () => this.remove()) : ''}
      ${button('LBL_SAVE', () => void this.save(), !chosenIn(this.design).size)}`,
      this.bar,
    );
  }

  /** What isn't in the workspace yet. */
  private catalogue(): TemplateResult {
    const { CATEGORIES } = this.metadata!;
    const chosen = chosenIn(this.design);
    const searched = this.filter.toLowerCase();
    // A widget leaves this list once it is chosen and comes back when it is removed. Both sides
    // are lowercased, so "LOAN" finds "Loan summary". An unknown category gives an empty list and
    // not an error.
    const offered = (CATEGORIES.find(({ CATEGORY_ID }) => CATEGORY_ID === this.categoryId)?.WIDGETS ?? []).filter(
      (widget) => !chosen.has(indexOf(widget)) && widget.WIDGET_NAME.toLowerCase().includes(searched),
    );
    // The search text is dropped as well, so the new category shows everything that it offers.
    const turnTo = (event: Event) => {
      this.categoryId = valueOf(event);
      this.filter = '';
      this.draw();
    };
    const search = (event: Event) => {
      this.filter = valueOf(event);
      this.draw();
    };
    return html` <section aria-label=${text('LBL_CATALOGUE')}>
      <div class="store-tools">
        <select aria-label=${text('LBL_CATEGORY')} @change=${turnTo}>
          ${CATEGORIES.map(({ CATEGORY_ID: id, CATEGORY_NAME }) => html`<option value=${id} ?selected=${id === this.categoryId}>${CATEGORY_NAME}</option>`)}
        </select>
        <input type="search" aria-label=${text('LBL_SEARCH')} placeholder=${text('LBL_SEARCH')} .value=${this.filter} @input=${search} />
      </div>
      ${
        offered.length
          ? html`<ul>
              ${offered.map(
                (widget) =>
                  html` <li class="store-widget">
                    <div>
                      <h3>${widget.WIDGET_NAME}</h3>
                      <p>${widget.SHORT_DESC}</p>
                    </div>
                    <button
                      type="button"
                      title="${text('LBL_ADD')}: ${widget.WIDGET_NAME}"
                      @click=${() => this.change(addWidget(this.design, widget))}
                    >
                      ${icon('add')}
                    </button>
                  </li>`,
              )}
            </ul>`
          : nothingHere()
      }
    </section>`;
  }

  private selection(): TemplateResult {
    const { design, workspaceId } = this;
    const own = ownWorkspaces();
    // Without a workspace of their own users have nothing to pick, so the whole choice is left
    // out.
    const which = own.length
      ? html` <label
          >${text('LBL_WORKSPACE')}
          <select @change=${(event: Event) => this.turnTo(event)}>
            <option value="" ?selected=${!workspaceId}>${text('LBL_NEW_WORKSPACE')}</option>
            ${own.map((record) => html`<option value=${record.WORKSPACE_ID} ?selected=${record.WORKSPACE_ID === workspaceId}>${workspaceTitle(record)}</option>`)}
          </select>
        </label>`
      : '';
    // No redraw is needed: the box already shows the text, and nothing else on show depends on it.
    const rename = (event: Event) => {
      this.name = valueOf(event);
      this.isChanged = true;
    };
    return html` <section aria-label=${text('LBL_SEL_WIDGETS')}>
      <div class="store-tools">
        ${which}
        <label
          >${text('LBL_WORKSPACE_NAME')}<input name="WORKSPACE_NAME" maxlength="35" autocomplete="off" .value=${this.name} @input=${rename}
        /></label>
        <label
          >${text('LBL_COLUMNS')}
          <select @change=${(event: Event) => this.change(setColumnCount(design, Number(valueOf(event))))}>
            ${[1, 2, 3].map((count) => html`<option value=${count} ?selected=${count === design.columns.length}>${count}</option>`)}
          </select>
        </label>
      </div>
      <div class="store-count">
        <span role="status">${text('LBL_SEL_WIDGETS')} ( ${chosenIn(design).size} )</span
        ><span>${text('LBL_PROPORTION')} <bdi dir="ltr">${percentages(design.shares).join(' : ')}</bdi></span>
      </div>
      ${this.drawBoard()}
    </section>`;
  }

  /**
   * The chosen ID is read first, because putting the select back overwrites it.
   */
  private turnTo(event: Event): void {
    const workspaceId = valueOf(event);
    if (!this.isChanged) return void this.load(workspaceId);
    // The browser has already moved the select to the new choice. It goes back to the workspace on
    // show, so that it's still right if the user decides to stay.
    (event.target as HTMLSelectElement).value = this.workspaceId;
    this.askToLeave(() => void this.load(workspaceId));
  }

  private drawBoard(): HTMLElement {
    const { columns, shares } = this.design;
    // True for the first draw and after a change in the number of columns. Otherwise the same
    // elements are used again and only their widgets are drawn.
    if (this.board?.columns.length !== columns.length) {
      const row = document.createElement('div');
      // Reads the design at the time of the drag. The one taken above is as old as the board, and
      // using it would undo the widgets added, moved or removed since.
      const widened = (wide: number[]) => this.change({ ...this.design, shares: wide });
      // A single column has no edge to drag, so the row itself serves as the column.
      this.board = { row, columns: columns.length > 1 ? makeColumns(row, percentages(shares), widened) : [row] };
      row.classList.add('store-board');
    }
    this.board.columns.forEach((column, at) =>
      render(html`<div class="store-column">${columns[at].map((widget) => this.block(widget))}</div>`, column),
    );
    return this.board.row;
  }

  private block(widget: CatalogueWidget): TemplateResult {
    const index = indexOf(widget);
    // With one column the steps to the left and right are dropped, which leaves two of the four.
    // The design is read again when a step is chosen.
    const move = ({ currentTarget }: Event) =>
      openMenu(
        text('LBL_TOOL_MOVE'),
        steps
          .filter(([step]) => this.design.columns.length > 1 || step === 'up' || step === 'down')
          .map(([step, key]) => ({ label: text(key), run: () => this.change(moveWidget(this.design, index, step)) })),
        currentTarget as HTMLElement,
      );
    // The handler is a function that gives the file's name, and it's called only when the button
    // is pressed. A widget without one gets no help button.
    const helpFile = VWEH.getHandler(widget.WIDGET_ID, VWEC.HELP) as (() => string) | null;
    const help = helpFile
      ? html`<button type="button" title="${text('LBL_TOOL_HELP')}: ${widget.WIDGET_NAME}" @click=${() => void openHelp(helpFile())}>
          ${icon('help')}
        </button>`
      : '';
    return html` <article class="store-widget" data-id=${widget.WIDGET_ID}>
      <div>
        <h3 title=${widget.WIDGET_NAME}>${widget.WIDGET_NAME}</h3>
        <p>${widget.SHORT_DESC}</p>
      </div>
      ${help}
      <button type="button" aria-haspopup="menu" title="${text('LBL_TOOL_MOVE')}: ${widget.WIDGET_NAME}" @click=${move}>
        ${icon('move')}
      </button>
      <button
        type="button"
        title="${text('LBL_REMOVE')}: ${widget.WIDGET_NAME}"
        @click=${() => this.change(removeWidget(this.design, index))}
      >
        ${icon('close')}
      </button>
    </article>`;
  }

  private async save(): Promise<void> {
    const input = this.window.element.querySelector<HTMLInputElement>('[name=WORKSPACE_NAME]')!;
    // Set only now and not in the template, so that an empty name isn't marked as wrong before the
    // user tries to save.
    input.required = true;
    // Trimming comes before the check: a name of three blanks becomes empty and is refused. The
    // box and the state get the same text, so the next draw doesn't bring the blanks back.
    input.value = this.name = this.name.trim();
    if (!input.reportValidity()) return;
    await this.wait(() => saveDesign(this.workspaceId, this.name, getLayoutData(this.design)), 'LBL_CREATE_UPDATE_MSG_FIN');
  }

  remove(): void {
    const question = {
      dialogType: 'WARNING',
      dialogStyle: 'OK_CANCEL',
      title: text('LBL_CONFIRMATION'),
      message: text('LBL_DELETE_WORKSPACE'),
    } as const;
    // The request starts only from the answer to the question, and then takes the same way as
    // saving.
    askUser(question, () => void this.wait(() => deleteDesign(this.workspaceId), 'LBL_DELETE_MSG_FIN'));
  }

  /** The design stays as it is until the bank has it. */
  private async wait(send: () => Promise<DesignReply | undefined>, doneKey: string): Promise<void> {
    // A request is still on its way. The check also covers calls that don't come from the bar,
    // such as the answer to the question about deleting.
    if (this.bar.inert) return;
    this.bar.inert = true;
    const reply = await send();
    this.bar.inert = false;
    const { VALIDATION_ERROR: errors } = (reply?.response ?? {}) as { VALIDATION_ERROR?: string | string[] };
    // The flag may come as a boolean or as text, and both forms of false count. A reply without
    // the flag isn't a refusal.
    const isRefused = reply && String(reply.success) === 'false';
    // Empty lists vanish in the flattening, so the first real problem wins: no reply, then a
    // refusal, then the validation errors. An accepted reply with the errors ["A", "B"] tells "A";
    // a refused one without a message tells the general error instead.
    const [problem] = [reply ? [] : text('SYSERROR'), isRefused ? (reply.ERR_MESS ?? text('SYSERROR')) : [], errors ?? []].flat();
    if (problem) return tell({ dialogType: 'ERROR', title: text('LBL_ERROR'), message: problem });
    // The new workspace begins as the bank arranges it, not as the user had arranged the old one.
    for (const { LAYOUT_ID } of workspaceMetadata.getLayoutsForWS(this.workspaceId || '-')) savedState.clear(`layout-${LAYOUT_ID}`);
    // The reload is handed over as what follows the message, so it doesn't start beside it. After
    // a problem this line isn't reached, and the user can go on with the same design.
    tell({ dialogType: 'MESSAGE', title: text('LBL_CONFIRMATION'), message: text(doneKey) }, () => location.reload());
  }

  /**
   * What is passed in differs: closing the window, or loading another workspace. Either one loses
   * the unsaved design.
   */
  private askToLeave(leave: () => void): void {
    askUser({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: text('LBL_WARN'), message: text('LBL_CANCEL_CONFIRM') }, leave);
  }

  private leave(): void {
    if (this.isChanged) this.askToLeave(() => this.window.close());
    else this.window.close();
  }
}

/** With a workspace's ID, the user goes on with that one. */
export const initAppstore = (workspaceId?: string): void => void new AppStore(workspaceId);
