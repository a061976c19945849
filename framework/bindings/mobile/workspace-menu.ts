/*
 * Builds the drawer that lists the workspaces, with settings, password and sign-out below them.
 * One dialog element lives for the whole page: drawWorkspaceMenu fills it, openHeaderPopup shows
 * it. Both share the module's close function, which opening the drawer replaces and which the
 * entries call before they act.
 */
import { html, render, type TemplateResult } from 'lit';
import { frameworkText, getTextFromBundle } from '../../core/bundles';
import { CommManager } from '../../core/message-bus';
import { VFLR } from '../../core/registries';
import { workspaceMetadata, workspaceTitle, type WorkspaceRecord } from '../../core/workspaces';
import { icon } from '../../elements/icons';
import { showPreferences } from '../../elements/preferences';
import { openPanel } from './dialog';
import { logoutUserWithPrompt } from './logout';
import { workspacehandler } from './workspaces';

// The panel stays in the page while it is closed: products hide and tap entries of their own.
const panel = Object.assign(document.createElement('dialog'), { id: 'wscontainer' });

/** The heading above the first workspace of a group. */
export const heading = ({ BUNDLE_KEY = '', MENU_HEADING: key }: WorkspaceRecord): TemplateResult | '' =>
  key ? html`<li class="menu-heading">${getTextFromBundle(BUNDLE_KEY, key)}</li>` : '';

/**
 * The ID and the class are both relied on: openHeaderPopup compares the button's id with the
 * current workspace, and isOffered finds the entry by its class.
 */
const entry = (workspace: WorkspaceRecord, choose: (id: string) => void) =>
  html` ${heading(workspace)}
    <li>
      <button
        type="button"
        id=${workspace.WORKSPACE_ID}
        class="${workspace.WORKSPACE_ID}-wsmenu"
        @click=${() => choose(workspace.WORKSPACE_ID)}
      >
        <span>${workspaceTitle(workspace)}</span>${icon('next')}
      </button>
    </li>`;

/** False for an entry that a product has hidden. */
export const isOffered = ({ WORKSPACE_ID }: WorkspaceRecord): boolean =>
  !panel.querySelector<HTMLElement>(`.${CSS.escape(WORKSPACE_ID)}-wsmenu`)?.hidden;

/**
 * Does nothing until the drawer is first opened, so an entry that is tapped by code before then
 * still works.
 */
let close = (): void => {};

/**
 * The drawer goes first, then the workspace changes; the functions below keep the same order.
 */
function choose(workspaceId: string): void {
  close();
  workspacehandler.activateWorkspace(workspaceId);
}

function leave(): void {
  close();
  logoutUserWithPrompt();
}

function changePassword(): void {
  close();
  CommManager.raiseEvent('changepasswordtap');
}

function openSettings(): void {
  close();
  showPreferences();
}

/**
 * May be called again with other workspaces: appending the panel a second time just moves it, and
 * lit updates what it drew before. Whether the settings button appears is decided at the time of
 * drawing.
 */
export function drawWorkspaceMenu(workspaces: readonly WorkspaceRecord[]): void {
  document.body.append(panel);
  render(
    html` <nav id="wswrapper" aria-label=${frameworkText('LBL_MENU')}>
        <ul id="workspcMenuContainer">
          ${workspaces.map((workspace) => entry(workspace, choose))}
        </ul>
      </nav>
      ${
        VFLR.isKnown('UPDATE_PREF_FORM')
          ? html`<button type="button" class="change-settings" @click=${openSettings}>
              ${icon('settings')}<span>${frameworkText('LBL_SETTINGS')}</span>
            </button>`
          : ''
      }
      <button type="button" class="change-password" @click=${changePassword}>
        ${icon('key')}<span>${frameworkText('LBL_CHANGE_PASSWORD')}</span>
      </button>
      <button type="button" class="log-out" @click=${leave}>${icon('logout')}<span>${frameworkText('LBL_SIGNOUT')}</span></button>`,
    panel,
  );
}

/**
 * Undefined when the page has no such link; the callers then skip the change of classes.
 */
const quickLink = (): DOMTokenList | undefined => document.querySelector('.vq-quicklink')?.classList;

/** Slides the workspaces' menu in, unless a panel covers the content already. */
export function openHeaderPopup(): void {
  const covered = document.querySelector('.vyr-maskable-content');
  // Covering content counts as open as long as it lacks the class vyr-panel-closed. A second call
  // while the drawer is open changes nothing.
  if (panel.open || (covered && !covered.classList.contains('vyr-panel-closed'))) return;
  const shown = workspaceMetadata.getCurrentWorkspaceId();
  // Set at each opening, since the workspace may have changed meanwhile. Null removes the
  // attribute from the other entries.
  for (const item of panel.querySelectorAll('li button')) item.ariaCurrent = item.id === shown ? 'page' : null;
  quickLink()?.replace('lines-button', 'vq-back-btn');
  // Undoes the swap above when the drawer closes, so the link turns from a back button into the
  // menu button again.
  const onClosed = () => void quickLink()?.replace('vq-back-btn', 'lines-button');
  // The outer parentheses let this assign to the module's variable; without them the brace would
  // start a block.
  ({ close } = openPanel({ label: frameworkText('LBL_MENU'), kind: 'drawer', element: panel, onClosed }));
}
