/*
 * Serves short public pages of terms from a table, by language and file name. It needs no session;
 * an unknown language or name gives a 404.
 */
import type { Servlet } from '../portal-env';
import { page } from './page';

/**
 * Names stand here without a country: a request for "TC_PAYMNT_BKSIFT_CRIFT_AE.htm" finds
 * "TC_PAYMNT_BKSIFT_CRIFT.htm".
 */
const pages: Record<string, Record<string, [title: string, text: string]>> = {
  en_US: {
    'TC_PAYMNT_BKSIFT_CRIFT.htm': [
      'Transfers between your accounts',
      'The bank books a transfer on its value date. Up to the cut-off of that day it can be rejected; after that it is final.',
    ],
    'UnderConstruction.html': ['Terms and conditions', 'These terms are being written. Please ask your branch for them.'],
  },
  ar_SA: {
    'TC_PAYMNT_BKSIFT_CRIFT.htm': [
      'التحويل بين الحسابات',
      'يقيد البنك التحويل في تاريخ استحقاقه. يمكن رفضه حتى موعد الإقفال في ذلك اليوم، وبعده يصبح نهائياً.',
    ],
    'UnderConstruction.html': ['الشروط والأحكام', 'هذه الشروط قيد الإعداد. يرجى طلبها من فرعك.'],
  },
};

/** What the bank publishes for everyone. */
export const termsServlet: Servlet = (c) => {
  const { language = '', page: asked = '' } = c.req.param() as Record<string, string>;
  // The terms are the same in each country.
  const name = asked.replace(/_[A-Z]{2}\.htm$/, '.htm');
  // Both keys come from the address, so inherited names such as "constructor" must not count as
  // entries.
  const found = Object.hasOwn(pages, language) && Object.hasOwn(pages[language], name) && pages[language][name];
  if (!found) return c.notFound();
  const [title, text] = found;
  return c.html(page(language, title, `<p>${text}</p>`));
};
