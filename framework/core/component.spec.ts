/*
 * Takes a panel through creation, adoption by a parent and destruction, with listeners on both
 * sides of the teardown recording what can still be reached.
 */
import { expect, test } from 'vitest';
import { CompManager, Component } from './component';

class Panel extends Component {
  declare title: string;
  declare heading: string;
  override initialize(): void {
    this.heading = this.title.toUpperCase();
  }
}

test('a component lives from its making until it is destroyed, its children with it', () => {
  const parent = new Component();
  const panel = new Panel({ title: 'Accounts' });
  const child = new Component({ id: 'child' });
  parent.addItem(panel);
  panel.addItem(child);
  expect(panel.heading).toBe('ACCOUNTS');
  expect(CompManager.getCmp(panel.id)).toBe(panel);

  const seen: unknown[] = [];
  panel.registerListener('beforedestroy', () => seen.push(parent.items.length));
  panel.registerListener('destroy', () => seen.push(parent.items.length, CompManager.getCmp('child')));
  // The ID is read beforehand because `destroy` deletes that member from the panel.
  const { id } = panel;
  panel.destroy();
  // The parent still holds the panel at the first event; by the second, the panel has left and its
  // child is destroyed.
  expect(seen).toEqual([1, 0, undefined]);
  expect(CompManager.getCmp(id)).toBeUndefined();
  expect(panel.raiseEvent('destroy')).toEqual([]);
});
