/*
 * Shows the FATCA questions and below them two lists of points, the criteria and the requirements.
 * The host makes the form and passes it in, and this component only displays it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FieldsComponent } from '../../core/forms/fields.component';
import { numbered, StatementsComponent } from '../statements.component';
import { fatcaFields, type FatcaForm } from './fatca.fields';

/** Where the company stands towards the tax office of the United States. */
@Component({
  selector: 'onb-fatca-particulars',
  imports: [FieldsComponent, StatementsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <onb-fields family="FatcaParticulars" [fields]="fields" [group]="form()" />
    <onb-statements title="FatcaParticulars.CRITERIA" [items]="activeNFFECriteriaList" />
    <onb-statements title="FatcaParticulars.REQUIREMENTS" [items]="expectedNFEERequirement" />
  `,
  styles: ':host { display: contents; }',
})
export class FatcaParticularsComponent {
  readonly form = input.required<FatcaForm>();
  protected readonly fields = fatcaFields;
  /**
   * Gives the keys CRITERION_1 to CRITERION_4. The count has to follow the translation files, as a
   * point beyond it is not shown.
   */
  protected readonly activeNFFECriteriaList = numbered('FatcaParticulars.CRITERION_', 4);
  protected readonly expectedNFEERequirement = numbered('FatcaParticulars.REQUIREMENT_', 3);
}
