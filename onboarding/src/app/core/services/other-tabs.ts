import { inject, Injectable } from '@angular/core';
import { filter, fromEvent, type Observable } from 'rxjs';
import { SessionStorageService } from './session-storage-service';

interface News {
  application: string | null;
  /** None stands for all of them. */
  form?: string;
}

/** What the tabs of this browser tell each other about an application that several of them have open. */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly session = inject(SessionStorageService);
  private readonly channel = new BroadcastChannel('changed-forms');

  /**
   * The bank has newer answers for this form than the other tabs show. Without a form, that holds for all of them: the bank copies a
   * corrected name, number or address into every form that has it.
   */
  tell(form?: string): void {
    this.channel.postMessage({ application: this.application(), form } satisfies News);
  }

  toldOf(form: string): Observable<unknown> {
    return fromEvent<MessageEvent<News>>(this.channel, 'message').pipe(
      filter(({ data }) => data.application === this.application() && (data.form ?? form) === form),
    );
  }

  private application = () => this.session.getItem('app_ref_num');
}
