import { inject, Injectable } from '@angular/core';
import { MatDatepickerIntl } from '@angular/material/datepicker';
import { TranslateService } from '@ngx-translate/core';

/** The names of the calendar's buttons, for those who hear the screen. */
@Injectable({ providedIn: 'root' })
export class CalendarWords extends MatDatepickerIntl {
  constructor() {
    super();
    inject(TranslateService)
      .stream('Fields.Calendar')
      .subscribe((names) => {
        Object.assign(this, names);
        this.changes.next();
      });
  }
}
