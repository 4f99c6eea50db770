/*
 * Lists the property handed to an employee and lets the user add or delete entries through the
 * shared list component. The reply is reshaped into lines, a checksum and the property on offer,
 * which the template passes on with the columns, the form and the callbacks. The question before a
 * deletion is made from the line itself.
 */
import { Component, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { ListChange } from '../change-dialog/list-change';
import { listRecord } from '../change-dialog/list-record';
import { ClientEmployeeHrPropertyAssignmentService } from './hr-services';
import { PropertyForm, type PropertyLine, type PropertyType } from './property-form';

interface PropertyReply {
  employeeProperty: { propertyDetails: PropertyLine[]; recordChecksum: string }[];
  availablePropertyAssignments: PropertyType[];
}

@Component({
  selector: 'app-employee-hr-property-assignment',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Property Assignment"
      addText="Add Property Assignment"
      [question]="question"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [isLocked]="isLocked"
      [remove]="remove"
    />
  `,
})
export class PropertyAssignment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeHrPropertyAssignmentService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeHrPropertyAssignmentData<PropertyReply>(employeeId, clientId),
  );
  /**
   * With nothing stored the lines are an empty list and the checksum is undefined, while the
   * property on offer still comes through.
   */
  protected readonly record = listRecord(
    this.reply.data,
    ({ employeeProperty: [stored], availablePropertyAssignments }: PropertyReply) => ({
      lines: stored?.propertyDetails ?? [],
      recordChecksum: stored?.recordChecksum,
      properties: availablePropertyAssignments,
    }),
  );

  protected readonly form = PropertyForm;
  protected readonly columns: GridColumn<PropertyLine>[] = [
    { field: 'propertyCode' },
    { field: 'propertyDesc', caption: 'Property Description' },
    { field: 'issueDate', caption: 'Date Issued', format: 'date' },
    { field: 'serialNumber', caption: 'Serial No', align: 'right' },
    { field: 'propertyValue', align: 'right' },
    { field: 'returnDate', caption: 'Date Returned', format: 'date' },
    { field: 'propComments', caption: 'Comments', wrap: true },
  ];
  /**
   * The double negation makes a boolean of the type: a line with a system type is locked, one with
   * an empty or missing type is not.
   */
  protected readonly isLocked = ({ propertyCodeSystemType }: PropertyLine) =>
    !!propertyCodeSystemType;
  /**
   * A function and not a fixed text, as it names the line: code K1 with description Key asks about
   * "this K1 - Key assignment".
   */
  protected readonly question = ({ propertyCode, propertyDesc }: PropertyLine) =>
    `Are you sure you want to delete this ${propertyCode} - ${propertyDesc} assignment?`;

  /**
   * Reads the employee and the checksum at the moment of the call, so both are current even after
   * a new reading. Only the index of the line is sent, and a loaded record is required.
   */
  protected readonly remove = ({ propertyCodeIndex }: PropertyLine) => {
    const { employeeId, clientId } = this.clientEmployee();
    return this.service.deleteEmployeeHrPropertyData({
      recordChecksum: this.record()!.recordChecksum,
      employeeId,
      clientId,
      employeeProperty: [{ propertyCodeIndex }],
    });
  };
}
