import { html, render } from 'lit';
import type { MenuEntry } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { Component } from '../../core/component';
import { CommManager } from '../../core/message-bus';
import { preferences } from '../../core/preferences';
import { VGH } from '../../core/registries';
import { workspaceMetadata, type WorkspaceRecord } from '../../core/workspaces';
import { showLoading } from '../../elements/loading';
import { menuBar, menuButton } from './menu';
import { askToLogOut, startTimer } from './session';
import { Tabs, type Place, type Tab } from './tabs';
import { titleOf, Workspace } from './workspace';

/** Where each application layout has the names of the workspaces. */
const places: Record<string, Place> = { TAB: 'top', MENU: 'start', MENULAYOUT: 'start', APP: 'foot', TABLE_TOP: 'foot' };
/** These begin with a page of cards, and have a way back to it instead of the names. */
const withCards = ['CARD', 'EXCARD'];
const master = 'MASTER_PANEL';

type WorkspaceTab = Tab & { record?: WorkspaceRecord };
const tabOf = (record: WorkspaceRecord): WorkspaceTab => ({ id: record.WORKSPACE_ID, label: titleOf(record), record });

let workspaces: Tabs<WorkspaceTab>;

/** As if the user had chosen the workspace, and then one of its layouts. */
export function openWorkspace(workspaceId: string, layoutId = ''): void {
  workspaces.select(workspaceId);
  document.getElementById(`${layoutId}_CHILD_LIST`)?.click();
}

/** The portal on the desktop: who is there and the way out above, the workspaces below. Made once, when the metadata is there. */
export class ApplicationContainer extends Component {
  declare headerMenus?: MenuEntry[];

  override initialize(): void {
    const look = preferences.getLayout();
    const hasCards = withCards.includes(look);
    const tabs = workspaceMetadata.getWorkspaces().map(tabOf);
    if (hasCards) tabs.unshift({ id: master, label: frameworkText('LBL_MASTER_LABEL') });
    workspaces = new Tabs({ label: frameworkText('LBL_MENU'), place: places[look], tabs, show });
    workspaces.element.classList.toggle('with-cards', hasCards);
    const frame = Object.assign(document.createElement('div'), { id: 'application-container' });
    render(html`${header(this.headerMenus)}<main id="CONTENT_DIV">${workspaces.element}</main>`, frame);
    document.body.replaceChildren(frame);
    showLoading();
    // The page may show only cards, which ask the bank for nothing.
    startTimer();
    workspaces.select();
  }
}

const header = (menus: MenuEntry[] = []) => html`
  <header id="HEADER_DIV">
    <strong class="brand">${document.title.split(' – ').at(-1)}</strong>
    ${menus.length ? menuBar(frameworkText('LBL_MENU'), menus) : ''}
    <p><bdi>${preferences.getLoggedInUserName()}</bdi> <small>${preferences.getLastLoginDateTime()}</small></p>
    ${menuButton('MENU_HEADER_PIC_LAYOUT', frameworkText('LBL_USER'), [
      { label: frameworkText('LBL_CHANGE_PASSWORD'), icon: 'key', run: () => CommManager.raiseEvent('changepasswordtap') },
      { label: frameworkText('LBL_SIGNOUT'), icon: 'logout', run: askToLogOut },
    ])}
  </header>`;

function show({ id, label, record }: WorkspaceTab, panel: HTMLElement): void {
  document.title = [label, document.title.split(' – ').at(-1)].join(' – ');
  if (!record) return showCards(panel);
  const PREV_WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId();
  const workspace = new Workspace(record);
  workspaceMetadata.setCurrentWorkspaceId(id);
  workspaceMetadata.setCurrentWorkspace(workspace);
  if (PREV_WORKSPACE_ID) CommManager.raiseEvent('onWorkspaceSwitch', { PREV_WORKSPACE_ID, CURRENT_WORKSPACE_ID: id });
  // A workspace may have a handler of its own, which says whether the layouts are shown as well.
  const handler = record.WORKSPACE_ACTIVATE_HANDLER;
  if (!handler || VGH.getHandler(handler, panel)) workspace.show(panel);
}

function showCards(panel: HTMLElement): void {
  const card = (record: WorkspaceRecord) => html`<button type="button" @click=${() => openWorkspace(record.WORKSPACE_ID)}>${titleOf(record)}</button>`;
  render(html`<nav class="cards">${workspaceMetadata.getWorkspaces().map(card)}</nav>`, panel);
}
