import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin, type Subscription } from 'rxjs';
import { environment } from '../environment';
import { FieldsComponent } from '../forms/fields.component';
import { groupOf } from '../forms/fields';
import { injectReveal } from '../forms/reveal';
import { answerOf, flag } from '../forms/wire';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { ChangedForms } from '../services/changed-forms';
import { SessionStorageService } from '../services/session-storage-service';
import { EligibilityCheckService } from './eligibility-check-service';
import { isEligible, questionFields, questions } from './questions';

const answersKey = 'questionKeysObjflexRadioDefault';

@Component({
  selector: 'onb-eligibility-check',
  imports: [FieldsComponent, MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './eligibility-check.component.html',
  styleUrls: ['../entry.scss', './eligibility-check.component.scss'],
})
export class EligibilityCheckComponent {
  private readonly service = inject(EligibilityCheckService);
  private readonly changedForms = inject(ChangedForms);
  private readonly session = inject(SessionStorageService);
  private readonly requests = inject(Requests);
  private readonly journey = inject(Journey);
  private readonly reveal = injectReveal();

  protected readonly reference = inject(AboutYouService).getAppRefNumber();
  protected readonly phoneNumber = environment.phoneNumber;
  protected readonly group = groupOf(questionFields);
  /** One table for each question, as each is an item of the list. */
  protected readonly questions = questions.map((name) => ({ [name]: questionFields[name] }));

  private readonly answers = toSignal(this.group.valueChanges, { initialValue: this.group.getRawValue() });
  private readonly asked = signal(false);
  /** Until the bank says that it has none: without its answer a company that may not apply would stay one that may. */
  private hasRecord = true;
  private readonly opening: Subscription;
  protected readonly refused = computed(() => this.asked() && this.group.valid && !isEligible(this.answers()));

  constructor() {
    this.group.valueChanges.subscribe(() => this.session.setItem(answersKey, JSON.stringify(this.group.getRawValue())));
    this.opening = this.restore();
  }

  /** Only a company that may apply gets a record, because the step counts as done with one. A record that is there already is corrected. */
  protected continue(): void {
    if (this.group.invalid) return this.reveal(this.group);
    this.asked.set(true);
    const mayApply = isEligible(this.group.getRawValue());
    if (!mayApply && !this.hasRecord) return;

    const answers = Object.fromEntries(Object.entries(this.group.getRawValue()).map(([name, answer]) => [name, flag(answer)]));
    const saved = this.service.save(this.reference, answers);
    // Later steps may be open already: there, too, nobody may sign for a company that may not apply.
    const marked = mayApply ? this.changedForms.remove('eligibility') : this.changedForms.add('eligibility');
    const sent = this.hasRecord ? forkJoin([saved, marked]) : saved;
    this.opening.unsubscribe(); // it would tell what there was before
    this.hasRecord = true; // maybe also when no answer comes
    this.requests.send(sent, () => {
      if (mayApply) this.journey.next();
    });
  }

  private restore(): Subscription {
    const kept = this.session.getItem(answersKey);
    if (kept) this.group.patchValue(JSON.parse(kept) as Record<string, string>);
    return this.service.load(this.reference).subscribe({
      next: (record) => {
        const saved = record?.corpcusteligibility ?? {};
        this.hasRecord = Object.keys(saved).length > 0;
        if (kept || this.group.dirty) return;
        this.group.patchValue(Object.fromEntries(Object.entries(saved).map(([name, answer]) => [name, answerOf(answer)])));
      },
      error: () => undefined, // the questions can be answered again
    });
  }
}
