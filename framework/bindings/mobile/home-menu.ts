/*
 * Shows a list of the offered workspaces as if it were a workspace itself. `showWorkspaceMenu`
 * passes a drawing function to `activateWorkspace`, which is given the place to fill, and a tap on
 * a tile activates the workspace chosen.
 */
import { html, render } from 'lit';
import { frameworkText } from '../../core/bundles';
import type { WorkspaceRecord } from '../../core/workspaces';
import { workspaceTitle } from '../../core/workspaces';
import { icon } from '../../elements/icons';
import { heading, isOffered } from './workspace-menu';
import { workspacehandler } from './workspaces';

const tile = (workspace: WorkspaceRecord) =>
  html` ${heading(workspace)}
    <li>
      <button type="button" @click=${() => workspacehandler.activateWorkspace(workspace.WORKSPACE_ID)}>
        <span>${workspaceTitle(workspace)}</span>${icon('next')}
      </button>
    </li>`;

/** The menu of all workspaces in the place of the one on show. The way back leads to that one. */
export function showWorkspaceMenu(): void {
  // The id set on the `nav` below is what this looks for, so a second call while the menu is in
  // the page does nothing.
  if (document.getElementById('menuDialog')) return;
  const draw = (place: { getElement(): HTMLElement }) => {
    const menu = Object.assign(document.createElement('nav'), { id: 'menuDialog', ariaLabel: frameworkText('LBL_MENU') });
    render(
      html`<ul>
        ${workspacehandler.workspacesConfigArray.filter(isOffered).map(tile)}
      </ul>`,
      menu,
    );
    // The list is rendered into a detached element first, then replaces the old content in one
    // step.
    place.getElement().replaceChildren(menu);
    workspacehandler.nameWorkspace(frameworkText('LBL_HOME'));
  };
  workspacehandler.activateWorkspace('WORKSPACE_MENU', null, draw, undefined, false);
}
