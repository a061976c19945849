import { effect, inject, Injectable, signal } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { type RouterStateSnapshot, TitleStrategy } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';

/** The text key that the open screen's route gives as its `title`: shown by the header and on the browser's tab. */
@Injectable({ providedIn: 'root' })
export class ScreenTitle extends TitleStrategy {
  private readonly words = inject(TranslateService);
  private readonly tab = inject(Title);
  readonly key = signal('');

  constructor() {
    super();
    effect(() => {
      this.words.currentLang();
      this.tab.setTitle(this.words.instant(this.key() || 'Shell.APP'));
    });
  }

  override updateTitle(screen: RouterStateSnapshot): void {
    this.key.set(this.buildTitle(screen) ?? '');
  }
}
