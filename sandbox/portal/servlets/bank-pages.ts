import type { Servlet } from '../portal-env';
import { words, type Language, type Words } from '../words';
import { page } from './page';

const missing = [
  words('Help', 'المساعدة'),
  words('This page is being written. Please ask your branch.', 'هذه الصفحة قيد الإعداد. يرجى سؤال فرعك.'),
] as const;
const helpFiles: Record<string, readonly [title: Words, text: Words]> = {
  'Account_Details_Help.htm': [
    words('Account details', 'تفاصيل الحساب'),
    words('The available balance is what you can spend now.', 'الرصيد المتاح هو ما يمكنك إنفاقه الآن.'),
  ],
  'Initiate_Investment_Help.htm': [
    words('New deposit', 'وديعة جديدة'),
    words(
      'Choose from left to right: each list shows what the bank still has. The rate is for just this amount and term.',
      'اختر بالترتيب: تعرض كل قائمة ما يتوفر لدى البنك. السعر خاص بهذا المبلغ وهذه المدة.',
    ),
  ],
  'Initiate_Call_CD_Help.htm': [
    words('Money on call', 'سحب وديعة تحت الطلب'),
    words('The money arrives once the days of notice are over.', 'يصل المبلغ بعد انتهاء أيام الإشعار.'),
  ],
  'Amend_Settlement_Instruction_Help.htm': [
    words('Other instructions', 'تعليمات أخرى'),
    words('They hold from their approval on, for all that is paid out later.', 'تسري منذ اعتمادها على كل ما يُصرف لاحقاً.'),
  ],
  'UnderConstruction.html': missing,
};

/** What explains the portal, for everyone. */
export const helpServlet: Servlet = (c) => {
  const language = c.req.param('language') as Language;
  const file = c.req.path.split(`/${language}/`)[1];
  if (!Object.hasOwn(helpFiles, file)) return c.notFound();
  const [title, text] = helpFiles[file].map((each) => each.in(language));
  return c.html(page(language, title, `<p>${text}</p>`));
};

const terms = words('Terms and conditions', 'الشروط والأحكام');

const signing = {
  title: words('Sign', 'التوقيع'),
  code: words('One-time password', 'كلمة المرور لمرة واحدة'),
  cancel: words('Cancel', 'إلغاء'),
};
const signingPage = (language: Language): string => `
  <p id="text"></p><p><label>${signing.code.in(language)} <input id="code" autocomplete="off"></label></p>
  <button id="sign">${signing.title.in(language)}</button> <button id="cancel">${signing.cancel.in(language)}</button><script src="sign-window.js"></script>`;

/** Pages that the portal opens beside itself. One prints what stands in the window that opened it. */
export const windowServlet: Servlet = (c) => {
  const { language } = c.var.session.user!;
  const name = c.req.param('name');
  const { elementIdForConfirmationMsg: named = '' } = c.var.params;
  const printed = name === 'ConfirmationMsgPrintWindow.jsp' ? 'printConfirmMsg' : name === 'PrintConfirm.jsp' && /^\w+$/.exec(named)?.[0];
  if (printed) return c.html(page(language, '', `<div id="message" data-of="${printed}"></div><script src="print-window.js"></script>`));
  if (name === 'SORVDSASign.jsp') return c.html(page(language, signing.title.in(language), signingPage(language)));
  if (name === 'TermsConditions.jsp') return c.html(page(language, terms.in(language), `<p>${missing[1].in(language)}</p>`));
  const [title, text] = missing.map((each) => each.in(language));
  return c.html(page(language, title, `<p>${text}</p>`));
};

/** The address has no parameters: they came by post. */
export const printScript: Servlet = (c) =>
  c.body(
    `
  const message = document.getElementById('message');
  const shown = opener.document.getElementById(message.dataset.of);
  message.innerText = shown.innerText;
  print();`,
    200,
    { 'content-type': 'text/javascript' },
  );

/** Asks the portal for what is to be signed. Closed without an answer, it tells that the user gave up. */
export const signScript: Servlet = (c) =>
  c.body(
    `
  const at = (id) => document.getElementById(id);
  const tell = (message) => opener.postMessage(message, location.origin);
  let isAnswered = false;
  const answer = (signature) => {
    if (isAnswered) return;
    isAnswered = true;
    tell({ dsa: 'answer', answer: signature });
    close();
  };
  addEventListener('message', ({ source, data }) => { if (source === opener && data.dsa === 'data') at('text').innerText = data.data; });
  addEventListener('pagehide', () => answer({ CANCEL: 'Y' }));
  at('cancel').onclick = () => answer({ CANCEL: 'Y' });
  at('sign').onclick = () => answer(at('code').value ? { SIGNED_DATA: btoa(encodeURIComponent(at('text').innerText + at('code').value)) } : {});
  tell({ dsa: 'ready' });`,
    200,
    { 'content-type': 'text/javascript' },
  );
