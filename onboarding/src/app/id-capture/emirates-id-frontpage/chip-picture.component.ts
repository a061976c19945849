import { ChangeDetectionStrategy, Component } from '@angular/core';

/** A card that moves to the back of a phone. */
@Component({
  selector: 'onb-chip-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 200 150" aria-hidden="true">
      <rect class="phone" x="62" y="4" width="76" height="142" rx="12" />
      <circle class="lens" cx="80" cy="22" r="6" />
      <path class="waves" d="M86 62a20 20 0 0 1 28 0M78 52a32 32 0 0 1 44 0" />
      <g class="card">
        <rect x="40" y="74" width="120" height="60" rx="8" />
        <rect class="chip" x="52" y="90" width="20" height="16" rx="3" />
        <path d="M84 94h60M84 108h44" />
      </g>
    </svg>
  `,
  styles: `
    :host {
      display: block;
    }
    svg {
      display: block;
      width: 100%;
      overflow: visible;
    }
    .phone {
      fill: var(--color-bar);
    }
    .lens {
      fill: #8ccfe4;
    }
    .waves {
      fill: none;
      stroke: #8ccfe4;
      stroke-width: 5;
      stroke-linecap: round;
    }
    .card {
      fill: var(--color-surface);
      stroke: var(--color-edge);
      stroke-width: 2;
      path {
        fill: none;
        stroke: var(--color-line);
        stroke-width: 6;
        stroke-linecap: round;
      }
      .chip {
        fill: #d8b25a;
        stroke: none;
      }
      animation: touch 2.4s ease-in-out infinite;
    }
    @keyframes touch {
      0%,
      100% {
        transform: translateY(14px);
      }
      45%,
      70% {
        transform: none;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      .card {
        animation: none;
      }
    }
  `,
})
export class ChipPictureComponent {}
