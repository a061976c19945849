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

/**
 * What a user wants of the bank, from the first attempt until they know the outcome. All attempts have one ID, which the bank carries out
 * once.
 */
export class Intention {
  readonly id: string;
  /** It was sent, and no answer has come: the bank may have carried it out. */
  isUnanswered: boolean;
  /** Fields and sub-forms that the user has changed since. What the bank fills in, such as a balance, doesn't make it another intention. */
  readonly changed = new Set<string>();

  private readonly memory: Memory;
  private lastAttempt?: (isRefused: boolean) => void;

  /** With `earlier`, which the user has called the same, it goes on under the ID of that. */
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

  /** Begins an attempt. The function that it returns is called once the bank has answered. */
  attempt(): (isRefused: boolean) => void {
    const isAgain = this.isUnanswered;
    const answered = (isRefused: boolean): void => {
      // A second attempt may be refused for a wrong password or an ended session: that says nothing about the first one, which the bank may
      // have carried out. Nor does an answer end anything when a later attempt is still under way.
      if (!(isRefused && isAgain) && this.lastAttempt === answered) this.end(isRefused);
    };
    this.lastAttempt = answered;
    this.expectAnswer();
    return answered;
  }

  expectAnswer(): void {
    this.isUnanswered = true;
    forget(this.memory, this.memory);
  }

  /**
   * The bank has answered. After a success the ID is kept until the user has been told: before that, they might do the same again. It is
   * given up at once after a refusal, and where the request names its target: to do that again is meant.
   */
  private end(isRefused: boolean): void {
    this.isUnanswered = false;
    if (isRefused || this.memory.about) forget(this.memory);
    else onceTold(() => this.isUnanswered || forget(this.memory));
  }

  /** Whether the same form sends the same once more. Rows that a form draws itself report no changes, so they are always compared. */
  isRepeated(kind: string, data: ModelData): boolean {
    const rows = Object.keys(data).filter((name) => isArray(data[name]));
    const isSame = (name: string) => encode(data[name] ?? '') === encode(this.sent[name] ?? '');
    return this.isUnanswered && this.memory.kind === kind && [...this.changed, ...rows].every(isSame);
  }
}

/** Asks the user. Nothing when they close the question without an answer. */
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

/**
 * The intention to send a form with. Where an earlier attempt has no answer, the user says whether this is the same; nothing when they go
 * back.
 */
export async function intentionOf(form: SentForm, params: Params): Promise<Intention | undefined> {
  const data = clone(form.getModelData());
  // A change names the record that it is about, so it is never taken for a new one.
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

/** For a request that names what it is done to. Sent again, it is the same intention, unless another of its kind was sent in between. */
export function intentionTo(params: Params, name?: string): Intention {
  const [kind, about] = [kindOf(params, 'named', name), fingerprint(name ?? params)];
  const earlier = remembered().filter((other) => other.kind === kind);
  earlier.filter((other) => other.about !== about).forEach((other) => forget(other));
  return new Intention(
    { kind, about },
    earlier.find((other) => other.about === about),
  );
}
