import type { Servlet } from '../portal-env';

/** The bank's own documents, by file name: a heading, then the lines below it. */
const documents: Record<string, string[]> = {
  'UserGuide.pdf': [
    'Corvexa - user guide', 'Accounts: balances, statements and what you can start from an account.', 'Payments: new payments, payees, batches and files.',
    'Activity: what waits for approval, drafts and templates.',
  ],
  'Charges.pdf': ['Corvexa - charges', 'Transfer between your accounts: free', 'Domestic transfer: 0.50 EUR', 'Payment at a branch: 5.00 EUR'],
};

/** A page of text as a PDF: numbered objects, and a table that says at which byte each begins. */
function pdf([title, ...lines]: string[]): string {
  const written = (line: string) => `(${line.replace(/[\\()]/g, '\\$&')}) Tj 0 -22 Td`;
  const page = `BT /F1 20 Tf 60 780 Td ${written(title)} /F1 11 Tf ${lines.map(written).join(' ')} ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>', '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`, '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let text = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = text.length;
    text += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  return `${text}xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF`;
}

export const documentServlet: Servlet = (c) => {
  const { DOWNLOAD_FILENAME: name = '' } = c.var.params;
  if (!Object.hasOwn(documents, name)) return c.text('The bank has no such document.', 404);
  return c.body(pdf(documents[name]), 200, { 'content-type': 'application/pdf', 'content-disposition': `inline; filename="${name}"` });
};
