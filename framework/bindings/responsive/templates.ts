import { Liquid } from 'liquidjs';
import { render } from 'lit';
import type { Params } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { cleanTemplate } from '../../core/markup-cleaner';
import { keepOrder } from '../../core/reading-order';
import { icon, type IconName } from '../../elements/icons';
import { keepTogether } from '../../forms/formats';

// The markup of frames and lists lies beside the portal's pages, in Liquid: a bank gives them another look without a new release.

const ofPortal = ['tabHeader', 'appDock', 'portletHeaderTemplate', 'listViewTmpl', 'listFoot'];
const files = new Map<string, string>();

/** The portal's own templates are here before anything is drawn. */
export async function loadTemplates(names = ofPortal): Promise<void> {
  await Promise.all(
    names.map(async (name) => {
      const reply = await fetch(`telvori/UITemplates/${name}.vqtpl`);
      if (!reply.ok) throw new Error(`${name}.vqtpl can't be had`);
      files.set(name, await reply.text());
    }),
  );
}

export type Helper = (value: never, ...args: never[]) => unknown;

type CellKey = (key: string) => string;

/** What a control is for: others may come and go before it. */
const purposeOf = (control: HTMLElement, keyNow: CellKey = (key) => key): string =>
  JSON.stringify([
    control.tagName,
    control.ariaLabel ?? control.textContent,
    keyNow(control.closest<HTMLElement>('[data-item-data]')?.dataset.itemData ?? ''),
  ]);

/** The focus, and what is being typed, stay on the same control. If that has gone, the one in its place gets the focus. */
function keepFocus(place: HTMLElement, change: () => void, keyNow?: CellKey): void {
  const controls = () => [...place.querySelectorAll<HTMLElement>('button, input, select, a')];
  const before = document.activeElement as HTMLInputElement;
  const at = controls().indexOf(before);
  if (at < 0) return change();
  const purpose = purposeOf(before, keyNow);
  change();
  const after = controls();
  const same = after.find((control) => purposeOf(control) === purpose);
  (same ?? after[at])?.focus({ preventScroll: true });
  if (before.type === 'text' && before.value !== before.defaultValue && same instanceof HTMLInputElement) same.value = before.value;
}

/** One template, with what it shows. Values are escaped; a helper's result is markup when the template says `raw`. */
export class tmplLayer {
  tmplOpts: Params = {};
  private readonly engine = new Liquid({ outputEscape: 'escape', templates: Object.fromEntries(files) });

  constructor(
    private readonly name: string,
    helpers: Record<string, Helper> = {},
  ) {
    this.engine.registerFilter('text', frameworkText);
    for (const [helper, answer] of Object.entries(helpers)) this.engine.registerFilter(helper, answer as () => unknown);
  }

  setParams(name: string, value: unknown): void {
    this.tmplOpts[name] = value;
  }

  compileTpl(markup = files.get(this.name) ?? '', params = this.tmplOpts): string {
    return this.engine.parseAndRenderSync(markup, params) as string;
  }

  /** An element with `data-icon` gets the picture of that name. */
  make(markup?: string): DocumentFragment {
    const content = cleanTemplate(this.compileTpl(markup));
    for (const holder of content.querySelectorAll<HTMLElement>('[data-icon]')) render(icon(holder.dataset.icon as IconName), holder);
    // Not in the values themselves: some stand in attributes, which scripts read.
    const texts = document.createTreeWalker(content, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      const kept = text.parentElement?.matches('bdi') ? keepTogether(text.data) : keepOrder(text.data);
      if (kept !== text.data) text.data = kept;
    }
    return content;
  }

  /** `keyNow` says how a cell on show is called from now on. */
  draw(place: HTMLElement, markup?: string, keyNow?: CellKey): void {
    const content = this.make(markup);
    keepFocus(place, () => place.replaceChildren(content), keyNow);
  }
}
