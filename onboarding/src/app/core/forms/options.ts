import type { OptionRow } from '../models';

/** One choice of a select, a radio group or a multi-select: the code that is stored and the text (or text key) that is shown. */
export interface Option {
  value: string;
  name: string;
  /** On show, but not to be picked. */
  disabled?: boolean;
}

/** The bank's lists name their codes and texts in different ways. */
const pairs = [
  ['VALUE', 'ELABORATED_VALUE'],
  ['countryCode', 'description'],
  ['cityCode', 'description'],
  ['id', 'text'],
  ['value', 'name'],
] as const;

export function toOptions(rows: readonly Partial<OptionRow & Option>[] | null | undefined): readonly Option[] {
  return (rows ?? []).flatMap((row) => {
    const [code, text] = pairs.find(([name]) => row[name] != null) ?? [];
    return code ? { value: String(row[code]).trim(), name: String(row[text!] ?? row[code]) } : [];
  });
}

/** The answers of every yes/no question; `flag` turns them into what the service keeps. */
export const yesOrNo: readonly Option[] = [
  { value: 'Yes', name: 'Fields.YES' },
  { value: 'No', name: 'Fields.NO' },
];
