// Tries a structure out: shows what its sweeps would move at the moment.
import { entriesOf } from '../../framework/core/lists';
import { ask, Refused, showFailure } from '../shell/ask';
import { offer } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, type Row } from '../shell/form';
import { drawRows, type DrawnRows } from '../shell/rows';
import { opened } from '../shell/saved';
import { asJson, codesFor, say } from './codes';
import type { FormManager } from '../../framework/forms/manager';

const [STRUCTURE, MOVES] = ['SWPSIM_SELECTED_COLS', 'SWPSIM_MOVES'];
const tables = new WeakMap<FormManager, DrawnRows & { rows: Row[] }>();

function tableOf(fm: FormManager): DrawnRows & { rows: Row[] } {
  const rows: Row[] = [];
  const columns = [
    { id: 'FROM', label: say('LBL_SUB_ACC') },
    { id: 'TO', label: say('LBL_MASTER_ACC') },
    { id: 'AMOUNT', label: say('LBL_SWEEP'), isNumeric: true },
  ];
  if (!tables.has(fm)) {
    const drawn = drawRows({ columns, rows, none: say('LBL_NO_MOVES') });
    drawn.element.hidden = true;
    tables.set(fm, { ...drawn, rows });
  }
  return tables.get(fm)!;
}

/** The structure that the user is changing, in its present order. Without it, the user chooses one that runs. */
export interface Tried {
  order?: Row[];
}
const orderOf = (fm: FormManager): Row[] | undefined => (opened(fm) as Tried).order;

const run = async (fm: FormManager): Promise<void> => {
  const [order, chosen] = [orderOf(fm), get(fm, STRUCTURE)];
  const { rows, redraw, element } = tableOf(fm);
  // Hidden until the bank has answered: the moves of another structure would be misleading, and so would an empty table.
  element.hidden = true;
  if (!order && !chosen) return;
  try {
    const about = order ? asJson({ INSTR_LIST: order }) : { [STRUCTURE]: chosen };
    const reply = await ask<{ MOVES?: Row | Row[] }>(codesFor('CRSTAM'), 'SIMULATE_SWEEPS', about);
    if (get(fm, STRUCTURE) !== chosen) return;
    if (!reply.MOVES) throw new Refused(reply);
    rows.splice(0, Infinity, ...entriesOf(reply.MOVES));
    redraw();
    element.hidden = false;
  } catch (error) {
    showFailure(error);
  }
};

const offerStructures = async (fm: FormManager): Promise<void> => {
  const { STRUCTURES } = await ask<{ STRUCTURES: Row | Row[] }>(codesFor('CRSTAM'), 'SIMULATION_INIT');
  const structures = entriesOf(STRUCTURES);
  offer(fm, STRUCTURE, structures, 'KEY', 'NAME');
  // The key is the name and the ID. Charts know structures by their IDs alone.
  const chosen = structures.find(({ KEY }) => KEY.endsWith(`-${opened(fm).strid}`));
  if (chosen) change(fm, { choose: { [STRUCTURE]: chosen.KEY } });
};

defineForm({
  formId: 'FORM_LQDY_SWPSIM',
  shown: { [STRUCTURE]: (fm) => !orderOf(fm) },
  on: {
    vyrexternalplugin: { [MOVES]: (fm) => tableOf(fm).element },
    vyrafterinitialized: { form: (fm) => (orderOf(fm) ? run(fm) : offerStructures(fm)) },
    vyrchange: { [STRUCTURE]: run },
  },
});
