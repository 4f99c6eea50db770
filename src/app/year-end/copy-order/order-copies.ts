/*
 * Puts the same order form into two frames, a dialog and a page of its own. Neither passes
 * anything in: the form finds out by injection whether it is in a dialog.
 */
import { Component } from '@angular/core';
import { PageHeading } from '../../core/page/page-heading';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { CopyOrderForm } from './copy-order';

/**
 * The form brings its own buttons, so the footer gets just an empty container.
 */
@Component({
  selector: 'app-order-copies-dialog',
  imports: [CopyOrderForm, DialogFrame],
  template: `
    <app-dialog-frame title="Order Employer Copies W-2s">
      <app-year-end-order-w2s />
      <ng-container dialogFooter />
    </app-dialog-frame>
  `,
})
export class OrderCopiesDialog {}

@Component({
  selector: 'app-order-copies-page',
  imports: [CopyOrderForm, PageHeading],
  template: `
    <app-page-heading
      text="Order Employer Copies W-2s"
      [parent]="{ name: 'Dashboard', url: '/client/dashboard' }"
    />
    <div class="card card-body"><app-year-end-order-w2s /></div>
  `,
})
export class OrderCopiesPage {}
