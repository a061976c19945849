// The payments that have been added to the form, by kind.
import { confirmed } from '../../shell/ask';
import { change, type Row, type Rule } from '../../shell/form';
import { get } from '../../shell/fields';
import { chosenKind, kinds, type Kind } from './kinds';
import type { FormManager } from '../../../framework/forms/manager';

export const rowsOf = ({ type }: Kind): string => `BLK_TXN_${type}_ADDED_MULTIFORM`;
const frozen = ({ type }: Kind): string => `FREEZED_BLK_TXN_${type}_MULTIFORM`;

export interface Added {
  kind: Kind;
  index: number;
  payment: Row;
}
export const addedOf = (fm: FormManager, kind: Kind): Added[] =>
  ((fm.model.getValue<Row>(rowsOf(kind))?.CURRENT_FORM_DATA as Row[] | undefined) ?? []).map((payment, index) => ({
    kind,
    index,
    payment,
  }));
export const added = (fm: FormManager): Added[] => kinds.flatMap((kind) => addedOf(fm, kind));

/** `shown`: what the user reads of it. */
export const keepPayment = (fm: FormManager, { kind, index, payment }: Added, shown: Row = {}): void =>
  change(fm, { set: { CURRENT_FORM_DATA: payment, ...shown } }, index, rowsOf(kind));

/** Whether the form has as many payments as the bank allows, of this kind or altogether. */
export function isFull(fm: FormManager, kind: Kind): boolean {
  const isBeyond = (limit: string, count: number) => Boolean(get(fm, limit)) && count >= Number(get(fm, limit));
  return isBeyond(`${kind.type}_FORM_LIMIT`, addedOf(fm, kind).length) || isBeyond('TOTAL_FORM_LIMIT', added(fm).length);
}

/** A finished kind can't be chosen again. */
export const isFinished = (fm: FormManager, kind: Kind): boolean => Boolean(fm.model.getValue(frozen(kind)));
export function finish(fm: FormManager, kind: Kind): void {
  if (addedOf(fm, kind).length) fm.model.md[frozen(kind)] = addedOf(fm, kind).map(({ payment }) => payment);
}
/** The kind for which payments are being typed; none if that kind is finished. */
export function openKind(fm: FormManager): Kind | undefined {
  const kind = chosenKind(fm);
  return kind && !isFinished(fm, kind) ? kind : undefined;
}

/** Removes a payment. When the last one of a finished kind goes, that kind can be chosen again. */
export function takeOut(fm: FormManager, { kind, index }: Added): void {
  fm.removeAt(index, rowsOf(kind));
  if (!addedOf(fm, kind).length) change(fm, { empty: [frozen(kind)] });
}
export const remove =
  (kind: Kind): Rule =>
  async (fm, _value, [index = 0]) => {
    const chosen = addedOf(fm, kind)[index];
    if (await confirmed(chosen?.payment.REQUEST_ID ? 'ERR_BLK_TXN_UNANSWERED' : 'ERR_BLK_TXN_REMOVE', 'ERR_ERROR_CODE'))
      takeOut(fm, chosen);
  };
