import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { readingTime } from '../../platform/reading-time';
import type { Params } from '../binding';
import { frameworkText } from '../core/bundles';
import { Dialog } from '../core/dialog';
import { onceTold } from '../core/told';
import { clone, encode, getRandomNumber, isArray } from '../core/vyr';
import { fillPlaceholders } from './fill-placeholders';
import { forget, noteKnown, remembered, type Memory } from './unanswered';
import type { ModelData } from './model';

export const fingerprint = (...parts: unknown[]): string =>
  bytesToHex(sha256(utf8ToBytes(JSON.stringify([localStorage.getItem('customerid'), localStorage.getItem('user'), ...parts]))));
const kindOf = ({ INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_ACTION }: Params, ...more: unknown[]): string =>
  fingerprint(INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_ACTION, ...more);

const makeId = (): string => `${Date.now()}-${getRandomNumber()}`;

/** What somebody wants of the bank, until they have been told what became of it. The bank carries out an ID once, however often that arrives. */
export class Intention {
  readonly id: string;
  /** The bank may have it, and nobody knows. */
  isUnanswered: boolean;
  /** Fields and sub-forms that somebody has changed since. What the bank puts beside them, such as a balance, makes it no other intention. */
  readonly changed = new Set<string>();

  private readonly memory: Memory;

  /** It keeps from now on what was promised for an earlier one, if it is the same. */
  constructor(
    what: Pick<Memory, 'kind' | 'about'>,
    earlier?: Memory,
    private readonly sent: ModelData = {},
  ) {
    const form = makeId();
    this.id = earlier?.id ?? form;
    this.memory = { ...what, form, id: this.id, sentOn: earlier?.sentOn ?? Date.now() };
    this.isUnanswered = earlier !== undefined;
    if (earlier) forget(earlier, this.memory);
  }

  expectAnswer(): void {
    this.isUnanswered = true;
    forget(this.memory, this.memory);
  }

  /**
   * The bank has answered. What it has done is over once people have been told: until then they would do it again. What was refused they may, and
   * what names its own target is another deed the next time.
   */
  end(isRefused = false): void {
    this.isUnanswered = false;
    if (isRefused || this.memory.about) forget(this.memory);
    else onceTold(() => this.isUnanswered || forget(this.memory));
  }

  /** Whether the same form sends the same once more. No field tells of rows that a form draws itself. */
  isRepeated(kind: string, data: ModelData): boolean {
    const rows = Object.keys(data).filter((name) => isArray(data[name]));
    const isSame = (name: string) => encode(data[name] ?? '') === encode(this.sent[name] ?? '');
    return this.isUnanswered && this.memory.kind === kind && [...this.changed, ...rows].every(isSame);
  }
}

/** Nothing for whoever leaves the question. */
async function isTheSame(earlier: Memory): Promise<boolean | undefined> {
  const { clockText } = await import('./time-zones');
  const question = frameworkText(
    'MSG_SENT_BEFORE',
    'At {0} you sent a transaction of this kind, and the bank has not answered. If the bank has it, it stays as you sent it then. Is this the same one, or a further one?',
  );
  return new Promise((resolve) => {
    const answer = (isSame?: boolean) => () => {
      dialog.close();
      // What is pressed sooner was meant for a button that stood in the same place before.
      resolve(performance.now() - shownAt < readingTime.least ? isTheSame(earlier) : isSame);
    };
    const dialog = new Dialog({
      dialogType: 'WARNING',
      dialogStyle: 'YES_NO',
      title: frameworkText('LBL_CONFIRMATION'),
      message: fillPlaceholders(question, clockText(new Date(earlier.sentOn))),
      // The last button has the focus: a key that is pressed too soon must not pay twice.
      buttonText1: frameworkText('LBL_A_FURTHER_ONE', 'A further one'),
      buttonText2: frameworkText('LBL_THE_SAME_ONE', 'The same one'),
      yesHandler: answer(false),
      noHandler: answer(true),
      closeHandler: answer(),
    });
    dialog.show();
    const shownAt = performance.now();
  });
}

export interface SentForm {
  intention?: Intention;
  /** What it is done to, where no reference says that: a colleague whose access is asked about, for instance. */
  target?: string;
  getModelData(): ModelData;
}

/** With what a form is sent. Where the bank may have it already, only its user can tell; nothing when they have thought better of it. */
export async function intentionOf(form: SentForm, params: Params): Promise<Intention | undefined> {
  const data = clone(form.getModelData());
  // What is changed names itself: it isn't taken for what was made anew.
  const kind = kindOf(params, data.INPUT_REFERENCE_NO || '', data.INPUT_VER_NO || '', ...(form.target ? [form.target] : []));
  if (form.intention?.isRepeated(kind, data)) return form.intention;
  for (const earlier of remembered()
    .filter((other) => other.kind === kind)
    .reverse()) {
    const isSame = await isTheSame(earlier);
    if (isSame === undefined) return undefined;
    if (isSame) return (form.intention = new Intention({ kind }, earlier, data));
    noteKnown(earlier);
  }
  return (form.intention = new Intention({ kind }, undefined, data));
}

/** Of a request that names what it is done to: the same again is the same intention, unless another of its kind was sent since. */
export function intentionTo(params: Params, name?: string): Intention {
  const [kind, about] = [kindOf(params, 'named', name), fingerprint(name ?? params)];
  const earlier = remembered().filter((other) => other.kind === kind);
  earlier.filter((other) => other.about !== about).forEach((other) => forget(other));
  return new Intention(
    { kind, about },
    earlier.find((other) => other.about === about),
  );
}
