// Exchange-rate cards that companies keep themselves: one person changes them, another approves.
import { daysFromNow } from '../dates';
import type { Ledger, User } from '../ledger';
import { quote } from '../payments/rates';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import type { Fields } from '../transactions';

/**
 * The part of a card that a maker edits. It is a type of its own so that the approved values can
 * be set aside whole in `before` and put back with one `Object.assign`.
 */
interface Content {
  name: string;
  base: string;
  rates: { QUOTE_CCY: string; QUOTE_RATE: string }[];
}
/**
 * A new card starts as `RA` and becomes `AO` when approved or `RO` when rejected. Changing an
 * approved card makes it `RA` again with its old values in `before`; a rejection then returns it
 * to `AO`. `D` ends with the card's removal, or with `AO` if the deletion is rejected. Only a card
 * in `RA` has a `before`.
 */
export interface RateCard extends Content {
  id: number;
  gcif: string;
  /** Approved, waiting, rejected, to be deleted. */
  status: 'AO' | 'RA' | 'RO' | 'D';
  /**
   * Whoever last created or changed the card or asked for its deletion. This user may neither
   * approve nor reject it.
   */
  maker: string;
  /** The values that are valid until a change is approved. */
  before?: Content;
}
/**
 * Builds new objects on each call, because cards are changed in place and a shared list would
 * carry those changes along.
 */
export const seededCards = (): RateCard[] => [
  {
    id: 1,
    gcif: 'CEDAR',
    status: 'AO',
    maker: 'LAYLA',
    name: 'Budget 2027',
    base: 'EUR',
    rates: [
      { QUOTE_CCY: 'USD', QUOTE_RATE: '1.1' },
      { QUOTE_CCY: 'KWD', QUOTE_RATE: '0.33' },
    ],
  },
];

const currencies = ['AED', 'CHF', 'EGP', 'EUR', 'GBP', 'JPY', 'KWD', 'SAR', 'USD'];
/**
 * Gives the ledger's own card objects, not copies. Callers rely on this when they change a card or
 * compare cards with `===`.
 */
const own = ({ rateCards }: Ledger, { gcif }: User): RateCard[] => rateCards.filter((card) => card.gcif === gcif);
/** A changed card may have another name: it comes with the one that its maker had read. */
const find = ({ ledger, user }: Call, { CARD_READ, RATECARD_NAME }: Fields): RateCard | undefined =>
  own(ledger, user).find(({ name }) => name === ((CARD_READ as Fields | undefined)?.RATECARD_NAME ?? RATECARD_NAME));
/** The card's key in the users' settings. */
const keyOf = (id: number): string => `CARD_${id}`;

/** The cards with their valid values: a change or a deletion counts once somebody else has approved it. */
export const approvedCards = (ledger: Ledger, user: User): (Content & { key: string })[] =>
  own(ledger, user).flatMap(({ id, status, name, base, rates, before }) => {
    // A waiting card counts with its earlier values, or not at all if it was never approved. A
    // card in `D` still counts with its present values until the deletion is approved.
    const content = status === 'RA' ? before : status === 'RO' ? undefined : { name, base, rates };
    return content ? [{ ...content, key: keyOf(id) }] : [];
  });

/**
 * `isAsSeen` compares every field given here, so a field added here must also come back with an
 * approval or rejection, or it ends in `ERR_CONCR_ACCESS`.
 */
const recordOf = ({ name, base, rates, status }: RateCard): Fields => ({
  RATECARD_NAME: name,
  BASE_CCY: base,
  STATUS: status,
  QUOTE_RATES: rates,
});

/**
 * Allows up to 18 digits before the point and five after it: `1.`, `.5` and `0.33` pass, while `0`
 * and `1.123456` do not.
 */
