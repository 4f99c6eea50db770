import { holdsText } from '../text/texts';

/** A row of `app-tree`, made from a record by the screen that shows it. */
export interface TreeNode<T = unknown> {
  key: string;
  text: string;
  data: T;
  /** Missing for a row that can hold no others. */
  children?: readonly TreeNode<T>[];
}

export type DropPosition = 'before' | 'inside' | 'after';

type Nodes<T> = readonly TreeNode<T>[];

/** The nodes whose text holds the search text, with everything above and below them. */
export function filterNodes<T>(nodes: Nodes<T>, search: string): Nodes<T> {
  if (!search.trim()) return nodes;
  return nodes.flatMap((node) => {
    if (holdsText(node.text, search)) return node;
    const children = filterNodes(node.children ?? [], search);
    return children.length ? { ...node, children } : [];
  });
}

/** The keys of all nodes that hold others. */
export function branchKeys<T>(nodes: Nodes<T>): string[] {
  return nodes.flatMap((node) =>
    node.children?.length ? [node.key, ...branchKeys(node.children)] : [],
  );
}

/** A node as it is drawn, below those that stand before it. */
export interface TreeRow<T> {
  node: TreeNode<T>;
  level: number;
  /** From 1, among those that the same parent holds. */
  place: number;
  siblings: number;
  isOpen: boolean;
}

/** The rows that are seen when the nodes with these keys are open. */
export function openRows<T>(nodes: Nodes<T>, open: ReadonlySet<string>, level = 1): TreeRow<T>[] {
  return nodes.flatMap((node, index) => {
    const isOpen = !!node.children?.length && open.has(node.key);
    const row = { node, level, place: index + 1, siblings: nodes.length, isOpen };
    return isOpen ? [row, ...openRows(node.children!, open, level + 1)] : row;
  });
}

/** The nodes from the top down to the one with the key, itself included. */
export function pathTo<T>(nodes: Nodes<T>, key: string): TreeNode<T>[] {
  for (const node of nodes) {
    if (node.key === key) return [node];
    const rest = pathTo(node.children ?? [], key);
    if (rest.length) return [node, ...rest];
  }
  return [];
}

/** The tree with a node taken out and put beside the target, or at the end of what the target holds. */
export function moveNode<T>(
  nodes: Nodes<T>,
  moved: TreeNode<T>,
  targetKey: string,
  position: DropPosition,
): Nodes<T> {
  return nodes.flatMap((node) => {
    if (node.key === moved.key) return [];
    let children = node.children && moveNode(node.children, moved, targetKey, position);
    if (node.key !== targetKey) return children ? { ...node, children } : node;
    if (position === 'inside') children = [...(children ?? []), moved];
    const target = children ? { ...node, children } : node;
    return { before: [moved, target], inside: [target], after: [target, moved] }[position];
  });
}
