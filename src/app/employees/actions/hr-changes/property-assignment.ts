/*
 * Lists the properties an employee holds and lets the user add, change or delete them. The
 * definition built here tells the shared list component how to read the reply, reduce it to lines,
 * checksum and offered properties, and show the columns. Adding and changing happen in
 * PropertyForm, which works on that same record, while deletion is sent from here.
 */
import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { joined } from '../../../core/ui/text/texts';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployeeHrPropertyAssignmentService } from './hr-services';
import { PropertyForm, type PropertyLine, type PropertyType } from './property-form';

interface PropertyReply {
  /**
   * The checksum belongs to the entry around the lines, not to a single line. Only the first entry
   * is used.
   */
  employeeProperty: { propertyDetails: PropertyLine[]; recordChecksum: string }[];
  availablePropertyAssignments: PropertyType[];
}

@Component({
  selector: 'app-employee-hr-property-assignment',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class PropertyAssignment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeHrPropertyAssignmentService);

  /**
   * The initializer uses the service, so that field has to stay above this one. The read is passed
   * on uncalled, with just its reply type fixed.
   */
  protected readonly list = defineList({
    title: 'Property Assignment',
    read: this.service.getEmployeeHrPropertyAssignmentData<PropertyReply>,
    // A reply may lack either list despite its type. The fallbacks then give an empty list instead
    // of an error, and the checksum stays undefined.
    record: ({ employeeProperty, availablePropertyAssignments }) => ({
      lines: employeeProperty?.[0]?.propertyDetails ?? [],
      recordChecksum: employeeProperty?.[0]?.recordChecksum,
      properties: availablePropertyAssignments ?? [],
    }),
    columns: [
      { field: 'propertyCode' },
      { field: 'propertyDesc', caption: 'Property Description' },
      { field: 'issueDate', caption: 'Date Issued', format: 'date' },
      { field: 'serialNumber', caption: 'Serial No', align: 'right' },
      { field: 'propertyValue', align: 'right' },
      { field: 'returnDate', caption: 'Date Returned', format: 'date' },
      { field: 'propComments', caption: 'Comments', wrap: true },
    ],
    addText: 'Add Property Assignment',
    form: PropertyForm,
    // Any non-empty system type locks the line; a missing or empty one leaves it open.
    isLocked: ({ propertyCodeSystemType }) => !!propertyCodeSystemType,
    question: ({ propertyCode, propertyDesc }) =>
      `Are you sure you want to delete this ${joined(' - ', propertyCode, propertyDesc)} assignment?`,
    // The index alone names the line to delete; the checksum is the one read with the list.
    remove: ({ propertyCodeIndex }, { recordChecksum, employeeId, clientId }) =>
      this.service.deleteEmployeeHrPropertyData({
        recordChecksum,
        employeeId,
        clientId,
        employeeProperty: [{ propertyCodeIndex }],
      }),
  });
}
