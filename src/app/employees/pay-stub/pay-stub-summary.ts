/*
 * Loads one pay stub by its voucher number and prepares it for the template: heading, period,
 * totals and tables. Everything shown derives from the one reply in stub through computed signals,
 * with defaults filling in for a missing header or details record. The tables come from
 * payStubSections, and panels regroups them below the totals that they explain. From here the user
 * can go on to the earnings dialog, which gets the same source.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { map, of } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import { filled } from '../../core/back-office/filled';
import { emptyRefuses, replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { formatMoney } from '../../core/money/money';
import { windowMatches } from '../../core/page/window-matches';
import { AuthService } from '../../core/session/auth-service';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { joined } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import type { PayStubInfo } from './employee-pay-stubs-service';
import { PayStatement } from './pay-statement';
import { noDetails, noHeader, payStubSections, payStubTotals, type PayStubReply } from './pay-stub';
import { PayStubEarnings } from './pay-stub-earnings';
import { ClientPayStubs, type PayStubSource } from './pay-stub-source';

/** For a row that names none: the dialog shows its labels alone. */
const noPayStub: Envelope<PayStubReply> = { JSONOUT: { responseBody: {} } };

/**
 * One pay stub of an employee. An opener that is no page of the employee stores their heading, and clears
 * it when the dialog has closed:
 *
 *     this.authService.setEmployeeNameandId('Reed, Ann - 31');
 *     await this.dialog.open(PayStubSummary, { size: 'xl', inputs: { selectedPayStub, employeeId } }).closed;
 *     this.authService.setEmployeeNameandId('');
 */
@Component({
  selector: 'app-pay-stub-summary-modal',
  imports: [DataGrid, DialogFrame, Icon, Loaded, NgTemplateOutlet],
  templateUrl: './pay-stub-summary.html',
  styleUrl: './pay-stub-summary.scss',
})
export class PayStubSummary {
  private readonly dialogs = inject(Dialog);
  protected readonly dialog = inject(DialogHandle);
  protected readonly words = inject(WORDS);

  readonly selectedPayStub = input.required<Pick<PayStubInfo, 'voucherNumber'>>();
  readonly employeeId = input.required<string>();
  readonly source = input<PayStubSource>(inject(ClientPayStubs));

  protected readonly texts = computed(() => this.source().texts());
  /**
   * Read once while the dialog is created and not tracked, so the heading must be stored before
   * opening. Clearing it later doesn't change the title.
   */
  private readonly employee = inject(AuthService).getEmployeeNameandId();
  protected readonly title = computed(() => joined(' ', this.texts().title, this.employee));

  /**
   * Without a voucher number nothing is asked of the back office. The empty body of noPayStub has
   * neither header nor details, so the defaults apply and no section has rows.
   */
  protected readonly stub = replyTo(
    () => this.selectedPayStub().voucherNumber || '',
    (voucherNumber) =>
      voucherNumber
        ? this.source().getSummary(voucherNumber, this.employeeId()).pipe(map(emptyRefuses))
        : of(noPayStub),
  );
  protected readonly header = computed(() => filled(this.stub.data()?.stubHeader?.[0], noHeader));
  protected readonly details = computed(() =>
    filled(this.stub.data()?.stubDetails?.[0], noDetails),
  );
  /**
   * The separator carries its own spaces: '01/01/2024' and '01/14/2024' become '01/01/2024 thru
   * 01/14/2024' with the client texts.
   */
  protected readonly period = computed(() => {
    const { periodStart, periodEnd } = this.details();
    return joined(` ${this.texts().txt_thr} `, periodStart, periodEnd);
  });
  /**
   * Swaps the field name for its formatted value but keeps list, by which panels finds the table
   * that belongs to the total.
   */
  protected readonly totals = computed(() =>
    payStubTotals(this.texts()).map(({ field, ...total }) => ({
      ...total,
      value: formatMoney(this.details()[field]),
    })),
  );
  protected readonly sections = computed(() =>
    payStubSections(this.stub.data() ?? {}, this.texts()),
  );

  /** The dialog has no room for its tables: phones, and tablets held upright. */
  protected readonly isNarrow = windowMatches('(max-width: 991.98px)');
  /** Below each total opens what it is made of; the other sections follow. */
  protected readonly panels = computed(() => {
    // With lines in stubEarnings and stubPaidTimeOff alone, this gives five panels: the four
    // totals, of which only Total Earnings has a section, and then Time Off with an empty value. A
    // total without lines stays, its section undefined. A section that a total has taken isn't
    // repeated below, because the filter compares the lists.
    const [totals, sections] = [this.totals(), this.sections()];
    return [
      ...totals.map((total) => ({
        ...total,
        section: sections.find(({ list }) => list === total.list),
      })),
      ...sections
        .filter(({ list }) => totals.every((total) => total.list !== list))
        .map((section) => ({ list: section.list, title: section.title, value: '', section })),
    ];
  });

  /**
   * Must be created in a field, since PayStatement calls inject() for its own fields.
   */
  protected readonly statement = new PayStatement();

  /**
   * The check number comes from the loaded details because selectedPayStub promises no more than a
   * voucher number. Passing the source on keeps the second dialog in the same portal, with the
   * same rule on showing pay.
   */
  protected onViewEarningsDetails(): void {
    this.dialogs.open(PayStubEarnings, {
      size: 'xxl',
      inputs: {
        selectedPayStub: this.selectedPayStub(),
        employeeId: this.employeeId(),
        checkNumber: this.details().checkNumber,
        source: this.source(),
      },
    });
  }
}
