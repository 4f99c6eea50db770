/*
 * Loads one support case by its GUID and shows it in a dialog, spread over four tabs. The request
 * answers with a table, of which the first row becomes `record`, and the tabs read from that row.
 * Changing the tab therefore loads nothing. If the table has no row, a message says that the case
 * was not found.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { TabBar } from '../../core/page/tab-bar';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { SupportTicketsService, type CaseDetails } from './support-tickets-service';

/**
 * Takes the place of the discussion unless `CSWDisplayYN` is exactly `Yes`, so a missing value
 * hides the discussion too.
 */
const processing =
  'Your case is being processed.  Please contact your Relationship Manager if you need assistance.';

/** What became of a case. */
@Component({
  selector: 'app-support-open-ticket',
  imports: [DialogFrame, Loaded, RecordFields, TabBar],
  template: `
    <app-dialog-frame [title]="'Case Number: ' + caseNumber()">
      <ng-container *appLoaded="details">
        @if (record(); as record) {
          <app-tab-bar label="Case" [tabs]="tabs" [(selected)]="tab" />
          @switch (tab()) {
            @case ('summary') {
              <app-record-fields [record]="record" [fields]="fields" />
            }
            @case ('details') {
              <p class="text">{{ record.details || none }}</p>
            }
            @case ('discussion') {
              <p class="text">
                {{ record.CSWDisplayYN === 'Yes' ? record.discussion || none : processing }}
              </p>
            }
            @case ('resolution') {
              <p class="text">{{ record.resolution || none }}</p>
            }
          }
        } @else {
          <p class="mb-0">We could not find this case.</p>
        }
      </ng-container>
    </app-dialog-frame>
  `,
  styles: `
    app-tab-bar {
      display: block;
      margin-bottom: 1rem;
    }
    .text {
      min-height: 6rem;
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export class OpenTicket {
  private readonly supportTickets = inject(SupportTicketsService);

  /**
   * Used for the title alone, which is why it can be shown before the details are there.
   */
  readonly caseNumber = input.required<string>();
  readonly caseGUID = input.required<string>();

  /**
   * Gets the input as a signal, not its value: a required input can't be read yet while the fields
   * are being set.
   */
  protected readonly details = replyTo(this.caseGUID, (caseGUID) =>
    this.supportTickets.getSupportCasesDetails(caseGUID),
  );
  /**
   * Undefined while there is no data, and also when `Table` is missing or empty.
   */
  protected readonly record = computed(() => this.details.data()?.Table?.[0]);

  /**
   * Chosen with `||` in the template, so it stands in for an empty text as well as for a missing
   * one.
   */
  protected readonly none = '–';
  /**
   * A template reaches members of its class but not constants of the module, so the text is passed
   * on here.
   */
  protected readonly processing = processing;
  protected readonly tab = signal<string | undefined>('summary');
  protected readonly tabs = ['Summary', 'Details', 'Discussion', 'Resolution'].map((name) => ({
    name,
    route: name.toLowerCase(),
  }));
  /**
   * Shown on the Summary tab. The names follow the reply, with its mixed capitals, and the label
   * `Type` stands for `Title`, not for the subject.
   */
  protected readonly fields: RecordField<Sparse<CaseDetails>>[] = [
    { label: 'Subject', field: 'Subject' },
    { label: 'Category', field: 'crCategory', startsLine: true },
    { label: 'Date Created', field: 'CreateDate', format: 'date' },
    { label: 'Type', field: 'Title', startsLine: true },
    { label: 'Created By', field: 'CreatedBy' },
    { label: 'Status', field: 'luStatus', startsLine: true },
    { label: 'Date Updated', field: 'DateUpdated', format: 'date' },
    { label: 'Priority', field: 'priority', startsLine: true },
    { label: 'Updated By', field: 'UpdatedBy' },
    { label: 'Email Address', field: 'EmailAddress', startsLine: true },
    { label: 'Assigned To', field: 'AssignedTo' },
  ];
}
