import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import { LanguageSwitchComponent } from '../controls/language-switch.component';
import { environment } from '../environment';
import { Journey } from '../journey';
import { Layout } from '../layout';
import { ScreenId } from '../models';
import { AboutYouService } from '../services/about-you-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import { GoBack } from './go-back';
import { CircularProgressIndicatorComponent } from './progress-ring.component';
import { ScreenTitle } from './screen-title';

/** The bar over every screen. The root places it once; a route's `title` tells it what to show. */
@Component({
  selector: 'app-header',
  imports: [CircularProgressIndicatorComponent, IconComponent, LanguageSwitchComponent, NgTemplateOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './header.component.html',
  styleUrl: './header.component.scss',
})
export class HeaderComponent {
  private readonly application = inject(AboutYouService);
  private readonly journey = inject(Journey);
  private readonly messages = inject(MessageService);
  private readonly utils = inject(CommonUtilsService);
  protected readonly layout = inject(Layout);
  protected readonly way = inject(GoBack);
  protected readonly screenTitle = inject(ScreenTitle).key;
  protected readonly isLandingPage = computed(() => this.journey.current() === 'LANDING_PAGE');
  protected readonly phoneNumber = environment.phoneNumber;
  protected readonly summary = signal({ completionPercentage: 0, pendingStages: 0, completionStageSl: 0 });

  constructor() {
    effect(() => {
      this.journey.current(); // every step that was taken may have moved the application on
      untracked(() => this.loadSummary());
    });
  }

  protected loadSummary(): void {
    const reference = this.application.getAppRefNumber();
    if (!reference) return this.summary.set({ completionPercentage: 0, pendingStages: 0, completionStageSl: 0 });
    this.application.getSummary(reference).subscribe({
      next: (reply) => {
        const read = reply?.corpcustsummary;
        const completionPercentage = whole(read?.completionPercentage);
        if (!read || !(completionPercentage > 0)) return;
        this.summary.set({
          completionPercentage,
          pendingStages: whole(read.pendingStages),
          completionStageSl: whole(read.completionStageSl),
        });
        this.messages.completeStageCount = read.currentStageSl;
      },
      error: () => undefined, // the ring is no reason to disturb anybody
    });
  }

  protected goToHomePage(): void {
    this.utils.navigateToPage(ScreenId.LANDING_PAGE);
  }

  protected chatBoxInfo(): void {
    location.href = `tel:${this.phoneNumber}`;
  }
}

const whole = (text: string | number | undefined) => Number.parseInt(`${text}`, 10);
