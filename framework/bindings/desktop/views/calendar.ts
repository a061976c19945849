import { html, render } from 'lit';
import { frameworkText } from '../../../core/bundles';
import { PLCR } from '../../../core/component-registry';
import { makeMonth, type Month } from '../../../elements/month';
import { DataView } from '../../../elements/widgets/data-view';
import { convertStringToDateObject, toDateText } from '../../../forms/formats';
import type { DayMark } from '../../../forms/date-rules';
import type { ListPage } from '../../../views/list-data';

/** As the bank names the days on which it never works. */
const weekend = 'Weekend Day';

/** A month, in which the days stand out that the bank says something about: its first date column holds the day, another one the text. */
class CalendarView extends DataView {
  private month?: Month;
  private marks = new Map<string, DayMark>();

  protected override firstRows(): Promise<ListPage> {
    return this.source.all();
  }

  protected draw({ rows }: ListPage): void {
    const day = this.columns.find(({ DATA_TYPE }) => DATA_TYPE === 'date')?.COL_ID ?? '';
    const text = this.columns.find(({ DATA_TYPE }) => DATA_TYPE !== 'date')?.COL_ID ?? '';
    this.marks = new Map(
      rows.map((row) => {
        const date = convertStringToDateObject(row[day]);
        const mark: DayMark =
          row[text] === weekend
            ? { kind: 'weekend', text: frameworkText('LBL_WEEK_END', 'Weekend') }
            : { kind: 'holiday', text: String(row[text] ?? '') };
        return [date instanceof Date ? toDateText(date) : '', mark];
      }),
    );
    // The user stays in the month that they have turned to.
    this.month ??= makeMonth({
      label: this.title,
      markOf: (date, isInMonth) => (isInMonth ? this.marks.get(toDateText(date)) : undefined),
    });
    this.month.show();
    render(html`${this.month.element}`, this.element);
  }
}

PLCR.registerCmp({ COMP_TYPE: 'CALENDAR' }, CalendarView);
