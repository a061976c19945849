/*
 * Pins down how form answers behave from a saved record to the service and back: conditions
 * between fields, codes checked against lists, tabs that save as they are left, and dates. The
 * first tests build a group from a table of fields with `groupOf`, put a record in with `fill` and
 * take one out with `recordOf`. The tabbed tests share the `tab` helper, which notes each body
 * that a save tries to send. Where lists matter, a stub takes the place of
 * `DropDownInformationService`, so the tests decide when a list arrives.
 */
import { TestBed } from '@angular/core/testing';
import { Validators } from '@angular/forms';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, of, throwError } from 'rxjs';
import { DropDownInformationService } from '../services/drop-down-information-service';
import { amount, choice, date, type Fields, groupOf, multi, select, text, yesNo } from './fields';
import { answersOf, fill, recordOf, renamed } from './fill';
import { OptionLists } from './option-lists';
import { Rows } from './rows';
import { ShownDateAdapter } from './shown-date-adapter';
import { sends, TabbedForm } from './tabbed-form';
import { sentDate, shownDate, textOf } from './wire';

/**
 * Two kinds of dependence: `when` decides whether a field counts at all, `checks` which validators
 * it has while it counts. Both read the other answers of the same group.
 */
const fields = {
  hawala: yesNo('error'),
  registration: { ...text('error'), when: (values) => values['hawala'] === 'Yes' },
  document: select('error', [
    { value: 'passport', name: 'Passport' },
    { value: 'card', name: 'ID card' },
  ]),
  number: { ...text('error'), checks: (values) => (values['document'] === 'card' ? [Validators.pattern(/^784/)] : []) },
} satisfies Fields;

it('checks each field by what the other fields say', () => {
  const group = groupOf(fields);
  group.patchValue({ hawala: 'No', document: 'passport', number: 'A1' });
  expect(group.valid).toBe(true);
  // `registration` is still empty here. While `hawala` was "No" that did no harm; with "Yes" the
  // field counts, and its emptiness makes it invalid.
  group.patchValue({ hawala: 'Yes' });
  expect(group.controls.registration.invalid).toBe(true);
  // `number` keeps "A1" and turns invalid only because the document is now a card, whose number
  // must start with 784.
  group.patchValue({ registration: '77', document: 'card' });
  expect(group.controls.number.invalid).toBe(true);
  group.patchValue({ number: '784-1' });
  expect(group.valid).toBe(true);
});

it('drops a saved code that its list has lost, even if the list comes late, and locks what the bank knows', () => {
  // Starts empty, so `fill` runs before there is any list to compare the saved codes with.
  const countryLovList = new BehaviorSubject<readonly object[]>([]);
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DropDownInformationService, useValue: { countryLovList } }],
  });
  const table = {
    country: select('error', 'countryLovList', 'AE'),
    birth: select('error', 'countryLovList'),
    markets: multi('error', 'countryLovList'),
    name: text('error'),
  } satisfies Fields;
  const group = groupOf(table);
  const saved = { country: 'XX', birth: 'IN', markets: 'XX,YY', name: 'Amira' };
  // The last argument names the fields to lock. `name` is not among them and stays open, though it
  // has a saved value.
  fill(group, table, saved, TestBed.inject(OptionLists), ['country', 'birth', 'markets']);
  countryLovList.next([
    { countryCode: 'AE', description: 'Emirates' },
    { countryCode: 'IN', description: 'India' },
  ]);

  // "XX" is not in the list, so `country` falls back to its start "AE", and `markets` loses both
  // of its codes. "IN" is found and stays.
  expect(group.getRawValue()).toEqual({ country: 'AE', birth: 'IN', markets: [], name: 'Amira' });
  // In the order of the table: only `birth` is locked. A field whose saved code was dropped must
  // stay open even if a lock was asked for, or nobody could answer it.
  expect(Object.values(group.controls).map(({ enabled }) => enabled)).toEqual([true, false, true, true]);
});

