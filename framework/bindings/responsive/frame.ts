/*
 * Adapts the desktop widget frame to templates: it marks the frame's parts with item IDs, draws
 * the tools as template buttons and answers their clicks. The IDs written into the template's data
 * are the same ones that the click handler and the collapsed state look for, so they have to
 * change together.
 */
import type { Params } from '../../binding';
import { desktopFrame } from '../desktop/frame';
import { iconOf, isToggle, nameOf, openTools, placeTools, pressTool } from '../../elements/widgets/frame-tools';
import { frameworkText } from '../../core/bundles';
import { tmplLayer } from './templates';

/** A widget's frame. Its tools are drawn by a template, and known by "portlet_…Tool". */
export class JQTBSportlet extends desktopFrame {
  /**
   * The inherited step has to run first, since it provides the items whose layers are marked here.
   * The body is taken to be the element right after the header.
   */
  override initialize(): void {
    super.initialize();
    const [frame, header] = [this.getItem(0).getLayer(), this.getItem(1).getLayer()];
    frame.dataset.itemId = 'portlet';
    header.dataset.itemId = 'portlet-header';
    (header.nextElementSibling as HTMLElement).dataset.itemId = 'portlet-body';
  }

  override generateTools(names: string[]): HTMLElement {
    // A widget that can be edited gets five places instead of four; the tools that don't fit go
    // into the menu behind "more".
    const { shown, others } = placeTools(names, names.includes('edit') ? 5 : 4);
    const element = Object.assign(document.createElement('span'), { className: 'widget-tools' });
    const tools = shown.map((tool) => ({ id: `portlet_${tool}Tool`, label: nameOf(tool), icon: iconOf(tool), isToggle: isToggle(tool) }));
    const layer = new tmplLayer('portletHeaderTemplate');
    layer.tmplOpts = { ...this.widgetMD, title: this.title, tools, more: others.length > 0 && frameworkText('LBL_TOOL_MORE') };
    layer.draw(element);
    // One handler serves all the buttons. An ID that belongs to no shown tool is taken for the
    // "more" button and opens the remaining tools.
    element.onclick = ({ target }) => {
      const button = (target as Element).closest<HTMLElement>('[data-item-id]');
      const tool = shown.find((each) => button?.dataset.itemId === `portlet_${each}Tool`);
      if (tool) pressTool(this, tool, button!);
      else if (button) openTools(this, others, button);
    };
    return element;
  }

  /** Charts ask by the name of the bank's own view. */
  protected override get viewPlace(): Params {
    const { FLD_VIEW_TYPE: kind, SYSTEM_VIEW_ID: VIEW_ID } = this.widgetMD;
    return { ...super.viewPlace, ...(kind === 'CHART' && { VIEW_ID }) };
  }

  /** The form that filters a view is hidden at first: a small screen is for the rows. */
  override tBarRenderer(...about: Parameters<desktopFrame['tBarRenderer']>): HTMLElement {
    return Object.assign(super.tBarRenderer(...about), { hidden: true });
  }

  override setCollapsedState(collapsed: boolean): void {
    super.setCollapsedState(collapsed);
    const tool = this.getItem(1).getLayer().querySelector<HTMLElement>('[data-item-id="portlet_collapseTool"]');
    // The collapse tool may not be among the buttons drawn, and then there is nothing to relabel.
    if (!tool) return;
    tool.classList.toggle('panel-collapsed', collapsed);
    // The button names what the next press does, so a collapsed widget offers "expand".
    tool.title = nameOf(collapsed ? 'expand' : 'collapse');
    tool.ariaLabel = `${tool.title}: ${this.title}`;
  }
}
