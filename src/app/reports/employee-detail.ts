/*
 * Loads one employee's record and shows it in a dialog as titled sections of labelled fields. The
 * lists at the top say which fields belong to a section and in what order, and `fields` derives
 * their formats from the field names. From the `employeeListing` input comes `reply`, from that
 * `record`, which adds the client's name, and from that `sections`, which picks the tax fields to
 * suit the year of the form. The template then shows each section's fields against the same
 * record.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../core/back-office/reply';
import { Loaded } from '../core/messages/loaded';
import { AuthService } from '../core/session/auth-service';
import type { ClientSummary } from '../core/session/sign-in-profile';
import { DialogFrame, DialogHandle } from '../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../core/ui/field/record-fields';
import { EmployeeListService } from '../reporting/data/hr-reports';

/**
 * The dialog needs no more than this of a listing row: the two IDs to load the record, and the
 * name for the title.
 */
export interface ListedEmployee {
  clientID: string;
  employeeID: string;
  name: string;
}

/**
 * Any field may be absent, so code that reads one has to cope with undefined.
 */
type EmployeeRecord = Partial<Record<string, string>>;
type Field = RecordField<EmployeeRecord>;

/**
 * The order of the entries is the order on the screen, here and in the lists below. `clientName`
 * is worked out by `record`, which overwrites a field of that name in the reply.
 */
const primary = fields({
  employeeFirstName: 'FIRST NAME',
  employeeLastName: 'LAST NAME',
  clientName: 'CLIENT NAME',
  employeeId: 'EMPLOYEE ID',
  employeeHomeTelephone: 'TELEPHONE',
});

const home = fields({
  employeeAddress1: 'ADDRESS 1',
  employeeAddress2: 'ADDRESS 2',
  employeeCity: 'CITY',
  employeeCounty: 'COUNTRY',
  employeeState: 'STATE',
  employeeZip: 'ZIP',
  geoCode: 'GEO CODE',
  employeeHomeTelephone: 'TELEPHONE',
  employeeEmail: 'USER EMAIL',
  workEmail: 'WORK EMAIL',
});

const history = fields({
  lastHireDate: 'LAST HIRE DATE',
  seniorityDate: 'SENORITY DATE',
  lastPerformanceReviewDate: 'LAST PERFORMANCE REVIEW',
  leaveReturnDate: 'LEAVE RETURN DATE',
  originalHireDate: 'ORIG HIRE DATE',
  peoStartDate: 'PEO START DATE',
  reasonTerminated: 'REASON TERMINATED',
});

const person = fields({
  nickName: 'NICKNAME',
  birthDate: 'BIRTH DATE',
  age: 'AGE',
  gender: 'GENDER',
  racialCode: 'RACIAL CODE',
  employeeSSN: 'EMPLOYEE SSN',
  federalFilingStatus: 'FED FILING STATUS',
});

/**
 * Kept apart because both versions of the tax fields below include it.
 */
const override = fields({
  federalOverrideType: 'FED OVERRIDE TYPE',
  federalOverrideAmount: 'FED OVERRIDE AMOUNT',
});

/**
 * Built from three parts so that the override fields land between the exemptions and the EIC
 * status.
 */
const w4Until2019 = [
  ...fields({ federalExemptions: 'FED EXEMPTIONS' }),
  ...override,
  ...fields({ eicStatus: 'EIC STATUS' }),
];

/**
 * Shown only for a filing year after 2019; see `sections`.
 */
const w4Since2020 = [
  ...override,
  ...fields({
    federalW4MultiJob: 'FED W4 MULTI JOB',
    federalW4Dependants: 'FED W4 DEPENDENTS',
    federalW4OtherIncome: 'FED W4 OTHER INCOME',
    federalW4Deductions: 'FED W4 DEDUCTIONS',
  }),
];

const status = fields({
  jobTitle: 'JOB TITLE',
  jobCode: 'JOB CODE',
  jobDate: 'JOB DATE',
  status: 'STATUS',
  statusDate: 'STATUS DATE',
  employeeType: 'TYPE',
  employeeTypeDate: 'TYPE DATE',
  employeeNumber: 'EMPLOYEE #',
  project: 'PROJECT / CC',
  homeDivision: 'HOME DIVISION',
  homeDepartment: 'HOME DEPARTMENT',
  homeLocation: 'HOME LOCATION',
  workShift: 'WORK SHIFT',
  payGroup: 'PAY GROUP',
  payMethod: 'PAY METHOD',
});

