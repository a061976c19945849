// Asks in which order the instructions run, before a structure with several of them is sent.
import { html, render } from 'lit';
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { keepTogether } from '../../framework/forms/formats';
import { openForm } from '../shell/open';
import { defineWindow, drawnOnce } from '../shell/window';
import { help, say, tools } from './codes';
import { inOrder, moveInstruction, type Structure } from './structure';
import { mustBeOpen } from './working-copy';
import { simulation } from '.';
import type { Tried } from './simulation';
import './liquidity.css';
import type { Row } from '../shell/form';

/** The arrow between the accounts: some sweeps fill the first account, some go either way. */
const ways: Record<string, string> = { CT: '←', TB: '↔', RB: '↔', RT: '↔' };

/**
 * One name serves as the form's ID, the key of its buttons and the container, so the three have to
 * stay the same.
 */
const WINDOW = 'CRSTRC_INSTR_PRIORITY_WIN';

/** The order as the bank expects it. */
export const orderIn = (structure: Structure): Row[] =>
  inOrder(structure).map(({ INSTR_ID }, index) => ({ INSTR_ID, INSTR_PRIORITY: index + 1 }));

/** Shows what the sweeps would move at the moment, before they are sent. */
export async function tryOut(structure: Structure): Promise<void> {
  mustBeOpen();
  // The order is worked out at each call, so moves made in the window count here before they are
  // submitted.
  await openForm({ ...simulation, extra: { order: orderIn(structure) } satisfies Tried });
}

/**
 * The window works on the caller's own structure: each move is written to it at once, not at
 * SUBMIT.
 */
interface Ordered {
  structure: Structure;
  /**
   * Awaited by SUBMIT. Its result isn't used, only whether it fails.
   */
  agreed(): unknown;
  /**
   * Called after each move, before the list is drawn again. It isn't awaited.
   */
  moved(): void;
}

/**
 * The list element is made once and drawn into again after each move, so the window can keep the
 * element it was given.
 */
function drawOrder({ structure, moved }: Ordered): HTMLElement {
  const element = document.createElement('ol');
  element.className = 'run-order';
  const draw = (): void => {
    // Read anew at each drawing, because the positions that the arrows hold are valid only for the
    // order they were drawn from.
    const order = inOrder(structure);
    // An arrow is disabled where there is no neighbour to change places with. Of three
    // instructions, the first looks up order[-1] for its upward arrow and the last order[3] for
    // its downward one, and both are undefined.
    const arrow = (index: number, by: 1 | -1, sign: string, label: string) =>
      html` <button
        type="button"
        aria-label="${say(label)}: ${order[index].INSTR_SUB_ACC_NAME}"
        ?disabled=${!order[index + by]}
        @click=${() => {
          moveInstruction(structure, order[index], by);
          moved();
          draw();
          // The focus follows the instruction that was moved. At the top or the bottom it goes to the other arrow.
          const buttons = element.children[index + by].querySelectorAll('button');
          [buttons[by < 0 ? 0 : 1], ...buttons].find(({ disabled }) => !disabled)?.focus();
        }}
      >
        ${sign}
      </button>`;
    // Rendering is synchronous, so right after a move the row at index + by already shows the
    // moved instruction, and the focus can be set there.
    render(
      order.map(
        ({ INSTR_SUB_ACC_NAME: from, INSTR_MASTER_ACC_NAME: to, INSTR_SWP_TYPE: type }, index) =>
          html` <li>
            <span
              ><bdi>${keepTogether(from)}</bdi><small><i>${ways[type] ?? '→'}</i> <bdi>${keepTogether(to)}</bdi></small></span
            >${arrow(index, -1, '▲', 'LBL_MOVE_UP')}${arrow(index, 1, '▼', 'LBL_MOVE_DOWN')}
          </li>`,
      ),
      element,
    );
  };
  draw();
  return element;
}

defineWindow({
  formId: WINDOW,
  title: say('INSTR_PRIORITY_WIN_TITLE'),
  bundleKey: TRB.LQDY,
  width: 620,
  tools,
  help: help.sweeps,
  items: [
    { itemId: 'MSG_INSTR_PRI_DEFALUT', itemType: 'LABEL', displayNmKey: 'MSG_INSTR_PRI_DEFALUT' },
    { itemId: 'ORDER', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  bar: { SUBMIT: say('LBL_SUBMIT'), TRY: say('LBL_TRY'), CANCEL: say('LBL_CANCEL') },
  on: { vyrexternalplugin: { ORDER: drawnOnce((fm) => drawOrder(fm.additionalConfig as Ordered)) } },
  buttons: {
    [WINDOW]: {
      SUBMIT: [
        async (fm) => {
          // If this rejects, the next line isn't reached and the window stays open with the order
          // as it was arranged.
          await (fm.additionalConfig as Ordered).agreed();
          VYRFORMCONTAINER.closeForm(fm);
        },
      ],
      TRY: [(fm) => tryOut((fm.additionalConfig as Ordered).structure)],
      CANCEL: [(fm) => VYRFORMCONTAINER.closeForm(fm)],
    },
  },
});

/**
 * What is passed as extra is what the window's handlers read back as additionalConfig.
 */
export const askOrder = (ordered: Ordered): Promise<void> => openForm({ form: WINDOW, container: WINDOW, exit: 'CUSTOM', extra: ordered });
