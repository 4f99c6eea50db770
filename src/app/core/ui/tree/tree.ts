import { Tree as AriaTree, TreeItem, TreeItemGroup } from '@angular/aria/tree';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterEveryRender,
  Component,
  computed,
  contentChild,
  ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  TemplateRef,
} from '@angular/core';
import { Icon } from '../icon/icon';
import { WORDS } from '../words';
import { branchKeys, DropPosition, filterNodes, moveNode, pathTo, TreeNode } from './tree-nodes';

export type { TreeNode } from './tree-nodes';

interface MovedNode<T> {
  node: TreeNode<T>;
  /** Holds the node now, its children in their new order; `undefined` at the top level. */
  parent?: TreeNode<T>;
}

/**
 * Rows in rows, with a search box. A click or Enter opens and closes a row that holds others, and picks
 * any other one. With `canMove`, rows are dragged, or moved with Alt and the arrow keys.
 *
 * ```html
 * <app-tree label="Documents" [(nodes)]="documents" [(expanded)]="openFolders" (pick)="download($event.data)"
 *   [canMove]="canMove" (moved)="saveOrder($event.parent)">
 *   <ng-template let-node>{{ node.text }} <button type="button" (click)="edit(node.data)">EDIT</button></ng-template>
 * </app-tree>
 * ```
 */
@Component({
  selector: 'app-tree',
  imports: [AriaTree, Icon, NgTemplateOutlet, TreeItem, TreeItemGroup],
  templateUrl: './tree.html',
  styleUrl: './tree.scss',
})
export class Tree<T> {
  readonly label = input.required<string>();
  readonly nodes = model.required<readonly TreeNode<T>[]>();
  /** The keys of the open rows; they stay open when the nodes are loaded again. */
  readonly expanded = model<ReadonlySet<string>>(new Set());
  /** Whether a node may be put into a parent, or to the top level when there is none. */
  readonly canMove = input<(node: TreeNode<T>, parent?: TreeNode<T>) => boolean>();
  readonly pick = output<TreeNode<T>>();
  readonly moved = output<MovedNode<T>>();

  protected readonly words = inject(WORDS);
  protected readonly template = contentChild(TemplateRef);
  protected readonly search = signal('');
  protected readonly shown = computed(() => filterNodes(this.nodes(), this.search()));
  protected readonly open = computed(() =>
    this.search().trim() ? new Set(branchKeys(this.shown())) : this.expanded(),
  );
  private readonly branches = computed(() => branchKeys(this.nodes()));
  protected readonly allOpen = computed(() =>
    this.branches().every((key) => this.expanded().has(key)),
  );

  protected readonly dragged = signal<TreeNode<T> | undefined>(undefined);
  protected readonly drop = signal<{ key: string; position: DropPosition } | undefined>(undefined);

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private keyToFocus?: string;

  constructor() {
    // A row that moved by key is drawn anew, perhaps only after its new parent has opened.
    afterEveryRender({
      read: () => {
        if (!this.keyToFocus) return;
        const row = this.element.querySelector<HTMLElement>(
          `[data-key="${CSS.escape(this.keyToFocus)}"]`,
        );
        if (row) this.keyToFocus = undefined;
        row?.focus();
      },
    });
  }

  protected clearSearch() {
    this.search.set('');
    this.expanded.set(new Set());
  }

  protected toggleAll() {
    this.expanded.set(new Set(this.allOpen() ? [] : this.branches()));
  }

  protected setOpen(node: TreeNode<T>, open: boolean) {
    const keys = new Set(this.expanded());
    if (open) keys.add(node.key);
    else keys.delete(node.key);
    this.expanded.set(keys);
  }

  protected activate(node: TreeNode<T>, item: TreeItem<string>) {
    if (node.children) item.expanded.update((expanded) => !expanded);
    else this.pick.emit(node);
  }

  /** The tree itself opens and closes a row that holds others. */
  protected click(event: Event, node: TreeNode<T>) {
    this.keepFromTree(event);
    if (!event.cancelBubble && !node.children) this.pick.emit(node);
  }

  /** Buttons and links in a row work on their own: the tree must not take their clicks and keys. */
  protected keepFromTree(event: Event) {
    if ((event.target as Element).closest('a, button, input, select')) event.stopPropagation();
  }

  protected startDrag({ dataTransfer }: DragEvent, node: TreeNode<T>) {
    // Safari drags nothing without data.
    dataTransfer?.setData('text/plain', node.text);
    this.dragged.set(node);
  }

  protected dragOver(event: DragEvent, target: TreeNode<T>) {
    const { top, height } = (event.currentTarget as Element).getBoundingClientRect();
    const part = (event.clientY - top) / height;
    const edge = target.children ? 0.25 : 0.5;
    const position = part < edge ? 'before' : part > 1 - edge ? 'after' : 'inside';
    const allowed = this.isAllowed(this.dragged(), target, position);
    if (allowed) event.preventDefault();
    this.drop.set(allowed ? { key: target.key, position } : undefined);
  }

  protected endDrag() {
    this.dragged.set(undefined);
    this.drop.set(undefined);
  }

  protected dropDragged(event: Event) {
    event.preventDefault();
    const node = this.dragged();
    const drop = this.drop();
    this.endDrag();
    if (node && drop) this.move(node, drop.key, drop.position);
  }

  /** Moves a row past its neighbour or, at the end of its list, into the nearest row that takes it. */
  protected moveByKey(event: Event, node: TreeNode<T>, step: 1 | -1) {
    event.preventDefault();
    event.stopPropagation();
    const parent = pathTo(this.nodes(), node.key).at(-2);
    const siblings = parent?.children ?? this.nodes();
    const neighbour = siblings[siblings.findIndex(({ key }) => key === node.key) + step];
    const beside = step > 0 ? 'after' : 'before';
    if (neighbour && this.isAllowed(node, neighbour, beside)) {
      this.move(node, neighbour.key, beside);
    } else if (!neighbour && parent) {
      const parents = this.parents(this.nodes());
      const start = parents.findIndex(({ key }) => key === parent.key);
      const others = step > 0 ? parents.slice(start + 1) : parents.slice(0, start).reverse();
      const next = others.find((other) => this.isAllowed(node, other, 'inside'));
      if (next) this.move(node, next.key, 'inside');
    }
    this.keyToFocus = node.key;
  }

  private parents(nodes: readonly TreeNode<T>[]): TreeNode<T>[] {
    return nodes.flatMap((node) => (node.children ? [node, ...this.parents(node.children)] : []));
  }

  private isAllowed(node: TreeNode<T> | undefined, target: TreeNode<T>, position: DropPosition) {
    const path = pathTo(this.nodes(), target.key);
    if (!node || path.some(({ key }) => key === node.key)) return false;
    return !!this.canMove()?.(node, path.at(position === 'inside' ? -1 : -2));
  }

  private move({ key }: TreeNode<T>, targetKey: string, position: DropPosition) {
    // While searching, the rows shown hold only what was found.
    const node = pathTo(this.nodes(), key).at(-1)!;
    this.nodes.update((nodes) => moveNode(nodes, node, targetKey, position));
    const parent = pathTo(this.nodes(), key).at(-2);
    if (parent) this.setOpen(parent, true);
    this.moved.emit({ node, parent });
  }
}
