/*
 * Draws a card outline as inline SVG and fills it according to the side input: text lines, a chip
 * and a portrait for the front, a chip above dashed code lines for the back. The drawing takes the
 * full width of its host and keeps its proportions through the viewBox. It is hidden from screen
 * readers, so the page around it has to say in words which side is meant.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A drawing of one side of the card, so that nobody has to guess which is meant. */
@Component({
  selector: 'onb-card-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 172 108" aria-hidden="true">
      <rect class="card" x="1" y="1" width="170" height="106" rx="10" />
      @if (side() === 'front') {
        <path class="line" d="M14 20h70M14 40h56M14 54h72M14 68h44" />
        <rect class="chip" x="14" y="80" width="20" height="15" rx="3" />
        <rect class="photo" x="112" y="26" width="44" height="56" rx="4" />
        <path class="face" d="M134 36a9 11 0 0 1 0 22a9 11 0 0 1 0-22M117 82a17 18 0 0 1 34 0z" />
      } @else {
        <rect class="chip" x="14" y="14" width="24" height="18" rx="3" />
        <path class="line" d="M52 20h66M52 34h88" />
        <path class="code" d="M14 62h144M14 76h144M14 90h144" />
      }
    </svg>
  `,
  styles: `
    :host {
      display: block;
    }
    svg {
      display: block;
      width: 100%;
      filter: drop-shadow(0 8px 18px rgb(7 20 28 / 18%));
    }
    .card {
      fill: var(--color-surface);
      stroke: var(--color-line);
      stroke-width: 1.5;
    }
    .line,
    .code {
      fill: none;
      stroke: var(--color-line);
      stroke-width: 6;
      stroke-linecap: round;
    }
    .code {
      stroke: var(--color-muted);
      stroke-width: 5;
      stroke-dasharray: 4 5;
      stroke-linecap: butt;
    }
    .chip {
      fill: #d8b25a;
    }
    .photo {
      fill: color-mix(in srgb, var(--color-brand) 16%, var(--color-surface));
    }
    .face {
      fill: var(--color-brand);
    }
  `,
})
export class CardPictureComponent {
  /**
   * Must be bound, as there is no default side. The template tests for 'front' alone and draws the
   * back in the other case, so a third value would need its own branch.
   */
  readonly side = input.required<'front' | 'back'>();
}
