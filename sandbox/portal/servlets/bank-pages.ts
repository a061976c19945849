import type { Servlet } from '../portal-env';
import { help } from '../registry';
import { words, type Language } from '../words';
import { page } from './page';

const missing = [
  words('Help', 'المساعدة'),
  words('This page is being written. Please ask your branch.', 'هذه الصفحة قيد الإعداد. يرجى سؤال فرعك.'),
] as const;

/** The help pages. They need no login. */
export const helpServlet: Servlet = (c) => {
  const language = c.req.param('language') as Language;
  const file = decodeURIComponent(c.req.path.split(`/${language}/`)[1]);
  const found = file === 'UnderConstruction.html' ? missing : help.get(file)?.map((each) => words(...each));
  if (!found) return c.notFound();
  const [title, text] = found.map((each) => each.in(language));
  return c.html(page(language, title, `<p>${text}</p>`));
};

const terms = words('Terms and conditions', 'الشروط والأحكام');

const signing = {
  title: words('Sign', 'التوقيع'),
  code: words('One-time password', 'كلمة المرور لمرة واحدة'),
  cancel: words('Cancel', 'إلغاء'),
};
/** The page on which users sign; it opens in a small window. */
const signingPage = (language: Language): string => `
  <style>h1{display:none}body{margin:12px!important;font-size:14px!important}p{margin:0 0 8px}</style><p id="text"></p><p><label>${signing.code.in(language)} <input id="code" autocomplete="off"></label></p>
  <button id="sign">${signing.title.in(language)}</button> <button id="cancel">${signing.cancel.in(language)}</button><script src="sign-window.js"></script>`;

/** The panel of each view of cash positions. */
const positionPanels: Record<string, string> = {
  CURRENT_DAY: 'CURRENTDAY_VIEW_PANEL',
  CROSS_ENTITY: 'CROSSENTITY_VIEW_PANEL',
  PROJECTED_CURRENCY_VIEW: 'PROJECTED_VIEW_PANEL',
  PROJECTED_ENTITY_VIEW: 'PROJECTED_VIEW_PANEL',
};
const positionStyle = `<style>table{width:100%;border-collapse:collapse}th,td{padding:4px;border-bottom:1px solid #ccc;text-align:end}
  th[scope^=row]{text-align:start}th{font-weight:400}summary,.part>*,tfoot *{font-weight:700}button{all:unset}header{display:none}</style>`;

/** Pages that the portal opens beside itself. One prints what stands in the window that opened it. */
export const windowServlet: Servlet = (c) => {
  const { language } = c.var.session.user!;
  const name = c.req.param('name');
  const { elementIdForConfirmationMsg: named = '', widgetSelected = '' } = c.var.params;
  const positions =
    name === 'cashPositionPrintWindow.html' && Object.hasOwn(positionPanels, widgetSelected) && positionPanels[widgetSelected];
  if (positions)
    return c.html(
      page(
        language,
        '',
        `${positionStyle}<div id="message" data-of="${positions}" data-whole="Y"></div><script src="print-window.js"></script>`,
      ),
    );
  const printed = name === 'ConfirmationMsgPrintWindow.jsp' ? 'printConfirmMsg' : name === 'PrintConfirm.jsp' && /^\w+$/.exec(named)?.[0];
  if (printed) return c.html(page(language, '', `<div id="message" data-of="${printed}"></div><script src="print-window.js"></script>`));
  if (name === 'SORVDSASign.jsp') return c.html(page(language, signing.title.in(language), signingPage(language)));
  if (name === 'TermsConditions.jsp') return c.html(page(language, terms.in(language), `<p>${missing[1].in(language)}</p>`));
  const [title, text] = missing.map((each) => each.in(language));
  return c.html(page(language, title, `<p>${text}</p>`));
};

/** Fills the page that prints. The parameters came by post, so the script can't read them from the address. */
export const printScript: Servlet = (c) =>
  c.body(
    `
  const message = document.getElementById('message');
  const shown = opener.document.getElementById(message.dataset.of);
  if (message.dataset.whole) message.append(document.importNode(shown, true));
  else message.innerText = shown.innerText;
  for (const part of message.querySelectorAll('details')) part.open = true;
  print();`,
    200,
    { 'content-type': 'text/javascript' },
  );

/** Gets the text to sign from the portal. If the window is closed without an answer, it reports that the user has given up. */
export const signScript: Servlet = (c) =>
  c.body(
    `
  const at = (id) => document.getElementById(id);
  const { component } = opener.telvori.dsa;
  let isAnswered = false;
  const answer = (signature) => {
    if (isAnswered) return;
    isAnswered = true;
    component.inParent(signature);
    close();
  };
  at('text').innerText = component.getDsaDataString();
  addEventListener('pagehide', () => answer({ CANCEL: 'Y' }));
  at('cancel').onclick = () => answer({ CANCEL: 'Y' });
  at('sign').onclick = () => answer(at('code').value ? { SIGNED_DATA: btoa(encodeURIComponent(at('text').innerText + at('code').value)) } : {});`,
    200,
    { 'content-type': 'text/javascript' },
  );
