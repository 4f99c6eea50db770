/*
 * Lists an employee's skill codes and lets the user add or delete them through the shared list
 * component. The reply is reshaped into lines, a checksum and the skills on offer; the skills also
 * supply the descriptions shown in the grid. A deletion sends the index of the line together with
 * the checksum of the record.
 */
import { Component, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { reasonsJoined } from '../change-dialog/change-calls';
import { ListChange } from '../change-dialog/list-change';
import { listRecord } from '../change-dialog/list-record';
import { ClientEmployeeSkillCodeAssignmentService } from './hr-services';
import { SkillForm, type Skill, type SkillLine } from './skill-form';

interface SkillReply {
  employeeSkillCodesList: { employeeSkillCodes: SkillLine[]; recordChecksum: string }[];
  availableSkillCodes: Skill[];
}

@Component({
  selector: 'app-employee-skill-code-assignment',
  imports: [ListChange],
  template: `
    <app-list-change
      action="Skill Code Assignment"
      addText="Add Skill Code"
      question="Are you sure you want to delete this code?"
      formSize="lg"
      [employee]="clientEmployee()"
      [reply]="reply"
      [record]="record()"
      [columns]="columns"
      [form]="form"
      [remove]="remove"
    />
  `,
})
export class SkillAssignment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeSkillCodeAssignmentService);

  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeSkillData<SkillReply>(employeeId, clientId),
  );
  /**
   * With no stored list the lines are empty and the checksum is undefined, while the skills on
   * offer still come through.
   */
  protected readonly record = listRecord(
    this.reply.data,
    ({ employeeSkillCodesList: [stored], availableSkillCodes }: SkillReply) => ({
      lines: stored?.employeeSkillCodes ?? [],
      recordChecksum: stored?.recordChecksum,
      skills: availableSkillCodes,
    }),
  );

  protected readonly form = SkillForm;
  protected readonly columns: GridColumn<SkillLine>[] = [
    { field: 'employeeSkillCode', caption: 'Skill Code' },
    {
      id: 'description',
      caption: 'Skill Description',
      // The description is looked up by code among the skills on offer, not read from the line. A
      // code that is not among them gives undefined, and so does a record that is not loaded yet.
      value: ({ employeeSkillCode }) =>
        this.record()?.skills.find((skill) => skill.employeeSkillCode === employeeSkillCode)
          ?.employeeSkillDescription,
    },
    { field: 'employeeSkillComment', caption: 'Comment', wrap: true },
    { field: 'employeeSkillCompetencyLevel', caption: 'Competency Level', align: 'left' },
    { field: 'employeeSkillDateCertified', caption: 'Date Certified', format: 'date' },
    { field: 'employeeSkillDateRenew', caption: 'Date Renew', format: 'date' },
  ];

  /**
   * As an arrow function it keeps this when it is handed to the list. It needs a loaded record,
   * which a line to delete implies.
   */
  protected readonly remove = ({ employeeSkillCodeIndex }: SkillLine) => {
    const { employeeId, clientId } = this.clientEmployee();
    // The call's result passes through reasonsJoined before it goes back to the list, so the list
    // gets the piped stream and not the service's own.
    return this.service
      .deleteEmployeeSkillData({
        employeeId,
        clientId,
        recordChecksum: this.record()!.recordChecksum,
        employeeSkillCodes: [{ employeeSkillCodeIndex }],
      })
      .pipe(reasonsJoined);
  };
}
