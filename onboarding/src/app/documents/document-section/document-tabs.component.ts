/*
 * Draws a row of tabs from a list of labels and shares the chosen position with the parent in both
 * directions. The tabs have no content of their own, so the parent has to show whatever belongs to
 * the chosen one.
 */
import { ChangeDetectionStrategy, Component, input, model, ViewEncapsulation } from '@angular/core';
import { MatTab, MatTabGroup, MatTabLabel } from '@angular/material/tabs';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../core/controls/icon.component';

interface DocumentTab {
  /** Text key. */
  label: string;
  /**
   * Puts the tick before the label and nothing more; a ticked tab can still be chosen.
   */
  isGiven: boolean;
  /**
   * Left out, the tab can be chosen.
   */
  isDisabled?: boolean;
}

/** One tab for each document of a screen, ticked once the document is there. */
@Component({
  selector: 'onb-document-tabs',
  imports: [IconComponent, MatTab, MatTabGroup, MatTabLabel, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  encapsulation: ViewEncapsulation.None, // reaches into the tabs, to make both fit on the smallest phones
  template: `
    <mat-tab-group mat-stretch-tabs disablePagination animationDuration="0ms" [(selectedIndex)]="selectedIndex">
      @for (tab of tabs(); track tab.label) {
        <mat-tab [disabled]="!!tab.isDisabled">
          <ng-template mat-tab-label>
            @if (tab.isGiven) {
              <onb-icon name="check" />
            }
            {{ tab.label | translate }}
          </ng-template>
        </mat-tab>
      }
    </mat-tab-group>
  `,
  styles: `
    onb-document-tabs {
      display: block;
      margin-bottom: -8px;

      .mat-mdc-tab.mdc-tab {
        min-width: 0;
        padding: 0 8px;
      }
      onb-icon {
        margin-inline-end: 4px;
      }
    }
  `,
})
export class DocumentTabsComponent {
  /**
   * The template tracks tabs by label, so labels within one group must differ.
   */
  readonly tabs = input.required<readonly DocumentTab[]>();
  /**
   * Counts from zero in the order of `tabs`; a parent that reorders the list has to move the index
   * along.
   */
  readonly selectedIndex = model(0);
}
