/*
 * Shows the details of the licence as a form and sends them on. The form is filled in layers: what
 * was saved, or else the reading of the licence, and after that the answers of the draft. Opening
 * waits for four answers together, and if one of them fails, the whole opening fails. Later, a
 * known entity type is passed to the document service as soon as it is chosen, and a valid form is
 * saved before the journey goes on.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, forkJoin, map, type Observable, of, switchMap } from 'rxjs';
import { TranslationService } from '../../language';
import { Draft } from '../forms/draft';
import { DraftNoteComponent } from '../forms/draft-note.component';
import { FieldsComponent } from '../forms/fields.component';
import { groupOf } from '../forms/fields';
import { injectOpening } from '../forms/opening';
import type { Option } from '../forms/options';
import { injectReveal } from '../forms/reveal';
import { sentDate, shownDate } from '../forms/wire';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import type { OptionRow, TradeLicenseDetails } from '../models';
import { NotLoadedComponent } from '../not-loaded.component';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { DocumentSubmissionService } from '../services/document-submission-service';
import { TradeLicenseService } from '../services/trade-license-service';
import { tradeFields } from './trade-form.fields';

/** The details of the trade licence. What the bank read from the licence stands there already, for the applicant to check. */
@Component({
  selector: 'onb-trade-form',
  imports: [DraftNoteComponent, FieldsComponent, MatButton, NotLoadedComponent, PageHeadingComponent, ReactiveFormsModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './trade-form.component.html',
  styleUrls: ['../entry.scss', './trade-form.component.scss'],
})
export class TradeFormComponent {
  private readonly licences = inject(TradeLicenseService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly application = inject(AboutYouService);
  private readonly requests = inject(Requests);
  private readonly journey = inject(Journey);
  private readonly language = inject(TranslationService);
  private readonly reveal = injectReveal();

  private readonly entityRows = signal<readonly OptionRow[]>([]);
  /**
   * The names are worked out from the rows, so rows that arrive later reach the field without
   * building the form again.
   */
  private readonly entityTypes = computed((): readonly Option[] =>
    this.entityRows().map((row) => ({ value: row.id, name: this.language.textOf(row) })),
  );
  protected readonly fields = tradeFields(this.entityTypes);
  protected readonly tradeForm = groupOf(this.fields);
  private readonly issuer = signal<OptionRow | undefined>(undefined);
  /** The authority that issued the licence. */
  protected readonly selectedIssuerName = computed(() => {
    const issuer = this.issuer();
    // The key made from the authority's text is tried with the row's own text beside it; without
    // an issuer there is no name at all.
    return issuer && this.language.textFor(labelOf(issuer.text), this.language.textOf(issuer));
  });
  protected readonly draft = new Draft(
    'licence',
    { tradeForm: { form: this.tradeForm, fields: this.fields, family: 'TradeForm' } },
    (changed) => this.licences.putForm(changed),
  );
  protected readonly opening = injectOpening(
    () => forkJoin([this.details(), this.licences.getForm(), this.licences.getEntityList(), this.licences.getIssuingAuthorityList()]),
    ([details, answers, entities, authorities]) => {
      // The rows must be set before fill(), which looks the entity type up among them: with an
      // empty list each code would count as unknown and the choice would stay blank.
      this.entityRows.set(entities);
      // Ids are compared as text. Without an authority the search is for "undefined", which
      // normally matches no row, and the name stays empty. If an id is there twice, the last row
      // counts.
      this.issuer.set(authorities.findLast(({ id }) => id === String(details.issuingAuthority)));
      this.fill(details);
      // Comes after fill(), which sets all five controls and would otherwise write over the
      // restored answers.
      this.draft.restore(answers);
    },
    this.draft,
  );

  constructor() {
    // patchValue() in fill() sets this off too, so the document service learns the entity type on
    // opening and not just when the applicant chooses one.
    this.tradeForm.controls.entityType.valueChanges.pipe(takeUntilDestroyed()).subscribe((code) => this.onEntitySelected(code));
  }

  protected continue(): void {
    // Nothing is sent while a field is invalid; the form is handed to reveal instead.
    if (this.tradeForm.invalid) return this.reveal(this.tradeForm);
    const { trade_license_number, company_name, entityType, incorporationDate, expiryDate } = this.tradeForm.getRawValue();
    // The issuing authority is not part of this form and is left out, so the service leaves the
    // code kept in the session as it is.
    const details: TradeLicenseDetails = {
      pidNumber: trade_license_number,
      entityName: company_name.trim(),
      entityType,
      issueDate: sentDate(incorporationDate),
      expiryDate: sentDate(expiryDate),
    };
    this.requests.send(this.draft.end(this.licences.saveTradeLicense(details)), () => this.journey.next());
  }

  /** What was saved; before that, what the bank read from the licence. Without a reading the applicant types it. */
  private details(): Observable<TradeLicenseDetails> {
    const reference = this.application.getAppRefNumber();
    return this.licences.getTradeLicenseManual(reference).pipe(
      switchMap(({ corpcustotherissuer }) => {
        const saved = corpcustotherissuer ?? {};
        // A licence number marks the details as saved. Without one, details that hold just an
        // authority still lead to the reading below.
        if (saved.pidNumber) return of(saved);
        // The reading is laid over what was saved, so the authority survives. If the reading
        // fails, the saved part goes on alone; a failure of the request before it is not caught
        // here.
        return this.documents.uploadDocumentForOCRTradeLic(`appRefNo=${reference}`).pipe(
          map(({ TLNO, COMPANYNAME, ENTITY_TYPE, ISSUEDATE, VALIDITY }) => ({
            ...saved,
            ...{ pidNumber: TLNO, entityName: COMPANYNAME, entityType: ENTITY_TYPE, issueDate: ISSUEDATE, expiryDate: VALIDITY },
          })),
          catchError(() => of(saved)),
        );
      }),
    );
  }

  private fill({ pidNumber, entityName, entityType, issueDate, expiryDate }: TradeLicenseDetails): void {
    // A code that the list does not have, or no code, becomes the empty choice, so that the
    // control never holds a value without an option.
    const isKnown = this.entityTypes().some(({ value }) => value === String(entityType));
    this.tradeForm.patchValue({
      trade_license_number: pidNumber ?? '',
      company_name: entityName ?? '',
      entityType: isKnown ? String(entityType) : '',
      incorporationDate: shownDate(issueDate),
      expiryDate: shownDate(expiryDate),
    });
  }

  private onEntitySelected(code: string): void {
    const option = this.entityTypes().find(({ value }) => value === code);
    // The empty choice matches no option; the service then keeps the type it had.
    if (option) this.documents.setEntityType(option);
  }
}

/** "Free Zone, North" has the key "IssuingAuthorityLables.Free_Zone_North". */
const labelOf = (authority: string): string =>
  `IssuingAuthorityLables.${authority.replaceAll(' ', '_').replaceAll(',', '').replace('/r', '')}`;
