// What the rules of a form ask the bank. Its buttons wait for the answers, and nobody signs a form that lacks one.
import { frameworkText } from '../../framework/core/bundles';
import { LOGGER } from '../../framework/core/logger';
import { reasonsOf } from '../../framework/core/refusal';
import { stands } from '../../framework/forms/standing';
import { agreed, Refused } from './ask';
import { valuesOf } from './fields';
import { meantAt, plain } from './refusals';
import type { FormManager } from '../../framework/forms/manager';
import type { Ids, Where } from './form';

interface Question {
  rule: unknown;
  at: Where;
  /** Whether the field still has the value that was asked about. */
  isStill(): boolean;
  askAgain(): void;
  answer: Promise<void>;
  failure?: unknown;
  /** The rule itself waits for the form's answers, as that of a button in the form does. */
  isWaiting: boolean;
}
const questions = new WeakMap<FormManager, Question[]>();
const questionsOf = (fm: FormManager): Question[] => questions.get(fm) ?? [];
const lacking = (fm: FormManager): Question[] => questionsOf(fm).filter(({ failure, isStill }) => failure && isStill());

/** Counts how often something has begun to wait for a form's answers. */
let waits = 0;

/** Runs a rule for this field. When it asks the bank, that takes the place of what it asked before. */
export function run(fm: FormManager, field: string, at: Where, rule: () => unknown, name: unknown): unknown {
  const before = waits;
  const answer = rule();
  const isWaiting = waits > before;
  if (!(answer instanceof Promise)) return answer;
  const value = meantAt(fm, field, at);
  const question: Question = {
    rule: name,
    at,
    isWaiting,
    isStill: () => meantAt(fm, field, at) === value,
    askAgain: () => void run(fm, field, at, rule, name),
    answer: answer.then(
      () => {},
      (error) => {
        LOGGER.error('A rule failed', error);
        question.failure = error;
      },
    ),
  };
  const others = questionsOf(fm).filter((other) => other.rule !== name || String(other.at) !== String(at));
  questions.set(fm, [...others, question]);
}

/** Waits for what is being asked now. A rule that begins with it follows those before it. */
export const answers = (fm: FormManager): Promise<unknown> => Promise.all(questionsOf(fm).map(({ answer }) => answer));

/** Why the form can't go on: in the bank's words, where it has refused an answer. */
function whatIsMissing(fm: FormManager): string {
  const reasons = lacking(fm).flatMap(({ failure }) => (failure instanceof Refused && failure.reply ? reasonsOf(failure.reply) : []));
  const known = [...new Set(reasons)].filter(Boolean);
  if (known.length) return [...known, frameworkText('MSG_ASK_AGAIN', 'Nothing has been sent. Ask the bank again?')].join(' ');
  return frameworkText(
    'MSG_NOT_ANSWERED',
    'The bank has not answered a question about this form, so it can not go on yet. Nothing has been sent. Ask the bank again?',
  );
}

/**
 * Whether the form has all that its rules asked for. If not, the user is told and may ask again. Even when the answers come then, they are
 * to be read before the next press.
 */
export async function isAnswered(fm: FormManager): Promise<boolean> {
  waits++;
  // A rule that waits here must not wait for itself, or the form would never go on.
  const others = () => Promise.all(questionsOf(fm).map(({ answer, isWaiting }) => isWaiting || answer));
  await others();
  if (!lacking(fm).length) return true;
  const title = frameworkText('LBL_NOT_ANSWERED', 'Something is missing');
  while (lacking(fm).length && (await agreed({ title, message: whatIsMissing(fm) }))) {
    for (const { askAgain } of lacking(fm)) askAgain();
    await others();
  }
  return false;
}

/**
 * The bank's answer to a question about these fields, or about what a function makes of them. Nothing if they have changed meanwhile, or the form
 * has gone: whatever changed them has asked anew.
 */
export async function answerTo<Answer>(
  fm: FormManager,
  about: Ids | (() => unknown),
  question: () => Promise<Answer>,
): Promise<Answer | undefined> {
  const isStill = stands(typeof about === 'function' ? about : () => Object.values(valuesOf(fm, about)).map(plain));
  const answer = await question();
  return isStill() && !fm.destroyed ? answer : undefined;
}

/** For what is only good to know: the form goes on without it. */
export const ifAnswered = <Answer>(answer: Promise<Answer>): Promise<Answer | undefined> =>
  answer.catch((error) => void LOGGER.error('A question was not answered', error));
