import { html, render } from 'lit';
import type { NoticeConfig } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { DelayedTask } from '../../core/delayed-task';
import { icon, type IconName } from '../icons';
import './notices.css';
import { onceKnown, showOnTop } from './on-top';

const stack = document.createElement('div');
stack.className = 'notices';
stack.popover = 'manual';

/** A notice must not cover the field that the user fills in: then all notices stand at the other end of the page. */
function makeWay(): void {
  const field = document.activeElement;
  stack.classList.remove('below');
  if (!field?.matches('input, select, textarea, button, [contenteditable]') || stack.contains(field)) return;
  const taken = field.getBoundingClientRect();
  // While one slides in, only the stack says where it will stand.
  const { top, bottom } = stack.getBoundingClientRect();
  const isBeside = ({ left, right }: DOMRect) => left >= taken.right || right <= taken.left;
  const isClear = top >= taken.bottom || bottom <= taken.top || [...stack.children].every((each) => isBeside(each.getBoundingClientRect()));
  stack.classList.toggle('below', !isClear);
}
for (const event of ['focusin', 'scroll', 'resize'])
  window.addEventListener(event, () => stack.isConnected && makeWay(), { capture: true, passive: true });

const timeToRead = (text: string): number => Math.max(1000, text.length * 70);

/**
 * A short message at the top of the page, below those that are there. It leaves the work alone, and goes by itself unless the user keeps
 * it.
 */
export class Notice {
  private readonly element = document.createElement('section');
  private readonly messages: readonly string[];
  private index = 0;
  private isPinned: boolean;
  private readonly leaving = new DelayedTask(() => (this.isWatched ? this.wait() : void this.leave()));
  private readonly steps?: ReturnType<typeof setInterval>;

  constructor(private readonly config: NoticeConfig) {
    this.messages = [config.messages ?? ''].flat();
    this.isPinned = config.isPinned ?? false;
    Object.assign(this.element, { className: 'notice', role: 'status' });
    if (config.interval) this.steps = setInterval(() => this.next(), config.interval);
    this.show();
  }

  /** Shows the next message, unless the user is reading this one. */
  next(): void {
    if (this.isWatched) return;
    this.index = (this.index + 1) % this.messages.length;
    this.show();
  }

  close(): void {
    clearInterval(this.steps);
    this.config.closed?.();
    void this.leave();
  }

  private get isWatched(): boolean {
    return this.element.matches(':hover, :focus-within');
  }

  /** Puts the notice on top, also when it is there already: a window that was opened since lies above it. */
  show(): void {
    onceKnown(this.element, () => {
      this.draw();
      makeWay();
      this.wait();
    });
    if (!this.element.isConnected) stack.append(this.element);
    showOnTop(stack);
  }

  private wait(): void {
    if (this.isPinned) this.leaving.cancel();
    else this.leaving.delay(this.config.delay ?? timeToRead(this.messages[this.index]));
  }

  private async leave(): Promise<void> {
    this.leaving.cancel();
    await this.element.animate({ translate: '0 -40px', opacity: 0 }, { duration: 500, easing: 'ease-out' }).finished;
    this.element.remove();
    if (!stack.childElementCount) stack.remove();
  }

  private pin(isPinned: boolean): void {
    this.isPinned = isPinned;
    this.draw();
    this.wait();
  }

  /** A user who moves a notice wants to keep it. The next notice takes its old place. */
  private move({ currentTarget, pointerId, movementX, movementY }: PointerEvent): void {
    if (!(currentTarget as Element).hasPointerCapture(pointerId)) return;
    const { left, top, width } = this.element.getBoundingClientRect();
    Object.assign(this.element.style, {
      position: 'fixed',
      width: `${width}px`,
      left: `${left + movementX}px`,
      top: `${top + movementY}px`,
    });
    if (!this.isPinned) this.pin(true);
  }

  private draw(): void {
    const { help, title = frameworkText('LBL_MESSAGE') } = this.config;
    const tool = (name: IconName, label: string, run: () => void) =>
      html` <button type="button" class="tool-${name}" title=${frameworkText(label)} @click=${run}>${icon(name)}</button>`;
    const take = ({ target, currentTarget, pointerId }: PointerEvent) =>
      (target as Element).closest('button') ?? (currentTarget as Element).setPointerCapture(pointerId);
    render(
      html` <header @pointerdown=${take} @pointermove=${this.move.bind(this)}>
          <strong>${title}</strong>
          ${this.isPinned ? tool('unpin', 'LBL_UNPIN', () => this.pin(false)) : tool('pin', 'LBL_PIN', () => this.pin(true))}
          ${help ? tool('help', 'LBL_TOOL_HELP', help) : ''} ${tool('close', 'TFD_CLOSE', () => this.close())}
        </header>
        <p>${this.messages[this.index]}</p>`,
      this.element,
    );
  }
}

export const showNotice = (config: NoticeConfig): Notice => new Notice(config);
