/*
 * Runs the submit, save-as-template and clear handlers on real form managers, while the requests,
 * the file post and the product services are faked. `open` registers a definition, opens a form on
 * it and returns the button config that the handlers take. What a handler does then shows in
 * `bank.sent`, in the two service mocks, in `screen.dialogs` or in the form's own model and
 * fields. The tests share these records, so they depend on the reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { clearTransactionForm } from './clear-buttons';
import { VFR } from './definitions';
import { submitTransaction } from './edit-handlers';
import { FormManager } from './manager';
import { provideServices } from './product-services';
import { saveAsOlderTemplate, saveAsTemplate } from './template-rules';
import { screen } from './test-binding';
import type { ActionButtonConfig } from './action-button';
import type { ModelData } from './model';

/**
 * Vitest moves `vi.mock` calls above the imports, so the object that their factories use has to be
 * hoisted with them.
 */
const bank = vi.hoisted(() => ({ sent: [] as Record<string, string>[], storesFiles: true }));
// Requests are recorded but never answered: neither `success` nor `failure` runs.
vi.mock('../core/request', () => ({ ajax: ({ params }: { params: Record<string, string> }) => void bank.sent.push(params) }));
vi.mock('./file-post', () => ({
  postFile: async () => ({ response: { success: bank.storesFiles, enryptedFileName: 'x1.pdf', attachmentRefNumber: 'F1' } }),
}));

const [processDialog, templateForm] = [vi.fn(), vi.fn()];
vi.stubGlobal('localStorage', { getItem: () => null, setItem() {} });
provideServices({ processDialog, templateForm, RegisterToAdhocConversion: () => {} });

async function open(formId: string, items: string[], modelData: ModelData = {}): Promise<ActionButtonConfig> {
  // The ID alone picks the type: ALC_UPLOAD_DOCS becomes an upload panel, REMARKS a text field.
  const typeOf = (itemId: string) => (itemId.includes('UPLOAD') ? 'UPLOADPANEL' : 'TEXT');
  const children = items.map((itemId) => ({ itemId, itemType: typeOf(itemId), editableInd: 'Y' as const }));
  // With the definition registered first, `getFormMetadata` finds it and sends no request that
  // would end up in `bank.sent`.
  VFR.addFormDef(formId, { children });
  const formObj = new FormManager({ formId, modelData });
  formObj.getFormView();
  await formObj.open();
  return { formObj, buttonId: 'SUBMIT', containerId: 'BOX', actionCode: 'SAVE_TXN' };
}
const field = ({ formObj }: ActionButtonConfig, name: string) => formObj.findField(name) as unknown as { enabled: boolean };

beforeEach(() => {
  vi.clearAllMocks();
  // The mocks hold on to this very object, so its properties are replaced and not the object
  // itself.
  Object.assign(bank, { sent: [], storesFiles: true });
  screen.dialogs.length = 0;
});

test('a document goes along under the names that the bank gave it, or the user hears why not', async () => {
  const config = await open('FORM_IMPORT_LC_AMEND', ['ALC_UPLOAD_DOCS']);
  const panel = config.formObj.findField('ALC_UPLOAD_DOCS') as unknown as { add(file: File): void };
  bank.storesFiles = false;
  panel.add(new File(['a'], 'terms.pdf'));
  submitTransaction(config);
  // The file post is asynchronous, so `submitTransaction` returns before the outcome is known.
  await vi.waitFor(() => expect(processDialog).toHaveBeenCalledWith('LBL_BANK_WARN_MSG', 'LBL_FILE_SIZE_LIMIT_ERROR'));
  expect(bank.sent).toEqual([]);

  bank.storesFiles = true;
  // The failed upload has reset the panel, so the file must be added again.
  panel.add(new File(['a'], 'terms.pdf'));
  submitTransaction(config);
  await vi.waitFor(() => expect(bank.sent).toHaveLength(1));
  // The form has no ATTACHE_REF_NO field, yet the reference is sent, because it is written
  // straight to the model.
  expect(JSON.parse(bank.sent[0].JSON_DATA)).toEqual({
    ALC_UPLOAD_DOCS: 'terms.pdf',
    UPLOAD_DOCS_DUMMYNAM: 'x1.pdf',
    ATTACHE_REF_NO: 'F1',
  });
});

const accounts = { INPUT_DEBIT_ACC_NO: '1', INPUT_DEBIT_ORG_ACC_NO: '1', BENE_ACC_NO: '2' };
// The last two columns are the messages of the current and the older rules; undefined means that
// the template form opens instead.
test.each([
  ['FORM_PAYMNT_CRRNTS', {}, 'DEBIT_ACC_TEMP_ERROR', 'LBL_DEBIT_ACC_TEMP_ERROR'],
  ['FORM_PAYMNT_CRRNTS', { INPUT_DEBIT_ACC_NO: '1' }, 'DEBIT_BENE_SAME_ERROR', 'DEBIT_BENE_SAME_ERROR'],
  ['FORM_PAYMNT_CRRNTS', { ...accounts, SI_OPTION: 'Y' }, 'LBL_TEMP_NOT_POSSIBLE', 'LBL_TEMP_NOT_POSSIBLE'],
  ['FORM_PAYMNT_FCYDD', { ...accounts, SI_OPTION: 'Y' }, undefined, undefined],
  ['FORM_CROSS_PAYMENT', {}, 'DEBIT_ACC_TEMP_ERROR', undefined],
])('%s with %o as a template: %s', (formId, modelData, message, olderMessage) => {
  const config = { formObj: new FormManager({ formId, modelData }) } as ActionButtonConfig;
  for (const [save, expected] of [
    [saveAsTemplate, message],
    [saveAsOlderTemplate, olderMessage],
  ] as const) {
    save(config);
    // Taking the dialog off the list leaves none behind for the second save; with no dialog, this
    // compares undefined with undefined.
    expect(screen.dialogs.pop()?.message).toBe(expected);
    expect(templateForm).toHaveBeenCalledTimes(expected ? 0 : 1);
    templateForm.mockClear();
  }
});

test('a cleared deposit starts from its defaults', async () => {
  const config = await open('FORM_INVEST_DEPOSIT_BOOK', ['REMARKS', 'MATURITY_DATE', 'TENOR'], { REMARKS: 'typed' });
  clearTransactionForm(config);
  screen.answer('noHandler');
  // A "no" must leave the data exactly as typed, which also shows that opening the form adds no
  // defaults.
  expect(config.formObj.getModelData()).toEqual({ REMARKS: 'typed' });
  clearTransactionForm(config);
  screen.answer('yesHandler');
  expect(config.formObj.getModelData()).toMatchObject({ REMARKS: '', CHECK_SAME_FUND_ACC: 'CHECK_SFA', TI_DISC: 'DISC' });
  expect([field(config, 'MATURITY_DATE').enabled, field(config, 'TENOR').enabled]).toEqual([false, true]);
});

// The pairs stand for PAY_BILL and ACCPT_BILL, in this order. The bill type is only in the model
// data, not among the form's items.
test.each([
  ['Doc. against Payment', [true, false]],
  ['Doc. against Acceptance', [false, true]],
])('a cleared collection bill of type %s can be paid or accepted: %o', async (SCB_BILL_TYPE, enabled) => {
  const config = await open('FORM_SETTLE_COLLCTN_BILL', ['PAY_BILL', 'ACCPT_BILL'], { SCB_BILL_TYPE });
  clearTransactionForm(config);
  screen.answer('yesHandler');
  expect([field(config, 'PAY_BILL').enabled, field(config, 'ACCPT_BILL').enabled]).toEqual(enabled);
});
