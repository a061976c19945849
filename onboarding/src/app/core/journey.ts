import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map } from 'rxjs';
import { ApplicationContext, ScreenId, type ScreenKey } from './models';
import { CommonUtilsService } from './services/common-utils-service';

export interface Step {
  screen: ScreenKey;
  /** The contexts that leave the step out. */
  except?: readonly ApplicationContext[];
}

const { ETB, REFERRAL } = ApplicationContext;

/** The road from the first question to the account number. "Next", "back" and the screen orders all follow it. */
const JOURNEY: readonly Step[] = [
  { screen: 'BASIC_DETAILS' },
  { screen: 'ELIG' },
  { screen: 'KEY_FACTS' },
  { screen: 'ISSUING_AUTHORITY', except: [REFERRAL, ETB] },
  { screen: 'TRADE_LICENSE', except: [REFERRAL, ETB] },
  { screen: 'TRADE_FORM', except: [REFERRAL, ETB] },
  { screen: 'EMIRATES_ID', except: [ETB] },
  { screen: 'PHOTO', except: [ETB] },
  { screen: 'OTHER_DOCS', except: [ETB] },
  { screen: 'AOCHKLIST' },
  { screen: 'ACC_OPEN' },
  { screen: 'CRS_PERSON' },
  { screen: 'KYC_ENTITY' },
  { screen: 'KYC_INDIVIDUAL' },
  { screen: 'AECB' },
  { screen: 'INDEMNITY' },
  { screen: 'BALANCE_CHECK' },
  { screen: 'DTC' },
  { screen: 'QOVA_DIR_FORM' },
  { screen: 'ACCOUNT_NUMBER' },
];

export const screensOf = (context: ApplicationContext): readonly ScreenKey[] =>
  JOURNEY.filter((step) => !step.except?.includes(context)).map((step) => step.screen);

@Injectable({ providedIn: 'root' })
export class Journey {
  private readonly router = inject(Router);
  private readonly utils = inject(CommonUtilsService);
  private readonly path = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => pathOf(this.router.url)),
    ),
    { initialValue: pathOf(this.router.url) },
  );

  /** `setCurrentContext` of `CommonService` changes it. */
  readonly context = signal<ApplicationContext>(ApplicationContext.NTB);
  readonly screens = computed(() => screensOf(this.context()));
  /** The screen in front, also when it stands beside the road. */
  readonly current = computed(() => (Object.keys(ScreenId) as ScreenKey[]).find((key) => ScreenId[key] === this.path()));

  next(): void {
    this.open(this.neighbour(1));
  }

  back(): void {
    this.open(this.neighbour(-1) ?? 'LANDING_PAGE');
  }

  /** A step that the context leaves out still has its place on the road, so an applicant who stands there can go on. */
  private neighbour(direction: 1 | -1): ScreenKey | undefined {
    const here = JOURNEY.findIndex((step) => step.screen === this.current());
    if (here < 0) return undefined;
    const ahead = direction > 0 ? JOURNEY.slice(here + 1) : JOURNEY.slice(0, here).reverse();
    return ahead.find(({ screen }) => this.screens().includes(screen))?.screen;
  }

  private open(screen: ScreenKey | undefined): void {
    if (screen) this.utils.navigateToPage(ScreenId[screen]);
  }
}

const pathOf = (url: string) => url.split(/[?#]/)[0].slice(1);
