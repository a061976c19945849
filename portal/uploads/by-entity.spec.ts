/*
 * Sends files of virtual accounts, invoices and marketplace lines through the real forms to the
 * sandbox bank. A maker chooses from lists that depend on one another, adds a file, submits and
 * confirms it; then another user approves it, and its lines turn up in the bank's lists. The
 * maker's form runs on the one shared screen, while other users mostly ask the bank directly
 * through a phone of their own. Further tests open saved files again, where the bank's words must
 * be matched with the codes in the lists.
 */
import { expect, test, vi } from 'vitest';
import { evaluateMetadata } from '../../framework/core/metadata-reader';
import { TWMC, TWMH } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import '../invoices';
import type { Phone } from '../../sandbox/portal/test-client';
import { openForm, type Opening } from '../shell/open';
import { EARH, openingSaved, VARH } from '../shell/transactions';
import { answers, holds, logIn, says, shows } from '../test-bank';
import { invoicesToCollect, virtualAccounts } from '.';

/** The lines that show below a file when it is only read. */
const linesIn = async (phone: Phone, WIDGET_ID: string) => {
  // The open form names the parameters itself, as it does before loading the list, so this needs
  // the right form on the screen. The phone decides who asks.
  const named = screen.form.handlerEvent('vyrbeforeload', WIDGET_ID) as object;
  return (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '9', ...named })).response.value.ALL_RECORDS;
};

