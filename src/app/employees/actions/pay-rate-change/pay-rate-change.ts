import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
  type WritableSignal,
} from '@angular/core';
import {
  disabled,
  form,
  FormField,
  min,
  required,
  type FieldTree,
  type SchemaPath,
} from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { tap } from 'rxjs';
import type { Sparse } from '../../../core/back-office/filled';
import { isSame } from '../../../core/back-office/is-same';
import {
  bodyOf,
  isRefused,
  linesOf,
  replyTo,
  textsOf,
  type ReplyMessage,
} from '../../../core/back-office/reply';
import { readDay } from '../../../core/dates/calendar-day';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReplyBox } from '../../../core/messages/reply-box';
import { asStored, formatMoney, readMoney } from '../../../core/money/money';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { settings } from '../../../core/settings';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { DateField } from '../../../core/ui/date-field/date-field';
import { FoldingSection } from '../../../core/ui/field/folding-section';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { codeAndTextOptions, codeOptions, withOwn } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { RecordChange } from '../../change-dialog/record-change';
import { ClientEmployeePayrateService } from '../../client-employee-payrate-service';
import { annualPay } from './annual-pay';
import { historyColumns, historyRow, jobColumns, type PayRateReply } from './pay-rate-reply';

type Path = SchemaPath<unknown>;

const actions = {
  payRateChange: 'Pay Rate Change',
  payMethodChange: 'Pay Method Change',
  positionChange: 'Position Change',
};

/** Three entries of the Actions menu open this dialog, each with its own section. */
@Component({
  selector: 'app-employee-pay-rate-change',
  imports: [
    DataGrid,
    DateField,
    FoldingSection,
    FormField,
    NumberField,
    ReadOnlyField,
    RecordChange,
    ReplyBox,
    SelectBox,
  ],
  templateUrl: './pay-rate-change.html',
})
export class PayRateChange {
  readonly clientEmployee = input.required<SelectedEmployee>();
  readonly selectedAction = input.required<keyof typeof actions>();

  private readonly service = inject(ClientEmployeePayrateService);
  private readonly dates = inject(DateFormatter);
  private readonly injector = inject(Injector);

  protected readonly action = computed(() => actions[this.selectedAction()]);
  protected readonly closeAfter = settings.setTimeSuccessMsg;
  protected readonly historyColumns = historyColumns;
  protected readonly jobColumns = jobColumns;

