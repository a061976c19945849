import { html, render } from 'lit';
import { getDomainUrl } from '../../core/hybrid-config';
import { cleanTemplate } from '../../core/markup-cleaner';
import { isEmpty } from '../../core/vyr';
import type { Choice } from '../../forms/choices';
import { getDisplayNameKey } from '../../forms/items';
import { boundValue } from '../../forms/model';
import { icon } from '../icons';
import { Item, type DrawnConfig } from './item';

const isValidImageExtension = (path: string): boolean => /\.(svg|png|jpe?g|gif|webp)(\?.*)?$/i.test(path);

/** Pictures come from the bank's own server, never from an address elsewhere. Nothing for any other path. */
function toAddress(path: string): string | undefined {
  const server = getDomainUrl() || location.href;
  const address = URL.canParse(path, server) ? new URL(path, server) : undefined;
  return address && isValidImageExtension(path) && address.origin === new URL(server).origin ? address.href : undefined;
}

export class vyrLogo extends Item {
  constructor(config: DrawnConfig) {
    super(config);
    const { defaultPath, customContainerClass, customImageClass } = config as Record<string, string | undefined>;
    this.element.id = this.itemId;
    this.addClass(customContainerClass || 'form-logo');
    if (isEmpty(defaultPath)) this.hideItem();
    const address = toAddress(defaultPath ?? '');
    if (address) render(html`<img class=${customImageClass ?? ''} src=${address} alt="" />`, this.element);
  }
}

/** Shows what the form holds for it, else its own label. */
export class vyrTitle extends Item {
  private readonly heading = document.createElement('h1');

  constructor(config: DrawnConfig) {
    super(config);
    const { customcontainerClass, customctlCls } = config as Record<string, string | undefined>;
    this.element.id = this.itemId;
    this.addClass(customcontainerClass || 'form-title');
    if (customctlCls) this.heading.className = customctlCls;
    this.element.append(this.heading);
    this.setValue(boundValue(config.model.getModelData(), config));
  }

  setValue(value: unknown): void {
    this.setFieldLabel(
      isEmpty(value) ? getDisplayNameKey({ ...this.config, plainLbl: '' }) || (this.config.plainLbl ?? '') : String(value),
    );
  }

  setFieldLabel(label: string): void {
    this.heading.textContent = label;
  }
}

/**
 * Pictures in a row that a finger pushes along: as many at a time as the width has room for. Where the bank lists none, it shows what the form
 * holds for it, as markup.
 */
export class vyrImagePanel extends Item {
  private count = 0;
  private position = 0;

  constructor(config: DrawnConfig) {
    super(config);
    this.element.id = this.itemId;
    this.addClass('image-panel');
    this.rePopulateAdditionaldata(config.addData ?? []);
    this.setValue(boundValue(config.model.getModelData(), config));
    // Scroll events don't bubble, so they are caught on their way to the list.
    this.element.addEventListener('scroll', ({ target }) => this.follow(target as HTMLElement), { capture: true, passive: true });
  }

  rePopulateAdditionaldata(records: readonly Choice[]): void {
    const pictures = records.map(({ rawValue }) => toAddress(rawValue)).filter((address) => address !== undefined);
    const label = getDisplayNameKey(this.config);
    this.count = pictures.length;
    render(
      html` <p class="field-label">${label}</p>
        <div class="given"></div>
        <ul class="carousel" aria-label=${label} ?hidden=${!this.count}>
          ${pictures.map((address) => html`<li><img src=${address} alt="" loading="lazy" /></li>`)}
        </ul>
        <nav class="pages" ?hidden=${this.count < 2}>
          <button type="button" aria-hidden="true" tabindex="-1" @click=${() => this.show(this.position - 1)}>${icon('back')}</button>
          ${pictures.map((_, position) => html`<a href="#${position + 1}" @click=${(event: Event) => this.turnTo(event, position)}>${position + 1}</a>`)}
          <button type="button" aria-hidden="true" tabindex="-1" @click=${() => this.show(this.position + 1)}>${icon('next')}</button>
        </nav>`,
      this.element,
    );
    this.mark(0);
  }

  setValue(value: unknown): void {
    if (!this.count) this.element.querySelector('.given')!.replaceChildren(isEmpty(value) ? '' : cleanTemplate(String(value)));
  }

  private turnTo(event: Event, position: number): void {
    event.preventDefault();
    this.show(position);
  }

  /** After the last picture comes the first one again. */
  private show(position: number): void {
    const shown = (position + this.count) % this.count;
    this.element.querySelectorAll('li')[shown].scrollIntoView({ behavior: 'smooth', block: 'nearest', inline: 'start' });
    this.mark(shown);
  }

  private follow(list: HTMLElement): void {
    const isAtEnd = Math.abs(list.scrollLeft) + list.clientWidth >= list.scrollWidth - 1;
    // At the end several pictures may be in view, and any of them may have been asked for.
    if (!isAtEnd) this.mark(Math.round(Math.abs(list.scrollLeft) / (list.firstElementChild as HTMLElement).offsetWidth));
  }

  private mark(position: number): void {
    this.position = position;
    this.element.querySelectorAll('.pages a').forEach((page, index) => page.classList.toggle('active', index === position));
  }
}
