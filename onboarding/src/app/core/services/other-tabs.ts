import { inject, Injectable } from '@angular/core';
import { filter, fromEvent, type Observable } from 'rxjs';
import { SessionStorageService } from './session-storage-service';

interface News {
  application: string | null;
  forms: readonly string[];
}

/** What the tabs of this browser tell each other about an application that several of them have open. */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly session = inject(SessionStorageService);
  private readonly channel = new BroadcastChannel('changed-forms');

  /** These forms are no longer as the others have read them. */
  tell(...forms: string[]): void {
    this.channel.postMessage({ application: this.application(), forms } satisfies News);
  }

  toldOf(form: string): Observable<unknown> {
    return fromEvent<MessageEvent<News>>(this.channel, 'message').pipe(
      filter(({ data }) => data.application === this.application() && data.forms.includes(form)),
    );
  }

  private application = () => this.session.getItem('app_ref_num');
}
