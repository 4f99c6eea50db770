/*
 * Edits an employee's home allocations and work shift in one form, though they are two records for
 * the back office. The loaded reply feeds both the option lists and the draft of the form, and its
 * requirements decide which codes must be filled. Saving splits the form value into the two
 * records again and returns each with the checksum it was read with.
 */
import { Component, computed, inject, input } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { newRecord } from '../../../core/back-office/back-office';
import { asRead } from '../../../core/back-office/filled';
import { replyTo } from '../../../core/back-office/reply';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { codeAndTextOptions, withOwn } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { RecordChange } from '../../change-dialog/record-change';
import { ClientEmployeeAllocationsService } from './client-employee-allocations-service';

/**
 * The employee's records and the company's requirements come as arrays, of which only the first
 * entry is used. Lists can be missing altogether, as in an empty reply, hence the fallbacks where
 * they are read.
 */
interface AllocationsReply {
  availableCompanyLocations: { locationCode: string; locationDescription: string }[];
  availableCompanyDivisions: { divisionCode: string; divisionDescription: string }[];
  availableCompanyDepartments: { departmentCode: string; departmentDescription: string }[];
  availableCompanyProjects: { projectCode: string; projectDescription: string }[];
  availableCompanyWorkShifts: { workShiftCode: string; workShiftDescription: string }[];
  employeeCompanyHomeAllocations: {
    locationCode: string;
    divisionCode: string;
    departmentCode: string;
    projectCode: string;
    recordChecksum: string;
  }[];
  employeeWorkShiftAllocation: { workShiftCode: string; recordChecksum: string }[];
  companyAllocationRequirements: {
    locationRequired: boolean;
    divisionRequired: boolean;
    departmentRequired: boolean;
    projectRequired: boolean;
    workShiftRequired: boolean;
  }[];
}

@Component({
  selector: 'app-employee-payroll-allocations',
  imports: [FormField, RecordChange, SelectBox],
  template: `
    <app-record-change
      action="Employee Allocations"
      changesSearch
      [employee]="clientEmployee()"
      [record]="record"
      [form]="form"
      [save]="save"
    >
      @let lists = options();
      <app-select-box
        label="Location Code"
        [options]="lists?.locations"
        [formField]="form.locationCode"
      />
      <app-select-box
        label="Division Code"
        [options]="lists?.divisions"
        [formField]="form.divisionCode"
      />
      <app-select-box
        label="Department Code"
        [options]="lists?.departments"
        [formField]="form.departmentCode"
      />
      <app-select-box
        label="Project Code"
        [options]="lists?.projects"
        [formField]="form.projectCode"
      />
      <app-select-box
        label="Shift Code"
        [options]="lists?.shifts"
        [formField]="form.workShiftCode"
      />
    </app-record-change>
  `,
})
export class EmployeeAllocations {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeAllocationsService);

  /**
   * The source is the employee input, so the request is made with the ids of the employee it
   * holds.
   */
  protected readonly record = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeAllocationsData<AllocationsReply>(employeeId, clientId),
  );
  /**
   * Undefined until there is a reply, which is why the template reads the lists with `?.`.
   */
  protected readonly options = computed(() => {
    const reply = this.record.data();
    // Taking the first of an empty array gives undefined, so an employee without a record needs no
    // case of their own.
    const [home] = reply?.employeeCompanyHomeAllocations ?? [];
    const [shift] = reply?.employeeWorkShiftAllocation ?? [];
    return (
      reply && {
        locations: optionsOf(reply.availableCompanyLocations, 'location', home),
        divisions: optionsOf(reply.availableCompanyDivisions, 'division', home),
        departments: optionsOf(reply.availableCompanyDepartments, 'department', home),
        projects: optionsOf(reply.availableCompanyProjects, 'project', home),
        shifts: optionsOf(reply.availableCompanyWorkShifts, 'workShift', shift),
      }
    );
  });

  /**
   * Flattens the two records into one set of fields. A missing code becomes the same blank value
   * that the '- SELECT -' option has, so the box shows that option.
   */
  protected readonly form = form(
    this.record.draft((reply) => {
      const [home] = reply?.employeeCompanyHomeAllocations ?? [];
      const [shift] = reply?.employeeWorkShiftAllocation ?? [];
      return {
        departmentCode: home?.departmentCode ?? '',
        divisionCode: home?.divisionCode ?? '',
        locationCode: home?.locationCode ?? '',
        projectCode: home?.projectCode ?? '',
        workShiftCode: shift?.workShiftCode ?? '',
      };
    }),
    (codes) => {
      // A function rather than a value, because the rules are set up before the reply is there;
      // each `when` reads the requirements afresh. Without a requirements entry no code is
      // required.
      const needs = () => this.record.data()?.companyAllocationRequirements?.[0];
      required(codes.locationCode, { when: () => !!needs()?.locationRequired });
      required(codes.divisionCode, { when: () => !!needs()?.divisionRequired });
      required(codes.departmentCode, { when: () => !!needs()?.departmentRequired });
      required(codes.projectCode, { when: () => !!needs()?.projectRequired });
      required(codes.workShiftCode, { when: () => !!needs()?.workShiftRequired });
    },
  );

  /**
   * An arrow function, since the template hands it over as a value and it must keep its `this`. It
   * may run only once the reply is there, as the `!` on the data assumes.
   */
  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    // The shift belongs to a record of its own; what remains are exactly the four home codes.
    const { workShiftCode, ...homeCodes } = this.form().value();
    const [home] = this.record.data()!.employeeCompanyHomeAllocations ?? [];
    const [shift] = this.record.data()!.employeeWorkShiftAllocation ?? [];
    // Each record carries its own checksum, or newRecord if none was stored. An employee with a
    // shift but no home allocations thus sends the stored checksum for the one and newRecord for
    // the other.
    return this.service.setEmployeeAllocationsData({
      employeeId,
      clientId,
      employeeCompanyHomeAllocations: {
        ...asRead(homeCodes, home),
        recordChecksum: home?.recordChecksum ?? newRecord,
      },
      employeeWorkShiftAllocation: {
        ...asRead({ workShiftCode }, shift),
        recordChecksum: shift?.recordChecksum ?? newRecord,
      },
    });
  };
}

/**
 * Builds the field names from a prefix: Coded<'location'> has locationCode and
 * locationDescription, both optional and nullable. This lets one function serve all five lists,
 * and the stored records as well.
 */
type Coded<Name extends string> = Partial<
  Record<`${Name}Code` | `${Name}Description`, string | null>
>;

/**
 * The stored code is passed to withOwn so that it stays selectable when the company no longer
 * offers it: with 'OLD' stored and only 'MAIN' on the list, both can be chosen. The blank option
 * in front allows a code to be cleared. `stored` may be undefined for an employee without a
 * record.
 */
function optionsOf<Name extends string>(
  entries: Coded<Name>[] | undefined,
  name: Name,
  stored: Coded<Name> | undefined,
): SelectOption<string>[] {
  const offered = codeAndTextOptions(entries, `${name}Code`, `${name}Description`);
  return [{ value: '', text: '- SELECT -' }, ...withOwn(offered, stored?.[`${name}Code`])];
}
