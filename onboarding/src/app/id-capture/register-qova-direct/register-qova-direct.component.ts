/*
 * Asks for an account number and an Emirates ID and exchanges them for the reference of an
 * application. Submitting runs `continue`, which stops at an invalid form and otherwise sends the
 * request. If an application is found, it takes the place of the one in the session and the code
 * step begins. If none is found, the form itself says so; other failures go to the message
 * service.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { type Fields, groupOf, text } from '../../core/forms/fields';
import { FieldsComponent } from '../../core/forms/fields.component';
import { emiratesId } from '../../core/forms/person.fields';
import { injectReveal } from '../../core/forms/reveal';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { pattern } from '../../core/models';
import { Codes } from '../../core/overlays/codes';
import { Requests } from '../../core/requests';
import { AboutYouService } from '../../core/services/about-you-service';
import { CommonService } from '../../core/services/common-service';
import { MessageService } from '../../core/services/message-service';
import type { Failure } from '../../core/services/network-service';
import { RegisterQovaDirectService } from './register-qova-direct-service';

/** The way to online banking for a company that has its account already. A code by e-mail proves who asks. */
@Component({
  selector: 'onb-register-qova-direct',
  imports: [FieldsComponent, MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="RegisterQovaDirect.TITLE" />
    <p class="intro">{{ 'RegisterQovaDirect.SUBTITLE' | translate }}</p>
    <form (submit)="$event.preventDefault(); continue()" novalidate>
      <onb-fields family="RegisterQovaDirect" [fields]="fields" [group]="frm_register_qova_direct" />
      @if (isUnknown()) {
        <p class="error" role="alert">{{ 'RegisterQovaDirect.UNKNOWN' | translate }}</p>
      }
      <button matButton="filled">{{ 'RegisterQovaDirect.CONTINUE' | translate }}</button>
    </form>
  `,
  styleUrl: '../../core/entry.scss',
})
export class RegisterQovaDirectComponent {
  private readonly service = inject(RegisterQovaDirectService);
  private readonly application = inject(AboutYouService);
  private readonly common = inject(CommonService);
  private readonly messages = inject(MessageService);
  private readonly requests = inject(Requests);
  private readonly codes = inject(Codes);
  private readonly reveal = injectReveal();

  protected readonly fields = {
    account_number: {
      ...text('RegisterQovaDirect.ENTER_VALID_ACCOUNT_NUMBER', Validators.pattern(pattern.accountNumberRegEx)),
      only: /\d/,
      most: 16,
    },
    emirates_id: { ...emiratesId('RegisterQovaDirect.ENTER_VALID_EMIRATES_ID'), hint: 'RegisterQovaDirect.emirates_id_hint' },
  } satisfies Fields;
  /**
   * Has to stand below `fields`: class fields are set in the order in which they are written, and
   * groupOf reads that one.
   */
  protected readonly frm_register_qova_direct = groupOf(this.fields);
  /**
   * A signal, so that the template is drawn again under OnPush when an answer arrives.
   */
  protected readonly isUnknown = signal(false);

  continue(): void {
    // Comes first, so that the notice about an earlier attempt is gone even if this one ends at
    // the invalid form.
    this.isUnknown.set(false);
    if (this.frm_register_qova_direct.invalid) return this.reveal(this.frm_register_qova_direct);
    const { account_number, emirates_id } = this.frm_register_qova_direct.getRawValue();
    // Status 404 is an answer rather than a breakdown: it sets isUnknown and the notice appears
    // above the button. Any other status, such as 500, is shown as a warning.
    this.requests.send(
      this.service.findApplication(account_number, emirates_id),
      ({ appRefNo }) => {
        this.common.clearSession(); // another application may have been open
        // Stored after the clearing and before the codes start, so the new reference is in place
        // when the code step is called.
        this.application.setAppRefNumber(appRefNo);
        // Nothing here waits for the code step, which `void` makes plain.
        void this.codes.start('register');
      },
      (failure) => ((failure as Failure).status === 404 ? this.isUnknown.set(true) : this.messages.showWarning(failure)),
    );
  }
}
