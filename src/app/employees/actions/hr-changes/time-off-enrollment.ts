/*
 * Enrolls an employee in a time off plan in two screens within one dialog: first the register
 * type, then the plan with its dates and hours. Each choice sets a signal that starts the next
 * read, so registers, plans and plan dates are asked for in that order through the same call. An
 * effect copies the plan's dates into the form unless the user has typed over them. Saving sends
 * the same set of members as the reads, now filled in and with a checksum.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { form, FormField, min, required } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { map } from 'rxjs';
import { filled } from '../../../core/back-office/filled';
import { informationRefuses, replyTo } from '../../../core/back-office/reply';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReplyBox } from '../../../core/messages/reply-box';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { settings } from '../../../core/settings';
import { DateField } from '../../../core/ui/date-field/date-field';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { RecordChange } from '../../change-dialog/record-change';
import { ClientEmployeePTOEnrollmentService } from './hr-services';

/**
 * Fallbacks for a reply that lacks a date; an empty one leaves the form's field alone.
 */
const noDates = { benefitStartDate: '', yearEndDate: '' };
/**
 * The literal types let these names index both the form and the reply. `choosePlan` and `fillIn`
 * have to go through the same two fields.
 */
const datesOfPlan = ['benefitStartDate', 'yearEndDate'] as const;

interface RegistersReply {
  registerTypes: { registerType: string; registerDescription: string }[];
}

interface PlansReply {
  benefitplans: { benefitPlan: string; benefitPlanDesc: string }[];
}

interface DatesReply {
  ptoEnrollment: (typeof noDates)[];
}

/**
 * Null means that nothing was entered, which for the hours differs from 0. Signal forms write
 * changed copies into the model, so this shared object stays blank for the next dialog.
 */
const nothingEntered = {
  registerType: null as string | null,
  benefitPlan: null as string | null,
  benefitStartDate: null as NgbDateStruct | null,
  carryOverHours: null as number | null,
  yearEndDate: null as NgbDateStruct | null,
  hoursAccrued: null as number | null,
  accruedThruDate: null as NgbDateStruct | null,
  hoursTaken: null as number | null,
  carryOverExpiresOn: null as NgbDateStruct | null,
};

