import { DatePipe } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { allFilled } from '../../core/back-office/filled';
import { replyTo, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon, type IconName } from '../../core/ui/icon/icon';
import { codeOptions } from '../../core/ui/select-box/options';
import { ClientPayrollCalendarService, noPeriod } from './client-payroll-calendar-service';
import { currentWeeks, type CalendarDay } from './period-weeks';

interface Mark {
  kind: string;
  text: string;
  applies: 'isDueDate' | 'isCheckDate' | 'isToday';
  /** Today has a ring. */
  icon?: IconName;
}

const marks: Mark[] = [
  { kind: 'due', text: 'Payroll Due', applies: 'isDueDate', icon: 'bell' },
  { kind: 'check', text: 'Check Date', applies: 'isCheckDate', icon: 'cash-stack' },
  { kind: 'today', text: 'Today', applies: 'isToday' },
];

/** The weeks of the current pay period, with the days on which payroll is due and paid. */
@Component({
  selector: 'app-payroll-calendar',
  imports: [AlertBox, DatePipe, Icon, NgbDropdownModule, TelvaroLoader],
  templateUrl: './payroll-calendar.html',
  styleUrl: './payroll-calendar.scss',
})
export class PayrollCalendar {
  private readonly authService = inject(AuthService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly clientPayrollCalendarService = inject(ClientPayrollCalendarService);
  private readonly dialog = inject(Dialog);

  readonly isDashboard = input(false, { transform: booleanAttribute });

  private readonly codes = replyTo(
    () => this.authService.getToken() ?? undefined,
    () => this.clientAvailableCodesService.getClientPayGroups(),
  );
  protected readonly payGroups = computed(() =>
    codeOptions(this.codes.data()?.availablePayGroups, 'payGroup', 'payGroupDescription'),
  );
  protected readonly payGroup = linkedSignal(() => this.payGroups().at(0));

  private readonly reply = replyTo(
    () => this.payGroup()?.value,
    (payGroup) =>
      this.clientPayrollCalendarService.getPayrollCalendarData(
        this.authService.getClientID(),
        payGroup,
      ),
  );
  protected readonly schedule = computed(() =>
    allFilled(this.reply.data()?.payrollSchedule, noPeriod),
  );
  protected readonly calendar = computed(() => currentWeeks(this.schedule()));

  protected readonly isLoading = computed(() => this.codes.isLoading() || this.reply.isLoading());
  protected readonly message = computed((): ReplyMessage | undefined => {
    // The card has no room for an information beside the weeks.
    if (this.calendar()) return undefined;
    const { data, message } = this.payGroup() ? this.reply : this.codes;
    const none = { type: 'info', text: 'No upcoming events on payroll calendar' } as const;
    return data() ? none : (message() ?? none);
  });

  protected readonly daysHeader = [
    'Sunday',
    'Monday',
    'Tuesday',
    'Wednesday',
    'Thursday',
    'Friday',
    'Saturday',
  ];

  /** The first one that applies to a day gives its tooltip, and its sign for who sees no colours. */
  protected readonly marks = marks;
  protected marksOf(day: CalendarDay): Mark[] {
    return marks.filter(({ applies }) => day[applies]);
  }

  protected async openSchedule(): Promise<void> {
    const { PayPeriodSchedule } = await import('./pay-period-schedule');
    this.dialog.open(PayPeriodSchedule, { size: 'xl', inputs: { schedule: this.schedule() } });
  }
}
