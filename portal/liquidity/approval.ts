// Decisions on liquidity transactions. An approver signs with a one-time password and, if there is an agreement, first on paper.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed, Refused, text } from '../shell/ask';
import { signed } from '../activity/signing';
import { get } from '../shell/fields';
import { isComplete, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { showAccepted } from '../shell/outcome';
import { activityLists } from '../shell/transactions';
import { defineWindow } from '../shell/window';
import { codesFor, hold, isLiquidity, say, sentAs, settle, stopHolding, type LiquidityFunction } from './codes';
import { askReason } from './reason';
import type { FormManager } from '../../framework/forms/manager';

/** The transaction, as lists and windows name it. */
interface Decided extends Row {
  ACTION: LiquidityFunction;
  INPUT_REFERENCE_NO: string;
  INPUT_VER_NO: string;
  /** The name of this kind of transaction. */
  KIND: string;
}
/** Called with whether the user has decided. */
type Decision = (decided: boolean) => void;

const named = ({ ACTION, INPUT_REFERENCE_NO, INPUT_VER_NO }: Decided): Row => ({
  ACTION,
  ORIGINAL_FUNCTION_CODE: ACTION,
  INPUT_REFERENCE_NO,
  TXN_REF_NUM: INPUT_REFERENCE_NO,
  INPUT_VER_NO,
});

/** Names the decision by the transaction's version. Another signature or reason doesn't make it a second decision; a corrected transaction does. */
const versionOf = ({ INPUT_REFERENCE_NO, INPUT_VER_NO }: Decided): string => `${INPUT_REFERENCE_NO} ${INPUT_VER_NO}`;

const release = (transaction: Decided): void => void stopHolding(transaction.ACTION, named(transaction));

/** Sends a decision. If it is refused, the transaction has changed or is decided already, so the list is loaded again. */
const decideOn: typeof settle = (...request) =>
  settle(...request).catch((error: unknown) => {
    activityLists.reload();
    throw error;
  });

const outcomeIn = ({ AUTH_RESPONSE }: Row): Row => asList<Row>(AUTH_RESPONSE)[0] ?? {};

function tell(
  { ACTION: functionCode, INPUT_REFERENCE_NO: reference, KIND: kind }: Decided,
  /** Empty if the bank only says that it has the approval. */
  status: string,
  reply: Row,
  prefix = 'TXN_CONF',
): void {
  const at = outcomeIn(reply).PROCESS_DATE_TIME ?? reply.TXN_PROCESS_DATE_TIME;
  activityLists.reload();
  const message = status
    ? say(`${prefix}_${functionCode}${prefix === 'TXN_CONF' ? `_${status}` : ''}`)
    : `${kind} ${text('LBL_AUTH_SUCESS_MSG', TRB.CUSER)}`;
  showAccepted({ reference, status, functionCode, message, at, kind });
}

const SIGN = 'LQDY_SIGN_WINDOW';

interface Signed {
  transaction: Decided;
  demand: Row;
  done: Decision;
}

/** Sends an approval. The answer says what the bank still needs: a password, a printed agreement, a digital signature. */
async function authorizeLqdy(transaction: Decided, action: string, more: Row): Promise<boolean> {
  const reply = await decideOn(
    codesFor(transaction.ACTION),
    action,
    { ...named(transaction), INIT_AUTH: 'TRUE', ...more },
    versionOf(transaction),
  );
  // The password is for what the demand names.
  const { SEL_REF_NO, VERSION_NO, FUNC_CODE } = reply;
  const demanded = {
    ...transaction,
    ACTION: isLiquidity(FUNC_CODE) ? FUNC_CODE : transaction.ACTION,
    INPUT_REFERENCE_NO: SEL_REF_NO || transaction.INPUT_REFERENCE_NO,
    INPUT_VER_NO: VERSION_NO || transaction.INPUT_VER_NO,
  };
  if (reply.REAUTH_DATA?.REQ_REF_NO)
    return new Promise(
      (done) =>
        void openForm({
          form: SIGN,
          container: SIGN,
          exit: 'CUSTOM',
          set: { ABOUT: transaction.KIND },
          extra: { transaction: demanded, demand: reply, done } satisfies Signed,
        }),
    );
  if (reply.LA_TYPE) return printed(transaction, reply);
  const { INPUT_TXN_STATUS: status = '' } = reply;
  const { STATUS: outcome = 'success' } = outcomeIn(reply);
  if (!status && outcome !== 'success') throw new Refused(reply);
  tell(transaction, status, reply);
  return true;
}

/** Lets the user print the agreement and sign it on paper, before they sign here. */
async function printed(transaction: Decided, { LA_TYPE, SIGN_TEXT }: Row): Promise<boolean> {
  const { ACTION, INPUT_REFERENCE_NO } = transaction;
  const asks = (title: string, message: string): Promise<boolean> =>
    agreed({ title: text(title, TRB.COMMON), message: text(message, TRB.COMMON) });
  try {
    if (await asks('LBL_WARN', 'LA_PRINT_WARN_MSG')) {
      const { showAgreement } = await import('../activity/legal-agreement');
      await showAgreement(codesFor(ACTION), { INPUT_REFERENCE_NO, LA_TYPE });
      if (await asks('LA_IMPORTANT', 'LA_IMPORTANT_MESSAGE')) {
        const signature = await signed(named(transaction), SIGN_TEXT, codesFor(ACTION));
        return signature ? await authorizeLqdy(transaction, 'STR_DSA_AUTH_TXN', signature) : false;
      }
    }
  } catch (error) {
    release(transaction);
    throw error;
  }
  release(transaction);
  return false;
}

const confirm: Step = async (fm) => {
  const { transaction, demand, done }: Signed = fm.additionalConfig;
  const { REQ_REF_NO, DATE_TIME } = demand.REAUTH_DATA;
  const decided = await authorizeLqdy(transaction, 'MSG_REAUTH_TXN', {
    OTP: get(fm, 'TXN_SIGN_OTP'),
    REQ_REF_NO,
    DATE_TIME,
    ACTION_FROM_FORM: 'N',
    ACTION_FORM_ID: '',
    ACTION_WINDOW_ID: '',
  });
  VYRFORMCONTAINER.closeForm(fm);
  done(decided);
};

/** Leaves without a decision, so that others can decide on the transaction. */
const giveUp: Step = (fm: FormManager) => {
  const { transaction, done }: Signed = fm.additionalConfig;
  release(transaction);
  VYRFORMCONTAINER.closeForm(fm);
  done(false);
};

defineWindow({
  formId: SIGN,
  title: say('LBL_SIGN_TITLE'),
  bundleKey: TRB.LQDY,
  width: 420,
  items: [
    { itemId: 'ABOUT', itemType: 'TEXT', mode: 'view', displayNmKey: '' },
    { itemId: 'TXN_SIGN_OTP', itemType: 'PASSWORD', autocomplete: 'one-time-code', requiredInd: 'Y', maxLength: 10 },
  ],
  bar: { CONFIRM: say('LBL_AUTHORIZE'), CANCEL: say('LBL_CANCEL') },
  buttons: { [SIGN]: { CONFIRM: [(fm) => isComplete(fm), confirm], CANCEL: [giveUp] } },
});

export const approve = (transaction: Row): Promise<boolean> =>
  authorizeLqdy(transaction as Decided, 'STR_DSA_AUTH_TXN', {
    ACTION_FROM_FORM: 'Y',
    ACTION_FORM_ID: 'STR_DETAIL_VIEW',
    ACTION_WINDOW_ID: 'DetailStructureWindow',
  });

/** First takes the transaction for this user, so that nobody else approves it while they write the reason. */
export async function reject(row: Row): Promise<boolean> {
  const transaction = row as Decided;
  await hold('PRE_REJECT_TXN', transaction);
  return new Promise(
    (done) =>
      void askReason({
        async send(reason) {
          tell(
            transaction,
            'RO',
            await decideOn(
              codesFor(transaction.ACTION),
              'REJECT_TXN',
              { ...named(transaction), REJECT_REASON: reason },
              versionOf(transaction),
            ),
            'REJ_MSG',
          );
          done(true);
        },
        givenUp() {
          void stopHolding('CRSTAM', named(transaction));
          done(false);
        },
      }),
  );
}

export async function remove(row: Row): Promise<boolean> {
  const transaction = row as Decided;
  if (!(await agreed({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say('LBL_DELETE_QUESTION') }))) return false;
  const codes = sentAs(transaction.ACTION);
  const deleted = { ...named(transaction), ACTION: codes.function, INPUT_MODE: 'DELETE' };
  tell(transaction, 'DE', await decideOn(codes, 'DELETE_DEL_TXN_SUMMARY', deleted), 'DEL_MSG');
  return true;
}
