/*
 * Serves documents by file name: first the files in the ledger that belong to the user's company,
 * then the bank's own, which are drawn as PDF in the user's language when asked for.
 * `paperTemplates` stands before the list export, picks out one export format and hands it to
 * `documentServlet` under a fixed name.
 */
import { toPdf } from '../files/pdf';
import type { Ledger } from '../ledger';
import type { Servlet } from '../portal-env';
import { localised, words, type Words } from '../words';

/** The bank's own documents, by file name: a title, the headings, and rows below them. */
const documents: Record<string, [title: Words, headings: Words[], ...rows: Words[][]]> = {
  'UserGuide.pdf': [
    words('User guide', 'دليل المستخدم'),
    [words('Where', 'المكان'), words('What you find there', 'ما تجده هناك')],
    [
      words('Accounts', 'الحسابات'),
      words('Balances, statements, and what you can start from an account', 'الأرصدة والكشوف وما يمكن بدؤه من الحساب'),
    ],
    [words('Payments', 'المدفوعات'), words('New payments, payees, batches and files', 'المدفوعات الجديدة والمستفيدون والدفعات والملفات')],
    [words('Activity', 'النشاط'), words('What waits for approval, drafts and templates', 'ما ينتظر الاعتماد والمسودات والنماذج')],
  ],
  'Charges.pdf': [
    words('Charges', 'الرسوم'),
    [words('Service', 'الخدمة'), words('Price in EUR', 'السعر باليورو')],
    [words('Transfer between your accounts', 'تحويل بين حساباتك'), words('0.00', '0.00')],
    [words('Domestic transfer', 'تحويل محلي'), words('0.50', '0.50')],
    [words('Payment at a branch', 'دفع لدى الفرع'), words('5.00', '5.00')],
  ],
  'PaymentTemplates.pdf': [
    words('Payments on paper', 'الدفع بنموذج ورقي'),
    [words('Payment', 'نوع الدفع'), words('Write down', 'اكتب')],
    [
      words('Domestic transfer', 'تحويل محلي'),
      words('Your account, name and IBAN of the payee, amount', 'حسابك، اسم المستفيد ورقم الآيبان، المبلغ'),
    ],
    [
      words('Transfer abroad', 'تحويل إلى الخارج'),
      words('The same, BIC of the payee’s bank, who pays the charges', 'ما سبق، رمز BIC لبنك المستفيد، ومن يتحمل الرسوم'),
    ],
    [
      words('Draft', 'شيك مصرفي'),
      words('Your account, whom it is for, amount, who collects it', 'حسابك، اسم المستفيد، المبلغ، ومن يستلمه'),
    ],
  ],
};

/** The portal asks for this document with a list's export request. */
export const paperTemplates =
  (ledger: Ledger): Servlet =>
  (c, next) => {
    // Any other format goes on to the next handler.
    if (c.var.params.EXPORT_FORMAT !== 'STATIC_TEMPLATE_PDF') return next();
    // Written into the request's parameters because `documentServlet` reads the name from there,
    // so this has to come before the call.
    c.var.params.DOWNLOAD_FILENAME = 'PaymentTemplates.pdf';
    return documentServlet(ledger)(c, next);
  };

/** The bank's documents, and files that users of the same company have sent. */
export const documentServlet =
  (ledger: Ledger): Servlet =>
  async (c) => {
    const { DOWNLOAD_FILENAME: name = '' } = c.var.params;
    const { language, gcif, settings } = c.var.session.user!;
    // A file of another company is passed over like an unknown name, so the answer doesn't reveal
    // that it exists. A company's own file comes before a bank document of the same name.
    const sent = ledger.files.get(name);
    if (sent?.gcif === gcif) {
      // Only as a download: nobody has checked the file, so the browser must not open it by itself.
      return c.body(await sent.file.arrayBuffer(), 200, {
        'content-type': 'application/octet-stream',
        'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(sent.file.name)}`,
      });
    }
    // Looks at own keys only: a name such as "toString" would otherwise find something that every
    // object inherits.
    if (!Object.hasOwn(documents, name)) return c.text('The bank has no such document.', 404);
    // Each pair of words becomes one string, while the nesting stays: title first, then headings,
    // then rows.
    const [title, headings, ...rows] = localised(documents[name], language) as [string, string[], ...string[][]];
    // One flag for each of the two columns: only the prices in the list of charges are numbers.
    const file = await toPdf({ title, headings, rows, isNumber: [false, name === 'Charges.pdf'], language, settings });
    // The name is one of the keys above by now, so it can stand in the header without encoding.
    return c.body(new Uint8Array(file), 200, { 'content-type': 'application/pdf', 'content-disposition': `inline; filename="${name}"` });
  };