  protected readonly record = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeePayRateChange<PayRateReply>(employeeId, clientId),
  );
  protected readonly stored = computed(() => this.record.data()?.compensationDetailsSection?.[0]);
  protected readonly changes = computed(() => {
    const record = this.record.data();
    return (
      record && {
        made: (record.employeePayHistory ?? []).map(historyRow),
        pending: record.employeePendingJobs ?? [],
      }
    );
  });

  protected readonly hasChangeToCome = computed(() => {
    const days = this.changes()?.made.map(({ effectiveDate }) => readDay(effectiveDate ?? ''));
    return !!days?.some((day) => day && day > new Date());
  });

  protected readonly supervisors = replyTo(this.clientEmployee, ({ clientId }) =>
    this.service.getEmployeeListDetails('A', clientId),
  );
  protected readonly supervisorOptions = computed(() => {
    const employees = this.supervisors.data()?.availableEmployees;
    const options = codeOptions(employees, 'employeeId', 'employeeName');
    const { currentSupervisorId, currentSupervisorName } = this.stored() ?? {};
    return withOwn(options, currentSupervisorId, currentSupervisorName);
  });
  protected readonly units = computed(() => {
    const units = this.record.data()?.availablePayPers;
    const options = codeOptions(units, 'payPerCode', 'payPerDescription');
    const { currentPerCode, currentPerDescription } = this.stored() ?? {};
    return withOwn(options, currentPerCode, currentPerDescription);
  });
  protected readonly methods = computed(() => {
    const methods = this.record.data()?.availablePayMethods;
    const options = codeOptions(methods, 'payMethodCode', 'payMethodDescription');
    const { currentPayMethodCode, currentPayMethodDescription } = this.stored() ?? {};
    return withOwn(options, currentPayMethodCode, currentPayMethodDescription);
  });
  protected readonly jobs = computed(() => {
    const jobs = this.record.data()?.availableJobCodes;
    const options = codeAndTextOptions(jobs, 'jobCode', 'jobCodeDescription');
    return withOwn(options, this.stored()?.currentJobCode);
  });
  protected readonly reasons = computed(() =>
    codeOptions(this.record.data()?.availableReasonCodes, 'reasonCode', 'reasonDescription'),
  );

  protected readonly editsRate = signal(false);
  protected readonly editsSupervisor = signal(false);
  protected readonly form = form(
    this.record.draft((data) => {
      const stored = data?.compensationDetailsSection?.[0];
      return {
        // What belongs together is one member: what is typed for an hour isn't the pay of a year.
        rate: rateOf(stored),
        standardHours: readMoney(stored?.currentStandardHours),
        timesheetHours: readMoney(stored?.currentDefaultTimeSheetHours),
        rateReason: null as string | null,
        rateDate: null as NgbDateStruct | null,
        method: stored?.currentPayMethodCode || null,
        supervisor: stored?.currentSupervisorId || null,
        nextPayReview: this.dates.parse(stored?.currentNextPayReview),
        lastReview: this.dates.parse(stored?.currentLastPerformanceReview),
        nextReview: this.dates.parse(stored?.currentNextPerformanceReview),
        job: {
          code: stored?.currentJobCode || null,
          start: this.dates.parse(stored?.currentJobStartDate),
        },
        jobReason: null as string | null,
      };
    }),
    (change) => {
      const rate: Path[] = [
        change.rate.payRate,
        change.rate.per,
        change.standardHours,
        change.timesheetHours,
        change.rateReason,
        change.rateDate,
      ];
      const reviews: Path[] = [change.nextPayReview, change.lastReview, change.nextReview];
      const job: Path[] = [change.job.code, change.jobReason, change.job.start];
      rate.forEach((field) => disabled(field, { when: () => !this.editsRate() }));
      [change.supervisor, ...reviews].forEach((field) =>
        disabled(field, { when: () => !this.editsSupervisor() }),
      );
      required(change.rate.payRate);
      required(change.standardHours);
      for (const number of [change.rate.payRate, change.standardHours, change.timesheetHours]) {
        min(number, 0);
      }
      const requireOnceChanged = (section: Path[], fields: Path[]) =>
        fields.forEach((field) =>
          required(field, {
            when: ({ stateOf }) => section.some((other) => stateOf(other).dirty()),
          }),
        );
      requireOnceChanged(rate, [change.rateReason, change.rateDate]);
      requireOnceChanged(job, [change.jobReason, change.job.start]);
    },
  );

  /** What was worked out last stays once it is saved, and where a unit tells nothing of a year. */
  private readonly annual = linkedSignal<Work, number | null>({
    source: () => ({ change: this.form().value(), stored: this.stored() }),
    computation: ({ change: { rate, standardHours }, stored }, previous) => {
      const isStored =
        isSame(rate, rateOf(stored)) && standardHours === readMoney(stored?.currentStandardHours);
      if (isStored) return readMoney(stored?.currentAnnualPayRate);
      const { payRate, per } = rate;
      const pay = annualPay(payRate, per, standardHours, stored?.currentPayPeriodCode ?? '');
      return pay ?? previous?.value ?? null;
    },
  });
  protected readonly annualPay = computed(() => formatMoney(this.annual()));

  protected edit(section: WritableSignal<boolean>, first: FieldTree<unknown>): void {
    section.set(true);
    // The button that had the focus is gone.
    afterNextRender(() => first().focusBoundControl(), { injector: this.injector });
  }

  /** What was stored although the rest was refused. */
  protected readonly savedPart = signal<ReplyMessage | undefined>(undefined);

  protected readonly save = () => {
    this.savedPart.set(undefined);
    const { employeeId, clientId } = this.clientEmployee();
    const stored = this.stored() ?? {};
    const change = this.form().value();
    const [firstReason] = this.reasons();
    const day = (date: NgbDateStruct | null, before?: string | null) =>
      asStored(this.dates.format(date), before);
    const request = {
      employeeId,
      clientId,
      employeeComRecordChecksum: stored.employeeComRecordChecksum,
      employeePayRecordChecksum: stored.employeePayRecordChecksum,
      newNextPerformanceReview: day(change.nextReview, stored.currentNextPerformanceReview),
      newNextPayReview: day(change.nextPayReview, stored.currentNextPayReview),
      newLastPerformanceReview: day(change.lastReview, stored.currentLastPerformanceReview),
      newSupervisorId: change.supervisor ?? stored.currentSupervisorId,
      newStandardHours: asStored(change.standardHours, stored.currentStandardHours),
      newPayPerCode: change.rate.per ?? stored.currentPerCode,
      newDefaultTimeSheetHours: asStored(
        change.timesheetHours,
        stored.currentDefaultTimeSheetHours,
      ),
      payRateEffectiveDate: this.dates.format(change.rateDate),
      payRateChangeReasonCode: change.rateReason ?? firstReason?.value ?? '',
      newPayRate: asStored(change.rate.payRate, stored.currentPayRatePer),
      newPayMethodCode: change.method ?? stored.currentPayMethodCode,
      newJobCode: change.job.code ?? stored.currentJobCode,
      jobChangeReasonCode: change.jobReason ?? firstReason?.value ?? '',
      jobChangeStartDate: day(change.job.start, stored.currentJobStartDate),
    };
    return this.service.setEmployeePayRateChange(request).pipe(
      tap((reply) => {
        const { recordUpdateStatus } = bodyOf(reply);
        const text = isRefused(reply) && linesOf(textsOf(recordUpdateStatus));
        if (text) this.savedPart.set({ type: 'success', text });
      }),
    );
  };
}

type Compensation = Sparse<PayRateReply['compensationDetailsSection'][number]>;

interface Work {
  change: { rate: ReturnType<typeof rateOf>; standardHours: number | null };
  stored?: Compensation;
}

function rateOf(stored?: Compensation) {
  return {
    payRate: readMoney(stored?.currentPayRatePer),
    per: stored?.currentPerCode || null,
  };
}
