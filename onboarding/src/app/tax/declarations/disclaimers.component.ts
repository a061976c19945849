/*
 * Shows the company's declarations with the inputs that answer them: the disclaimer boxes first,
 * then the sanctions points with the consent question below. The host makes the form and hands it
 * in through `form`. Both field lists are bound to that one group, so nothing is stored or sent
 * from here.
 */
import { UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FieldsComponent } from '../../core/forms/fields.component';
import { DocumentLinkComponent } from '../../id-capture/document-link.component';
import { numbered } from '../statements.component';
import { type DeclarationsForm, disclaimerFields, undertakingFields } from './declarations.fields';

/**
 * Starts the text keys of the headings, the sanctions points and both field lists. It has to match
 * the translation files letter by letter.
 */
const family = 'AccoountOpeningFormCustomerDeclarations';

/** What the company declares before its account is opened. */
@Component({
  selector: 'onb-disclaimers',
  imports: [DocumentLinkComponent, FieldsComponent, TranslatePipe, UpperCasePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h3>{{ family + '.CUSTOMER_DECLARATION' | translate }}</h3>
    <onb-fields [family]="family" [fields]="parts.disclaimerFields" [group]="form()" />
    <p class="note">{{ 'keyFactsStatement.TABS_NOTE3' | translate }}</p>
    <h3>{{ family + '.SANCTION_UNDERTAKING' | translate }}</h3>
    <section class="statement">
      @for (point of sanctionUndertakingList; track point) {
        <p>{{ point | translate }}</p>
      }
      <p class="reasons">
        @for (point of sanctionUndertakingSubList; track point) {
          <span>{{ point | translate }}</span>
        }
      </p>
    </section>
    <onb-fields [family]="family" [fields]="parts.undertakingFields" [group]="form()" />
    <onb-document-link name="DEFINITIONS" [text]="'AccountInformation.SEE_ALL_DEFINITIONS' | translate | uppercase" />
  `,
  styleUrls: ['../../core/statement.scss', './disclaimers.component.scss'],
})
export class DisclaimersComponent {
  readonly form = input.required<DeclarationsForm>();
  protected readonly family = family;
  /**
   * Two parts instead of one merged set, because the sanctions text stands between them.
   */
  protected readonly parts = { disclaimerFields, undertakingFields };
  /** The last point ends with a list of its own. */
  protected readonly sanctionUndertakingList = numbered(`${family}.SANCTION_UNDERTAKING_`, 13);
  /**
   * The 13 in the prefix is the number of the last point above. If the count of points changes,
   * both change together.
   */
  protected readonly sanctionUndertakingSubList = numbered(`${family}.SANCTION_UNDERTAKING_13_`, 4);
}
