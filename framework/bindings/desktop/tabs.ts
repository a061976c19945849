import { html, nothing, render } from 'lit';
import { tabKeys } from '../../elements/keys';

export interface Tab {
  id: string;
  label: string;
}

/** The strip stands above or below what it opens, or at the side where reading starts or ends. */
export type Place = 'top' | 'foot' | 'start' | 'end';

export interface TabsConfig<Kind extends Tab> {
  label: string;
  tabs: readonly Kind[];
  place?: Place;
  /** Fills the panel with what belongs to the tab. What another tab showed has left the page by then. */
  show(tab: Kind, panel: HTMLElement): void;
}

/** Shows one of several: workspaces, the layouts of one, the widgets of a container. */
export class Tabs<Kind extends Tab = Tab> {
  readonly element = document.createElement('div');
  private readonly strip = document.createElement('div');
  private panel = document.createElement('div');

  constructor(private readonly config: TabsConfig<Kind>) {
    const { label, place = 'top', tabs } = config;
    this.element.className = 'tabs';
    this.element.dataset.place = place;
    Object.assign(this.strip, { role: 'tablist', ariaLabel: label, hidden: tabs.length < 2, onkeydown: tabKeys });
    if (place === 'start' || place === 'end') this.strip.ariaOrientation = 'vertical';
    this.element.append(this.strip, this.panel);
  }

  /** Without an ID the first one. The element must be in the page: what is shown starts at once. */
  select(id = this.config.tabs[0]?.id): void {
    const tab = this.config.tabs.find((each) => each.id === id);
    if (!tab) return;
    this.mark(tab);
    const panel = Object.assign(document.createElement('div'), { id: `${id}_LAYOUT_CONTAINER`, role: 'tabpanel', ariaLabel: tab.label });
    this.panel.replaceWith(panel);
    this.panel = panel;
    this.config.show(tab, panel);
  }

  private mark(shown: Kind): void {
    render(
      this.config.tabs.map((tab) => html`
        <button
          type="button" role="tab" id="${tab.id}_CHILD_LIST" aria-selected=${tab === shown} tabindex=${tab === shown ? nothing : -1}
          @click=${() => this.select(tab.id)}
        >${tab.label}</button>`),
      this.strip,
    );
  }
}