const isRate = (rate: unknown): boolean => /^(\d{1,18}(\.\d{0,5})?|\.\d{1,5})$/.test(String(rate)) && Number(rate) > 0;
const contentIn = ({ RATE_CARD = '', BASE_CCY = '', QUOTE_RATES }: Fields): Content | undefined => {
  const rates = (Array.isArray(QUOTE_RATES) ? QUOTE_RATES : []) as Content['rates'];
  // A single bad rate refuses the whole card, as does a rate against the base currency itself. The
  // check for length is needed because `every` is true for an empty list.
  const isRight =
    String(RATE_CARD).trim() &&
    currencies.includes(String(BASE_CCY)) &&
    rates.length &&
    rates.every(({ QUOTE_CCY, QUOTE_RATE }) => currencies.includes(QUOTE_CCY) && QUOTE_CCY !== BASE_CCY && isRate(QUOTE_RATE));
  return isRight ? { name: String(RATE_CARD).trim(), base: String(BASE_CCY), rates } : undefined;
};

/**
 * Called after the card has been changed, so the status it reports is the new one.
 */
const done = (card: RateCard): object => ({
  success: 'true',
  TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: `R${card.id}`, OD_STATUS: card.status } },
  MADE_ON: daysFromNow(0),
});
/** Whether the approver has read exactly this version. */
const isAsSeen = (card: RateCard, seen: Fields): boolean =>
  Object.entries(recordOf(card)).every(([name, value]) => JSON.stringify(value) === JSON.stringify(seen[name]));

/** Lets a maker change a card, or an approver decide on a colleague's change. */
const change =
  (act: (call: Call, card: RateCard) => void, right: 'make' | 'approve'): Answer =>
  (call) => {
    // The card is looked up before anything is changed, since a change may give it another name.
    const card = find(call, call.data);
    if (!call.user.rights.includes(right)) return refuse('NOT_ENTITLED');
    if (!card) return refuse('UNKNOWN_TXN');
    if (right === 'approve' && card.maker === call.user.id) return refuse('OWN_TRANSACTION');
    // Approvers can decide only on what waits, `RA` or `D`. Makers can act on any card except one
    // that already waits to be deleted.
    if (right === 'approve' ? !['RA', 'D'].includes(card.status) : card.status === 'D') return refuse('OTHER_STATUS');
    // A maker may have changed the card again while the approver was reading. Without this check,
    // the approval would cover values that nobody but the maker has seen.
    if (right === 'approve' && !isAsSeen(card, call.data)) return refuse('ERR_CONCR_ACCESS');
    act(call, card);
    return done(card);
  };

const create: Answer = ({ ledger, user, data }) => {
  const content = contentIn(data);
  if (!user.rights.includes('make')) return refuse('NOT_ENTITLED');
  // The name must be new among all cards of the company, including waiting and rejected ones,
  // because `find` knows a card by its name alone.
  if (!content || own(ledger, user).some(({ name }) => name === content.name)) return refuse('INVALID_DATA');
  // The number is one above the highest of all companies, not just this one. The 0 makes the first
  // card of an empty ledger number 1.
  const card: RateCard = {
    ...content,
    id: Math.max(0, ...ledger.rateCards.map(({ id }) => id)) + 1,
    gcif: user.gcif,
    maker: user.id,
    status: 'RA',
  };
  ledger.rateCards.push(card);
  return done(card);
};
/** Whether a colleague's change has come in since this one began: it would be undone. */
function isOutdated(call: Call): boolean {
  const [card, read] = [find(call, call.data), call.data.CARD_READ as Fields | undefined];
  // The user's own earlier changes don't count. The present status replaces the one that was read,
  // so a colleague's change that has merely been approved since then, with the same values,
  // doesn't count either.
  return Boolean(card && read) && card!.maker !== call.user.id && !isAsSeen(card!, { ...read, STATUS: card!.status });
}
const modify: Answer = (call) => {
  const content = contentIn(call.data);
  if (isOutdated(call)) return refuse('ERR_CONCR_ACCESS');
  const changed = find(call, call.data);
  // Leaving out the card itself lets it keep its name while its rates change.
  const isTaken = own(call.ledger, call.user).some((card) => card.name === content?.name && card !== changed);
  if (!content || isTaken) return refuse('INVALID_DATA');
  // `before` is worked out before `content` overwrites the card, and an existing one is kept. If
  // an approved 1.1 is changed to 1.2 and then to 1.3, `before` still holds 1.1, so a rejection
  // returns to the last approved rate and not to 1.2.
  return change(
    ({ user }, card) =>
      Object.assign(card, {
        before: card.before ?? (card.status === 'AO' ? { name: card.name, base: card.base, rates: card.rates } : undefined),
        ...content,
        status: 'RA',
        maker: user.id,
      }),
    'make',
  )(call);
};
/**
 * Puts a new list into the ledger, so don't hold on to `ledger.rateCards` across this call.
 */
