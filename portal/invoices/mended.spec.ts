/*
 * Drives invoice forms against the test bank and checks what their tables and fields hold after a
 * rejection, a payment of single items, a change of quantity, and in view mode. A test logs in,
 * opens a form with a record, and fires vyrexternalplugin on it to get a table as a Place, whose
 * text or columns it then examines. The global document has to be stubbed before that event, since
 * drawing creates elements. What the bank holds carries over within a test, so a second user can
 * act on what the first one sent.
 */
import { expect, test, vi } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { holds, logIn, shows, signed } from '../test-bank';
import '../payments/core/services';
import { acceptInvoice, amendedInvoice, newInvoice, payPresented } from '.';
import { rowsIn } from './items';
import type { RowTable } from '../shell/rows';

// Tests have no page: this stands in for its elements, and tables are only what they say.
class Place {
  textContent = '';
  columns: RowTable['columns'] = [];
  /**
   * Takes over the text and columns of the first child only, as they are at the call: a later
   * change to that child doesn't reach this place. Without a child, the default empties it.
   */
  replaceChildren = ({ textContent, columns } = new Place()) => void Object.assign(this, { textContent, columns });
}
// Vitest lifts this mock above the imports. That works because Place is only used inside the
// functions, which run after the class exists.
vi.mock('../shell/rows', () => ({
  drawRows({ rows, columns }: RowTable) {
    const element = Object.assign(new Place(), { columns });
    // Cells are joined by single spaces, row after row. A column without a text function shows the
    // raw field, and an empty cell still adds its space, which the exact comparisons below depend
    // on.
    const redraw = () =>
      void (element.textContent = rows.flatMap((row) => columns.map(({ id, text }) => text?.(row) ?? String(row[id]))).join(' '));
    redraw();
    return { element, redraw };
  },
  drawButtons: () => ({ element: new Place(), redraw() {} }),
}));

test.each([
  [
    'an acceptance',
    'AMIRA',
    'KARIM',
    acceptInvoice,
    ['RECPAY_ACC_INV_VIEW', 'WGT_PAY_INV_EIPPRP'],
    'RECORD',
    'HF-1004',
    () => screen.type({ INV_ACTION: 'A' }),
  ],
  [
    'a change that takes something off',
    'BEN',
    'DANA',
    amendedInvoice,
    ['RECPAY_AMD_INV_VIEW', 'WGT_REC_INV_EIPPRP'],
    'GRID_ADJ_AMT',
    'Broken',
    async () => {
      // The form fills in after it shows, so the starting amount is awaited before anything is
      // taken off: 14445.61 less 5 gives the 14440.61 awaited below.
      await holds({ INVOICE_AMOUNT: '14445.61' });
      screen.form.handlerEvent('vyrclick', 'GRID_ADJ_AMT_ADD');
      await shows('CONT_RECPAY_ADJUSTMENT');
      screen.type({ ADJ_NATURE: 'Broken', ADJ_AMT: '5' });
      screen.press('SUBMIT');
      await shows(amendedInvoice.container);
      await holds({ INVOICE_AMOUNT: '14440.61' });
    },
  ],
] as const)('%s that was rejected shows its invoices or items, though the form is drawn before the bank answers', async (...row) => {
  const [, maker, approver, form, [menuId, widget], table, text, fill] = row;
  const phone = await logIn(maker);
  // Asks as the maker unless another phone is given. The approver's list needs the other phone,
  // while the rejected record is read from the maker's.
  const listed = async (WIDGET_ID: string, of = phone) =>
    (await of.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '99' })).response.value.ALL_RECORDS as Record<
      string,
      string
    >[];
  const data = (await listed(widget)).find(({ INVOICE_NUMBER }) => INVOICE_NUMBER === 'HF-1004')!;
  VMHR.executeHandler(menuId, { menuId, record: { data } });
  await shows(form.container);
  await fill();
  screen.press('SUBMIT');
  await signed();
  const other = phone.another();
  await other.login(approver);
  const [waiting] = await listed('WGT_ACTSUM_PENDAUTH', other);
  await other.ask('REJECT_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [waiting] }), OD_REJECT_REASON: 'Wrong' });

  await openForm(openingSaved(form, 'edit'), (await listed('WGT_ACTSUM_REJTRAN'))[0]);
  // The stub lasts just for the drawing. The late rows must therefore appear in the element made
  // here, as createElement is gone by then.
  vi.stubGlobal('document', { createElement: () => new Place() });
  const drawn = screen.form.handlerEvent('vyrexternalplugin', table) as Place;
  vi.stubGlobal('document', undefined);
  // Shows that the table was drawn without its rows; otherwise the wait below would prove nothing
  // about a late answer.
  expect(drawn.textContent).not.toContain(text);
  await vi.waitFor(() => expect(drawn.textContent).toContain(text));
});