test('each choice loads the next list, the bank names the kinds of files, and the form closes once the file is approved', async () => {
  const amira = await logIn();
  // The maker and the approver have the same form, with a field for the approver's token.
  answers('GET_FORM_METADATA', (reply) => {
    const { HEADER_FORM_METADATA: form } = (reply.response as { value: { HEADER_FORM_METADATA: { chd: object[] } } }).value;
    form.chd.push({ iId: 'PARAM2', iTy: 'TEXT', xTy: 'vyr-textfield' });
    return reply;
  });
  TWMH.executeHandler('VIRTUAL_ACCT_UPLOAD', TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('CONTAINER_VA_UPLOAD');
  // The form still loads its first lists after it shows. Typing waits for them.
  await vi.waitFor(() => expect(screen.form.loading).toBeUndefined());
  const data = () => screen.form.getModelData();
  screen.form.handlerEvent('vyrclick', 'VIEW_BUTTON');
  await says('Choose a template first');
  screen.type({ ENTITY_CODE: 'CEDTRD' });
  await vi.waitFor(() => expect(data().cif_detArray).toHaveLength(2));
  // Until the template is chosen, nobody knows which files it takes.
  screen.uploads('UPLOAD_FILE').add(new File(['a'], 'accounts.doc'));
  // The same kind of file is refused once a template is chosen. Here it is still taken, and it
  // must be gone when the template turns out to allow just TXT and CSV.
  expect(data().UPLOAD_FILE).toHaveLength(1);
  screen.type({ COORPORATE_NAME: 'CT02', TRANSACTION_TYPE: 'VAUPL', TEMP_NAME: 'VA1' });
  // The choices bring values with them: the entity's code, the company's and the template's file
  // types. The panel is checked after these have arrived.
  await vi.waitFor(() => expect(data()).toMatchObject({ ENTITY_CODE_KEYVALUE: 'CEDTRD', INPUT_CIF: 'CT02', FILE_TYPES: ['TXT', 'CSV'] }));
  expect(data().UPLOAD_FILE).toHaveLength(0);
  screen.uploads('UPLOAD_FILE').add(new File(['a'], 'accounts.pdf'));
  await says('one of these kinds: TXT, CSV');
  screen.uploads('UPLOAD_FILE').add(new File(['70001;Shop 1;C1'], 'accounts.csv'));
  screen.press('SUBMIT');
  await shows('CONTAINER_VA_UPLOAD_CONF');
  // The first cell becomes the number, and the others are joined: "70001;Shop 1;C1" reads 70001
  // and "Shop 1 · C1".
  expect(await linesIn(amira, 'FILEUPLOAD_DET_WIDGET')).toMatchObject([{ NUMBER: '70001', MORE: 'Shop 1 · C1' }]);
  // Kept from the summary, because the form is gone after the confirmation and the reference is
  // needed to find the transaction again.
  const { refNo } = data();
  screen.press('CONFIRM');
  await vi.waitFor(() => expect(screen.container?.itemId).toBe('wrapper-owner_CONTAINER_VYR_CONFIRM'));

  const karim = await (async () => {
    const phone = amira.another();
    await phone.login('KARIM');
    return phone;
  })();
  const { DETAIL } = await karim.ask('GET_TXN', { INPUT_REFERENCE_NO: refNo });
  // The saved transaction has words where the form had codes: CEDTRD has become Cedar Trading, and
  // CT02 stands behind the company's name.
  expect(DETAIL).toMatchObject({
    STATUS: 'RA',
    TXN_TO: 'accounts.csv',
    FORM_ID: virtualAccounts.form,
    ENTITY_CODE: 'Cedar Trading',
    COORPORATE_NAME: 'Cedar Export - CT02',
  });
  const { response } = await karim.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' });
  expect(response.value.ALL_RECORDS[0].TXN_MORE).toBe('Entity: Cedar Trading · Company: Cedar Export');
  await openForm({ ...virtualAccounts, container: 'CONTAINER_VA_UPLOAD_AUTH', mode: 'view', set: { Mode_Obj: 'view' }, extra: DETAIL });
  await shows('CONTAINER_VA_UPLOAD_AUTH');
  expect(await linesIn(karim, 'FILEUPLOAD_DET_WIDGET')).toHaveLength(1);

  // After a rejection it can be corrected: all choices are there, with their lists.
  await karim.ask('REJECT_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [DETAIL] }), OD_REJECT_REASON: 'Wrong entity' });
  // Opens the rejected file through the handler for saved transactions, with the maker's own view
  // of it. The form must turn the words back into codes, or its lists would have nothing chosen.
  await EARH.executeHandler('CORESVS', 'VASUPL', 'VAUPL', (await amira.ask('GET_TXN', { INPUT_REFERENCE_NO: refNo })).DETAIL);
  await shows('CONTAINER_VA_UPLOAD');
  await holds({ cif_detArray: [{ ENTITY_CODE: 'CT01' }, { ENTITY_CODE: 'CT02' }], ENTITY_CODE: 'CEDTRD', COORPORATE_NAME: 'CT02' });
  screen.press('SUBMIT');
  await shows('CONTAINER_VA_UPLOAD_CONF');
  // The reference is the same as before: a corrected file goes on as the same transaction, not as
  // a second one.
  expect(data()).toMatchObject({ refNo, INPUT_CIF: 'CT02' });
});

// Two directions of the same upload. Invoices to collect end as Raised, those to pay as Accepted.
// In the first, the chosen value joins two codes with "-#-", and the part before it becomes
// INPUT_CIF: I-CEDAR-#-CEDAR gives I-CEDAR. In the second, one code fills both INPUT_CIF and
// INPUT_CVA.
test.each([
  [
    'EIPP_FILEUPLOAD',
    'BEN',
    'DANA',
    'CONTAINER_EIPP_UPLOAD',
    { ENTITY_CODE: 'HARBFD' },
    'I-CEDAR-#-CEDAR',
    { INPUT_CIF: 'I-CEDAR' },
    'WGT_REC_INV_EIPPRP',
    'Raised',
  ],
  [
    'EIPP_PAY_FILEUPLOAD',
    'AMIRA',
    'KARIM',
    'CONTAINER_EIPP_PAY_UPLOAD',
    { ENTITY_CODE: 'CEDTRD' },
    'I-HARBOUR',
    { INPUT_CIF: 'I-HARBOUR', INPUT_CVA: 'I-HARBOUR' },
    'WGT_PAY_INV_EIPPRP',
    'Accepted',
  ],
])(
  '%s: each line is an invoice once somebody else approves the file',
  async (key, maker, approver, container, entity, CIF, chosen, WIDGET_ID, STATUS) => {
    const phone = await logIn(maker);
    TWMH.executeHandler(key, TWMC.EVENT_CLICK, { menuClick: 'true' });
    await shows(container);
    const form = screen.form.formId;
    await vi.waitFor(() => expect(screen.form.loading).toBeUndefined());
    const data = () => screen.form.getModelData();
    screen.type(entity);
    await vi.waitFor(() => expect(data().cif_detArray).not.toHaveLength(0));
    screen.type({ CIF, UPLOAD_TYPE: 'INPYUL', TEMP_NAME: 'INV1' });
    await vi.waitFor(() => expect(data()).toMatchObject({ ...chosen, FUNC_CODE: 'INPYUL', FILE_TYPES: ['TXT', 'CSV'] }));
    // Three pieces at 11.35 make 34.05. Dates have the day first, which is why 31/02/2027 below is
    // no date.
    const first = 'HF-5001;EUR;04/01/2027;04/02/2027;Salmon;3;11.35';
    const send = (lines: string[]) => {
      screen.uploads('UPLOAD_FILE').add(new File([lines.join('\n')], 'invoices.csv'));
      screen.press('SUBMIT');
    };
    // A decimal comma must not make the amount a hundred times as large or, where commas separate the cells, lose the cents.
    for (const [lines, problem] of [
      [[first, first], 'Line 2: Another one has this number'],
      [[first.replace('11.35', '11,35')], 'Line 1: This can’t be carried out'],
      [['', first.replace('11.35', '11,35').replaceAll(';', ',')], 'Line 2: This can’t be carried out'],
      [[first.replace(';3;', ';1.000;')], 'Line 1: This can’t be carried out'],
      [[first.replace('04/02/2027', '31/02/2027')], 'Line 1: This can’t be carried out'],
    ] as const) {
      send([...lines]);
      await says(problem);
      screen.answer('okHandler');
      // Takes the refused file out, so that the next round sends its own file alone.
      screen.form.resetUploadPanel();
    }
    // The second line has a currency with three decimals: 1000 pieces at 0.041 make 41.000 KWD.
    // The bank must neither round the price nor add the two currencies together.
    send([first, 'HF-5002;KWD;04/01/2027;04/02/2027;Ice;1000;0.041']);
    await shows(`${container}_CONF`);
    expect(await linesIn(phone, 'FILE_UP_DETAILS')).toMatchObject([{ INVOICE_NUMBER: 'HF-5001' }, { ITEM: 'Ice', PRICE: '0.041' }]);
    screen.press('CONFIRM');
    await shows('CONTAINER_VYR_CONFIRM');
    const other = phone.another();
    await other.login(approver);
    const rows = async (widget: string) =>
      (await other.ask('INIT_DATA_ACTION', { WIDGET_ID: widget, REFRESH_DATA: 'Y', limit: '99' })).response.value.ALL_RECORDS;
    // The approver's first waiting row is this file. It stays in an array of one, and it is opened
    // below as the list would open it.
    const waiting = (await rows('WGT_ACTSUM_PENDAUTH')).slice(0, 1);
    expect(waiting[0]).toMatchObject({ TXN_TO: 'invoices.csv', TXN_MORE: expect.stringContaining('Lines: 2, 34.05 EUR, 41.000 KWD') });
    // The page's requests read this phone's cookie each time they are sent, so from here on the
    // screen acts for the approver. The metadata is loaded again because it was the maker's.
    phone['cookie'] = other['cookie'];
    evaluateMetadata(await phone.post('MetadataServlet', {}));
    // Who only approves files has no right to the lists for new ones.
    answers('GET_SELLER', () => ({ success: 'false' }));
    await openForm({ form, container: `${container}_AUTH`, mode: 'view', set: { Mode_Obj: 'view' }, extra: () => waiting[0] });
    await shows(`${container}_AUTH`);
    screen.press('AUTHORIZE');
    await shows('CONTAINER_VYR_CONFIRM');
    // The later line of the file comes first in the list. The amounts are quantity times price,
    // with the decimals of their currencies.
    expect((await rows(WIDGET_ID)).slice(0, 2)).toMatchObject([
      { INVOICE_NUMBER: 'HF-5002', INVOICE_AMT: '41.000', STATUS },
      { INVOICE_NUMBER: 'HF-5001', INVOICE_AMT: '34.05', STATUS },
    ]);
  },
);

// Both buyers share the internal code I-1 and the name Cedar, so neither can tell them apart. The
// saved text "Cedar - SOUTH" ends with the code that does, and the form must come back to
// I-1-#-SOUTH rather than to the first buyer with I-1.
test('a rejected file of invoices comes back with its own buyer, also where another one has the same number', async () => {
  await logIn('BEN');
  const buyer = (COUNTER_PARTY_CIF: string) => ({ INTERNAL_CIF: 'I-1', COUNTER_PARTY_CIF, BUYERNAME: 'Cedar' });
  answers('GET_SELLER', () => ({ success: 'true', CIF_DETAIL: { CIF_DET: [buyer('NORTH'), buyer('SOUTH')] } }));
  const saved = { ENTITY_CODE: 'Harbour Foods', ENTITY_CODE_KEYVALUE: 'HARBFD', CIF: 'Cedar - SOUTH', INPUT_CIF: 'I-1' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL: saved }));
  await openForm({ ...invoicesToCollect, set: { Mode_Obj: 'edit' }, extra: { TXN_REF_NUM: '1' } });
  await holds({ CIF: 'I-1-#-SOUTH' });
});

