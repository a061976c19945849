/*
 * Checks the wording for a list of rows in which one person differs and another does not. The
 * draft is a bare object with the parts that `textsOf` reads, and its empty `outdated` keeps the
 * template out of the test.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { Draft, Outdated } from './draft';
import { groupOf, select, text, type Values } from './fields';
import { OutdatedAnswersComponent } from './outdated-answers.component';
import { Rows } from './rows';

test('of each person changed on two devices, the applicant reads the name and what differs', () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const people = { k1: 'Karim Aziz', s1: 'Sara Omar' };
  // Offers a row only its own person, so a name can be found only if the list is asked with that
  // row's answers.
  const offered = ({ person }: Values) => Object.entries(people).flatMap(([value, name]) => (value === person ? { value, name } : []));
  const persons = new Rows({ person: select('', offered), full_name: text(''), city: text('') }, 2);
  const row = (id: keyof typeof people, city: string) => ({ id, person: id, full_name: people[id], city });
  // Karim's row is the same in all three versions, while Sara's city differs; hence he appears by
  // name alone.
  const [had, own, now] = ['Ajman', 'Dubai', 'Sharjah'].map((city) => [row('k1', 'Ajman'), row('s1', city)]);

  const shown = TestBed.createComponent(OutdatedAnswersComponent);
  const parts = { persons: { form: groupOf({}, { persons }), fields: {}, family: 'Form' } };
  shown.componentRef.setInput('draft', { parts, outdated: () => [] } as unknown as Draft);
  const outdated: Outdated = { part: 'persons', question: 'persons', answer: own, had: [had], now };
  expect(shown.componentInstance['textsOf'](outdated)).toMatchObject({
    kept: expect.stringContaining('Karim Aziz; Sara Omar, Sharjah'),
    own: expect.stringContaining('Karim Aziz; Sara Omar, Dubai'),
  });
});
