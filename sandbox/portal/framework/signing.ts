import { form, needed } from '../build';
import type { Share } from '../share';

/** The form in which users sign, below the transaction that they send or in a container of its own. */
const signing: Share[] = [
  form({
    id: 'TXN_SIGNING_MAINFORM',
    title: ['Sign', 'التوقيع'],
    items: [
      ['HIDDEN', 'AUTH_TYPE'],
      ['HIDDEN', 'PARAM1'],
      [
        'PASSWORD',
        'PARAM2',
        ['One-time password from your text message', 'كلمة المرور لمرة واحدة من رسالتك النصية'],
        needed({ maxLength: 6, vType: 'NUMERIC' }),
      ],
    ],
  }),
];
export default signing;