const benefits = fields({
  benefitGroup: 'BENEFITS GROUP',
  wcClassCode: 'W/C CLASS CODE',
  benefitThroughDate: 'BENEFITS THRU DATE',
});

const emergency = fields({
  emergencyName: 'EMERGENCY NAME',
  emergencyPhone: 'EMERGENCY PHONE',
  emergencyRelation: 'EMERGENCY RELATION',
});

/** An employee's whole record, above the listing. */
@Component({
  selector: 'app-hr-employee-detail',
  imports: [DialogFrame, Loaded, RecordFields],
  template: `
    @let employee = employeeListing();
    <app-dialog-frame title="Employee: {{ employee.employeeID }} - {{ employee.name }}">
      <!-- Takes the focus, so that the keyboard can scroll. -->
      <div tabindex="0" *appLoaded="reply">
        @for (section of sections(); track section.name) {
          <h2 class="h6">{{ section.name }}</h2>
          <app-record-fields [record]="record()" [fields]="section.fields" />
        }
      </div>
      <button type="button" dialogFooter class="btn btn-outline-primary" (click)="dialog.dismiss()">
        Cancel
      </button>
    </app-dialog-frame>
  `,
  styles: `
    app-record-fields + h2 {
      margin-top: 1.25rem;
      padding-top: 1.25rem;
      border-top: 1px solid var(--bs-border-color);
    }
  `,
})
export class EmployeeDetail {
  readonly employeeListing = input.required<ListedEmployee>();

  protected readonly dialog = inject(DialogHandle);
  private readonly employeeListService = inject(EmployeeListService);
  private readonly authService = inject(AuthService);
  /**
   * Parsed once, when the dialog is created. A missing or empty text falls back to '[]', so that
   * `find` has a list to search.
   */
  private readonly clients: ClientSummary[] = JSON.parse(
    this.authService.getAvailableClients() || '[]',
  );

  /**
   * Hands over the input signal itself and not its value, because a required input cannot be read
   * yet while the fields are being initialized.
   */
  protected readonly reply = replyTo(this.employeeListing, ({ clientID, employeeID }) =>
    this.employeeListService.getEmployeeViewInformation<{ employeeDetail: EmployeeRecord[] }>({
      employeeId: employeeID,
      clientId: clientID,
    }),
  );
  /**
   * Undefined until the reply holds a record. The client's name is looked up in the list first;
   * failing that, the session's own name is used, provided the employee belongs to the session's
   * client or has no client ID. An employee of another client that is not in the list gets an
   * empty name, not the wrong company's.
   */
  protected readonly record = computed((): EmployeeRecord | undefined => {
    const [record] = this.reply.data()?.employeeDetail ?? [];
    const { clientID } = this.employeeListing();
    const client = this.clients.find(({ clientId }) => clientId === clientID);
    // Who works for one company has no list of them.
    const isOwn = !clientID || clientID === this.authService.getClientID();
    const own = isOwn ? this.authService.getClientDbaName() : '';
    return record && { ...record, clientName: client?.clientDbaName || (own ?? '') };
  });
  /**
   * '2020' selects the newer tax fields and '2019' the older ones. A missing year becomes NaN,
   * which is not greater than 2019, so it also leads to the older ones, as does the time before
   * the record is loaded.
   */
  protected readonly sections = computed(() => {
    const isNewForm = Number(this.record()?.['w4FiledYear']) > 2019;
    return [
      { name: 'Primary Information', fields: primary },
      { name: 'Contact Information - Home', fields: home },
      { name: 'Work History', fields: history },
      {
        name: 'Personal Information',
        fields: [...person, ...(isNewForm ? w4Since2020 : w4Until2019)],
      },
      { name: 'Status', fields: status },
      { name: 'Benefits Information', fields: benefits },
      { name: 'Emergency Contact', fields: emergency },
    ];
  });
}

/** Their names tell how they are written. */
function fields(labels: Record<string, string>): Field[] {
  // A field's name decides its format, so renaming one can change how it is shown. 'lastHireDate'
  // ends in 'Date' and becomes a date; 'federalW4OtherIncome' matches the pattern and becomes a
  // fixed-point number; 'federalOverrideType' and 'federalW4MultiJob' match neither and get no
  // format.
  return Object.entries(labels).map(([field, label]) => ({
    field,
    label,
    format: field.endsWith('Date')
      ? 'date'
      : /^federal(OverrideAmount|W4(Dependants|OtherIncome|Deductions))$/.test(field)
        ? 'fixedPoint'
        : undefined,
  }));
}
