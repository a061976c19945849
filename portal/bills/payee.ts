// Saves a provider's service under a short name. At a desk, the header's menu opens this older form, too.
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { answerTo } from '../shell/answers';
import { ask, confirmed, text } from '../shell/ask';
import { offer } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, isComplete, join, type Row, type Rule, type Step } from '../shell/form';
import { opened, savedTransaction } from '../shell/saved';
import { send } from '../shell/steps';
import { askReason } from '../uploads/decisions';
import { billers, utilityPayee } from '.';
import './payee-window';
import type { FormManager } from '../../framework/forms/manager';

/**
 * The choices form a chain: the provider's name gives an ID from the list kept for this form, then
 * the bank names that provider's types, then it describes the chosen type. A new choice empties
 * fields further down before the bank is asked, and a reply is dropped if the field it was asked
 * for has changed meanwhile. Two forms share these rules and differ only in their form and
 * container ids. The lookups go through one request helper, whose extra values are spread last and
 * so win over the default language.
 */
const askPayees = <Reply extends object>(action: string, more: Row): Promise<Reply> =>
  ask<Reply>({ ...billers, page: 'BILFRM' }, action, { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...more });

/** The user chooses a provider by its name. The bank needs its ID, which is found here. */
const offered = new WeakMap<FormManager, Row[]>();
function takeId(fm: FormManager): void {
  const name = get(fm, 'UTILITY_PROVIDER_NAME');
  // Names are compared exactly, and the first match wins. Without a loaded list or a match the ID
  // becomes '', so the ID of an earlier provider can't stay beside a new name.
  const id = offered.get(fm)?.find(({ UTILITY_SERVICE_PROVIDER }) => UTILITY_SERVICE_PROVIDER === name)?.UTILITY_PROVIDER_ID ?? '';
  change(fm, { set: { UTILITY_PROVIDER_ID: id, UTILITY_PROVIDER_CODE: id } });
}

const offerProviders: Rule = async (fm) => {
  // Read before the request and the new offer, so that the name set again below is the one the
  // form had when this rule began.
  const chosen = get(fm, 'UTILITY_PROVIDER_NAME');
  const { PROVIDERS = [] } = await askPayees<{ PROVIDERS?: Row | Row[] }>('INIT_ACTION', { INPUT_MODE: 'BILLER_INITIATE' });
  // A single provider may come as a bare row, which asList turns into a list. It is stored before
  // takeId runs, because takeId searches it.
  offered.set(fm, asList(PROVIDERS));
  offer(fm, 'UTILITY_PROVIDER_NAME', PROVIDERS, 'UTILITY_SERVICE_PROVIDER');
  if (!chosen) return;
  change(fm, { set: { UTILITY_PROVIDER_NAME: chosen } });
  takeId(fm);
  await offerTypes(fm, chosen, get(fm, 'UTILITY_TYPE'));
};
/**
 * A type passed as the third argument is set again once its choices are there. After a new choice
 * of provider none is passed, so the type stays empty.
 */
async function offerTypes(fm: FormManager, provider: string, chosen = ''): Promise<void> {
  const reply = await answerTo(fm, ['UTILITY_PROVIDER_NAME'], () =>
    askPayees<{ TYPES?: Row[] }>('LOAD_COMBO_TYPE', { UTILITY_PROVIDER_NAME: provider }),
  );
  if (!reply) return;
  offer(fm, 'UTILITY_TYPE', reply.TYPES ?? [], 'UTILITY_TYPE', 'UTILITY_SERVICE_TYPE');
  if (chosen) change(fm, { set: { UTILITY_TYPE: chosen } });
}

