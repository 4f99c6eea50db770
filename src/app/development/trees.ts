/*
 * Shows a tree of categories and files, with an EDIT button on files only. The nodes live in a
 * signal bound both ways, so the tree can write a new arrangement back. Picks, moves and edits all
 * report to one message below the tree.
 */
import { Component, signal } from '@angular/core';
import { Tree, TreeNode } from '../core/ui/tree/tree';

type Kind = 'category' | 'file';

@Component({
  selector: 'app-trees',
  imports: [Tree],
  template: `
    <h1>Tree</h1>
    <div class="card card-body my-3" style="max-width: 50rem">
      <app-tree
        label="Documents"
        [(nodes)]="documents"
        [canMove]="canMove"
        (pick)="message.set('Picked ' + $event.text)"
        (moved)="message.set('Moved ' + $event.node.text + ' to ' + $event.parent?.text)"
      >
        <ng-template let-node>
          <div class="d-flex justify-content-between align-items-center gap-2">
            <span>{{ node.text }}</span>
            @if (node.data === 'file') {
              <button
                type="button"
                class="btn btn-sm btn-link py-0"
                (click)="message.set('Edit ' + node.text)"
              >
                EDIT
              </button>
            }
          </div>
        </ng-template>
      </app-tree>
    </div>
    <p role="status">{{ message() }}</p>
  `,
})
export class Trees {
  protected readonly message = signal('');
  /**
   * The sample covers the cases of `canMove`: "Photo" may go to the empty "Archive" or to the
   * nested "Agreements", but no file may be dropped on "Other", and no category moves at all.
   */
  protected readonly documents = signal<readonly TreeNode<Kind>[]>([
    category('New Hire', [
      category('Agreements', [file('Handbook receipt'), file('Non-disclosure agreement')]),
      category('Other', [file('Photo')]),
    ]),
    category('Payroll', [file('Direct deposit form'), file('W-4 2026')]),
    category('Archive', []),
  ]);

  /** Files move between categories; nothing goes to the top level. */
  protected readonly canMove = (node: TreeNode<Kind>, parent?: TreeNode<Kind>) =>
    node.data === 'file' && !!parent && parent.text !== 'Other';
}

/**
 * The text is also the key, so no two nodes of the sample may share a text. An empty category
 * still gets its array of children.
 */
function category(text: string, children: TreeNode<Kind>[]): TreeNode<Kind> {
  return { key: text, text, data: 'category', children };
}

/**
 * Has no `children` at all, unlike an empty category. `data` is what `canMove` and the EDIT button
 * go by.
 */
function file(text: string): TreeNode<Kind> {
  return { key: text, text, data: 'file' };
}