const drop = (ledger: Ledger, card: RateCard): void => {
  ledger.rateCards = ledger.rateCards.filter((each) => each !== card);
};
/**
 * Asks for a deletion. A change that still waits is dropped first: if the deletion is rejected, the approved values stay. A card that was
 * never approved is deleted without an approval.
 */
const requestDeletion = change(({ ledger, user }, card) => {
  // The earlier values are copied in first and `before` is cleared after them. An approved card
  // has no `before`, and `Object.assign` skips an undefined source.
  if (card.status === 'AO' || card.before) Object.assign(card, card.before, { before: undefined, status: 'D', maker: user.id });
  else drop(ledger, card);
}, 'make');
const remove: Answer = (call) => {
  const card = find(call, call.data);
  // Settings refer to a card by its number, such as `CARD_1`, so the choice survives a new name.
  // One user of the company who has chosen the card is enough to refuse its deletion.
  const isInUse = card && call.ledger.users.some(({ gcif, settings }) => gcif === card.gcif && settings.RATECARD === keyOf(card.id));
  return isInUse ? refuse('CARD_IN_USE') : requestDeletion(call);
};
const approve = change(({ ledger }, card) => {
  if (card.status === 'D') drop(ledger, card);
  Object.assign(card, { status: 'AO', before: undefined });
}, 'approve');
/** Returns to the values before the change. */
const reject = change(
  (_, card) =>
    Object.assign(
      card,
      card.status === 'D' ? { status: 'AO' } : card.before ? { ...card.before, before: undefined, status: 'AO' } : { status: 'RO' },
    ),
  'approve',
);

