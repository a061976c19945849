/*
 * Lets administrators shut out users of their company or let them in again, with two people
 * involved. Every button that sends something uses CORP_TXN, which `administer` answers: it finds
 * the user and any waiting request, then MODE leads to `request` or `decide`. A request waits in
 * ledger.userRequests until someone else decides, and access changes only on approval.
 * ledger.userDeeds keeps a record of both steps. The two lists show users and waiting requests,
 * and hide the menus where the handlers would refuse anyway.
 */
import { clear, container, form, list, needed, type Codes } from '../build';
import { daysFromNow } from '../dates';
import { mostFailures, type User } from '../ledger';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import { words, type Pair } from '../words';

/** A request of one administrator, on which another one decides. */
export interface UserRequest {
  id: string;
  gcif: string;
  /**
   * The id of the user whose access is in question, not of the one who asks.
   */
  user: string;
  /**
   * False means that the user is to be let in again.
   */
  isDisabling: boolean;
  maker: string;
  madeOn: string;
  /**
   * Also serves to recognise the request: `decide` compares it with the reason that the
   * administrator was shown.
   */
  reason: string;
  comment: string;
}

/** One step in a request about a user's access: asked for, approved or rejected. */
export interface UserDeed {
  /**
   * The request itself, since it leaves the waiting list once it is decided.
   */
  request: UserRequest;
  action: 'SAVE_TXN' | 'AUTH_TXN' | 'REJECT_TXN';
  by: string;
  on: Date;
}

/**
 * The header is nested twice under the same name. The status is RA while a request waits, AO once
 * approved and RO once rejected.
 */
const told = (reference: string, status: string, message: Pair) => ({
  success: 'true',
  TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_REF_NO: reference, OD_STATUS: status, OD_FUNCTION_ID: 'INTADMN', MESSAGE: words(...message) } },
});
const refused = (english: string, arabic: string) => refuse('INVALID_DATA', { ERR_MESS: [words(english, arabic)] });

/** Disables or enables a user, once two administrators have agreed on it. */
const administer: Answer = (call) => {
  const { data, user, ledger } = call;
  // The company must match as well, so a user of another company is answered like one that doesn't
  // exist.
  const target = ledger.users.find(({ id, gcif }) => id === data.USR_NUM && gcif === user.gcif);
  if (!target) return refuse('INVALID_DATA');
  // Compares objects, not ids: it relies on `user` being the very entry from ledger.users.
  if (target === user) return refused('You can’t do this to yourself.', 'لا يمكنك فعل ذلك بنفسك.');
  // The first match is enough, because `request` refuses a second one while one waits.
  const waiting = ledger.userRequests.find((each) => each.user === target.id);
  // Whatever doesn't start with DISABLE counts as letting the user in again.
  const isDisabling = String(data.MODE).startsWith('DISABLE');
  // The end of MODE tells the steps apart: with _AUTH it is a decision, otherwise a new request.
  return String(data.MODE).endsWith('_AUTH') ? decide(call, target, isDisabling, waiting) : request(call, target, isDisabling, waiting);
};

/**
 * Checks that the request is still the one shown, then that this administrator may approve and
 * isn't its maker. Only after that is it taken off the list, noted as a deed and, if approved,
 * applied to the user.
 */
function decide({ data, user, ledger }: Call, target: User, isDisabling: boolean, waiting?: UserRequest): object {
  // There may be another request about the same user by now, whose reason this administrator hasn't read.
  if (!waiting || waiting.isDisabling !== isDisabling || waiting.reason !== data.REASON)
    return refused('Someone has decided on this already.', 'تم البت في هذا الطلب مسبقاً.');
  if (!user.rights.includes('approve')) return refuse('NOT_ENTITLED');
  if (waiting.maker === user.id) return refused('Someone else has to decide on what you asked for.', 'يجب أن يبت شخص آخر فيما طلبته.');
  const isRejected = data.EVENT_ID === 'PWD_REJECT';
  // Removes this one object and leaves other requests waiting. After that, a second decision on it
  // finds nothing and is refused.
  ledger.userRequests = ledger.userRequests.filter((each) => each !== waiting);
  ledger.userDeeds.push({ request: waiting, action: isRejected ? 'REJECT_TXN' : 'AUTH_TXN', by: user.id, on: new Date() });
  if (isRejected) return told(waiting.id, 'RO', ['Rejected. Nothing has changed.', 'رُفض الطلب. لم يتغير شيء.']);
  // Clearing the failures matters when a user is let in again: with mostFailures of them, the list
  // would still show the user as locked.
  Object.assign(target, { isDisabled: isDisabling, failures: 0 });
  return told(
    waiting.id,
    'AO',
    isDisabling
      ? ['This user can no longer log in.', 'لم يعد بإمكان هذا المستخدم الدخول.']
      : ['This user can log in again.', 'يمكن لهذا المستخدم الدخول مجدداً.'],
  );
}

