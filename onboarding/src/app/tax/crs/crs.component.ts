/*
 * Draws the tax self-certification on top of a form that the host creates and passes in. The
 * template takes the fields in three groups, with the choice of the entity class between the
 * company and its controlling person, and links each group to the same form or to its first row of
 * `crsControlPerson`. The component holds no answers of its own; what it adds is the translated
 * list of reasons.
 */
import { UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FieldsComponent } from '../../core/forms/fields.component';
import { OptionLists } from '../../core/forms/option-lists';
import { DocumentLinkComponent } from '../../id-capture/document-link.component';
import { TranslationService } from '../../language';
import { numbered, StatementsComponent } from '../statements.component';
import { companyFields, controllerFields, controlPersonFields, type CrsForm } from './crs.fields';
import { EntityClassesComponent } from './entity-classes.component';

/** The bank names its reasons in words; their texts stand under keys made from these. */
const getLabel = (text: string): string =>
  `AccountOpeningCRSOtherReason.${text.replaceAll(' ', '_').replaceAll(',', '').replace('/r', '')}`;

/** The company's class under the common reporting standard, and where it pays its taxes. */
@Component({
  selector: 'onb-crs',
  imports: [DocumentLinkComponent, EntityClassesComponent, FieldsComponent, StatementsComponent, TranslatePipe, UpperCasePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let definitions = '( ' + ('AccountInformation.SEE_ALL_DEFINITIONS' | translate | uppercase) + ' )';
    <onb-fields family="CRSSelfCertificationForm" [fields]="parts.companyFields" [group]="form()" />
    <onb-document-link name="DEFINITIONS" [text]="definitions" />
    <onb-entity-classes [control]="form().controls.entity_type" />
    <onb-document-link name="DEFINITIONS" [text]="definitions" />
    <onb-fields family="CRSSelfCertificationForm" [fields]="parts.controllerFields" [group]="form()" />
    <h3>{{ 'CRSSelfCertificationForm.crsControlPerson' | translate }}</h3>
    <onb-fields family="CRSSelfCertificationForm" [fields]="personFields" [group]="form().controls.crsControlPerson.at(0)" />
    <onb-statements title="CRSSelfCertificationForm.PROVISION" [items]="provisionCertificateList" />
    <onb-statements title="CRSSelfCertificationForm.CONFIRMS" [items]="certfiesANdConfrimList" />
  `,
  styles: `
    :host {
      display: contents;
    }
    onb-fields:empty {
      display: none;
    } /* nobody to name */
    onb-document-link {
      margin-block: -12px;
    }
    h3 {
      margin: var(--space-s) 0 -8px;
      font-size: 18px;
      line-height: 1.3;
    }
  `,
})
export class CRSComponent {
  /**
   * A required input cannot be read while the class is being constructed, so the initialisers
   * below do without it and the template alone reads it.
   */
  readonly form = input.required<CrsForm>();
  private readonly reasons = inject(OptionLists).of('otherReasonLovList');
  private readonly language = inject(TranslationService);
  /**
   * Only `name` is translated. `value` stays in the bank's words because the rules in the field
   * definitions compare it with texts such as 'Reason A', whose label key is
   * `AccountOpeningCRSOtherReason.Reason_A`. Being computed, the list follows the signal of
   * reasons when that changes.
   */
  private readonly reasonList = computed(() =>
    this.reasons().map(({ value, name }) => ({ value, name: this.language.textFor(getLabel(name), name) })),
  );
  protected readonly parts = { companyFields, controllerFields };
  /**
   * Both spreads make copies, so the shared `controlPersonFields`, from which the form's rows are
   * built, keeps its own list. This line must stay below `reasonList`, since initialisers run from
   * top to bottom.
   */
  protected readonly personFields = { ...controlPersonFields, reason: { ...controlPersonFields.reason, list: this.reasonList } };
  protected readonly provisionCertificateList = numbered('CRSSelfCertificationForm.PROVISION_', 3);
  protected readonly certfiesANdConfrimList = numbered('CRSSelfCertificationForm.CONFIRM_', 3);
}
