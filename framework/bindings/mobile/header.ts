/*
 * Draws the bar with the title, the way back or the menu, and the buttons for approvals, home and
 * the user's picture. `initialize` creates the layer that `draw` renders into, so it has to run
 * before `showWorkspace`. `showWorkspace` stores its arguments on the instance and redraws from
 * them. Some buttons raise events on the shared bus directly, while the menu goes through the
 * header's own events, whose handlers open the popup or pass the event on to the bus.
 */
import { html, render } from 'lit';
import { frameworkText } from '../../core/bundles';
import { Component } from '../../core/component';
import { CommManager } from '../../core/message-bus';
import { systemPreferences } from '../../core/preferences';
import { workspaceMetadata } from '../../core/workspaces';
import { icon } from '../../elements/icons';
import { layer } from '../../elements/widgets/layer';
import { userPicture } from '../../elements/user-picture';
import { showUserPicture } from './show-picture';
import { openHeaderPopup } from './workspace-menu';
import { loadInitialWorkspace, navigateToPrev } from './workspaces';

/**
 * The id of the workspace whose presence decides whether the approvals button is shown.
 */
const approvals = 'PENDAUTH_WS_M';

/** The bar above the workspace. What it doesn't do itself it tells the application. */
export class header extends Component {
  /**
   * With `declare` no field is emitted, so none of these is reset to undefined after `super` has
   * returned.
   */
  declare parentElem: HTMLElement;
  declare mapContainer: string;
  declare title: string;
  declare isFirst: boolean;

  constructor({ parentElem }: { parentElem: HTMLElement }) {
    super({ parentElem, mapContainer: '' });
    // The handlers are handed over unbound, which works because none of them uses `this`.
    this.registerListener('favoriteicontap', this.favoriteHandleClick);
    this.registerListener('vyrlogotap', this.vyrLogoHandleClick);
    this.registerListener('alerttap', this.alertHandleClick);
    this.registerListener('notestap', this.noteHandleClick);
    this.registerListener('messagetap', this.messageHandleClick);
    this.registerListener('workspacemenutap', this.workspaceMenuHandleClick);
    this.registerListener('colorpickertap', this.colorpickerHandleClick);
  }

  override initialize(): void {
    this.addItem(new layer({ eleType: 'header', id: 'HEADER_DIV' }));
    // The first drawing has an empty title and shows the menu button, until a workspace reports
    // its own.
    this.showWorkspace('', true);
  }

  getElement(): HTMLElement {
    // Relies on the layer added in `initialize` being the first item. Anything added before it
    // would become the render target.
    return (this.items[0] as layer).getLayer();
  }

  /** The first workspace has the menu where the others have the way back. Their title opens the menu too. */
  showWorkspace(title: string, isFirst: boolean): void {
    // Both values are kept so that a later `draw()` without arguments shows the same state.
    Object.assign(this, { title, isFirst });
    // Only the part after the last dash is carried over: "Accounts – Portal" with the new title
    // "Cards" becomes "Cards – Portal". An empty title is filtered out and leaves "Portal", so
    // titles don't pile up from one workspace to the next.
    document.title = [title, document.title.split(' – ').at(-1)].filter(Boolean).join(' – ');
    this.draw();
  }

  draw(): void {
    const { title, isFirst } = this;
    // This one flag hides either the back button or the menu button, so exactly one of them shows.
    // With navigation disabled it is the menu in every workspace.
    const hasBack = !isFirst && systemPreferences.isNavigationEnabled();
    const hasApprovals = Boolean(workspaceMetadata.getWorkSpaceById(approvals));
    // The menu button and the title share this function, and any other code that raises the event
    // on the header gets the same menu.
    const openMenu = () => this.raiseEvent('workspacemenutap');
    render(
      html` <button type="button" class="backLink" aria-label=${frameworkText('LBL_BACK')} ?hidden=${!hasBack} @click=${navigateToPrev}>
          ${icon('back')}
        </button>
        <button
          type="button"
          class="vq-quicklink lines-button"
          aria-label=${frameworkText('LBL_MENU')}
          ?hidden=${hasBack}
          @click=${openMenu}
        >
          ${icon('menu')}
        </button>
        <h1>
          <button type="button" class="titleUserName" aria-haspopup="dialog" @click=${openMenu}>
            <span>${title}</span>${icon('down')}
          </button>
        </h1>
        <button
          type="button"
          class="vyr-authicon"
          aria-label=${frameworkText('LBL_APPROVALS')}
          ?hidden=${!hasApprovals}
          @click=${() => CommManager.raiseEvent('approvalstap')}
        >
          ${icon('approve')}
        </button>
        <button type="button" class="homeLink" aria-label=${frameworkText('LBL_HOME')} @click=${() => CommManager.raiseEvent('hometap')}>
          ${icon('home')}
        </button>
        <button
          type="button"
          id="userProfileImage"
          aria-label=${frameworkText('LBL_USER')}
          aria-haspopup="dialog"
          @click=${showUserPicture}
        >
          ${userPicture()}
        </button>`,
      this.getElement(),
    );
  }

  vyrLogoHandleClick(): void {
    loadInitialWorkspace();
  }

  workspaceMenuHandleClick(): void {
    openHeaderPopup();
  }

  /**
   * The event has another name on the bus than on the header. The favourites, notes, messages and
   * colour picker keep theirs.
   */
  alertHandleClick(): void {
    CommManager.raiseEvent('Alertnotification');
  }

  favoriteHandleClick(): void {
    CommManager.raiseEvent('favoriteicontap');
  }

  noteHandleClick(): void {
    CommManager.raiseEvent('notestap');
  }

  messageHandleClick(): void {
    CommManager.raiseEvent('messagetap');
  }

  colorpickerHandleClick(): void {
    CommManager.raiseEvent('colorpickertap');
  }
}
