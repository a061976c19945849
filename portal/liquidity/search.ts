// Searches accounts in the chart of all structures, by one or two criteria of the same kind.
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { findWidget } from '../../framework/views/shown-widgets';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, isComplete, type Row, type Rule } from '../shell/form';
import { drawRows, type DrawnRows } from '../shell/rows';
import { defineWindow } from '../shell/window';
import { choicesOf, say } from './codes';
import type { FormManager } from '../../framework/forms/manager';
import type { OrgNode, OrgTree } from '../../framework/views/org-tree';

const WINDOW = 'CASHCON_SEARCH';
const criteria = [1, 2] as const;
/**
 * Each builds an item id from the criterion's number, so by(1) is SEARCH_BY_1 and value(2) is
 * VALUE_2.
 */
const [by, condition, value] = ['SEARCH_BY', 'CONDITION', 'VALUE'].map((name) => (at: number) => `${name}_${at}`);

/**
 * The keys are the choices offered as criteria; the values name the field that the search reads
 * from a node's own row.
 */
const columns: Record<string, string> = { ACCOUNT_NUMBER: 'accountno', LEGAL_ENTITY: 'entity' };
/**
 * The keys double as the list's choices and as the ends of their label keys. Case matters here, so
 * the search passes both texts in lower case.
 */
const tests: Record<string, (text: string, wanted: string) => boolean> = {
  CONTAINS: (text, wanted) => text.includes(wanted),
  BEGINS: (text, wanted) => text.startsWith(wanted),
  IS: (text, wanted) => text === wanted,
};

interface Found {
  rows: Row[];
  table: DrawnRows;
}
/**
 * Held weakly by form, so that the results can go when the form does.
 */
const found = new WeakMap<FormManager, Found>();

/** Scrolls the chart behind the window to the account. */
const goTo = (node: OrgNode): void => {
  const box = document.getElementById(String(node.id));
  box?.scrollIntoView({ block: 'center', inline: 'center' });
  box?.focus();
};

/**
 * The first call for a form makes its table, whether the window is being drawn or results are
 * being shown; later calls return that same one.
 */
function resultsOf(fm: FormManager): Found {
  const rows: Row[] = [];
  const menu = ({ node }: Row) => [
    {
      label: say('LBL_SHOW_IN_CHART'),
      run: () => {
        VYRFORMCONTAINER.closeForm(fm);
        goTo(node);
      },
    },
  ];
  if (!found.has(fm))
    found.set(fm, {
      rows,
      table: drawRows({
        columns: [
          { id: 'name', label: say('LBL_ACCOUNT') },
          { id: 'accountno', label: say('LBL_ACCOUNT_NUMBER') },
        ],
        rows,
        none: say('LBL_NOTHING_FOUND'),
        menu,
      }),
    });
  return found.get(fm)!;
}
function show(fm: FormManager, nodes: OrgNode[]): void {
  const { rows, table } = resultsOf(fm);
  // The table was given this very array, so its contents are replaced in place; a new array would
  // never be drawn. The node goes in last, after its row's fields, because the menu needs it to
  // find the box in the chart.
  rows.splice(0, Infinity, ...nodes.map((node) => ({ ...(node.node as Row), node })));
  table.redraw();
}

/** Choosing another criterion empties the results. Account numbers and companies can't be mixed. */
const chooseKind =
  (at: 1 | 2): Rule =>
  (fm, kind) => {
    // 3 - 1 is 2 and 3 - 2 is 1.
    const other = by(3 - at);
    show(fm, []);
    fillList(fm, condition(at), kind ? Object.keys(tests) : [], (test) => say(`LBL_${test}`));
    // Two criteria clash only if both are chosen and differ. The mark then goes on the one just
    // changed and leaves the other; without a clash both are cleared.
    const isMixed = Boolean(kind && get(fm, other)) && get(fm, other) !== kind;
    change(fm, { unmark: isMixed ? [other] : [by(1), by(2)], mark: isMixed ? { [by(at)]: say('MSG_PAIR_CONFLICT') } : {} });
  };

function search(fm: FormManager): void {
  // A criterion counts only with both a kind and a value; a half-filled one is ignored.
  const wanted = criteria.filter((at) => get(fm, by(at)) && get(fm, value(at)));
  const { tree } = (findWidget('WGT_STR_ORG')?.viewObj as unknown as { chart?: { tree: OrgTree } } | undefined)?.chart ?? {};
  // An account must meet every criterion: "contains 12" and "begins with 00" together find 001234
  // but not 120034. Without a chosen condition, CONTAINS applies, and a missing field counts as
  // empty text. No criteria must give no rows explicitly, since every() on an empty list is true
  // and would let all nodes through.
  show(
    fm,
    wanted.length
      ? (tree?.all ?? []).filter(({ node }) =>
          wanted.every(
            (at) =>
              node &&
              tests[get(fm, condition(at)) || 'CONTAINS'](
                String(node[columns[get(fm, by(at))]] ?? '').toLowerCase(),
                get(fm, value(at)).trim().toLowerCase(),
              ),
          ),
        )
      : [],
  );
}

defineWindow({
  formId: WINDOW,
  title: say('LBL_CASHCON_SEARCH'),
  bundleKey: TRB.LQDY,
  width: 620,
  items: [
    {
      itemId: 'CRITERIA',
      itemType: 'PANEL',
      displayNmKey: '',
      totalColumns: '3',
      children: criteria.flatMap((at) => [
        {
          itemId: by(at),
          itemType: 'COMBO',
          includeSelectInd: 'Y' as const,
          startsRow: true,
          addData: choicesOf('LBL_', Object.keys(columns)),
        },
        { itemId: condition(at), itemType: 'COMBO' },
        { itemId: value(at), itemType: 'TEXT', allowSpaces: true },
      ]),
    },
    { itemId: 'RESULTS', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  bar: { SEARCH: say('LBL_SEARCH'), RESET: say('LBL_RESET'), CLOSE: say('LBL_CLOSE') },
  on: {
    vyrchange: Object.fromEntries(criteria.map((at) => [by(at), chooseKind(at)])),
    vyrexternalplugin: { RESULTS: (fm) => resultsOf(fm).table.element },
  },
  buttons: {
    [WINDOW]: {
      SEARCH: [(fm) => isComplete(fm), search],
      CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)],
      RESET: [
        (fm) => {
          change(fm, { reset: criteria.flatMap((at) => [by(at), condition(at), value(at)]) });
          show(fm, []);
        },
      ],
    },
  },
});
