import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  contentChild,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  signal,
  TemplateRef,
} from '@angular/core';
import { isFocusLost } from '../../page/free-focus';
import { NothingHere } from '../card/nothing-here';
import { Icon } from '../icon/icon';
import { Near } from '../near';
import { WORDS } from '../words';
import {
  branchKeys,
  DropPosition,
  filterNodes,
  moveNode,
  openRows,
  pathTo,
  TreeNode,
  TreeRow,
} from './tree-nodes';

export type { TreeNode } from './tree-nodes';

interface MovedNode<T> {
  node: TreeNode<T>;
  /** Holds the node now, its children in their new order; `undefined` at the top level. */
  parent?: TreeNode<T>;
}

/** So many rows are drawn at once; a store may hold thousands. */
const portion = 50;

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
  imports: [Icon, Near, NgTemplateOutlet, NothingHere],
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
  private readonly branches = computed(() => branchKeys(this.shown()));
  private readonly open = linkedSignal<ReadonlySet<string>>(() =>
    this.search().trim() ? new Set(this.branches()) : this.expanded(),
  );
  private readonly rows = computed(() => openRows(this.shown(), this.open()));
  /** More are drawn when the user comes near their end. */
  private readonly limit = linkedSignal({ source: this.search, computation: () => portion });
  protected readonly drawn = computed(() => this.rows().slice(0, this.limit()));
  protected readonly hasMore = computed(() => this.drawn().length < this.rows().length);

  /** The row that the Tab key leads to. */
  private readonly lastFocused = signal<string | undefined>(undefined);
  protected readonly active = computed(() => {
    const keys = this.drawn().map(({ node }) => node.key);
    return keys.find((key) => key === this.lastFocused()) ?? keys[0];
  });

  protected readonly allOpen = computed(() => this.branches().every((key) => this.open().has(key)));

  protected readonly dragged = signal<TreeNode<T> | undefined>(undefined);
  protected readonly drop = signal<{ key: string; position: DropPosition } | undefined>(undefined);

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  constructor() {
    // A row that is drawn anew at another place loses the focus.
    effect(() => {
      this.drawn();
      const focused = document.activeElement as HTMLElement | null;
      if (!this.element.contains(focused)) return;
      const read = () => {
        if (isFocusLost(document)) focused?.focus({ preventScroll: true });
      };
      afterNextRender({ read }, { injector: this.injector });
    });
  }

  protected clearSearch() {
    this.search.set('');
    this.expanded.set(new Set());
  }

  protected toggleAll() {
    const keys = new Set(this.allOpen() ? [] : this.branches());
    this.open.set(keys);
    this.expanded.set(keys);
  }

  protected drawMore() {
    this.limit.update((limit) => limit + portion);
  }

  private setOpen({ key }: TreeNode<T>, isOpen: boolean) {
    const change = (before: ReadonlySet<string>) => {
      const keys = new Set(before);
      if (isOpen) keys.add(key);
      else keys.delete(key);
      return keys;
    };
    this.open.update(change);
    this.expanded.update(change);
  }

  protected activate(event: Event, { node, isOpen }: TreeRow<T>) {
    if (isOfControl(event)) return;
    event.preventDefault();
    if (node.children) this.setOpen(node, !isOpen);
    else this.pick.emit(node);
  }

  protected focused({ node }: TreeRow<T>) {
    this.lastFocused.set(node.key);
  }

  /** The arrow keys, Home and End lead on; so does a letter, to the next row that begins with it. */
  protected navigate(event: KeyboardEvent, row: TreeRow<T>) {
    const { key } = event;
    if (event.altKey || event.ctrlKey || event.metaKey || isOfControl(event)) return;
    const { node, isOpen } = row;
    const rows = this.rows();
    const place = rows.indexOf(row);
    let next: TreeRow<T> | undefined;
    if (key === 'ArrowDown' || (key === 'ArrowRight' && isOpen)) next = rows[place + 1];
    else if (key === 'ArrowUp') next = rows[place - 1];
    else if (key === 'Home') next = rows[0];
    else if (key === 'End') next = rows.at(-1);
    else if (key === 'ArrowRight') this.setOpen(node, true);
    else if (key === 'ArrowLeft' && isOpen) this.setOpen(node, false);
    else if (key === 'ArrowLeft') {
      next = rows.slice(0, place).findLast(({ level }) => level < row.level);
    } else if (key.length === 1 && key !== ' ') {
      next = [...rows.slice(place + 1), ...rows.slice(0, place)].find((other) =>
        other.node.text.toLowerCase().startsWith(key.toLowerCase()),
      );
    } else return;
    event.preventDefault();
    if (next) this.focus(next.node);
  }

  private focus({ key }: TreeNode<T>) {
    const place = this.rows().findIndex(({ node }) => node.key === key);
    this.limit.update((limit) => Math.max(limit, place + 1));
    // It may be drawn only now, or anew at another place.
    const read = () =>
      this.element.querySelector<HTMLElement>(`[data-key="${CSS.escape(key)}"]`)?.focus();
    afterNextRender({ read }, { injector: this.injector });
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
    this.focus(node);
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

/** Buttons and links in a row work on their own. */
function isOfControl({ target }: Event): boolean {
  return !!(target as Element).closest('a, button, input, select');
}
