/*
 * Runs the creation of a customer and an account from one button, whose effect depends on
 * `isReady`. The constructor asks what the bank has already, and an account number in that reply
 * skips the creation. Otherwise `continue()` subscribes to `create()`, which sends three requests
 * in turn, counts them in `done` for the list on screen and then reads the details again. Once
 * these hold an account number, the same button asks for the next screen. On a failure,
 * `explain()` uses `done` to tell whether the first step was the one that stopped.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { concatMap, from, last, type Observable, switchMap, tap } from 'rxjs';
import { IconComponent } from '../controls/icon.component';
import { PageHeadingComponent } from '../header/page-heading.component';
import { AppRefNoRequest, ScreenId } from '../models';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import type { Failure } from '../services/network-service';

/**
 * The order has to match that of the requests in `create()`, because the template compares each
 * index with `done()`: at 1, 'SCREENING' has its tick and 'CUSTOMER' still shows a 2. The names
 * are also the ends of translation keys.
 */
const steps = ['SCREENING', 'CUSTOMER', 'ACCOUNT'] as const;

/** Has the bank make the company its customer, in three steps, and shows the customer number. */
@Component({
  selector: 'onb-rim-number',
  imports: [IconComponent, MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="RimNumber.TITLE" />
    @if (isReady()) {
      <section>
        <onb-icon name="check" />
        <h2>{{ 'RimNumber.READY' | translate }}</h2>
        @if (details().customerNumber; as number) {
          <span>{{ 'RimNumber.NUMBER' | translate }}</span>
          <strong dir="ltr">{{ number }}</strong>
        }
      </section>
    } @else {
      <p class="intro">{{ 'RimNumber.INTRO' | translate }}</p>
      <ol>
        @for (step of steps; track step) {
          <li [class.done]="$index < done()">
            <span aria-hidden="true">{{ $index < done() ? '✓' : $index + 1 }}</span>{{ 'RimNumber.' + step | translate }}
          </li>
        }
      </ol>
    }
    <div class="answers">
      <button matButton="filled" type="button" (click)="continue()">
        {{ (isReady() ? 'RimNumber.CONTINUE' : 'RimNumber.CREATE') | translate }}
      </button>
    </div>
  `,
  styleUrls: ['../entry.scss', '../number.scss'],
  styles: `
    ol {
      display: grid;
      gap: 12px;
      margin: 0;
      padding: 20px;
      border-radius: 16px;
      background: var(--color-surface);
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: 12px;
    }
    li span {
      display: grid;
      place-items: center;
      flex: none;
      width: 32px;
      height: 32px;
      border-radius: 50%;
      background: var(--color-line);
      font-weight: 600;
    }
    .done span {
      background: var(--color-brand);
      color: var(--color-on-brand);
    }
  `,
})
export class RimNumberComponent {
  private readonly common = inject(CommonService);
  private readonly messages = inject(MessageService);
  private readonly requests = inject(Requests);
  private readonly utils = inject(CommonUtilsService);
  private readonly request = new AppRefNoRequest();

  protected readonly steps = steps;
  protected readonly done = signal(0);
  protected readonly details = signal<{ customerNumber?: string; accountNumber?: string }>({});
  /**
   * The account number decides, as it belongs to the last step. With a customer number alone the
   * list stays, and the button still creates.
   */
  protected readonly isReady = computed(() => !!this.details().accountNumber);

  constructor() {
    this.request.appRefNo = inject(AboutYouService).getAppRefNumber();
    // A reply without a record becomes an empty object, which leaves the screen in its not ready
    // state.
    this.requests.send(this.common.getRIMNumberDetrails(this.request), ({ corpCustCif }) => this.details.set(corpCustCif ?? {}));
  }

  continue(): void {
    if (this.isReady()) {
      // The reply is the name of a `ScreenId` member, so it has to be looked up before it can be
      // used as a page.
      return this.requests.send(this.common.getScreenAfterRIMNumber(this.request), (next) => this.utils.navigateToPage(ScreenId[next]));
    }
    this.requests.send(
      this.create(),
      ({ corpCustCif }) => this.details.set(corpCustCif ?? {}),
      (failure) => this.explain(failure as Failure),
    );
  }

  /** The bank takes each step only after the one before it. Doing one again changes nothing. */
  private create(): ReturnType<CommonService['getRIMNumberDetrails']> {
    const { common, request } = this;
    // Each run begins again at the first step, so the count does too. After a failure in the
    // second step it stands at 1, and without the reset a full second run would end at 4.
    this.done.set(0);
    const requests: Observable<unknown>[] = [
      common.CreateRIMNameScreeningFirst(request),
      common.CreateRIMAccountSecond(request),
      common.CreateRIMCreateAccountThird(request),
    ];
    // `concatMap` subscribes to a request only when the one before has completed, and an error
    // ends the chain with `done` at the number of steps finished. `last()` lets just the final
    // reply through, so the details are read once at the end and not after every step.
    return from(requests).pipe(
      concatMap((step) => step),
      tap(() => this.done.update((done) => done + 1)),
      last(),
      switchMap(() => common.getRIMNumberDetrails(request)),
    );
  }

  /** A company whose name the screening stops is a matter for the bank's staff. */
  private explain(failure: Failure): void {
    // Only a 403 with `done` at 0 comes from the screening; a 403 in the second step finds it at 1
    // and opens no case. The case is sent in the background: its own failure is swallowed by the
    // empty handler, and the applicant gets the warning about the original failure either way.
    if (failure.status === 403 && !this.done()) this.common.createCaseCRM(this.request).subscribe({ error: () => undefined });
    this.messages.showWarning(failure);
  }
}
