import { render } from 'lit';
import { getTextFromBundle } from '../../core/bundles';
import { workspaceMetadata, type LayoutRecord, type WorkspaceRecord } from '../../core/workspaces';
import { workspaceMenu } from '../../views/workspace-menu';
import { Board } from './board';
import { menuBar } from './menu';
import { Tabs, type Place } from './tabs';

/** Where a workspace has the names of its layouts. "STACK" has none: it shows all its layouts, one under the other. */
const places: Record<string, Place> = { TAB: 'top', 'L-MENU': 'start', 'R-MENU': 'end' };

export const titleOf = ({ BUNDLE_KEY = '', WORKSPACE_DISPLAY_NM: name }: WorkspaceRecord): string => getTextFromBundle(BUNDLE_KEY, name);

/** The layouts of a workspace. `getWidgetContainer` gives the board that was shown last. */
export class Workspace {
  private board?: Board;

  constructor(private readonly record: WorkspaceRecord) {}

  getWidgetContainer = (): Board | undefined => this.board;

  show(panel: HTMLElement): void {
    const { WORKSPACE_ID: id, WORKSPACE_LAYOUT: arrangement = 'TAB', BUNDLE_KEY = '' } = this.record;
    const menus = workspaceMenu(this.record);
    if (menus.length) render(menuBar(titleOf(this.record), menus), panel);
    const layouts = workspaceMetadata.getLayoutsForWS(id);
    if (arrangement === 'STACK') return layouts.forEach((layout) => this.showLayout(layout, panel));
    const tabs = layouts.map((layout) => ({ id: layout.LAYOUT_ID, label: getTextFromBundle(BUNDLE_KEY, layout.LAYOUT_DISPLAY_NM), layout }));
    const strip = new Tabs({ label: titleOf(this.record), tabs, place: places[arrangement], show: ({ layout }, place) => this.showLayout(layout, place) });
    panel.append(strip.element);
    strip.select();
  }

  private showLayout(layout: LayoutRecord, panel: HTMLElement): void {
    workspaceMetadata.setCurrentLayoutId(layout.LAYOUT_ID);
    this.board = new Board(panel, this.record.WORKSPACE_ID, layout);
  }
}
