/*
 * Shows the year's W-2 considerations in the shared consideration editor, with the columns, the
 * form and the calls that it needs. Reading reshapes the reply into one object of header fields
 * and entries, drops placeholders and puts the known item texts in. The other calls send what the
 * editor hands over, with the keys of the entry added when one is removed.
 */
import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { newRecord } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';
import { bodyOf } from '../../core/back-office/reply';
import { settings } from '../../core/settings';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { noW2Consideration, YearEndService, type W2Consideration } from '../year-end-service';
import { ConsiderationEditor, type ConsiderationCalls } from './consideration-editor';
import { W2ConsiderationForm } from './w2-consideration-form';
import { itemText } from './w2-items';

/** W-2 tax changes of the year that the payroll doesn't know. */
@Component({
  selector: 'app-year-end-w2-considerations',
  imports: [ConsiderationEditor],
  template: `
    <app-consideration-editor
      title="W-2 Considerations"
      addText="Add W-2 Consideration"
      deleteText="Are you sure you want to delete this W-2 Consideration?"
      [columns]="columns"
      [year]="year()"
      [calls]="calls"
      [form]="form"
    >
      <p>
        This form is used to report any W-2 tax changes not previously submitted. The deadline for
        all year end employee consideration reporting is December 29th, changes posted after
        December 29th may incur late fees. Employee consideration report submissions are required
        even if there are no changes.
        <a target="_blank" rel="noopener" [href]="informationUrl">Click here</a>
        to view W-2 tax consideration information.
      </p>
    </app-consideration-editor>
  `,
})
export class YearEndW2Considerations {
  readonly year = input.required<number>();

  private readonly yearEndService = inject(YearEndService);
  protected readonly informationUrl = settings.w2ConsiderationsUrl;
  protected readonly form = W2ConsiderationForm;

  /**
   * The two flags are columns with an id and a function for their value instead of a field,
   * because true and false are to be read as Yes and blank.
   */
  protected readonly columns: GridColumn<W2Consideration>[] = [
    { field: 'itemCode', caption: 'Item #', align: 'left' },
    { field: 'description', wrap: true },
    { field: 'employeeName', wrap: true, names: true },
    { field: 'employeeId', caption: 'EE ID' },
    { field: 'amountPaid', caption: 'Amt. Paid', format: 'currency' },
    { id: 'payableFlag', caption: 'Pay', value: ({ payableFlag }) => (payableFlag ? 'Yes' : '') },
    {
      id: 'reportableFlag',
      caption: 'Rpt',
      // An entry is stored with either flag or with neither, so a row where both cells are blank
      // is a regular case: the form sends it that way for what doesn't apply.
      value: ({ reportableFlag }) => (reportableFlag ? 'Yes' : ''),
    },
    { field: 'updateDate', caption: 'Date' },
    { field: 'updateTime', caption: 'Time' },
  ];

  /**
   * Arrow functions keep `this` bound to the component when the editor calls them.
   */
  protected readonly calls: ConsiderationCalls<W2Consideration> = {
    index: 'w2Index',
    // A missing header is replaced by a lone recordChecksum of newRecord, so the result still has
    // a checksum. Missing and empty entries are filtered out before allFilled fills up the rest
    // from noW2Consideration. The description comes from the item list where the code is known:
    // code 2 gives 'Third-Party Sick Pay'. For null or a code beyond 8, itemText finds nothing and
    // the stored description stays, which the form needs to recognize what is not applicable.
    read: (year) =>
      this.yearEndService.getW2Considerations(year).pipe(
        map(bodyOf),
        map(({ errorMessage, w2ConsiderationsHeader, w2Considerations }) => ({
          errorMessage,
          // While nothing is stored, there is only an information.
          ...(w2ConsiderationsHeader?.[0] ?? { recordChecksum: newRecord }),
          // An empty index stands for no entry. One that comes without its index is stored all the same.
          entries: allFilled(
            w2Considerations?.filter((entry) => entry && entry.w2Index !== ''),
            noW2Consideration,
          ).map((entry) => ({
            ...entry,
            description: itemText(entry.itemCode) ?? entry.description,
          })),
        })),
      ),
    // The item code is sent along with the employee and the index. The entry's values stand after
    // the spread and win over fields of the same name in set.
    remove: ({ employeeId, itemCode, w2Index }, set) =>
      this.yearEndService.deleteW2Consideration({ ...set, employeeId, itemCode, w2Index }),
    submit: (set) => this.yearEndService.submitW2Consideration(set),
    // The dashboard calls the same method to open a submitted consideration again.
    updateStatus: (change) => this.yearEndService.updW2ConsiderationSubmitStatus(change),
  };
}
