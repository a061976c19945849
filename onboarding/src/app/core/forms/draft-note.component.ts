/*
 * Shows the applicant how a Draft stands. The state signal of the given draft picks the text, the
 * icon and the colour, so the line follows each save without any call from the form's component.
 * The same draft goes on to the list of outdated answers below.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import type { Draft } from './draft';
import { OutdatedAnswersComponent } from './outdated-answers.component';

/**
 * The keys are the states of Draft: a state added there needs a text here.
 */
const texts = { kept: 'Fields.KEPT', late: 'Fields.NOT_KEPT', signedOut: 'Fields.SIGNED_OUT' };

/** One quiet line: answers are kept as they are given, or are not with the bank yet. Below it, those that have changed elsewhere. */
@Component({
  selector: 'onb-draft-note',
  imports: [IconComponent, OutdatedAnswersComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p role="status" [class.failed]="!isKept()">
      <onb-icon [name]="isKept() ? 'check' : 'upload'" />
      {{ texts[draft().state()] | translate }}
    </p>
    <onb-outdated-answers [draft]="draft()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-m);
    }
    p {
      display: flex;
      gap: var(--space-s);
      align-items: center;
      margin: 0;
      color: var(--color-muted);
      font-size: 14px;
      line-height: 1.35;
    }
    .failed {
      color: var(--color-error);
    }
  `,
})
export class DraftNoteComponent {
  readonly draft = input.required<Draft>();
  protected readonly texts = texts;
  /**
   * Both "late" and "signedOut" count as not kept: they share icon and colour, and differ only in
   * their text.
   */
  protected readonly isKept = computed(() => this.draft().state() === 'kept');
}