test('an approver without a right to the lists reads what was chosen from them in words', async () => {
  await logIn('DANA');
  const words = { ENTITY_CODE: 'Harbour Foods', CIF: 'Cedar - SOUTH', TEMP_NAME: 'Monthly' };
  const saved = { ...words, ENTITY_CODE_KEYVALUE: 'HARBFD', INPUT_CIF: 'I-1', TEMP_KEYVALUE: 'INV1' };
  answers('GET_TXN', () => ({ success: 'true', DETAIL: saved }));
  // Refuses the lists, so the form has no entries in which to look up the codes.
  answers('INIT_ACTION', () => ({ success: 'false' }));
  await openForm(openingSaved(invoicesToCollect, 'view'), { TXN_REF_NUM: '1' });
  await shows(invoicesToCollect.container);
  // Checks the words after loading has ended. Earlier they could still be there just because the
  // refusal hadn't arrived.
  await vi.waitFor(() => expect(screen.form.loading).toBeUndefined());
  await holds(words);
});

// In each row the two lines differ in one number: 2001 against 20, and 330.01 against 330.00. The
// first is refused, the second goes through, and the last value is what the marketplace must then
// show.
test.each([
  [
    'PURCUP',
    'PO1',
    'PO-990;EUR;01/12/2030;TUN-3;2001',
    'PO-990;EUR;01/12/2030;TUN-3;20',
    'WGT_EIP_OWN_ORDERS',
    { PO_NUMBER: 'PO-990', PO_AMOUNT: '368.00', STATUS: 'Raised' },
  ],
  ['ACCINVUP', 'ACC1', 'EM-502;330.01;A', 'EM-502;330.00;A', 'WGT_EIPP_INVOICE_SUMM', { INVOICE_NUMBER: 'EM-502', STATUS: 'Accepted' }],
])('%s: the lines of a file for the marketplace are carried out', async (UPLOAD_TYPE, TEMP_NAME, wrong, right, widget, row) => {
  const phone = await logIn();
  TWMH.executeHandler('EIP_FILE_UPLOAD', TWMC.EVENT_CLICK, { menuClick: 'true' });
  await shows('CONTAINER_EIP_UPLOAD');
  // Asks for a template before anything is chosen, which must give a message instead of a file.
  screen.form.handlerEvent('vyrclick', 'TEMPLATE_BUTTON');
  await says('Choose first what the file does');
  screen.answer('okHandler');
  screen.type({ UPLOAD_TYPE });
  // Until the template is chosen, nobody knows which files it takes.
  screen.uploads('UPLOAD_FILE').add(new File(['a'], 'market.pdf'));
  // Choosing the template also judges the file that is already in the panel: the PDF is refused
  // now, since FILE_TYPE is CSV.
  screen.type({ TEMP_NAME });
  await vi.waitFor(() =>
    expect(screen.form.getModelData()).toMatchObject({
      SUB_PROD: 'EIPFILUP',
      FUNC_CODE: UPLOAD_TYPE,
      TEMPLATE_NO: UPLOAD_TYPE,
      FILE_TYPE: 'CSV',
    }),
  );
  await says('one of these kinds: CSV');
  screen.answer('okHandler');
  // The form stays open after the refused line, so the second file is sent from the same form with
  // the same choices. The panel is emptied first in both rounds: of the PDF, then of the refused
  // file.
  for (const line of [wrong, right]) {
    screen.form.resetUploadPanel();
    screen.uploads('UPLOAD_FILE').add(new File([line], 'market.csv'));
    screen.press('SUBMIT');
    // The accepted file has no message to wait for; its summary is awaited after the loop.
    if (line === right) continue;
    await says('Line 1: ');
    screen.answer('okHandler');
  }
  await shows('CONTAINER_EIP_UPLOAD_CONF');
  screen.press('CONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  const karim = phone.another();
  await karim.login('KARIM');
  const rows = async (id: string) =>
    (await karim.ask('INIT_DATA_ACTION', { WIDGET_ID: id, REFRESH_DATA: 'Y', limit: '99' })).response.value.ALL_RECORDS;
  // The array must match in length too: one file waits here, so the refused attempt has left
  // nothing behind.
  expect(await rows('WGT_PENDAUTH_FUPLD_EIP')).toMatchObject([{ OD_FILE_NAME: 'market.csv', ACTION: UPLOAD_TYPE }]);
  const waiting = (await rows('WGT_ACTSUM_PENDAUTH')).slice(0, 1);
  // The approver sees its lines.
  await openForm(VARH.executeHandler('EIP', 'EIPFILUP', UPLOAD_TYPE, waiting[0]) as Opening, waiting[0]);
  await shows('CONTAINER_EIP_UPLOAD');
  // The number is the line's first cell, such as PO-990. The approver's phone asks for it,
  // although the screen is still logged in as the maker.
  expect(await linesIn(karim, 'FILEUPLOAD_DET_WIDGET')).toMatchObject([{ NUMBER: right.split(';')[0] }]);
  // Approves through the approver's own phone for the same reason. A record without an error code
  // has been carried out.
  expect(
    (await karim.ask('AUTH_TXN', { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: waiting }) })).RECORDS[0].ERR_CODE,
  ).toBeUndefined();
  expect(await rows(widget)).toContainEqual(expect.objectContaining(row));
});
