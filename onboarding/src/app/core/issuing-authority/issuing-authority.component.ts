/*
 * Lets the applicant choose an issuing authority from a loaded list and saves the code of the
 * choice. The list and the code saved earlier arrive together; from then on the code is the one
 * thing that is kept, and the option in the dropdown is derived from it. Continuing without a
 * valid option only raises a flag, otherwise the code is sent and the journey goes on.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { TranslationService } from '../../language';
import { DropdownComponent } from '../controls/dropdown.component';
import type { Option } from '../forms/options';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { injectLoading } from '../loading';
import type { OptionRow } from '../models';
import { NotLoadedComponent } from '../not-loaded.component';
import { Requests } from '../requests';
import { TradeLicenseService } from '../services/trade-license-service';

/** Which authority issued the company's trade licence; every document goes out under its code. */
@Component({
  selector: 'onb-issuing-authority',
  imports: [DropdownComponent, MatButton, NotLoadedComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './issuing-authority.component.html',
  styleUrls: ['../entry.scss', './issuing-authority.component.scss'],
})
export class IssuingAuthorityComponent {
  private readonly licences = inject(TradeLicenseService);
  private readonly requests = inject(Requests);
  private readonly journey = inject(Journey);
  private readonly language = inject(TranslationService).getSelectedLanguage;

  private readonly rows = signal<readonly OptionRow[]>([]);
  /**
   * Empty until the saved issuer has loaded or an option is picked.
   */
  private readonly code = signal('');
  protected readonly unanswered = signal(false);
  protected readonly dropDownTitle = 'TradeLicense.SELECT_AUTHORITY';
  /**
   * Follows both the rows and the language. In Arabic a row with an empty textAr falls back to
   * text, so no option is left without its name.
   */
  protected readonly issuingAuthorityNames = computed((): readonly Option[] =>
    this.rows().map(({ id, text, textAr }) => ({ value: id, name: (this.language() === 'ar' && textAr) || text })),
  );
  /**
   * Looked up by code whenever the names or the code change. After a switch of language it is
   * therefore the same authority under its new name, and it is undefined for a code that the list
   * doesn't hold.
   */
  protected readonly selectedOption = linkedSignal(() => this.issuingAuthorityNames().find(({ value }) => value === this.code()));
  /**
   * forkJoin answers only when both requests have completed, and it fails if one of them fails, so
   * a code is never set without the list to find it in.
   */
  protected readonly opening = injectLoading(
    () => forkJoin([this.licences.getIssuingAuthorityList(), this.licences.loadIssuer()]),
    ([rows, issuer]) => {
      this.rows.set(rows);
      this.code.set(issuer);
    },
  );

  /**
   * A bare number carries no code and is ignored; an option replaces the code and takes the note
   * about a missing answer away.
   */
  protected onIssuerSelected(option: Option | number): void {
    if (typeof option === 'number') return;
    this.code.set(option.value);
    this.unanswered.set(false);
  }

  /**
   * Tests the option and not the code, so a saved code that is no longer in the list counts as
   * unanswered and isn't sent again.
   */
  protected continue(): void {
    if (!this.selectedOption()) return this.unanswered.set(true);
    this.requests.send(this.licences.saveTradeLicense({ issuingAuthority: this.code() }), () => this.journey.next());
  }
}
