/*
 * Edits one skill of an employee, with its comment, level and dates, and sends it to the back
 * office. The options decide what the dialog shows: the fields, or a hint to set up more skills
 * when none is left to give. The draft turns stored texts into form values, and save formats them
 * again over the line as read. A skill's code can be chosen only for a new line.
 */
import { Component, computed, inject } from '@angular/core';
import { disabled, form, FormField, max, min, required } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { readMoney } from '../../../core/money/money';
import { AuthService } from '../../../core/session/auth-service';
import { DateField } from '../../../core/ui/date-field/date-field';
import { NumberField } from '../../../core/ui/field/number-field';
import { TextField } from '../../../core/ui/field/text-field';
import { codeOptions, withOwn } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { reasonsJoined } from '../../change-dialog/change-calls';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployeeSkillCodeAssignmentService } from './hr-services';

export type Skill = Sparse<{ employeeSkillCode: string; employeeSkillDescription: string }>;

export type SkillLine = Sparse<{
  employeeSkillCodeIndex: string;
  employeeSkillCode: string;
  employeeSkillComment: string;
  /**
   * May come as a number or as text such as '70'; the form reads either into a number.
   */
  employeeSkillCompetencyLevel: number | string;
  employeeSkillDateCertified: string;
  employeeSkillDateRenew: string;
}>;

interface SkillRecord extends LineRecord<SkillLine> {
  skills: Skill[];
}

/**
 * With no options left the fields are replaced by the hint, and hasChanges is passed as false, as
 * there is nothing to enter.
 */
@Component({
  selector: 'app-skill-form',
  imports: [DateField, FormField, LineFormDialog, NumberField, RouterLink, SelectBox, TextField],
  template: `
    <app-line-form
      item="- Skill Code"
      [of]="this"
      [form]="form"
      [save]="save"
      [hasChanges]="!!options().length"
    >
      @if (options().length) {
        <app-select-box
          label="Skill"
          placeholder="Select Skill"
          [options]="options()"
          [formField]="form.code"
        />
        <app-text-field label="Comment" placeholder="Enter Comment" [formField]="form.comment" />
        <app-number-field
          label="Competency Level"
          placeholder="Enter Competency Level"
          [formField]="form.level"
        />
        <app-date-field label="Date Certified" [formField]="form.certificate.date" />
        <app-date-field label="Date Renew" [formField]="form.certificate.renewal" />
      } @else {
        <p class="mb-0">
          @if (isOwnCompany) {
            The employee has every skill of your company. To add another one, open
          } @else {
            The employee has every skill of the company that employs them. To add another one,
            change to that company, then open
          }
          <a routerLink="/client/setup/skill-maintenance" target="_blank">Skill Maintenance</a>.
        </p>
      }
    </app-line-form>
  `,
})
export class SkillForm extends LineForm<SkillLine, SkillRecord> {
  private readonly service = inject(ClientEmployeeSkillCodeAssignmentService);
  private readonly dates = inject(DateFormatter);
  private readonly authService = inject(AuthService);

  /**
   * Worked out once, when the form is created. It only picks the wording of the hint.
   */
  protected readonly isOwnCompany =
    this.authService.getClientID() === this.authService.getEmployeeClientId();

  /** With that of the line, which the company may no longer offer; for a new line, those it may still get. */
  protected readonly options = computed(() => {
    const [line, { lines, skills }] = [this.opened(), this.record()];
    // AID with the name First Aid reads 'AID (First Aid)'. Without a name there is no text, which
    // avoids an empty pair of brackets.
    const named = skills.map(({ employeeSkillCode: code, employeeSkillDescription: name }) => ({
      code,
      text: name && `${code} (${name})`,
    }));
    const options = codeOptions(named, 'code', 'text');
    // An existing line skips the filter below, which would otherwise take out its own code as
    // already assigned.
    if (line) return withOwn(options, line.employeeSkillCode);
    // If the employee has OLD and the company offers OLD and AID, only AID remains. If every
    // offered skill is assigned, the list is empty and the hint appears.
    const assigned = lines.map(({ employeeSkillCode }) => employeeSkillCode);
    return options.filter(({ value }) => !assigned.includes(value));
  });

  /**
   * The draft tells lines apart by their code alone. That suits a list where a skill already
   * assigned is not offered again.
   */
  protected readonly form = form(
    this.draft(
      (line) => ({
        code: line?.employeeSkillCode ?? null,
        comment: line?.employeeSkillComment ?? null,
        level: readMoney(line?.employeeSkillCompetencyLevel),
        certificate: {
          date: this.dates.parse(line?.employeeSkillDateCertified),
          renewal: this.dates.parse(line?.employeeSkillDateRenew),
        },
      }),
      { code: ({ code }) => code },
    ),
    (skill) => {
      required(skill.code);
      // Locks the code of a line opened for change. The value stays in the form's model, so save
      // still sends it.
      disabled(skill.code, { when: () => !!this.opened() });
      // Both bounds are allowed, so 0 and 100 pass. The level is not required, and an empty one
      // passes too.
      min(skill.level, 0);
      max(skill.level, 100);
    },
  );

  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const { code, comment, level, certificate } = this.form().value();
    const line = this.line();
    // The line is spread first, so the later fields override it and the rest goes back as read. A
    // skill no longer offered leaves skillCodeType undefined. A level cleared on an existing line
    // is passed on as null, so that the removal can be told, while an empty level on a new line
    // becomes undefined. A new line has no index yet and sends empty text.
    return this.service
      .setEmployeeSkillData({
        employeeId,
        clientId,
        recordChecksum,
        employeeSkillCodes: [
          {
            ...line,
            skillCodeType: this.record().skills.find((skill) => skill.employeeSkillCode === code),
            dateCertifiedPicker: certificate.date,
            dateRenewPicker: certificate.renewal,
            ...asRead(
              {
                employeeSkillComment: comment ?? undefined,
                employeeSkillCompetencyLevel: line ? level : (level ?? undefined),
                employeeSkillDateCertified: this.dates.format(certificate.date),
                employeeSkillDateRenew: this.dates.format(certificate.renewal),
              },
              line,
            ),
            employeeSkillCodeIndex: line?.employeeSkillCodeIndex ?? '',
            employeeSkillCode: code,
          },
        ],
      })
      .pipe(reasonsJoined);
  };
}
