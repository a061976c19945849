import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** How much of the application is done, and how many steps are left. */
@Component({
  selector: 'app-circular-progress-indicator',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg
      role="img"
      [attr.viewBox]="'0 0 ' + spinnerDiameter() + ' ' + spinnerDiameter()"
      [attr.width]="spinnerDiameter()"
      [attr.aria-label]="completionPercentage() + ' %'"
      [style.margin-block-start.px]="top()"
      [style.margin-inline-start.px]="left()"
    >
      <g fill="none" [attr.stroke-width]="strokeWidth()">
        <circle cx="50%" cy="50%" [attr.r]="radius()" />
        <circle
          class="done"
          cx="50%"
          cy="50%"
          pathLength="100"
          [attr.r]="radius()"
          [attr.stroke-dasharray]="completionPercentage() + ' 100'"
        />
      </g>
      <text x="50%" y="50%" dy="0.35em">{{ completionPercentage() }}%</text>
    </svg>
    <span>{{ pendingStages() }} {{ 'ProgressSpinner.PROGRESS_TXT' | translate }}</span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-s);
      font-size: 13px;
      line-height: 1.2;
    }
    svg {
      flex: none;
    }
    circle {
      stroke: currentColor;
      stroke-opacity: 0.25;
    }
    .done {
      stroke-opacity: 1;
      stroke-linecap: round;
      transform: rotate(-90deg);
      transform-origin: center;
      transition: stroke-dasharray 0.6s;
    }
    text {
      fill: currentColor;
      font-size: 11px;
      font-weight: 600;
      text-anchor: middle;
    }
  `,
})
export class CircularProgressIndicatorComponent {
  readonly completionPercentage = input(0);
  readonly pendingStages = input(0);
  readonly spinnerDiameter = input(40);
  readonly strokeWidth = input(3.5);
  readonly top = input(0);
  readonly left = input(0);
  protected readonly radius = computed(() => (this.spinnerDiameter() - this.strokeWidth()) / 2);
}
