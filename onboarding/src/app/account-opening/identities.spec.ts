/*
 * Checks which IDs `idsOf` gives out when Karim and Rima were named before and the form now holds
 * them corrected, swapped, entered again or replaced.
 */
import { type Identity, idsOf } from './identities';

const karim: Identity = { id: 'karim', name: 'Karim Aziz', birthday: '05 Mar 1988', passport: 'A1' };
const rima: Identity = { id: 'rima', name: 'Rima Saleh', birthday: '01 Feb 1991', passport: 'B2' };
/**
 * Keeps the row's ID but takes over all other answers, as when an applicant types another person
 * into the same row.
 */
const typedOver = (one: Identity, other: Identity) => ({ ...other, id: one.id });

// The namesake differs in birthday and passport, which is one too many for a correction, and the
// other birthday rules out a match, so the ID is new.
test.each([
  ['a corrected name', [{ ...karim, name: 'Kareem Aziz' }, rima], ['karim', 'rima']],
  ['a corrected birthday', [{ ...karim, birthday: '06 Mar 1988' }], ['karim']],
  ['a new passport', [{ ...karim, passport: 'A2' }], ['karim']],
  ['a namesake', [{ ...karim, birthday: '07 Apr 1960', passport: 'A2' }], ['new']],
  ['a twin', [{ ...karim, name: 'Kamal Aziz', passport: 'A2' }], ['new']],
  ['another person', [typedOver(karim, { ...rima, name: 'Omar Nasser', birthday: '12 Nov 1979' }), rima], ['new', 'rima']],
  ['the second person, who is first by now', [typedOver(karim, rima)], ['rima']],
  ['both in another order', [typedOver(karim, rima), typedOver(rima, karim)], ['rima', 'karim']],
  ['one who was taken off and entered again', [rima, { ...karim, id: 'row' }], ['rima', 'karim']],
  ['one who was entered again under a corrected name', [{ ...karim, id: 'row', name: 'Kareem Aziz' }], ['karim']],
])('later forms know %s by the right answers', (_, now, ids) => {
  // A new ID is random, so whatever is neither `karim` nor `rima` is compared as `new`.
  expect(idsOf(now, [karim, rima]).map((id) => (id in { karim, rima } ? id : 'new'))).toEqual(ids);
});
