/*
 * Draws one of a fixed set of icons as inline SVG. The `name` input picks a path from the `shapes`
 * table, and the styles stroke it in the current text colour without a fill.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Drawn in a square of 24, in the colour of the text around them. */
const shapes = {
  back: 'M19 12H5m6-6-6 6 6 6',
  close: 'M6 6l12 12M18 6 6 18',
  home: 'M4 11l8-7 8 7v9h-5v-6H9v6H4z',
  call: 'M7 4l3 4-2 2.5a13 13 0 0 0 5.5 5.5L16 14l4 3-1.5 3A16 16 0 0 1 4 5.5z',
  help: 'M4 12a8 8 0 0 1 16 0v5a2 2 0 0 1-2 2h-1v-6h3M4 12v5a2 2 0 0 0 2 2h1v-6H4',
  open: 'M6 9l6 6 6-6',
  check: 'M5 12.5l4.5 4.5L19 7.5',
  file: 'M6 3h8l4 4v14H6zM14 3v4h4M9 12h6M9 16h6',
  upload: 'M12 16V4m-5 5 5-5 5 5M4 16v4h16v-4',
  camera: 'M4 8h4l2-3h4l2 3h4v11H4zM15 13a3 3 0 1 1-6 0 3 3 0 0 1 6 0z',
  remove: 'M5 7h14M9 7V4h6v3M7 7l1 13h8l1-13M10 11v5M14 11v5',
  forward: 'M9 6l6 6-6 6',
};
/**
 * Derived from the table, so a new shape can be used by name at once and an unknown name fails to
 * compile.
 */
export type IconName = keyof typeof shapes;

/**
 * The drawing is hidden from screen readers, so a button with nothing but an icon needs a label of
 * its own. The mirroring for right-to-left pages matches the host's `name` attribute, which is
 * there when the name is written as plain text and not as a binding.
 */
@Component({
  selector: 'onb-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="shapes[name()]" /></svg>`,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
    }
    svg {
      width: 24px;
      height: 24px;
      fill: none;
      stroke: currentColor;
      stroke-width: 2;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
    :host([name='back']):dir(rtl) {
      transform: scaleX(-1);
    }
  `,
})
export class IconComponent {
  readonly name = input.required<IconName>();
  /**
   * Templates reach only members of the class, hence this reference to the table.
   */
  protected readonly shapes = shapes;
}
