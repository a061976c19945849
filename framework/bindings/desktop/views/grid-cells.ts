/*
 * Turns clicks and Shift with an arrow key into a place, the row's index paired with the position
 * of its column, and hands it to one CellChoice. When that choice changes, the grid works out its
 * part names again, and these ask the same choice which cells to mark. A copy event takes its text
 * from there too.
 */
import { withoutFormula } from '../../../../platform/formulas';
import type { Row } from '../../../binding';
import { cellText } from '../../../views/columns';
import { CellChoice, type CellPlace } from '../../../views/cell-choice';
import { tellMissing } from './arranged-list';
import type { GridView } from './grid';

/** Single cells can be chosen, and copied into a spreadsheet. */
export function chooseCells(view: GridView): CellChoice {
  const { grid } = view;
  const placeOf = (event: Event): CellPlace | undefined => {
    const { column, index, section } = grid.getEventContext(event);
    // A column whose path is not among the shown places gives -1, and so no place.
    const at = view.shownPlaces.findIndex(({ id }) => id === column?.path);
    return section === 'body' && index !== undefined && at >= 0 ? [index, at] : undefined;
  };
  const choice = new CellChoice(
    (index) => view.rowAt(index),
    (isWhole) => {
      grid.generateCellPartNames();
      if (!isWhole) tellMissing();
    },
  );
  const textOf = (row: Row, column: number) => withoutFormula(cellText(view.cellOf(view.columnOf(view.shownPlaces[column].id), row)));

  grid.cellPartNameGenerator = ({ path }, { index }) =>
    choice.has([index, view.shownPlaces.findIndex(({ id }) => id === path)]) ? 'chosen-cell' : '';
  grid.addEventListener('click', (event) => {
    const place = placeOf(event);
    if (event.shiftKey) getSelection()?.empty();
    if (place) choice.click(place, event);
  });
  // By "keyup" the component has moved the focus.
  grid.addEventListener('keyup', (event) => {
    const place = event.shiftKey && event.key.startsWith('Arrow') && placeOf(event);
    if (place) choice.click(place, event);
  });
  // An opened row moves those below it.
  grid.addEventListener('expanded-items-changed', () => choice.clear());
  grid.addEventListener('copy', (event) => {
    const text = choice.toText(textOf);
    // Without chosen text the browser's own copy goes on. With it, preventDefault is needed, or
    // the browser would ignore what was set here.
    if (!text) return;
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
  });
  return choice;
}
