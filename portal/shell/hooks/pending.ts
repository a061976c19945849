// What waits for an approval: a count for each product leads to the product's list, and each row there has buttons of its own.
import { binding } from '../../../framework/core/binding';
import { VMHR, VWEH } from '../../../framework/core/registries';
import { VYRDOWNLOADMGR } from '../../../framework/core/script-sets';
import { VWEC } from '../../../framework/views/multi-view';
import { getFormContainerArray } from '../open';
import type { DrawnTemplate, Row } from '../../../framework/binding';

const pending = 'WGT_ACTSUM_PENDAUTH';
const ready = 'WGT_ACTSUM_READYREL';
const liquidity = 'WGT_ACT_AUTH_LQDY';

/** Those of most products, for approval and for release: a count must always lead to what it counts. */
const usual = [pending, ready] as const;
/** Some products have lists of their own. */
const lists = new Map<unknown, readonly [pending: string, ready: string]>(
  Object.entries({
    SERVICES: ['WGT_SERVICE_AUTH', ready],
    LOANS: [pending, pending],
    INVST: [pending, pending],
    LQDY: [liquidity, liquidity],
    TRADE: ['WGT_TRADE_ACTI_SUMM', 'WGT_TRADE_ACTI_SUMM'],
  }),
);

export function listBehind({ PRODUCT_CODE, COLUMN_ID }: Row): string {
  return (lists.get(PRODUCT_CODE) ?? usual)[COLUMN_ID === 'READY_FOR_RELEASE' ? 1 : 0];
}

/** Called with the row whose count was tapped; also when the summary is drawn, which asks for nothing. */
VMHR.registerHandler('WGT_TRANS_PENDING', (row: Row) => {
  if (!row.PRODUCT_CODE) return;
  const widgetId = listBehind(row);
  VYRDOWNLOADMGR.requestScripts(getFormContainerArray(), () =>
    binding().openWidget({ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: row.PRODUCT_CODE }, width: 1200 }),
  );
});

/** At a desk the counts are links of a grid. */
VWEH.registerHandler('WGT_TRANS_PENDING', VWEC.DRILL_DOWN, (_count: unknown, COLUMN_ID: string, { data }: { data: Row }) =>
  VMHR.executeHandler('WGT_TRANS_PENDING', { ...data, COLUMN_ID }),
);

/** Runs the row's menu item that the button stands for. */
function press(button: HTMLElement, { records, MVobj: widObj }: DrawnTemplate): void {
  const row = button.closest<HTMLElement>('[data-item-id="vq-tpl-record"]')!;
  const { rowIndex: ROW_IND = '' } = row.dataset;
  const data = records[Number(ROW_IND)];
  const menuId = button.dataset.itemId!;
  VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), 'WSPACE_ACTIVITY_SUMMARY'], () =>
    VMHR.executeHandler(menuId, { menuId, record: { widObj, data, json: data }, ROW_IND }),
  );
}

const wired = new WeakSet<HTMLElement>();

function wire(drawn: DrawnTemplate): void {
  const { elem, paginated, paginatedRecords } = drawn;
  if (paginated) paginatedRecords?.[0]?.scrollIntoView({ behavior: 'smooth', block: 'center' });
  // One listener serves all rows, those of later pages too.
  if (wired.has(elem)) return;
  wired.add(elem);
  elem.addEventListener('click', ({ target }) => {
    const touched = target as Element;
    // A tap beside the buttons is a wish to see more of the transaction.
    const button =
      touched.closest<HTMLElement>('[data-item="vyr-context-menu"]') ??
      touched.closest('.vq-row')?.querySelector<HTMLElement>('[data-item-id="VIEW_DETAILS_PENDAUTH_VIEW"]');
    if (button) press(button, drawn);
  });
}
for (const widgetId of [pending, liquidity]) VMHR.registerHandler(widgetId, wire);
