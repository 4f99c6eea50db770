/*
 * Checks the pure tree functions on one small tree, written as text so that a whole result fits in
 * a string. Empty brackets mark a node that may hold others but holds none.
 */
import { branchKeys, filterNodes, moveNode, TreeNode } from './tree-nodes';

/** Writes a tree as text: `a(b,c)`. */
const write = (nodes: readonly TreeNode[]): string =>
  nodes.map((node) => node.key + (node.children ? `(${write(node.children)})` : '')).join(',');
const node = (key: string, children?: TreeNode[]): TreeNode => ({
  key,
  text: key,
  data: 0,
  children,
});
const tree = [node('ab', [node('cd', [node('x'), node('y')]), node('z')]), node('ef', [])];

describe('tree nodes', () => {
  // A node that matches keeps all its children, as "c" does with x and y; a blank search keeps
  // everything.
  it.each([
    ['X', 'ab(cd(x))'],
    ['c', 'ab(cd(x,y))'],
    ['q', ''],
    [' ', 'ab(cd(x,y),z),ef()'],
  ])('finds %j', (search, found) => expect(write(filterNodes(tree, search))).toBe(found));

  it('knows the nodes that hold others', () => expect(branchKeys(tree)).toEqual(['ab', 'cd']));

  // The moved node is a new object, found in the tree by its key alone.
  it.each([
    ['z', 'before', 'ab(cd(y),x,z),ef()'],
    ['y', 'after', 'ab(cd(y,x),z),ef()'],
    ['ef', 'inside', 'ab(cd(y),z),ef(x)'],
    ['ab', 'after', 'ab(cd(y),z),x,ef()'],
    ['cd', 'inside', 'ab(cd(y,x),z),ef()'],
  ] as const)('moves x to %s, %s', (target, position, moved) =>
    expect(write(moveNode(tree, node('x'), target, position))).toBe(moved),
  );
});
