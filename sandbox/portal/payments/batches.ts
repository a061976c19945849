/*
 * Answers requests about batches and describes the forms, lists and menus that send them. A
 * request is matched by action in the replies at the end; those that change an existing batch pass
 * through operate, which finds the batch and checks right, status and version before it runs the
 * operation. The rules of placing, approving and releasing are in batch.ts, and this code turns
 * their results into answers. Batches and payments live in the ledger and are changed in place,
 * while counts and totals are worked out anew for each answer. A payment belongs to a batch only
 * through its own batch field.
 */
import { clear, container, currencyFrom, form, labels, list, needed, rowMenu, startList, type Codes, type Item } from '../build';
import { chosenRows } from '../chosen-rows';
import { people } from '../data/companies';
import { refusals, refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import { refuseSignature } from '../signature';
import { transactionRow, type Fields, type Transaction } from '../transactions';
import { inBoth, words, type Pair } from '../words';
import { approve, euroOf, mayApprove, paymentsIn, place, release, totalOf, waitingForBatch, type Batch, type BatchStatus } from './batch';
import { euroText } from './rates';
import { accountLookup } from './shared';

// Payments that are approved and released together: where a company makes, changes and decides on batches.

const codes: Codes = ['PAYMNT', 'BATTXN', 'BATTXN', 'BATCH_TXN'];
/**
 * Lists take the first three codes, without the last one that containers need. The const assertion
 * keeps this a tuple of fixed length.
 */
const listCodes = [codes[0], codes[1], codes[2]] as const;

/** By function code, which is also the rule that payments of a batch have in common. */
const kinds: Record<string, [subProduct: string, name: Pair]> = {
  CRIFT: ['BKSIFT', ['Between own accounts', 'بين حساباتنا']],
  CRRNTS: ['BKSRNT', ['Domestic', 'محلي']],
  CRIBT: ['BKSIBT', ['Within the bank', 'داخل البنك']],
  CUKRNT: ['UKSRNT', ['In the United Kingdom', 'في المملكة المتحدة']],
  CMERNT: ['MESRNT', ['By BIC', 'برمز BIC']],
  INDTXN: ['INDPAY', ['In India', 'في الهند']],
  CRSEPT: ['SEPACR', ['In the euro area', 'في منطقة اليورو']],
  WRIBT: ['WISIBT', ['Wires in the United States', 'حوالات داخل الولايات المتحدة']],
  WRIFT: ['WISIFT', ['Wires abroad', 'حوالات إلى الخارج']],
  CRTTT: ['TELTRF', ['Telegraphic, and abroad with declaration', 'حوالات خارجية، ومع إقرار']],
  CRLLD: ['LLDFT', ['Declared, to somebody new', 'مع إقرار، لمستفيد جديد']],
  UKTTT: ['UKCBFT', ['Cross-border', 'عبر الحدود']],
  RMIFT: ['RMTIFT', ['From another bank', 'من بنك آخر']],
  CRFCDD: ['FRCYDD', ['Drafts', 'شيكات مصرفية']],
  CRMCQ: ['POPDMC', ['Manager’s cheques', 'شيكات مصرفية مصدقة']],
};
/**
 * The values of kinds are pairs already, so they become entries from sub-product to name, such as
 * BKSIFT to "Between own accounts". Two kinds with the same sub-product would leave only the later
 * one to choose.
 */
const choices = Object.fromEntries(Object.values(kinds));
/**
 * CRIFT gives BKSIFT; a rule that kinds doesn't know stands for itself.
 */
const subProductOf = (rule: string): string => kinds[rule]?.[0] ?? rule;
/**
 * The record type demands a text for each status. DT needs one too: lists leave dissolved batches
 * out, but payments still finds one by its reference.
 */
const statuses: Record<BatchStatus, Pair> = {
  OP: ['Open', 'مفتوحة'],
  CL: ['Waiting for approval', 'بانتظار الاعتماد'],
  IO: ['Approved in part', 'معتمدة جزئياً'],
  RR: ['Ready to release', 'جاهزة للصرف'],
  RL: ['Released', 'مصروفة'],
  RO: ['Rejected', 'مرفوضة'],
  DT: ['Dissolved', 'ملغاة'],
};

/** Some facts have other names here than in the lists of activities. */
function paymentRow(payment: Transaction): Fields {
  // Taken out of the row here so that they appear only under their other names below.
  const { TXN_DATE, TXN_FROM, TXN_CCY, ...row } = transactionRow(payment);
  // The spread comes first, so the names below win over equal ones in the row. RULE_NAME is the
  // bare function code here, whereas batchRow puts a readable name there.
  return {
    ...row,
    OD_REF_NO: payment.reference,
    OD_VALUE_DATE: TXN_DATE,
    OD_ACC_NO: TXN_FROM,
    OD_TXN_CY: TXN_CCY,
    OD_LCY_AMOUNT: euroText(euroOf(payment)),
    OD_RULE_ID: payment.functionCode,
    RULE_NAME: payment.functionCode,
    OD_SUBPRODUCT_CODE: subProductOf(payment.functionCode),
  };
}
/** Below 50 EUR, the user who closes a batch signs, and nobody else has to approve it. */
const isSmall = (payments: Transaction[]): boolean => totalOf(payments) < 50_00;
/**
 * The row depends on who asks: AUTH_FLAG says whether this user may approve, so two users can get
 * different rows for the same batch. The maker stays empty while the batch is open, because
 * closing it sets the maker anew.
 */
function batchRow({ ledger, user }: Call, batch: Batch): Fields {
  // All figures come from this one list. For a batch without payments the total is 0, and the 0
  // given to Math.max keeps the largest payment from becoming minus infinity. ZERO_FLAG follows
  // isSmall: 49.99 EUR gives Y, 50.00 EUR gives N.
  const payments = paymentsIn(ledger, batch);
  return {
    BATCH_REF_NO: batch.reference,
    BATCH_VERNO: String(batch.version),
    OD_VERSION_NO: String(batch.version),
    OD_BATCH_STATUS: batch.status,
    BATCH_STATUS: words(...statuses[batch.status]),
    OD_RULE_ID: batch.rule,
    RULE_NAME: words(...(kinds[batch.rule]?.[1] ?? [batch.rule, batch.rule])),
    OD_SUBPRODUCT_CODE: subProductOf(batch.rule),
    NO_OF_TXN: String(payments.length),
    DB_TOT_AMT: euroText(totalOf(payments)),
    BASE_CCY: 'EUR',
    MAX_BCCY_AMT: euroText(Math.max(0, ...payments.map(euroOf))),
    ZERO_FLAG: isSmall(payments) ? 'Y' : 'N',
    BATCH_MAKER: batch.status === 'OP' ? '' : people.find(({ id }) => id === batch.maker)?.name,
    OD_REJECT_REASON: batch.reason ?? '',
    AUTH_FLAG: mayApprove(ledger, user, batch) ? 'Y' : 'N',
  };
}
/**
 * Newest first, since create adds batches at the end. Without a status it gives the company's
 * batches in every state but dissolved.
 */
const batchesOf = (call: Call, status?: BatchStatus): Fields[] =>
  call.ledger.batches
    .filter((batch) => batch.gcif === call.user.gcif && batch.status !== 'DT' && (!status || batch.status === status))
    .toReversed()
    .map((batch) => batchRow(call, batch));

/** The payments of one batch, or those that fit it and are in none yet. */
const payments: Answer = (call) => {
  const { params, data, ledger, user } = call;
  // The company is part of the search, so a reference of another company counts as no batch at
  // all, and the payments still waiting are listed instead.
  const batch = ledger.batches.find(({ reference, gcif }) => reference === params.BATCH_REF_NO && gcif === user.gcif);
  // From each field of the search form to the fact of a payment that it is compared with. A new
  // filter needs an entry here and an item of the same name in FORM_ADD_BATCH.
  const wanted: Partial<Record<string, (payment: Transaction) => unknown>> = {
    // The form offers sub-products, so the payment's function code is translated before the two
    // are compared.
    SUB_PRODUCT_ADD_BATCH: ({ functionCode }) => subProductOf(functionCode),
    TXN_REF_ADD_BATCH: ({ reference }) => reference,
    // This data belongs to the payment and hides the request's data of the same name.
    PYT_DATE_ADD_BATCH: ({ data: { INPUT_VALUE_DATE } }) => INPUT_VALUE_DATE,
    ACC_NO_ADD_BATCH: ({ data: { INPUT_DEBIT_ORG_ACC_NO } }) => INPUT_DEBIT_ORG_ACC_NO,
    TXN_CURR_ADD_BATCH: ({ data: { INPUT_DEBIT_CURRENCY } }) => INPUT_DEBIT_CURRENCY,
  };
  // A field that is empty or still says "Select" lets every payment through. With only the
  // currency set to EUR, the other four pass and the currency alone decides. Both sides are
  // compared as text.
  const matches = (payment: Transaction) =>
    Object.entries(wanted).every(([field, of]) => !data[field] || data[field] === 'Select' || String(of!(payment)) === data[field]);
  // The filters count only while looking for waiting payments; a batch is shown whole.
  const found = batch ? paymentsIn(ledger, batch) : waitingForBatch(ledger, user).filter(matches);
  return {
    response: { value: { ALL_RECORDS: found.map(paymentRow), TOTAL_COUNT: found.length } },
    ...(batch && { BATCH: batchRow(call, batch) }),
  };
};

/** What the bank says of a batch that was made, or got more payments. */
function totals(call: Call, batch: Batch): Fields {
  // Taken from batchRow so that these figures agree with the list. Call it after place, or the
  // payments just added are missing from them.
  const { BATCH_REF_NO, BASE_CCY, DB_TOT_AMT, NO_OF_TXN, MAX_BCCY_AMT } = batchRow(call, batch);
  return { BATCH_REF_NO, BASE_CCY, DB_TOT_AMT, NO_OF_TXN, MAX_BCCY_AMT };
}

/**
 * chosenRows takes text, so the fields are turned into JSON first.
 */
const rowsIn = (data: Fields) => chosenRows(JSON.stringify(data));

/**
 * Checks no right itself; the reply for TXN_BATCH does that before calling it.
 */
const create: Answer = (call) => {
  const { data, ledger, user } = call;
  const [first] = rowsIn(data);
  // The first chosen payment sets the rule, and place then refuses unless all the others have the
  // same. With nothing chosen the rule is empty, and place refuses as well.
  const rule = ledger.transactions.find(({ reference }) => reference === first?.TXN_REF_NUM)?.functionCode ?? '';
  // The number follows from how many batches there are: with 41 in the ledger the next is BT00042.
  // Dissolved batches must therefore stay in the ledger, as removing one would give a number out
  // twice.
  const batch: Batch = {
    reference: `BT${String(ledger.batches.length + 1).padStart(5, '0')}`,
    version: 1,
    status: 'OP',
    gcif: user.gcif,
    maker: user.id,
    rule,
    approvedBy: [],
  };
  // Comes before the push, so a refusal leaves no empty batch behind. place checks all rows before
  // it changes the first, so the payments stay as they were too.
  const refused = place(ledger, user, rowsIn(data), batch);
  if (refused) return refuse(refused);
  ledger.batches.push(batch);
  return totals(call, batch);
};

/**
 * operate has checked from and right before run is called. What run returns becomes the answer,
 * refusals included; if it returns nothing, the operation succeeded and operate writes the usual
 * answer.
 */
interface Operation {
  from: BatchStatus[];
  right: 'make' | 'approve';
  run(call: Call, batch: Batch): object | void;
}
/**
 * A refused booking is reported as a reason, not through refuse: FUNDS becomes BATCH_FUNDS, which
 * has its text under COMMON. The batch then keeps its status, though approve has raised its
 * version.
 */
const approved = ({ ledger, user }: Call, batch: Batch): object | undefined => {
  const refused = approve(ledger, user, batch);
  return refused ? { REJECT_REASON: `BATCH_${refused}` } : undefined;
};
/**
 * Passes undefined on, so that the step after ?? runs only when nothing was refused.
 */
const failed = (code: Parameters<typeof refuse>[0] | undefined) => (code ? refuse(code) : undefined);

/**
 * Each key is the action of a request and becomes the name of a reply at the end. The usual way of
 * a batch is OP, CL, RR, RL, with IO before RR when two people must approve.
 */
const operations: Record<string, Operation> = {
  ADDBATCH_TXN: {
    from: ['OP'],
    right: 'make',
    // The version goes up only if place took the payments. void turns the number into undefined;
    // otherwise operate would send the number as the answer.
    run: ({ data, ledger, user }, batch) => failed(place(ledger, user, rowsIn(data), batch)) ?? void batch.version++,
  },
  REMOVEBATCH_TXN: {
    from: ['OP', 'RO'],
    right: 'make',
    // Among these operations, this is the only way from rejected back to open, and so to being
    // closed again.
    run({ data, ledger, user }, batch) {
      // The last argument reverses place: the payments must be in this batch now, and they leave
      // it.
      const refused = place(ledger, user, rowsIn(data), batch, batch.reference);
      if (refused) return refuse(refused);
      // Without payments there is nothing left to approve.
      Object.assign(batch, { version: batch.version + 1, status: paymentsIn(ledger, batch).length ? 'OP' : 'DT' });
    },
  },
  DEBATCH_TXN: {
    from: ['OP', 'RO'],
    right: 'make',
    run({ ledger }, batch) {
      // paymentsIn has built its own array, so clearing the field during the loop skips no
      // payment. Those with status RB then show up again among the waiting ones.
      for (const payment of paymentsIn(ledger, batch)) payment.batch = undefined;
      // The batch stays in the ledger, which keeps the numbering in create going.
      Object.assign(batch, { version: batch.version + 1, status: 'DT' });
    },
  },
  CLOSE_TXN: {
    from: ['OP'],
    right: 'make',
    // A small batch goes through two steps at once, closing and approval, and its version rises
    // twice: from 1 to 2 to 3. A larger one stops at CL and waits for somebody else.
    run(call, batch) {
      const { params, ledger, user } = call;
      const isSigned = isSmall(paymentsIn(ledger, batch));
      // The token comes in the parameters, so it is handed over as PARAM2 in place of the
      // request's own data. This stands before any change: a refused signature leaves the batch
      // open. Larger batches skip it.
      const refusal = isSigned && refuseSignature({ ...call, data: { PARAM2: params.RSA_TOKEN_VAL } }, 'PAYMNT');
      if (refusal) return refusal;
      // Whoever closes the batch becomes its maker, and mayApprove then bars that user from
      // approving it. Emptying approvedBy and reason clears what an earlier round of approval and
      // rejection left.
      Object.assign(batch, { version: batch.version + 1, status: 'CL', maker: user.id, approvedBy: [], reason: undefined });
      // approve doesn't ask mayApprove, which is why the signer can approve here. If a booking is
      // refused, the batch stays at CL, where others can still approve it.
      return isSigned ? approved(call, batch) : undefined;
    },
  },
  AUTHORIZE_TXN: {
    from: ['CL', 'IO'],
    right: 'approve',
    run(call, batch) {
      const { ledger, user } = call;
      // operate has already checked the company and the right, so what remains is an approval
      // given before, or that the user made the batch or one of its payments.
      if (!mayApprove(ledger, user, batch)) return refuse(batch.approvedBy.includes(user.id) ? 'APPROVED_BEFORE' : 'OWN_TRANSACTION');
      // From 20,000.00 EUR on, the first approval only moves the batch to IO, provided somebody
      // else could approve too; the second one books the payments. Below that, one approval books
      // at once.
      return approved(call, batch);
    },
  },
  REJECT_TXN: {
    from: ['CL', 'IO'],
    right: 'approve',
    run({ data, ledger, user }, batch) {
      if (!mayApprove(ledger, user, batch)) return refuse('OWN_TRANSACTION');
      // The payments keep their place in the batch, so the maker can take some out or dissolve it.
      // The reason is shown in the batch's row until the batch is closed again.
      Object.assign(batch, { version: batch.version + 1, status: 'RO', reason: String(data.REJECT_REASON ?? '') });
    },
  },
  RELEASE_TXN: { from: ['RR'], right: 'approve', run: ({ ledger, user }, batch) => void release(ledger, user, batch) },
};
/**
 * Turns an operation into an answer. The checks go from finding the batch to the user's right to
 * its state, and run may rely on all of them.
 */
const operate =
  ({ from, right, run }: Operation): Answer =>
  (call) => {
    const { params, data, ledger, user } = call;
    // Some requests carry these in the parameters, others in the data; the parameters win.
    const [reference, version] = [params.BATCH_REF_NO ?? data.BATCH_REF_NO, params.BATCH_VERNO ?? data.BATCH_VERNO];
    // A batch of another company is answered just like one that doesn't exist.
    const batch = ledger.batches.find((each) => each.reference === reference && each.gcif === user.gcif);
    if (!batch) return refuse('UNKNOWN_TXN');
    if (!user.rights.includes(right)) return refuse('NOT_ENTITLED');
    // If the user saw version 3 and somebody has since made it 4, the request is refused, as it is
    // when the status no longer fits. Each change must therefore raise the version. Compared as
    // text, since the version in the ledger is a number.
    if (!from.includes(batch.status) || String(batch.version) !== String(version)) return refuse('ERR_CONCR_ACCESS');
    // Only adding payments needs the new totals in its answer; the other operations just name the
    // batch.
    return run(call, batch) ?? (call.params.INPUT_ACTION === 'ADDBATCH_TXN' ? totals(call, batch) : { BATCH_REF_NO: batch.reference });
  };

const openBatches: Answer = (call) => {
  // Compared with OD_RULE_ID because RULE_NAME in a row is the readable name, while the parameter
  // of that name holds the function code.
  const found = batchesOf(call, 'OP').filter(({ OD_RULE_ID }) => OD_RULE_ID === call.params.RULE_NAME);
  // With no open batch of this kind, SEARCH_RESULT is left out altogether instead of being empty.
  return found.length ? { SEARCH_RESULT: found } : {};
};

const newOnes: Record<string, Pair> = { CREATE_NEW_BATCH: ['New batch', 'حزمة جديدة'], ADD_TO_BATCH: ['Add to a batch', 'إضافة إلى حزمة'] };
const about: Item[] = [
  ['STATIC', 'BATCH_REFNO_VIEW_BATCH', ['Batch', 'الحزمة']],
  ['STATIC', 'BATCH_STATUS', ['Status', 'الحالة']],
  ['STATIC', 'BATCH_RULE', ['Kind', 'النوع']],
  ['STATIC', 'BATCH_TOTAL', ['Total', 'المجموع']],
  ['STATIC', 'BATCH_MAKER', ['Closed by', 'أغلقها']],
  ['STATIC', 'BATCH_REASON', ['Rejected because', 'سبب الرفض']],
];
/**
 * Without the assertion the label would be inferred as an array of strings, not as a pair.
 */
const back = { label: ['Back', 'رجوع'] as Pair, negative: true };
/**
 * Wrapped so that a further argument from the caller can't be taken for batchesOf's status.
 */
const rows: Rows = (call) => batchesOf(call);

/**
 * Forms and containers belong together by id, so a renamed form must be renamed in its container
 * and in the texts as well. The names in the row menu carry the statuses they apply to, as
 * BATCH_CL_IO_AUTHORIZE does, and these have to agree with from in operations.
 */
export const batches: Share[] = [
  form({
    id: 'FORM_ADD_BATCH',
    title: ['Payments for a batch', 'مدفوعات للحزمة'],
    items: [
      ['COMBO', 'SUB_PRODUCT_ADD_BATCH', ['Kind of payment', 'نوع الدفع'], needed({ choices, includeSelectInd: 'Y' })],
      ['EDITABLE_LOOKUP', 'ACC_NO_ADD_BATCH', ['Paid from', 'مدفوعة من'], accountLookup],
      ['TEXT', 'TXN_CURR_ADD_BATCH', ['Currency', 'العملة'], { maxLength: 3, vType: 'ALPHANUMERICTOUPPER' }],
      ['TEXT', 'TXN_REF_ADD_BATCH', ['Reference', 'المرجع'], { maxLength: 10 }],
      ['DATE', 'PYT_DATE_ADD_BATCH', ['Paid on', 'تاريخ الدفع']],
    ],
  }),
  container({
    id: 'CONTAINER_ADD_BATCH',
    form: 'FORM_ADD_BATCH',
    codes,
    exit: 'CLOSE',
    buttons: { SEARCH: { label: ['Search', 'بحث'] }, CLEAR: clear },
  }),
  form({ id: 'FORM_VIEW_BATCH', title: ['Payments', 'المدفوعات'], items: [...about, ['EXTERNAL_PLUGIN', 'BATCH_PAYMENTS']] }),
  container({
    id: 'CONTAINER_VIEW_BATCH',
    form: 'FORM_VIEW_BATCH',
    codes,
    exit: 'CLOSE',
    buttons: {
      CREATE: { label: ['Make a batch', 'إنشاء حزمة'] },
      ADD: { label: ['Add to a batch', 'إضافة إلى حزمة'] },
      REMOVE: { label: ['Take out', 'إخراج'] },
      DEBATCH: { label: ['Dissolve the batch', 'إلغاء الحزمة'] },
      CLOSE_BATCH: { label: ['Close the batch', 'إغلاق الحزمة'] },
      RELEASE: { label: ['Release', 'صرف'] },
      BTN_AUTH: { label: ['Approve', 'اعتماد'] },
      BTN_REJ: { label: ['Reject', 'رفض'], negative: true },
    },
  }),
  form({ id: 'FORM_ADD_TO_BATCH', title: ['To which batch?', 'إلى أي حزمة؟'], items: [['EXTERNAL_PLUGIN', 'OPEN_BATCHES']] }),
  container({ id: 'CONTAINER_ADD_TO_BATCH', form: 'FORM_ADD_TO_BATCH', codes, buttons: { ADD: { label: ['Add', 'إضافة'] } } }),
  form({
    id: 'FORM_REJ_BAT',
    title: ['Why do you reject it?', 'لماذا ترفضها؟'],
    items: [['TEXTAREA', 'REJ_BAT', ['Reason for the rejection', 'سبب الرفض'], needed({ maxLength: 200 })]],
  }),
  container({
    id: 'CONTAINER_REJ_BAT',
    form: 'FORM_REJ_BAT',
    codes,
    exit: 'CUSTOM',
    buttons: { SUBMIT: { label: ['Reject', 'رفض'] }, CLOSE: back },
  }),
  form({
    id: 'FORM_BATCH_CONFIRM',
    title: ['The batch is ready', 'الحزمة جاهزة'],
    items: [
      ['STATIC', 'BATCH_REF_NO_CON', ['Batch', 'الحزمة']],
      ['STATIC', 'NO_TXN_CON', ['Payments', 'عدد المدفوعات']],
      ['STATIC', 'TOT_BAS_CCY_EQ_CON', ['Total', 'المجموع']],
      ['STATIC', 'MAX_BAS_CCY_EQ_CON', ['Largest payment', 'أكبر مبلغ']],
      ['STATIC', 'BAS_CCY_CON', ['Currency', 'العملة']],
    ],
  }),
  container({
    id: 'CONTAINER_BATCH_CONFIRM',
    form: 'FORM_BATCH_CONFIRM',
    codes,
    exit: 'CUSTOM',
    buttons: { CLOSE: { label: ['Done', 'تم'] } },
  }),
  list({
    widget: 'WGT_BATCH_SUMMARY',
    view: 'BATCH_SUMMARY_LIST_VIEW',
    title: ['Batches', 'الحزم'],
    rows,
    codes: listCodes,
    columns: [
      ['BATCH_REF_NO', ['Batch', 'الحزمة']],
      ['BATCH_STATUS', ['Status', 'الحالة']],
      ['DB_TOT_AMT', ['Total', 'المجموع'], 'amount', currencyFrom('BASE_CCY')],
      ['NO_OF_TXN', ['Payments', 'عدد المدفوعات'], 'string', { place: 'details' }],
      ['RULE_NAME', ['Kind', 'النوع'], 'string', { place: 'details' }],
      ['BATCH_MAKER', ['Closed by', 'أغلقها'], 'string', { place: 'details' }],
      ['OD_REJECT_REASON', ['Reason', 'السبب'], 'string', { place: 'details' }],
    ],
  }),
  rowMenu('WGT_BATCH_SUMMARY', {
    BATCH_DETAILS: ['Details', 'التفاصيل'],
    BATCH_OP_CLOSE: { label: ['Close', 'إغلاق الحزمة'], needs: 'SAVE_TXN' },
    BATCH_OP_REMOVE: { label: ['Take payments out', 'إخراج مدفوعات'], needs: 'SAVE_TXN' },
    BATCH_OP_DE: { label: ['Dissolve', 'إلغاء الحزمة'], needs: 'SAVE_TXN' },
    BATCH_RO_REMOVE: { label: ['Take payments out', 'إخراج مدفوعات'], needs: 'SAVE_TXN' },
    BATCH_RO_DE: { label: ['Dissolve', 'إلغاء الحزمة'], needs: 'SAVE_TXN' },
    BATCH_RR_RELEASE: { label: ['Release', 'صرف'], needs: 'TXN_SEND' },
    BATCH_CL_IO_AUTHORIZE: { label: ['Approve or reject', 'اعتماد أو رفض'], needs: 'AUTH_TXN' },
  }),
  // For phones, which have no menu for this.
  startList({ widget: 'WGT_NEW_BATCH', title: ['New', 'جديد'], codes: listCodes, icons: newOnes }),
  {
    replies: {
      'BATCH_PAYMENTS BATTXN': payments,
      'TXN_BATCH BATTXN': (call) => (call.user.rights.includes('make') ? create(call) : refuse('NOT_ENTITLED')),
      'BATCH_SEARCH BATTXN': openBatches,
      ...Object.fromEntries(Object.entries(operations).map(([action, operation]) => [`${action} BATTXN`, operate(operation)])),
    },
    texts: {
      FORM_ADD_BATCH: { LBL_BATCH_SEARCH: ['Payments for a batch', 'مدفوعات للحزمة'], ...labels(choices) },
      FORM_ADD_TO_BATCH: { LBL_AddToBatch: ['To which batch?', 'إلى أي حزمة؟'] },
      FORM_REJ_BAT: { LBL_BATCH_REJECT_REASON: ['Why do you reject it?', 'لماذا ترفضها؟'] },
      FORM_VIEW_BATCH: {
        LBL_BATCH_DETAILS: ['Payments', 'المدفوعات'],
        LBL_TO: ['To', 'إلى'],
        LBL_ACCOUNT: ['Account', 'الحساب'],
        LBL_AMOUNT: ['Amount', 'المبلغ'],
        LBL_BANK: ['Bank', 'البنك'],
        LBL_MORE: ['Also', 'تفاصيل أخرى'],
        LBL_ARRIVES: ['Arrives', 'المبلغ المودع'],
        LBL_PURPOSE: ['Purpose', 'الغرض'],
        LBL_FROM: ['From', 'من'],
        LBL_ON: ['On', 'في'],
        LBL_BATCH: ['Batch', 'الحزمة'],
        LBL_PAYMENTS: ['Payments', 'عدد المدفوعات'],
        LBL_NONE: ['No such payments are ready for a batch.', 'لا توجد مدفوعات من هذا النوع جاهزة لحزمة.'],
      },
      COMMON: { BATCH_FUNDS: inBoth(refusals.FUNDS) },
      CASH: {
        TXN_CONF_BATTXN_RT: ['The payments are out of the batch.', 'أُخرجت المدفوعات من الحزمة.'],
        TXN_CONF_BATTXN_DT: ['The batch is dissolved. Its payments wait for another.', 'أُلغيت الحزمة. مدفوعاتها بانتظار حزمة أخرى.'],
        TXN_CONF_BATTXN_MSG_BATCH_AUTH_BY_OD: ['The batch is released.', 'صُرفت الحزمة.'],
        TXN_CONF_BATTXN_AUT: ['Approved by you.', 'تم اعتمادك.'],
        TXN_CONF_BATTXN_RO: ['The batch is rejected.', 'رُفضت الحزمة.'],
        TXN_CONF_BATTXN_CL: ['The batch is closed. Someone else must approve it.', 'أُغلقت الحزمة. يجب أن يعتمدها شخص آخر.'],
        'Add To Batch': ['Add to a batch', 'إضافة إلى حزمة'],
        'Remove From Batch': ['Take payments out', 'إخراج مدفوعات'],
        'De  Batch': ['Dissolve the batch', 'إلغاء الحزمة'],
        LBL_SELECT_ONE_TRANS: ['Choose at least one payment.', 'اختر عملية دفع واحدة على الأقل.'],
        LBL_SELECT_TRANS: ['Choose a batch.', 'اختر حزمة.'],
        'Please select the Payment Type': ['Choose the kind of payment.', 'اختر نوع الدفع.'],
        'Are you sure you want to remove the selected transaction from Batch': [
          'Take the chosen payments out of the batch?',
          'هل تريد إخراج المدفوعات المختارة من الحزمة؟',
        ],
        'Please create new batch for this fund transfer. There is no existing batch for this fund transfer': [
          'There is no open batch of this kind. Make a new one.',
          'لا توجد حزمة مفتوحة من هذا النوع. أنشئ حزمة جديدة.',
        ],
      },
    },
  },
];