/**
 * Only records the wish; the user's access stays as it is until `decide` approves.
 */
function request({ data, user, ledger }: Call, target: User, isDisabling: boolean, waiting?: UserRequest): object {
  if (!user.rights.includes('make')) return refuse('NOT_ENTITLED');
  if (waiting) return refused('A request about this user is waiting already.', 'يوجد طلب معلق بشأن هذا المستخدم.');
  // Someone who could decide: same company, neither the maker nor the user concerned, with the
  // right to approve and not shut out. If a company has just A and B, A can't ask to shut out B,
  // since nobody would remain to approve it.
  const isLeft = ({ id: other, gcif, rights, isDisabled: isOut }: User) =>
    gcif === user.gcif && ![user.id, target.id].includes(other) && rights.includes('approve') && !isOut;
  // Without another administrator the request would wait for ever, and nobody could withdraw it.
  if (!ledger.users.some(isLeft))
    return refused(
      'Nobody is left in your company who could decide on this. Please call the bank.',
      'لا يوجد في شركتك من يمكنه البت في هذا. يرجى الاتصال بالبنك.',
    );
  // Numbered after the answers given so far: with 41 of them, the id is U000042.
  const id = `U${String(ledger.answered.size + 1).padStart(6, '0')}`;
  // The reason is kept word for word, because `decide` refuses if the text sent back differs at
  // all.
  const asked = {
    id,
    gcif: user.gcif,
    user: target.id,
    isDisabling,
    maker: user.id,
    madeOn: daysFromNow(0),
    reason: String(data.REASON),
    comment: String(data.COMNTS ?? ''),
  };
  // The same object goes into both lists: this one loses it on the decision, while the deeds keep
  // it.
  ledger.userRequests.push(asked);
  ledger.userDeeds.push({ request: asked, action: 'SAVE_TXN', by: user.id, on: new Date() });
  return told(id, 'RA', ['Someone else has to approve it.', 'يجب أن يعتمده شخص آخر.']);
}

const codes: Codes = ['ADMIN', 'ADMIN', 'INTADMN', 'PMNT_TRNFR', 'CORP'];
const ask = { SUBMIT: { label: ['Submit', 'إرسال'] as Pair, action: 'CORP_TXN' }, CLEAR: clear };
const approve = { label: ['Approve', 'اعتماد'] as Pair, action: 'CORP_TXN' };
const reject = { label: ['Reject', 'رفض'] as Pair, action: 'CORP_TXN', negative: true };
/**
 * The keys double as OD_TXN_TYPE in the waiting requests and as the values of REQUESTED in the
 * form, so they must stay the same in all three.
 */
export const choices: Record<string, Pair> = { DISABLE_USER: ['Shut out', 'إيقاف'], ENABLE_USER: ['Let in again', 'إعادة التفعيل'] };

