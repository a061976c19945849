import { effect, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { isServerThere, patience } from './in-time';
import { MessageService } from './services/message-service';

/** A screen whose files did not arrive can be asked for again. */
@Injectable({ providedIn: 'root' })
export class MissingScreens {
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private missing = '';

  /** For the app's frame: on a line that is dead but not cut, the files neither arrive nor fail. */
  giveUpLateOnes(): void {
    effect((onCleanup) => {
      const opening = this.router.currentNavigation();
      if (!opening) return;
      const late = setTimeout(() => {
        opening.abort();
        void this.offer(this.router.serializeUrl(opening.finalUrl ?? opening.extractedUrl));
      }, patience.plain);
      onCleanup(() => clearTimeout(late));
    });
  }

  /**
   * Offers to ask again for a screen that did not arrive. That may be in vain: some browsers remember a failed file for as long as the page
   * stands, and a new release takes the old files away. Then a new page is loaded, if the server is there.
   */
  async offer(url: string): Promise<void> {
    const inVain = url === this.missing;
    this.missing = url;
    if (!inVain || !(await isServerThere())) return this.messages.offerAgain(() => void this.router.navigateByUrl(url));
    location.hash = url;
    location.reload();
  }
}
