/*
 * Changes a user's password, and supplies the form and the texts for it. The reply opens the three
 * sealed entries with the request's salt, has `judge` rule on the old password, then checks the
 * new one and stores it. The order matters: nothing is said about the new password until the old
 * one has been accepted.
 */
import { clear, container, form, needed } from '../build';
import { refusals } from '../refusals';
import { openSecret } from '../secrets';
import { mostFailures } from '../ledger';
import { judge } from '../servlets/login';
import type { Answer, Share } from '../share';
import { words, type Words } from '../words';

/**
 * A refusal still carries `success: 'true'`. What went wrong is told by the status and its
 * message.
 */
const refusedAs = (reason: Words) => ({ success: 'true', CHANGE_PASSWORD_STATUS: 'failure', CHANGE_PASSWORD_STATUS_MSG: reason });
const refused = (english: string, arabic: string) => refusedAs(words(english, arabic));

const changePassword: Answer = ({ data, user, salt = '' }) => {
  // Each result may be undefined, which the checks below allow for. The order of the names must
  // match that of the variables.
  const [old, next, again] = ['OLD_PASSWORD', 'NEW_PASSWORD', 'CNF_PASSWORD'].map((field) => openSecret(String(data[field]), salt));
  // Comes before `judge`, so an entry that couldn't be opened isn't judged as a wrong password.
  if (old === undefined) return refusedAs(refusals.SALT_EXPIRED);
  // The verdict of `judge` decides, not the comparison alone.
  const isRefused = judge(user, old === user.password);
  // Has to follow `judge` and precede the general message: a refused user whose failures have
  // reached `mostFailures` hears of the lock, not of a wrong password.
  if (isRefused && user.failures >= mostFailures) return refusedAs(refusals.USER_LOCKED);
  if (isRefused) return refused('Your old password is not right.', 'كلمة المرور القديمة غير صحيحة.');
  // Refuses an empty entry, two entries that differ, and a password without a digit, a small
  // letter, a capital letter or eight characters. "Abcdefg1" passes; "abcdefg1" lacks the capital
  // and "Abcdef1" has only seven characters. All these cases share one message.
  if (!next || next !== again || !/^(?=.*\d)(?=.*[a-z])(?=.*[A-Z]).{8,}$/.test(next)) {
    return refused('The new password does not follow the rules.', 'كلمة المرور الجديدة لا تتبع القواعد.');
  }
  // Reached only when every check has passed, so a refusal leaves the stored password as it was.
  user.password = next;
  return { success: 'true', CHANGE_PASSWORD_STATUS: 'success' };
};

export const password: Share[] = [
  form({
    id: 'RESET_PWD_FORM',
    title: ['Change password', 'تغيير كلمة المرور'],
    items: [
      ['PASSWORD', 'OLD_PASSWORD', ['Old password', 'كلمة المرور القديمة'], needed()],
      ['PASSWORD', 'NEW_PASSWORD', ['New password', 'كلمة المرور الجديدة'], needed()],
      ['PASSWORD', 'CNF_PASSWORD', ['New password again', 'كلمة المرور الجديدة مرة أخرى'], needed()],
    ],
  }),
  container({
    id: 'RESET_PWD_CONT',
    form: 'RESET_PWD_FORM',
    codes: ['CUSER', 'CUSER', 'CHGPWD', 'CHANGE_PWD'],
    buttons: { SUBMIT_RESET: { label: ['Change', 'تغيير'] }, PWD_POLICY_RESET: { label: ['Rules', 'القواعد'] }, CLEAR_RESET: clear },
  }),
  {
    replies: { 'INIT_ACTION CHGPWD': changePassword },
    texts: {
      PELMOR: {
        Error: ['Error', 'خطأ'],
        Message: ['Message', 'رسالة'],
        MESSAGE: ['Message', 'رسالة'],
        Confirmation: ['Confirmation', 'تأكيد'],
        'Password Policies': ['Password Policies', 'قواعد كلمة المرور'],
        MSG_PASSWORD_UNANSWERED: [
          'The bank did not answer, so your new password may be valid already. When you log in next, try the new one first, then the old one.',
          'لم يرد البنك، وقد تكون كلمة المرور الجديدة سارية بالفعل. عند الدخول التالي جرّب الجديدة أولاً، ثم القديمة.',
        ],
      },
      CASH: {
        SUCCESS_MSG: ['Your password is changed. Please log in with the new one.', 'تم تغيير كلمة المرور. يرجى الدخول بالجديدة.'],
        FAILURE_MSG: ['Your password could not be changed.', 'تعذر تغيير كلمة المرور.'],
        REQUEST_FAILURE_MSG: ['The bank did not answer. Please try again later.', 'لم يرد البنك. يرجى المحاولة لاحقاً.'],
        PWD_POLICY_ONE: ['at least eight characters', 'ثمانية أحرف على الأقل'],
        PWD_POLICY_TWO: ['a small letter', 'حرف صغير'],
        PWD_POLICY_THREE: ['a capital letter', 'حرف كبير'],
        PWD_POLICY_FOUR: ['a digit', 'رقم'],
        PWD_POLICY_FIVE: ['The two new passwords differ.', 'كلمتا المرور الجديدتان مختلفتان.'],
        PWD_POLICY_SIX: ['none of your last three passwords', 'ليست من آخر ثلاث كلمات مرور'],
        PWD_POLICY_SEVEN: ['not your name', 'ليست اسمك'],
        PWD_POLICY_EIGHT: ['tell it to nobody, not even to the bank', 'لا تخبر بها أحداً، ولا حتى البنك'],
      },
      SCF: { LBL_TITLE: ['Please confirm', 'يرجى التأكيد'], CLR_CORF_WIN_MSG: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'] },
    },
  },
];
