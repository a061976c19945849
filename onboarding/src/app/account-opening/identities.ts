import type { Values } from '../core/forms/fields';
import type { Person } from '../core/forms/persons';
import { shownDate } from '../core/forms/wire';
import { ID_TYPE_KYC_IND_DROPDOWN as idTypes } from '../core/models';
import { idOf } from './records';

/** What tells a person from others. Later forms keep their answers under the ID. */
export interface Identity {
  id: string;
  name: unknown;
  birthday: string;
  passport: unknown;
}

export const identityOf = ({ ID, NAME, DATEOFBIRTH, DOCUMENTS }: Person): Identity => ({
  ...{ id: ID, name: NAME, birthday: shownDate(DATEOFBIRTH), passport: DOCUMENTS?.[idTypes.PASSPORT]?.IDNUMBER },
});
export const identityIn = (row: Values): Identity => ({
  ...{ id: idOf(row), name: row['full_name'], birthday: shownDate(row['date_of_birth']), passport: row['passport_number'] },
});

/**
 * The ID of each person as they stand `now`. Some applicants type another person over one whom they named before, or write the same persons
 * in another order. So a corrected person keeps their ID, one who has moved takes it along, and somebody new gets a new one.
 */
export function idsOf(now: readonly Identity[], before: readonly Identity[]): readonly string[] {
  const isKnown = ({ id }: Identity) => before.some((one) => one.id === id);
  const stays = (one: Identity) => before.some((known) => known.id === one.id && isCorrected(known, one));
  const taken = new Set(now.filter(stays).map(({ id }) => id));
  return now.map((one) => {
    if (stays(one)) return one.id;
    const known = before.find((other) => !taken.has(other.id) && isSame(other, one));
    const id = known?.id ?? (isKnown(one) ? crypto.randomUUID() : one.id);
    taken.add(id);
    return id;
  });
}

/** Whether only one of the three differs: nobody corrects two at once. Brothers may share a birthday, and others a name. */
const isCorrected = (before: Identity, now: Identity) =>
  [before.name !== now.name, before.birthday !== now.birthday, !!before.passport && before.passport !== now.passport].filter(Boolean)
    .length < 2;

const isSame = (before: Identity, now: Identity) =>
  !!before.birthday &&
  before.birthday === now.birthday &&
  (before.name === now.name || (!!before.passport && before.passport === now.passport));
