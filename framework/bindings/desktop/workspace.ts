import { render } from 'lit';
import { layoutTitle, workspaceMetadata, workspaceTitle, type LayoutRecord, type WorkspaceRecord } from '../../core/workspaces';
import { noWidget } from '../../elements/states';
import { workspaceMenu } from '../../views/workspace-menu';
import { Board } from './board';
import { menuBar } from './menu';
import { Tabs, type Place } from './tabs';

/** Where a workspace has the names of its layouts. "STACK" has none: it shows all its layouts, one under the other. */
const places: Record<string, Place> = { TAB: 'top', 'L-MENU': 'start', 'R-MENU': 'end' };

/** The layouts of a workspace. `getWidgetContainer` gives the board on show, of several the first. */
export class Workspace {
  private board?: Board;
  private strip?: { select(layoutId: string): boolean };

  constructor(private readonly record: WorkspaceRecord) {}

  getWidgetContainer = (): Board | undefined => this.board;

  show(panel: HTMLElement): void {
    const { WORKSPACE_ID: id, WORKSPACE_LAYOUT: arrangement = 'TAB' } = this.record;
    const menus = workspaceMenu(this.record);
    if (menus.length) render(menuBar(workspaceTitle(this.record), menus), panel);
    const layouts = workspaceMetadata.getLayoutsForWS(id);
    if (!layouts.length && !menus.length) render(noWidget(), panel);
    if (arrangement === 'STACK') this.showAll(layouts, panel);
    else this.showOne(layouts, panel, places[arrangement]);
  }

  /** As if the user had chosen the layout. False: the workspace has none of this name, or shows all. */
  select = (layoutId: string): boolean => this.strip?.select(layoutId) ?? false;

  private showAll(layouts: readonly LayoutRecord[], panel: HTMLElement): void {
    const boards = layouts.map((layout) => this.showLayout(layout, panel));
    if (!layouts.length) return;
    this.board = boards[0];
    workspaceMetadata.setCurrentLayoutId(layouts[0].LAYOUT_ID);
  }

  private showOne(layouts: readonly LayoutRecord[], panel: HTMLElement, place?: Place): void {
    const isAtSide = place === 'start' || place === 'end';
    const tabs = layouts
      .filter(({ CHILD_WIDGETS = [] }) => !isAtSide || CHILD_WIDGETS.length > 0)
      .map((layout) => ({ id: layout.LAYOUT_ID, label: layoutTitle(layout, this.record), layout }));
    const strip = new Tabs({
      label: workspaceTitle(this.record),
      tabs,
      place,
      show: ({ layout }, shown) => void (this.board = this.showLayout(layout, shown)),
    });
    this.strip = strip;
    panel.append(strip.element);
    strip.select();
  }

  private showLayout(layout: LayoutRecord, panel: HTMLElement): Board {
    workspaceMetadata.setCurrentLayoutId(layout.LAYOUT_ID);
    return new Board(panel, this.record.WORKSPACE_ID, layout);
  }
}
