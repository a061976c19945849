import { render } from 'lit';
import { safeHtml } from '../../core/safe-html';
import { widgetListener } from './widget-listener';

interface LayerConfig {
  /** Tag name; without one there is no element. */
  eleType?: string;
  parent?: unknown;
  /** Values that the element carries after a click. */
  attachEventParam?: object;
  style?: Record<string, string>;
  /** Text with simple markup, or a child. */
  html?: string | layer | Node;
  /** Raised on the widget event bus when the element is clicked. */
  listeners?: string;
  [attribute: string]: unknown;
}

/** One element of the page, built from a configuration. */
export class layer {
  readonly ele?: HTMLElement;
  readonly parent: unknown;
  readonly eventExtraParams: object;
  readonly evt?: string;

  constructor(config: LayerConfig) {
    const { eleType, parent, attachEventParam = {}, style = {}, html, listeners, ...attributes } = config;
    delete config.eleType;
    delete config.attachEventParam;
    this.parent = parent;
    this.eventExtraParams = attachEventParam;
    this.evt = listeners;
    if (!eleType) return;

    this.ele = document.createElement(eleType);
    for (const [name, value] of Object.entries(attributes)) this.ele.setAttribute(name, String(value));
    this.setLayerStyles(style);
    if (typeof html === 'string') render(safeHtml(html), this.ele);
    else if (html) this.addLayer(html);
    if (listeners) this.ele.addEventListener('click', () => this.raiseClick());
  }

  getLayer(): HTMLElement {
    return this.ele!;
  }

  addLayer(child: layer | Node): void {
    this.ele?.append(child instanceof layer ? child.getLayer() : child);
  }

  setLayerStyles(styles: Record<string, string>): void {
    if (this.ele) Object.assign(this.ele.style, styles);
  }

  private raiseClick(): void {
    Object.assign(this.getLayer(), this.eventExtraParams);
    widgetListener.raiseEvent(this.evt!, this.ele);
  }
}