export const ownCards: Share = {
  functions: { FXRTMT: { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION: 'FXRTMT' } },
  replies: {
    'INIT_ACTION FXRTMT': ({ ledger, user }) => ({
      success: 'true',
      CCY_STATUS: own(ledger, user).map(recordOf),
      BASE_CCY_LIST: currencies,
    }),
    'LIB_VIEW FXRTMT': (call) => {
      const card = find(call, call.params);
      // Rates against another currency say nothing about these.
      const before = card?.before && {
        NAME_BEFORE: card.before.name,
        BASE_BEFORE: card.before.base,
        ...(card.before.base === card.base && { RATES_BEFORE: card.before.rates }),
      };
      // A name that isn't found still answers with success, but with an empty list and a message
      // key.
      return {
        success: 'true',
        LIB_RECORDS_LIST: card ? [{ ...recordOf(card), ...before }] : [],
        ...(!card && { ERR_MSG_KEY: 'MSG_REC_FND' }),
      };
    },
    'QUOTE_CCY_RATE FXRTMT': ({ params: { QUOTE_CCY, BASE_CCY = 'EUR' } }) => {
      const { side, rate } = quote(BASE_CCY, QUOTE_CCY);
      // Rates on a card count from its base currency. If the quote runs the other way, it is
      // turned round: a rate of 4 becomes `0.25000`, with the five decimals that `isRate` allows
      // at most.
      return { success: 'true', QUOTE_RATE_MAP: [{ QUOTE_RATE: side === 'D' ? rate : (1 / Number(rate)).toFixed(5) }] };
    },
    'LIB_CREATE FXRTMT': create,
    'LIB_MODIFY FXRTMT': modify,
    'LIB_DELETE FXRTMT': remove,
    'LIB_AUTH FXRTMT': approve,
    'LIB_REJECT FXRTMT': reject,
  },
  texts: {
    CUSER: {
      LBL_OWN_RATES: ['Our own rate cards', 'بطاقات أسعارنا'],
      LBL_RATE_CARD: ['Name', 'الاسم'],
      LBL_BASE_CCY: ['Base currency', 'العملة الأساسية'],
      LBL_QUOTE_CCY: ['Currency', 'العملة'],
      LBL_RATE_BEFORE: ['Before', 'سابقاً'],
      LBL_CCY_RATE: ['Rate', 'السعر'],
      LBL_CARD_STATUS: ['Status', 'الحالة'],
      CARD_AO: ['Approved', 'معتمدة'],
      CARD_RA: ['Waiting for approval', 'بانتظار الاعتماد'],
      CARD_RO: ['Rejected', 'مرفوضة'],
      CARD_D: ['Waiting to be deleted', 'بانتظار الحذف'],
      LBL_NEW_CARD: ['New', 'جديدة'],
      LBL_CHANGE_CARD: ['Change', 'تعديل'],
      LBL_DELETE_CARD: ['Delete', 'حذف'],
      LBL_APPROVE_CARD: ['Look at and approve', 'مراجعة واعتماد'],
      LBL_CARD_APPROVE: ['Approve', 'اعتماد'],
      LBL_CARD_REJECT: ['Reject', 'رفض'],
      LBL_ADD_CCYRATE: ['Add this rate', 'إضافة السعر'],
      LBL_REMOVE_CCYRATE: ['Remove the chosen', 'إزالة المحدد'],
      LBL_SEND_CARD: ['Send for approval', 'إرسال للاعتماد'],
      LBL_PLEASE_SELECT: ['Choose a card first.', 'اختر بطاقة أولاً.'],
      LBL_CANT_DELETE_DELETE: ['Choose only one card to change.', 'اختر بطاقة واحدة فقط للتعديل.'],
      LBL_CANT_DELETE_AUTH: ['Choose only one card to delete.', 'اختر بطاقة واحدة فقط للحذف.'],
      LBL_CANT_MULIT_AUTH: ['Choose only one card to approve.', 'اختر بطاقة واحدة فقط للاعتماد.'],
      LBL_PERFORM_DELETE_RO: ['This card was rejected.', 'رُفضت هذه البطاقة.'],
      LBL_PERFORM_DELETE_D: ['This card is being deleted.', 'هذه البطاقة قيد الحذف.'],
      LBL_PLEASE_SELECT_ONLY_AUTH_RECORD: ['This card is approved already.', 'هذه البطاقة معتمدة بالفعل.'],
      LBL_CONFIRMATION_SELECT: ['Delete this card?', 'هل تريد حذف هذه البطاقة؟'],
      LBL_REJECT_CONFIRM: ['Reject this?', 'هل تريد الرفض؟'],
      LBL_CONFIRMATION_CANCEL: ['Leave this window? What you entered is lost.', 'هل تريد المغادرة؟ سيضيع ما أدخلته.'],
      LBL_SELECT_BASE_CCY: ['Choose the base currency first.', 'اختر العملة الأساسية أولاً.'],
      LBL_PLEASE_SELECT_QUOTE_RATE: ['Choose a rate first.', 'اختر سعراً أولاً.'],
      LBL_NO_QUOTE_RATES: ['No rate yet', 'لا توجد أسعار بعد'],
      ERR_RATE_CARD_NAME: ['Enter a name.', 'أدخل اسماً.'],
      ERR_CREATE_MSG_RATECARD_NM: ['Another card has this name.', 'تحمل بطاقة أخرى هذا الاسم.'],
      ERR_CARD_CHARACTERS: ['Use only letters, digits and simple signs.', 'استخدم الأحرف اللاتينية والأرقام والعلامات البسيطة فقط.'],
      ERR_QUOTE_CCY: ['Choose the currency of this rate.', 'اختر عملة هذا السعر.'],
      ERR_CCY_RATE: ['Enter a rate above zero, with at most five decimals.', 'أدخل سعراً أكبر من الصفر بخمس منازل عشرية على الأكثر.'],
      MSG_CARD_SENT: ['Sent for approval.', 'أُرسلت للاعتماد.'],
      MSG_CARD_DONE: ['Done.', 'تم.'],
      LBL_ERRORS: ['Not possible', 'غير ممكن'],
      LBL_CANCEL: ['Cancel', 'إلغاء'],
    },
  },
};
