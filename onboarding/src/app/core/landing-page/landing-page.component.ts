import { MediaMatcher } from '@angular/cdk/layout';
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal, viewChildren } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { AutoPlayInterval, ScreenId } from '../models';
import { CommonService } from '../services/common-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { CongratulationService } from '../services/congratulation-service';
import { DocumentSubmissionService } from '../services/document-submission-service';
import { MessageService } from '../services/message-service';
import { SessionStorageService } from '../services/session-storage-service';
import { mobileMode } from './device-mode';

interface Slide {
  /** The picture's file under assets/img, without its ending. */
  imagePath: string;
  /** A text key. */
  description: string;
}
const slide = (imagePath: string, text: string): Slide => ({ imagePath, description: `LandingPage.CarousalText.${text}` });

/** The start of every new application: whatever an earlier one left in the session goes. */
@Component({
  selector: 'onb-landing-page',
  imports: [MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './landing-page.component.html',
  styleUrl: './landing-page.component.scss',
  host: { '[class.app]': 'mobileMode' },
})
export class LandingPageComponent {
  private readonly session = inject(SessionStorageService);
  private readonly utils = inject(CommonUtilsService);
  protected readonly mobileMode = mobileMode();
  protected readonly slides = this.constructCarouselImages();
  protected readonly shown = signal(0);
  /** Slides that turn by themselves must stop while somebody reads or touches them. */
  protected readonly held = signal(false);
  private readonly still = inject(MediaMatcher).matchMedia('(prefers-reduced-motion: reduce)').matches;
  private readonly pictures = viewChildren<ElementRef<HTMLElement>>('slide');

  constructor() {
    this.session.setItem('landing-page', 'true');
    inject(MessageService).showMessage(false);
    inject(CongratulationService).clearNotificationObject();
    inject(CommonService).clearSession();
    inject(DocumentSubmissionService).setNorblockData(null);

    const timer = setInterval(() => this.turn(), AutoPlayInterval.landingPageInterval);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }

  constructCarouselImages(): readonly Slide[] {
    return [
      slide('current-account', 'IMAGE_1'),
      slide('free-business-classic', 'IMAGE_2'),
      slide('qova-business-classic-chequebooks\u200b', 'IMAGE_3'), // the picture's file has the invisible blank too
      slide('qova-direct-platform', 'IMAGE_5'),
      slide('free-monthly-e-statements', 'IMAGE_6'),
    ];
  }

  /** Only this press begins anew: whoever goes back from here in the browser finds the way to the application that was open. */
  navigateToAboutYou(): void {
    this.session.removeItem('had-application');
    this.utils.navigateToPage(ScreenId.BASIC_DETAILS);
  }

  resumeApplication(): void {
    this.utils.navigateToPage(ScreenId.RESUME_BACK);
  }

  protected show(index: number): void {
    const picture = this.pictures()[index]?.nativeElement;
    const strip = picture?.parentElement;
    // Only the strip may move: scrollIntoView would take the page along.
    strip?.scrollBy({ left: picture.getBoundingClientRect().left - strip.getBoundingClientRect().left, behavior: 'smooth' });
  }

  protected follow(strip: HTMLElement): void {
    this.shown.set(Math.round(Math.abs(strip.scrollLeft) / strip.clientWidth));
  }

  private turn(): void {
    if (!this.held() && !this.still) this.show((this.shown() + 1) % this.slides.length);
  }
}