/** The register type decides on the plans, and the plan brings its dates. */
@Component({
  selector: 'app-employee-pto-enrollment',
  imports: [DateField, FormField, NumberField, ReadOnlyField, RecordChange, ReplyBox, SelectBox],
  template: `
    <app-record-change
      action="Time Off Enrollment"
      saveText="Submit"
      isNew
      [nameLength]="50"
      [closeAfter]="closeAfter"
      [employee]="clientEmployee()"
      [record]="registerType() ? plans : registers"
      [hasChanges]="!planDates.isLoading()"
      [form]="form"
      [save]="save"
    >
      @if (registerType(); as code) {
        @if (planDates.message(); as message) {
          <app-reply-box [of]="message" />
        }
        <app-read-only-field label="Register Type">{{ code }}</app-read-only-field>
        <app-select-box
          label="Time Off Benefit Plan"
          [options]="planOptions()"
          [formField]="form.benefitPlan"
          (picked)="choosePlan($event)"
        />
        <app-date-field label="Benefit Start Date" [formField]="form.benefitStartDate" />
        <app-number-field
          label="Carryover Hours (+)"
          placeholder="Enter Carryover Hours"
          [formField]="form.carryOverHours"
        />
        <app-date-field label="Year End Date" [formField]="form.yearEndDate" />
        <app-number-field
          label="YTD Hours Accrued (+)"
          placeholder="Enter YTD Hours Accrued"
          [formField]="form.hoursAccrued"
        />
        <app-date-field label="Accrued Thru Date" [formField]="form.accruedThruDate" />
        <app-number-field
          label="YTD Hours Taken (-)"
          placeholder="Enter YTD Hours Taken"
          [formField]="form.hoursTaken"
        />
        <app-date-field label="CarryOver Expires On" [formField]="form.carryOverExpiresOn" />
        <app-read-only-field label="YTD Hours Available (=)">
          {{ hoursAvailable() }}
        </app-read-only-field>
      } @else {
        <app-select-box
          label="Register Type"
          [options]="registerOptions()"
          [formField]="form.registerType"
          (picked)="registerType.set($event)"
        />
      }
    </app-record-change>
  `,
})
export class TimeOffEnrollment {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeePTOEnrollmentService);
  private readonly dates = inject(DateFormatter);
  protected readonly closeAfter = settings.setTimeSuccessMsg;

  /**
   * Kept apart from the form's field of the same name: this one switches the template to the
   * second screen and starts the read of the plans, while the form's value is what gets saved.
   */
  protected readonly registerType = signal<string | undefined>(undefined);
  protected readonly benefitPlan = signal<string | undefined>(undefined);

  /**
   * The first read knows nothing beyond the employee, so its register type and plan go out empty.
   */
  protected readonly registers = replyTo(this.clientEmployee, () => this.read<RegistersReply>({}));
  protected readonly plans = replyTo(this.registerType, (registerType) =>
    this.read<PlansReply>({ registerType }),
  );
  /**
   * A plan can be picked just on the second screen, so the register type is set by the time this
   * read starts.
   */
  protected readonly planDates = replyTo(this.benefitPlan, (benefitPlan) =>
    this.read<DatesReply>({ registerType: this.registerType(), benefitPlan }),
  );
  /**
   * Undefined until the reply has come, as distinct from an empty list of options.
   */
  protected readonly registerOptions = computed(() => {
    const reply = this.registers.data();
    return reply && codeOptions(reply.registerTypes, 'registerType', 'registerDescription');
  });
  protected readonly planOptions = computed(() => {
    const reply = this.plans.data();
    return reply && codeOptions(reply.benefitplans, 'benefitPlan', 'benefitPlanDesc');
  });

  /**
   * `carryOverExpiresOn` has no rule, so it may stay blank and is then sent as an empty text.
   */
  protected readonly form = form(signal(nothingEntered), (enrollment) => {
    required(enrollment.registerType);
    required(enrollment.benefitPlan);
    required(enrollment.benefitStartDate);
    required(enrollment.yearEndDate);
    required(enrollment.accruedThruDate);
    // Zero passes both rules, but a blank doesn't: someone who has taken no hours must say so.
    // Hours taken are entered as a positive number too, and `hoursAvailable` subtracts them.
    for (const hours of [
      enrollment.carryOverHours,
      enrollment.hoursAccrued,
      enrollment.hoursTaken,
    ]) {
      required(hours);
      min(hours, 0);
    }
  });

  protected readonly hoursAvailable = computed(() => {
    const { carryOverHours, hoursAccrued, hoursTaken } = this.form().value();
    // The chain gives null just when all three are blank. A single 0 is enough to show a sum, in
    // which the blanks count as 0.
    if ((carryOverHours ?? hoursAccrued ?? hoursTaken) === null) return '–';
    const hours = (carryOverHours ?? 0) + (hoursAccrued ?? 0) - (hoursTaken ?? 0);
    // Carryover 10, accrued 5.5 and taken 0 show as 15.50. Rounding before `toFixed` also removes
    // the rests of binary fractions: 0.1 + 0.7 - 0.8 comes out slightly below zero and would
    // otherwise show as -0.00.
    return (Math.round(hours * 100) / 100).toFixed(2);
  });

  /**
   * Relies on a form that has passed its rules. The assertions on the two codes only quiet the
   * compiler, and `String` would turn blank hours into the text 'null'.
   */
  protected readonly save = () => {
    const entered = this.form().value();
    // The checksum is added here and not in `request`, because the reads share that method and
    // send none. A 0 marks the enrollment as a new record.
    const enrollment = this.service.makeServiceCall(
      {
        ...this.request({
          registerType: entered.registerType!,
          benefitPlan: entered.benefitPlan!,
          benefitStartDate: this.dates.format(entered.benefitStartDate),
          yearEndDate: this.dates.format(entered.yearEndDate),
          carryOverHours: String(entered.carryOverHours),
          ytdHoursAccrued: String(entered.hoursAccrued),
          ytdHoursTaken: String(entered.hoursTaken),
          accruedThroughDate: this.dates.format(entered.accruedThruDate),
          carryOverExpiresOn: this.dates.format(entered.carryOverExpiresOn),
        }),
        recordChecksum: 0,
      },
      'clientEmployeeSetPtoEnrollment',
    );
    return enrollment.pipe(map(informationRefuses));
  };

  constructor() {
    // Runs again whenever another plan's dates arrive; until then there is no first entry and
    // nothing happens.
    effect(() => {
      const dates = this.planDates.data()?.ptoEnrollment?.[0];
      // `fillIn` reads the state of the form's fields. Were that tracked, typing in a date would
      // run this effect again, and not just a new reply.
      if (dates) untracked(() => this.fillIn(filled(dates, noDates)));
    });
  }

  /** Its dates may be typed before they have come. */
  protected choosePlan(code: string): void {
    // `reset` clears the dirty mark but keeps the value. Dates typed for an earlier plan may
    // therefore be replaced by those of the new one, whereas dates typed from now on are dirty
    // again and stay.
    for (const name of datesOfPlan) this.form[name]().reset();
    this.benefitPlan.set(code);
  }

  private fillIn(dates: typeof noDates): void {
    for (const name of datesOfPlan) {
      // If the user types a year end while the read is under way, just the start date is filled in
      // when the reply comes.
      const [field, day] = [this.form[name](), this.dates.parse(dates[name])];
      // A plan without dates leaves those on the screen.
      if (day && !field.dirty()) field.value.set(day);
    }
  }

  /**
   * All three reads use this one call; what is passed as known tells them apart: nothing for the
   * registers, the register type for the plans, and both codes for the dates. `Reply` is a claim
   * about the shape and isn't checked at run time.
   */
  private read<Reply>(known: Record<string, string | undefined>) {
    const request = this.request(known);
    return this.service.makeServiceCall<Reply>(request, 'clientEmployeeGetPtoEnrollment');
  }

  /** Every request has all members; what isn't known yet is empty. */
  private request(known: Record<string, string | undefined>) {
    // The known members are spread last so that they replace the blanks. One that is passed as
    // undefined would replace its blank too, so leave out what isn't known.
    const { clientId, employeeId } = this.clientEmployee();
    return {
      clientId,
      employeeId,
      registerType: '',
      benefitPlan: '',
      benefitStartDate: '',
      yearEndDate: '',
      carryOverHours: '',
      ytdHoursAccrued: '',
      ytdHoursTaken: '',
      accruedThroughDate: '',
      carryOverExpiresOn: '',
      ...known,
    };
  }
}
