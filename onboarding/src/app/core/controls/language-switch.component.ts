/*
 * Switches the page between English and Arabic with a checkbox. The language service holds the
 * state: the checkbox is drawn from it, and a change is passed to it.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '../../language';
import { MessageService } from '../services/message-service';

@Component({
  selector: 'app-language-switch',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label dir="ltr">
      <input
        type="checkbox"
        role="switch"
        [checked]="isArabicSelected()"
        [attr.aria-label]="'LanguageSwitch.ARABIC' | translate"
        (change)="setLanguage($event)"
      />
      <span lang="en">EN</span><span lang="ar">AR</span>
    </label>
  `,
  styleUrl: './language-switch.component.scss',
})
export class LanguageSwitchComponent {
  private readonly language = inject(TranslationService);
  private readonly messages = inject(MessageService);
  protected readonly isArabicSelected = computed(() => this.language.getSelectedLanguage() === 'ar');

  protected async setLanguage({ target }: Event): Promise<void> {
    const toggle = target as HTMLInputElement;
    try {
      await this.language.use(toggle.checked ? 'ar' : 'en');
    } catch (failure) {
      // The browser has already flipped the checkbox when the event arrives. After a failure the
      // selected language is unchanged, so the binding sees nothing to update and the checkbox has
      // to be set back by hand.
      toggle.checked = this.isArabicSelected();
      this.messages.showWarning(failure);
    }
  }
}