/** This provider gives its customers no number. */
const isNumbered = (fm: FormManager): boolean => get(fm, 'UTILITY_PROVIDER_NAME') !== 'RC';
const providerChosen: Rule = (fm, provider: string) => {
  // For the provider 'RC' the number becomes 'NA' and its field is disabled. Any other choice
  // empties it, so neither 'NA' nor the number used with the former provider is carried over.
  change(fm, {
    empty: ['UTILITY_TYPE', 'SERVICE_DESCRIPTION'],
    set: { UTILITY_ACC_NUMBER: isNumbered(fm) ? '' : 'NA' },
    unmark: ['UTILITY_TYPE', 'UTILITY_ACC_NUMBER'],
  });
  // The former provider's types go before the new ones are requested. If the provider's name was
  // emptied, no request follows and the list stays empty.
  offer(fm, 'UTILITY_TYPE', [], '');
  // typeChosen sends this ID to the bank, so it has to be current before a type can be chosen.
  takeId(fm);
  return provider ? offerTypes(fm, provider) : undefined;
};
const typeChosen: Rule = async (fm, type: string) => {
  // The code follows the type even when that is empty, so the early return below leaves no old
  // code or description behind.
  change(fm, { empty: ['SERVICE_DESCRIPTION', 'SERVICE_TYPE'], unmark: ['UTILITY_ACC_NUMBER'], set: { UTILITY_TYPE_CODE: type } });
  if (!type) return;
  const reply = await answerTo(fm, ['UTILITY_TYPE'], () =>
    askPayees<{ RECORDS?: Row | Row[] }>('LOAD_COMBO_DESC', { UTILITY_TYPE: type, PROVIDER_ID: get(fm, 'UTILITY_PROVIDER_ID') }),
  );
  // Only the first record counts. What the reply calls UTILITY_SERVICE_TYPE is shown as
  // SERVICE_DESCRIPTION, while SERVICE_TYPE keeps its name. With no records, both become ''.
  const { UTILITY_SERVICE_TYPE = '', SERVICE_TYPE = '' } = asList(reply?.RECORDS)[0] ?? {};
  if (reply) change(fm, { set: { SERVICE_DESCRIPTION: UTILITY_SERVICE_TYPE, SERVICE_TYPE } });
};

/** Empties the field if another payee has this name. */
const nicknameTyped: Rule = async (fm, name: string) => {
  if (!name?.trim()) return;
  const { RECORD_EXIST } =
    (await answerTo(fm, ['PAYEE_NICKNAME'], () =>
      askPayees<Record<string, unknown>>('LIB_INIT_ACTION', { INPUT_MODE: 'PAYEENICKNAME_VALIDATE', PAYEE_NICKNAME: name }),
    )) ?? {};
  // The bank answers in text, so 'true' and 'false' are compared as strings. With a dropped reply
  // or any other value, none of these three lines acts, and the name and its flag stay as they
  // are.
  if (RECORD_EXIST === 'true') change(fm, { empty: ['PAYEE_NICKNAME'], set: { isPayeeNameExist: 'true' } });
  if (RECORD_EXIST === 'true') fm.markInvalid('PAYEE_NICKNAME', text('Payee Nick Name should be unique'));
  if (RECORD_EXIST === 'false') change(fm, { unmark: ['PAYEE_NICKNAME'], set: { isPayeeNameExist: 'false' } });
};

const typed = ['UTILITY_PROVIDER_NAME', 'UTILITY_ACC_NUMBER', 'SERVICE_DESCRIPTION', 'PAYEE_NICKNAME'];
const empty: Step = async (fm) => {
  if (!(await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE'))) return false;
  // When a saved payee is changed, its nickname is disabled. Emptying it would leave a blank that
  // the user couldn't fill, so CLEAR then empties the type and only the other three fields.
  const isChange = opened(fm).mode === 'edit';
  offer(fm, 'UTILITY_TYPE', [], '');
  change(fm, {
    empty: ['UTILITY_TYPE', ...typed.filter((field) => !isChange || field !== 'PAYEE_NICKNAME')],
    unmark: ['UTILITY_TYPE', ...typed],
  });
};

for (const [formId, container] of [
  [utilityPayee.form, utilityPayee.container],
  ['BILLER_INITIATE', 'BILLER_INITIATE'],
]) {
  defineForm({
    formId,
    enabled: { UTILITY_ACC_NUMBER: isNumbered },
    on: join(savedTransaction, {
      vyrpreinitialize: {
        // The edit mode is tested first, so it decides even if ACTION is 'DELETE'. Otherwise a
        // deletion shows the type as plain text, which needs no list of choices, and in the
        // remaining cases the nickname may contain spaces.
        form: (fm) =>
          opened(fm).mode === 'edit'
            ? { PAYEE_NICKNAME: { disabled: true } }
            : opened(fm).ACTION === 'DELETE'
              ? { UTILITY_TYPE: { itemType: 'TEXT' } }
              : { PAYEE_NICKNAME: { allowSpaces: true } },
      },
      vyrafterinitialized: { form: offerProviders },
      vyrpostmodelload: { form: offerProviders },
      vyrchange: { PAYEE_NICKNAME: nicknameTyped, UTILITY_PROVIDER_NAME: providerChosen, UTILITY_TYPE: typeChosen },
    }),
    buttons: {
      [container]: {
        SUBMIT: [send],
        CLEAR: [empty],
        REJECT: [(fm) => isComplete(fm), askReason('FORM_REJECT_REASON_BENE', 'CONTAINER_PAY_REJ_REASON')],
      },
    },
  });
}
