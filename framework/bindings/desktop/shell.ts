import { html, render } from 'lit';
import type { MenuEntry } from '../../binding';
import { frameworkText, getTextFromBundle } from '../../core/bundles';
import { URLhashencryption } from '../../core/client-metadata/url-hash';
import { Component } from '../../core/component';
import { LOGGER } from '../../core/logger';
import { CommManager } from '../../core/message-bus';
import { preferences, systemPreferences } from '../../core/preferences';
import { VGH } from '../../core/registries';
import { isPrimitive } from '../../core/vyr';
import { workspaceMetadata, workspaceTitle, type WorkspaceRecord } from '../../core/workspaces';
import { leaveForms } from '../../elements/leaving';
import { showLoading } from '../../elements/loading';
import { ownPage } from './bank-page';
import { HashManager } from './hash-state';
import { Header } from './header';
import type { Bar } from './icon-bar';
import { startTimer } from './session';
import { Tabs, type Place, type Tab } from './tabs';
import { keepInAddress } from './way-back';
import { Workspace } from './workspace';

export interface Look {
  /** Where the names of the workspaces stand. */
  place?: Place;
  bar?: Bar;
  /** Begins with a page of cards, and has a way back to it in place of the names. */
  hasCards?: boolean;
}

/** How the portal looks, by application layout. */
const looks: Record<string, Look> = {
  TAB: { place: 'top' },
  MENU: { place: 'start' },
  MENULAYOUT: { place: 'start' },
  CARD: { hasCards: true },
  EXCARD: { hasCards: true },
  APP: { place: 'foot', bar: 'arch' },
  TABLE_TOP: { place: 'foot', bar: 'line' },
};
const master = 'MASTER_PANEL';

type WorkspaceTab = Tab & { record?: WorkspaceRecord };
const tabOf = (record: WorkspaceRecord): WorkspaceTab => {
  const { WORKSPACE_ID: id, BUNDLE_KEY = '', MENU_HEADING: key } = record;
  return { id, label: workspaceTitle(record), heading: key && getTextFromBundle(BUNDLE_KEY, key), record };
};

const mayDesign = (): boolean => systemPreferences.getDesignPelmorInd();
const designWorkspace = (): void => void import('./app-store').then(({ initAppstore }) => initAppstore());

/** What stands above the workspaces. */
export interface Head {
  readonly element: HTMLElement;
  showTitle(title: string): void;
}

let header: Head;
let workspaces: Tabs<WorkspaceTab>;
let current: Workspace | undefined;
let previousId = '';

/** As if the user had chosen the workspace, and then one of its layouts. */
export function openWorkspace(workspaceId: string, layoutId = '', there?: () => void): void {
  leaveForms(workspaces.element, () => {
    const isThere = workspaces.select(workspaceId) && (!layoutId || current?.select(layoutId));
    if (!isThere) LOGGER.error('This user has no such workspace or layout', workspaceId, layoutId);
    there?.();
  });
}

/** The portal on the desktop: who is there and the way out above, the workspaces below. Made once, when the metadata is there. */
export class ApplicationContainer extends Component {
  declare headerMenus?: MenuEntry[];

  protected makeHeader(): Head {
    return new Header(this.headerMenus);
  }

  protected get look(): Look {
    return looks[preferences.getLayout()] ?? looks.TAB;
  }

  protected makeHash(): HashManager {
    return new HashManager({ password: URLhashencryption.getGeneratedPassword() });
  }

  override initialize(): void {
    const layout = preferences.getLayout();
    const hash = this.makeHash();
    const { place, bar, hasCards = false } = this.look;
    const tabs = workspaceMetadata.getWorkspaces().map(tabOf);
    if (hasCards) tabs.unshift({ id: master, label: frameworkText('LBL_MASTER_LABEL') });
    const more = !hasCards && mayDesign() ? { label: frameworkText('LBL_DYC'), run: designWorkspace } : undefined;
    workspaces = new Tabs({ label: frameworkText('LBL_WORKSPACES'), place, bar, tabs, more, show });
    workspaces.element.classList.toggle('with-cards', hasCards);
    header = this.makeHeader();
    const frame = Object.assign(document.createElement('div'), { id: 'application-container' });
    frame.dataset.layout = layout;
    const copyright = document.getElementById('footer-copyright');
    if (copyright) copyright.hidden = layout !== 'APP';
    render(
      html`${header.element}
        <main id="CONTENT_DIV">${workspaces.element}</main>
        ${copyright}`,
      frame,
    );
    document.body.replaceChildren(frame);
    showLoading();
    // Started here, because a page of cards asks the bank for nothing.
    startTimer();
    void hash.isRead.then(() => {
      const { WORKSPACE_ID: before } = hash.getHashData();
      if (!before || !workspaces.select(String(before))) workspaces.select();
      keepInAddress(hash, tabs[0]?.id ?? '', openWorkspace);
    });
  }
}

function show({ id, label, record }: WorkspaceTab, panel: HTMLElement): void {
  header.showTitle(label);
  if (previousId) CommManager.raiseEvent('onWorkspaceSwitch', { PREV_WORKSPACE_ID: previousId, CURRENT_WORKSPACE_ID: id });
  previousId = id;
  if (!record) return showCards(panel);
  current = new Workspace(record);
  workspaceMetadata.setCurrentWorkspaceId(id);
  workspaceMetadata.setCurrentWorkspace(current);
  if (isTakenOver(record, panel)) return;
  current.show(panel);
}

/** A workspace may have a handler of its own, which shows something else in its place: code of a product, or a page of the bank's. */
function isTakenOver(record: WorkspaceRecord, panel: HTMLElement): boolean {
  const { WORKSPACE_ACTIVATE_HANDLER: handler = '' } = record;
  const page = ownPage(handler);
  if (page) render(html`<iframe class="bank-page" src=${page} title=${workspaceTitle(record)}></iframe>`, panel);
  // Without a handler, an empty page would be all that the user gets.
  if (page || !VGH.has(handler)) return Boolean(page);
  const answer = VGH.getHandler(handler, panel);
  return !answer || !isPrimitive(answer);
}

function showCards(panel: HTMLElement): void {
  const card = (record: WorkspaceRecord) =>
    html`<button type="button" @click=${() => openWorkspace(record.WORKSPACE_ID)}>${workspaceTitle(record)}</button>`;
  const own = mayDesign()
    ? html`<button type="button" id="addnewworkspace" @click=${designWorkspace}>+ ${frameworkText('LBL_DYC')}</button>`
    : '';
  render(html`<nav class="cards">${workspaceMetadata.getWorkspaces().map(card)}${own}</nav>`, panel);
}