export const administration: Share[] = [
  list({
    widget: 'WGT_CORP_ADMIN',
    view: 'CORP_ADMIN_VIEW',
    title: ['Users', 'المستخدمون'],
    codes: ['ADMIN', 'ADMIN', 'INTADMN'],
    columns: [
      ['LOGIN_ID', ['User', 'المستخدم']],
      ['USER_NAME', ['Name', 'الاسم']],
      ['STATUS_DESC', ['Status', 'الحالة']],
    ],
    // STATUS knows two values, while STATUS_DESC also tells who is locked after too many failures.
    // Such a user still has STATUS ACTIVE, and being shut out takes precedence over being locked.
    rows: ({ user, ledger }) =>
      ledger.users
        .filter(({ gcif }) => gcif === user.gcif)
        .map(({ id, gcif, name, isDisabled, failures }) => ({
          USER_NO: id,
          LOGIN_ID: id,
          USER_NAME: name,
          OD_GCIF: gcif,
          REQ_COUNTRY_CODE: 'DE',
          STATUS: isDisabled ? 'DISABLED' : 'ACTIVE',
          STATUS_DESC: isDisabled ? words('Shut out', 'موقوف') : failures < mostFailures ? words('Active', 'نشط') : words('Locked', 'مقفل'),
          // Administrators can't decide about themselves.
          ...(id === user.id && { MENUS_AVAILABLE: ['NONE'] }),
        })),
    menu: {
      CNTX_INIT_DISABLE: { label: ['Shut out', 'إيقاف'], needs: 'SAVE_TXN' },
      CNTX_INIT_ENABLE: { label: ['Let in again', 'إعادة التفعيل'], needs: 'SAVE_TXN' },
    },
  }),
  list({
    widget: 'WGT_CORP_ADMIN_PENDNG',
    view: 'CORP_ADMIN_PENDNG_VIEW',
    title: ['Waiting requests', 'الطلبات المعلقة'],
    codes: ['ADMIN', 'ADMIN', 'INTADMN'],
    columns: [
      ['USER_NAME', ['User', 'المستخدم']],
      ['KIND', ['Request', 'الطلب']],
      ['OD_MAKER_ID', ['Asked by', 'الطالب']],
      ['OD_MAKER_DATE', ['On', 'في'], 'date'],
      ['OD_REASON', ['Reason', 'السبب'], 'string', { place: 'details' }],
    ],
    rows: ({ user, ledger }) =>
      ledger.userRequests
        .filter(({ gcif }) => gcif === user.gcif)
        .map((each) => {
          // Gives undefined if the user is no longer in the ledger, so the row still appears,
          // without a name.
          const nameOf = (id: string) => ledger.users.find((person) => person.id === id)?.name;
          const OD_TXN_TYPE = each.isDisabling ? 'DISABLE_USER' : 'ENABLE_USER';
          // The menu is withheld from the maker and from the user concerned, the two whom `decide`
          // and `administer` would turn away.
          return {
            OD_USER_NO: each.user,
            OD_LOGIN_ID: each.user,
            REQ_COUNTRY_CODE: 'DE',
            OD_GCIF: each.gcif,
            OD_MAKER_DATE: each.madeOn,
            OD_MAKER_ID: nameOf(each.maker),
            USER_NAME: nameOf(each.user),
            OD_REASON: each.reason,
            OD_COMMENT: each.comment,
            OD_TXN_TYPE,
            KIND: words(...choices[OD_TXN_TYPE]),
            ...([each.maker, each.user].includes(user.id) && { MENUS_AVAILABLE: ['NONE'] }),
          };
        }),
    menu: {
      CNTX_PENDNG_AUTH: { label: ['Decide', 'البت'], needs: 'AUTH_TXN' },
      CNTX_PENDNG_REJCT: { label: ['Reject', 'رفض'], needs: 'AUTH_TXN' },
    },
  }),
  form({
    id: 'INIT_DISABLE_CORP',
    title: ['A user’s access', 'دخول المستخدم'],
    about: { to: 'LOGN_ID', also: ['REASON', 'COMNTS'] },
    items: [
      ['COMBO', 'REQUESTED', ['Request', 'الطلب'], { mode: 'view', choices }],
      ['STATIC', 'GRP_RIM', ['Company', 'الشركة']],
      ['STATIC', 'USR_NUM', ['Number', 'الرقم']],
      ['STATIC', 'LOGN_ID', ['User', 'المستخدم']],
      ['STATIC', 'USER_NAME', ['Name', 'الاسم']],
      ['TEXT', 'REASON', ['Reason', 'السبب'], needed({ maxLength: 60 })],
      ['TEXTAREA', 'COMNTS', ['Comment', 'ملاحظة'], { maxLength: 200 }],
      ['STATIC', 'OD_MAKER_ID', ['Asked by', 'الطالب']],
      ['STATIC_DATE', 'OD_MAKER_DATE', ['On', 'في']],
    ],
  }),
  container({ id: 'CON_DISABLE_CORP', form: 'INIT_DISABLE_CORP', codes, buttons: ask }),
  container({ id: 'CON_ENABLE_CORP', form: 'INIT_DISABLE_CORP', codes, buttons: ask }),
  container({
    id: 'CON_CORP_AUTH',
    form: 'INIT_DISABLE_CORP',
    codes,
    bundle: 'CON_CORP_AUTH',
    buttons: { SUBMIT: approve, REJECT: reject },
  }),
  container({ id: 'CON_CORP_REJCT', form: 'INIT_DISABLE_CORP', codes, bundle: 'CON_CORP_REJCT', buttons: { REJECT: reject } }),
  {
    replies: { 'CORP_TXN INTADMN': administer },
    texts: {
      PELMOR: { TITLE_DISABLE_USER: ['Shut a user out', 'إيقاف مستخدم'], TITLE_ENABLE_USER: ['Let a user in again', 'إعادة تفعيل مستخدم'] },
    },
  },
];