test('who pays single items sees which are paid already, and the approver which are paid with this payment', async () => {
  vi.stubGlobal('document', { createElement: () => new Place() });
  const phone = await logIn('AMIRA');
  const open = async (toPay: string): Promise<Place> => {
    const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_EIPP_INVOICE_SUMM', REFRESH_DATA: 'Y', limit: '99' });
    const data = response.value.ALL_RECORDS.find(({ INVOICE_NUMBER }: Record<string, string>) => INVOICE_NUMBER === 'EM-501');
    VMHR.executeHandler('EIP_INV_PAY', { menuId: 'EIP_INV_PAY', record: { data } });
    await shows(payPresented.container);
    await holds({ PAY_AMT_INV: toPay });
    return screen.form.handlerEvent('vyrexternalplugin', 'EIP_GRID_INV_ITEMS') as Place;
  };
  await open('1324.00');
  // Positions count from 0, so 1 is the second item, the mussels: 220.00 of the full 1324.00.
  screen.form.model.md.PAID_ITEMS = '1';
  screen.type({ ITEMWISE_PAYMENT: 'Y', EIP_PAYMENT_MODE: 'OT' });
  screen.type({ EIP_EXT_DEBIT_ACC_NO: '123456', EIP_DEBIT_BANK_REF_CODE: 'ABCDDEFF' });
  await holds({ PAY_AMT_INV: '220.00' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  const read = screen.form.handlerEvent('vyrexternalplugin', 'EIP_GRID_INV_ITEMS') as Place;
  // An exact match: the tuna is left out, and so is the column for the tick, which would leave a
  // space at the end.
  await vi.waitFor(() => expect(read.textContent).toBe('Mussels 8 220.00'));
  await signed();
  const other = phone.another();
  await other.login('KARIM');
  const { response } = await other.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH', REFRESH_DATA: 'Y', limit: '99' });
  // The mussels count as paid only once the approver has authorised the payment, so this comes
  // before the invoice is opened again.
  await other.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [response.value.ALL_RECORDS[0]] }) });

  const offered = await open('0.00');
  // Both items are chosen, but the paid one adds nothing: the sum is 1104.00, not 1324.00.
  screen.form.model.md.PAID_ITEMS = '0,1';
  screen.type({ ITEMWISE_PAYMENT: 'Y' });
  await holds({ PAY_AMT_INV: '1104.00' });
  // The two spaces after 1,104.00 surround the empty tick cell of the unpaid tuna.
  await vi.waitFor(() => expect(offered.textContent).toBe('Tuna loins 60 1,104.00  Mussels 8 220.00 ✓'));
  vi.stubGlobal('document', undefined);
});

test('a discount in percent holds for another quantity, one in money grows with it', async () => {
  const phone = await logIn('BEN');
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_REC_INV_EIPPRP', REFRESH_DATA: 'Y', limit: '99' });
  const data = response.value.ALL_RECORDS.find(({ INVOICE_NUMBER }: Record<string, string>) => INVOICE_NUMBER === 'HF-1004');
  VMHR.executeHandler('RECPAY_AMD_INV_VIEW', { menuId: 'RECPAY_AMD_INV_VIEW', record: { data } });
  await shows(amendedInvoice.container);
  await holds({ INVOICE_AMOUNT: '14445.61' });
  vi.stubGlobal('document', { createElement: () => new Place() });
  const { columns } = screen.form.handlerEvent('vyrexternalplugin', 'GRID_AWPO') as Place;
  vi.stubGlobal('document', undefined);
  // Three pieces at 0.125 each: a percentage of that is hardly a cent.
  const row = rowsIn(screen.form, 'GRID_AWPO')[2];
  // Calls the column's edit directly, as typing in the cell would. It changes the row in the
  // form's model, so each call builds on the one before.
  const type = (id: string, value: string) => columns.find((column) => column.id === id)!.edit!(row, value);
  // 3 × 0.125 is 0.375, and 2.5% of it is 0.009375. That exact value is kept for quantity 3, so
  // 10000 pieces give 31.25; scaling a rounded 0.01 would give 33.33.
  type('DISC_PERC', '2.5');
  type('QUANTITY', '10000');
  expect(row).toMatchObject({ DISC_PERC: '2.50', DISC_AMTT: '31.25' });
  // Back to 3 first, because an amount is noted together with the quantity at that moment: 0.02
  // for 3 pieces becomes 2.00 for 300.
  type('QUANTITY', '3');
  type('DISC_AMTT', '0.02');
  type('QUANTITY', '300');
  expect(row).toMatchObject({ DISC_AMTT: '2.00' });
});

test('an approver can open the files of an invoice, and its summary still sends them', async () => {
  vi.stubGlobal('document', { createElement: () => new Place() });
  await logIn('BEN');
  const open = async (extra = {}): Promise<Place> => {
    const set = { DOC_UPLOAD: [{ filename: 'note.pdf', enryptedFileName: '1.pdf' }] };
    await openForm({ form: newInvoice.form, container: newInvoice.container, mode: 'view', set, extra });
    await shows(newInvoice.container);
    return screen.form.handlerEvent('vyrexternalplugin', 'DOCUMENTS') as Place;
  };
  expect((await open()).textContent).toBe('note.pdf');
  expect((await open({ PRECONFIRM: 'Y' })).textContent).toBe('');
  // Looks at the form opened last, the one with PRECONFIRM: its table of files is empty, yet the
  // answers keep the field.
  expect(screen.form.listenerScope!.getAnswers!(screen.form.getModelData())).toHaveProperty('DOC_UPLOAD');
});
