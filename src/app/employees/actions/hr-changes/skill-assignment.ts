/*
 * Lists an employee's skills and lets the user add, change or delete them. The definition reduces
 * the reply to lines, checksum and the company's skills, and the shared list component and
 * SkillForm both work on that record. The skills serve two ends: the form offers them, and the
 * list takes its descriptions from them, since a line holds only the code.
 */
import { Component, inject, input } from '@angular/core';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { reasonsJoined } from '../../change-dialog/change-calls';
import { defineList } from '../../change-dialog/list';
import { ListChange } from '../../change-dialog/list-change';
import { ClientEmployeeSkillCodeAssignmentService } from './hr-services';
import { SkillForm, type Skill, type SkillLine } from './skill-form';

interface SkillReply {
  /**
   * One checksum covers all lines of an entry, and only the first entry is read.
   */
  employeeSkillCodesList: { employeeSkillCodes: SkillLine[]; recordChecksum: string }[];
  availableSkillCodes: Skill[];
}

@Component({
  selector: 'app-employee-skill-code-assignment',
  imports: [ListChange],
  template: `<app-list-change [list]="list" [employee]="clientEmployee()" />`,
})
export class SkillAssignment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeSkillCodeAssignmentService);

  protected readonly list = defineList({
    title: 'Skill Code Assignment',
    read: this.service.getEmployeeSkillData<SkillReply>,
    // Missing lists become empty ones, so the columns and the form can search the skills without
    // checking for them.
    record: ({ employeeSkillCodesList, availableSkillCodes }) => ({
      lines: employeeSkillCodesList?.[0]?.employeeSkillCodes ?? [],
      recordChecksum: employeeSkillCodesList?.[0]?.recordChecksum,
      skills: availableSkillCodes ?? [],
    }),
    // A function of the record rather than a plain array, because the description column has to
    // look into the skills that came with the lines.
    columns: ({ skills }) => [
      { field: 'employeeSkillCode', caption: 'Skill Code' },
      {
        id: 'description',
        caption: 'Skill Description',
        // A skill the company no longer offers is not found, so its description is undefined
        // though its code still shows.
        value: ({ employeeSkillCode }) =>
          skills.find((skill) => skill.employeeSkillCode === employeeSkillCode)
            ?.employeeSkillDescription,
      },
      { field: 'employeeSkillComment', caption: 'Comment', wrap: true },
      { field: 'employeeSkillCompetencyLevel', caption: 'Competency Level', align: 'left' },
      { field: 'employeeSkillDateCertified', caption: 'Date Certified', format: 'date' },
      { field: 'employeeSkillDateRenew', caption: 'Date Renew', format: 'date' },
    ],
    addText: 'Add Skill Code',
    form: SkillForm,
    formSize: 'lg',
    question: 'Are you sure you want to delete this code?',
    // Only the index of the line is sent with the keys; the back office needs no other field of it
    // from here.
    remove: ({ employeeSkillCodeIndex }, { employeeId, clientId, recordChecksum }) =>
      this.service
        .deleteEmployeeSkillData({
          employeeId,
          clientId,
          recordChecksum,
          employeeSkillCodes: [{ employeeSkillCodeIndex }],
        })
        .pipe(reasonsJoined),
  });
}