it('sends a record back as it came, but for codes that are gone and answers that no longer count', () => {
  const list = ['1', '2', '3'].map((value) => ({ value, name: value }));
  const table = {
    profiles: multi('error', list),
    limit: { ...text('error'), when: (values) => (values['profiles'] as string[]).includes('3') },
    signed: date('error'),
    hawala: yesNo('error'),
  } satisfies Fields;
  const names = { profiles: 'PROFILES', limit: 'LIMIT', signed: 'DATE_DT', hawala: 'isHawala' };
  // The fields bring their options as arrays, which `OptionLists` uses without reading anything
  // from the service; an empty object is enough.
  TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: DropDownInformationService, useValue: {} }] });
  const group = groupOf(table);
  // "3, 9,1" is split at the commas and trimmed. 9 is not in the list and goes, while 3 and 1 keep
  // their saved order instead of that of the list.
  fill(group, table, renamed({ PROFILES: '3, 9,1', LIMIT: '5000', DATE_DT: '05-03-2024' }, names), TestBed.inject(OptionLists));
  expect(recordOf(table, names, answersOf(table, group))).toMatchObject({ PROFILES: '3,1', LIMIT: '5000', DATE_DT: '05-03-2024' });
  // Without profile 3 the limit no longer counts, so the record carries an empty text for it and
  // not the 5000 entered before. "Yes" goes out as "1".
  group.patchValue({ profiles: ['2'], hawala: 'Yes' });
  expect(recordOf(table, names, answersOf(table, group))).toMatchObject({ PROFILES: '2', LIMIT: '', isHawala: '1' });
});

it('reads amounts with thousands, codes that are numbers, and texts between blanks', () => {
  const list = ['1', '3'].map((value) => ({ value, name: value }));
  const table = {
    turnover: amount('error', Validators.required),
    type: choice('error', list),
    profiles: multi('error', list),
    before: choice('error', list),
    name: text('error'),
  } satisfies Fields;
  TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: DropDownInformationService, useValue: {} }] });
  const group = groupOf(table);
  // The number 3 must match the option "3", a single number must become a list of one, and the
  // blanks after "1" must not hide its option.
  const saved = { turnover: '1,250,000.00', type: 3, profiles: 1, before: '1   ', name: ' Amira  ' };
  fill(group, table, saved, TestBed.inject(OptionLists));
  expect(group.getRawValue()).toEqual({ turnover: '1250000.00', type: '3', profiles: ['1'], before: '1', name: 'Amira' });
});

