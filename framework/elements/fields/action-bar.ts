import { waitForReader } from '../../../platform/reading-time';
import type { BarItem } from '../../binding';
import { preferences } from '../../core/preferences';
import { acceptedChars, getValidatedOrder, type ButtonPlace } from '../../forms/button-order';

const create = (tag: string, id: string, className: string): HTMLElement => Object.assign(document.createElement(tag), { id, className });

/** The buttons under a form, positive and negative ones in the places that the user's order gives them. */
export class ActionBar {
  readonly element: HTMLElement;
  /** Those that send something; the others only leave the form. */
  private readonly actions: HTMLElement[] = [];

  /** The IDs of its parts begin with that of the form's container. */
  constructor(
    private readonly containerId: string,
    items: readonly BarItem[],
  ) {
    this.element = this.constructTemplate(getValidatedOrder(preferences.getActionButtonOrder().trim()));
    this.element.hidden = !items.length;
    for (const item of items) this.generateBbarBtn(item);
    // A bar with only a way out stands below something to be read: hasty presses must not close that.
    if (items.length === 1 && !this.actions.length) waitForReader(this.element);
    // Counted here: a style sheet that counts makes the browser look at the whole page anew whenever anything on it changes.
    this.element.classList.toggle(
      'many-buttons',
      [...this.element.children].some((holder) => holder.childElementCount > 2),
    );
  }

  pause(paused: boolean): void {
    // A disabled button would lose the focus, and users of a keyboard their place.
    for (const button of this.actions) button.ariaDisabled = String(paused);
  }

  private constructTemplate(order: string): HTMLElement {
    const bar = create('footer', `${this.containerId}_bbar`, 'jqm-formpanel-bbar');
    for (const letter of order as Iterable<keyof typeof acceptedChars>) {
      const place = acceptedChars[letter];
      const holder = create('div', this.idOf(place), `${place}-ctCls vq-action-btn-container`);
      holder.setAttribute('name', place);
      if (place === 'TABSPACE') holder.textContent = '\u00a0';
      bar.append(holder);
    }
    return bar;
  }

  private generateBbarBtn(item: BarItem): void {
    const place = item.cls === 'portal_neg_btn' ? 'NEGATIVE' : 'POSITIVE';
    const wrapper = create('div', '', `${(item.itemId ?? item.text).toUpperCase()}-cls vq-actionbtn-subcontainer`);
    const button = create('button', `${this.containerId}_${(item.buttonId ?? item.text).toUpperCase()}`, 'jqm-formpanel-bbar-btn');
    button.setAttribute('type', 'button');
    button.textContent = item.text;
    button.addEventListener('click', () => {
      // Not every browser moves the focus by itself, and a field reports its value when it loses it.
      button.focus();
      item.handler(item.scope ?? item);
    });
    if (item.eventId) this.actions.push(button);
    wrapper.append(button);
    this.element.querySelector(`[name=${place}]`)?.append(wrapper);
  }

  private idOf(place: ButtonPlace): string {
    return `${this.containerId}_${place}_CONTAINER`;
  }
}
