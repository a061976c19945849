// What lists show comes from strangers, and a spreadsheet runs some texts as formulas.

const harmless = /^(?:-|[+-]?[\d.,]+(?: ?%| [A-Z]{3})?)$/;
/**
 * A cell begins also behind a tab, a line's end, and the semicolon that separates cells in much of the world, even between quotation marks.
 */
const formula = /(^|[;\t\r\n])(\s*[=+\-@])/g;

/** The same text for a cell of a spreadsheet, wherever it gets there: in a file or by copying. Amounts stay numbers. */
export const withoutFormula = (text: string): string => (harmless.test(text) ? text : text.replace(formula, "$1'$2"));

/** A cell of a CSV file. What isn't ours needs `withoutFormula` first. */
export const csvCell = (text: string): string => (/[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);