describe('a tabbed form', () => {
  // `refuse` is a function because it is asked at each attempt: a test can bring the service back
  // between two saves.
  const tab = (name: string, sent: string[], refuse: () => boolean = () => false) => {
    const form = groupOf({ name: text('error') });
    form.setValue({ name });
    const save = () =>
      sends(form.getRawValue().name, (body) => {
        // Noted before the refusal, so `sent` holds failed attempts too.
        sent.push(body);
        return refuse() ? throwError(() => new Error('offline')) : of(null);
      });
    return { title: name, form, save };
  };

  it('moves on at once, and sends before the end what failed on the way or has changed since', async () => {
    const sent: string[] = [];
    const failed = vi.fn();
    let offline = true;
    const tabs = [tab('one', sent, () => offline), tab('two', sent), tab('three', sent), tab('four', sent)];
    const form = new TabbedForm(tabs, { waits: false, failed });
    while (form.selected() < 3) await form.next();
    expect(form.selected()).toBe(3);
    // `finally` ends the outage only once this submit has settled; it still fails on the first
    // tab, and the next one can succeed.
    expect(await form.submit().finally(() => (offline = false))).toBe(false);
    tabs[1].form.setValue({ name: 'other' });
    expect(form.isTaken()).toBe(false);
    expect(await form.submit()).toBe(true);
    // Only the end of `sent` is compared, since earlier attempts are in it as well. "one" had
    // failed, "two" has become "other" and "four" was not yet taken; "three" had arrived unchanged
    // and is not sent twice.
    expect(sent.slice(-3), 'the third is there already').toEqual(['one', 'other', 'four']);
    expect([form.isTaken(), failed.mock.calls.length]).toEqual([true, 2]);
  });

  it('sends what still waits to no other application that was opened meanwhile', async () => {
    const sent: string[] = [];
    sessionStorage.setItem('app_ref_num', '1');
    const form = new TabbedForm([tab('one', sent), tab('two', sent)], { waits: false, failed: () => undefined });
    // Not awaited yet: the application number has to change while the save is still waiting.
    const left = form.next();
    sessionStorage.setItem('app_ref_num', '2');
    await left;
    // Gives a send that comes one microtask late the chance to show up in `sent` before it is
    // compared.
    await Promise.resolve();
    // Cleared before the expectation, so that a failure leaves no number behind for the tests that
    // follow.
    sessionStorage.clear();
    expect(sent).toEqual([]);
  });

  it('stays where the service refused, and shows the first invalid tab and row at the end', async () => {
    let offline = true;
    const shares = new Rows({ name: text('error') }, 3);
    // Only the form is replaced by one with rows. `save` still refers to the form made inside
    // `tab`, and goes on sending "one".
    const first = { ...tab('one', [], () => offline), form: groupOf({}, { shares }) };
    const form = new TabbedForm([first, tab('two', [])], { waits: true, failed: () => undefined });
    shares.at(0).setValue({ name: 'Ali' });
    expect(await form.next()).toBe(false);
    offline = false;
    expect(await form.next()).toBe(true);

    // The new row is empty and therefore invalid. `add` also selects it, so the selection is put
    // back to 0; otherwise the last expectation would hold without `submit` doing anything.
    shares.add();
    shares.selected.set(0);
    expect(await form.submit()).toBe(false);
    expect([form.selected(), shares.selected()]).toEqual([0, 1]);
  });

  it('shows the tab whose answers were refused, but not one that got no answer', async () => {
    let status = 0;
    // `status` is read when the error is made, at each attempt, so the same tab first gets no
    // answer (0) and later a refusal (422).
    const save = () => sends('one', () => throwError(() => ({ status })));
    const form = new TabbedForm([{ ...tab('one', []), save }, tab('two', []), tab('three', [])], { waits: false, failed: () => undefined });
    while (form.selected() < 2) await form.next();
    await form.submit();
    // With status 0 there is nothing wrong with the answers, and the applicant stays on the last
    // tab.
    expect(form.selected()).toBe(2);
    status = 422;
    await form.submit();
    expect(form.selected()).toBe(0);
  });

  it('checks a tab’s own rule also when the form is opened again, and at the end', async () => {
    let total = 0;
    // The fields of this tab are valid throughout; `mayLeave` alone holds it back.
    const form = new TabbedForm([{ ...tab('one', []), mayLeave: () => total > 0 }, tab('two', [])], {
      waits: true,
      failed: () => undefined,
    });
    form.resume();
    expect(form.selected()).toBe(0);
    total = 1;
    await form.next();
    total = 0;
    expect(await form.submit()).toBe(false);
    // The rule held the form back twice, in `resume` and in `submit`, but only one refusal is
    // counted.
    expect([form.selected(), form.refusals()]).toEqual([0, 1]);
  });
});

// Day comes before month: 5/3 is the fifth of March. 31 February gives an empty text and does not
// roll over into March.
it.each([
  ['2024-03-05T00:00:00', '05 Mar 2024', '05-03-2024'],
  ['5/3/2024', '05 Mar 2024', '05-03-2024'],
  ['31-02-2024', '', ''],
])('reads the date %s as "%s" and sends "%s"', (saved, shown, sent) => {
  expect([shownDate(saved), sentDate(shownDate(saved))]).toEqual([shown, sent]);
});

it('knows a record again in which the service has made a number of a text, a row of a list of one, and nothing of what is empty', () => {
  // The two records also differ in the order of their keys, which must not matter either.
  const sent = { salary: '15000', remark: '', work: { name: 'Cedar', since: '' }, shares: [{ of: 'Paper Mill', percent: '5' }], posts: [] };
  const kept = { shares: { percent: 5, of: 'Paper Mill' }, work: { since: null, name: 'Cedar' }, posts: null, salary: 15000 };
  expect(textOf(kept)).toBe(textOf(sent));
});

// The first two rows use different sets of digits, Arabic-Indic and the extended ones. A misspelt
// month gives "invalid" instead of a guess.
it.each([
  ['ar', '٥ مارس ٢٠٢٤', '05 Mar 2024'],
  ['ar', '۱۱/۴/۲۰۲۴', '11 Apr 2024'],
  ['ar', '11 ابريل 2024', '11 Apr 2024'],
  ['en', '5 march 2024', '05 Mar 2024'],
  ['en', '5 Marsh 2024', 'invalid'],
])('takes a date typed on a page in "%s": %s', (language, typed, shown) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  TestBed.inject(TranslateService).use(language);
  expect(TestBed.inject(ShownDateAdapter).parse(typed)).toBe(shown);
});
