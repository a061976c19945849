import { html, nothing, render } from 'lit';
import { tabKeys } from '../../elements/keys';
import { leaveForms } from '../../elements/leaving';
import { barIcon, rise, type Bar } from './icon-bar';

export interface Tab {
  id: string;
  label: string;
  /** Stands above the tab, in a strip at the side: a group begins. */
  heading?: string;
}

/** The strip stands above or below what it opens, or at the side where reading starts or ends. */
export type Place = 'top' | 'foot' | 'start' | 'end';

interface TabsConfig<Kind extends Tab> {
  label: string;
  tabs: readonly Kind[];
  place?: Place;
  /** Shows icons in the place of mere names. */
  bar?: Bar;
  /** A button at the end of the strip, for a further one. */
  more?: { label: string; run(): void };
  /** Fills the panel with what belongs to the tab. What another tab showed has left the page by then. */
  show(tab: Kind, panel: HTMLElement): void;
}

/** Shows one of several: workspaces, the layouts of one, the widgets of a container. */
export class Tabs<Kind extends Tab = Tab> {
  readonly element = document.createElement('div');
  private readonly strip = document.createElement('div');
  private panel = document.createElement('div');

  constructor(private readonly config: TabsConfig<Kind>) {
    const { label, place = 'top', bar, tabs, more } = config;
    this.element.className = 'tabs';
    this.element.dataset.place = place;
    Object.assign(this.strip, { role: 'tablist', ariaLabel: label, hidden: tabs.length < 2, onkeydown: tabKeys });
    if (bar) this.strip.dataset.bar = bar;
    if (place === 'start' || place === 'end') this.strip.ariaOrientation = 'vertical';
    this.element.append(this.strip, this.panel);
    if (!more) return;
    const button = Object.assign(document.createElement('button'), {
      type: 'button',
      className: 'add-tab',
      textContent: '+',
      title: more.label,
      ariaLabel: more.label,
      onclick: more.run,
    });
    this.element.append(button);
  }

  /** Without an ID the first one. The element must be in the page: what is shown starts at once. False: there is no such tab. */
  select(id = this.config.tabs[0]?.id): boolean {
    const tab = this.config.tabs.find((each) => each.id === id);
    if (!tab) return false;
    const wasInside = this.panel.contains(document.activeElement);
    this.mark(tab);
    const panel = Object.assign(document.createElement('div'), {
      id: `${id}_LAYOUT_CONTAINER`,
      role: 'tabpanel',
      ariaLabel: tab.label,
      tabIndex: -1,
    });
    this.panel.replaceWith(panel);
    this.panel = panel;
    // What was pressed may have gone with the old panel: users of a keyboard go on in the new one.
    if (wasInside) panel.focus();
    this.config.show(tab, panel);
    return true;
  }

  private mark(shown: Kind): void {
    const { tabs, bar } = this.config;
    render(
      tabs.map(
        (tab, index) =>
          html` ${tab.heading ? html`<span class="tab-heading" role="presentation">${tab.heading}</span>` : ''}
            <button
              type="button"
              role="tab"
              id="${tab.id}_CHILD_LIST"
              aria-selected=${tab === shown}
              tabindex=${tab === shown ? nothing : -1}
              style=${bar === 'arch' ? `--rise: ${rise(index, tabs.length)}px` : nothing}
              @click=${() => leaveForms(this.panel, () => void this.select(tab.id))}
            >
              ${bar ? barIcon(tab.label) : tab.label}
            </button>`,
      ),
      this.strip,
    );
    // With the next frame: asked now, the browser would lay out a page that is still being filled.
    requestAnimationFrame(() => this.reveal());
  }

  /** Only the strip scrolls: what holds it stays where it is. */
  private reveal(): void {
    const [inner, outer] = [this.strip.querySelector('[aria-selected=true]')!, this.strip].map((element) =>
      element.getBoundingClientRect(),
    );
    if (inner.left < outer.left + 48 || inner.right > outer.right - 48)
      this.strip.scrollLeft += inner.left + inner.width / 2 - outer.left - outer.width / 2;
    if (inner.top < outer.top || inner.bottom > outer.bottom) this.strip.scrollTop += inner.top - outer.top - outer.height / 2;
  }
}
