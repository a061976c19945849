/*
 * Moves parts of small structures about and looks nodes up by element ID, comparing whole trees as
 * text, so that a refused change can be shown to have left everything as it was.
 */
import { expect, test } from 'vitest';
import { getNumericId, OrgTree, type OrgInput } from './org-tree';

/** An only child comes without a list around it. */
const input = (name: string, ...children: OrgInput[]): OrgInput => ({
  text: { name },
  children: children.length === 1 ? children[0] : children,
});
/**
 * Nodes come level by level within each root, as in "0A 1D 0B 1C".
 */
const drawn = (tree: OrgTree) => tree.all.map(({ node, level }) => `${level}${(node as { name: string }).name}`).join(' ');
const make = () => {
  const tree = new OrgTree([input('A', input('B', input('C')), input('D'))]);
  return { tree, of: (name: string) => tree.locate(name)[0] };
};

test('a part of a structure is taken out and put back elsewhere, with all that is below it', () => {
  const { tree, of } = make();
  // B still hangs below A, and only a root can be attached.
  expect(tree.attach(of('B'), of('D'))).toBe('attachment not possible');
  tree.detach(of('B'));
  expect(drawn(tree)).toBe('0A 1D 0B 1C');
  // C lies below B, so attaching would close a loop.
  expect([tree.attach(of('B'), of('C')), tree.attach(of('B'), of('B'))]).toEqual([
    'can not be attached to the same structure',
    'recursive attaching not possible',
  ]);
  expect(drawn(tree)).toBe('0A 1D 0B 1C');
  expect(tree.attach(of('B'), of('D'))).toBeUndefined();
  expect(drawn(tree)).toBe('0A 1D 2B 3C');
  tree.delete(of('D'));
  expect(drawn(tree)).toBe('0A');
});

test("an element's ID leads to its node, and never to one of another chart", () => {
  // Each tree numbers its nodes from its own multiple of 100,000.
  const [one, other] = [make(), make()];
  const { id } = one.of('B');
  expect(one.tree.getCompleteNode(`arrow${id}`)).toEqual([one.of('B'), one.of('A')]);
  expect(one.tree.getNodesChildIds(id)).toEqual([id, one.of('C').id]);
  expect(other.tree.find(id)).toBeUndefined();
  expect(getNumericId('shadow')).toBe('');
});
