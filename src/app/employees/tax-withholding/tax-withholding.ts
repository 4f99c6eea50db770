/*
 * Shows client users the federal withholding, the state withholding and the I-9 data of one
 * employee, and prints the rendered cards. The employeeId input leads through shownEmployee to two
 * requests, which withStates2020 joins into one reply. The computed data in `tax` turns that reply
 * into labelled records and adds the I-9 values, which come from two parts of the reply. Both the
 * cards and the row count of the export bar depend on this data, so the count is 0 until it is
 * there.
 */
import { Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { RecordFields } from '../../core/ui/field/record-fields';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import { ClientEmployeeService } from '../client-employee-service';
import { shownEmployee } from '../details/shown-employee';
import { withholdingRecords, withStates2020, type WithholdingLabels } from './withholding';

/**
 * Fixed English texts, whose order is the order on the screen. They include fields that employees
 * don't see on their own page, such as `w4FiledYear` and `secAllowance`. A label is necessary but
 * not sufficient: the form filter can still drop the field, and `altCalc` appears just for
 * ARIZONA, ARKANSAS and NEW JERSEY.
 */
const labels: WithholdingLabels = {
  federal: {
    fedFilingStatusDescription: 'Filing Status',
    withholding: 'Withholding',
    overrideType: 'Override Type',
    overrideAmount: 'Override Amount',
    eicFileStatus: 'EIC File Status',
    w4FiledYear: 'W-4 Filed/Year',
    w5FiledYear: 'W-5 Filed/Year',
    federalW4MultiJob: 'W4 MultiJob',
    federalW4Dependants: 'W4 Dependents',
    federalW4OtherIncome: 'W4 Other Income',
    federalW4Deductions: 'W4 Deductions',
  },
  state: {
    state: 'State',
    filingStatusDescription: 'Filing Status',
    altCalc: 'Alternate Calculation',
    allowance: 'Allowance',
    secAllowance: 'Secondary Allowance',
    exemption: 'Exemption',
    suppExempt: 'Supplemental Exemption',
    nonResCert: 'Non-Resident Certification',
    overrideType: 'Override Type',
    overrideAmount: 'Override Amount',
    stateW4MultiJob: 'W4 MultiJob',
    stateW4Dependants: 'W4 Dependents',
    stateW4OtherIncome: 'W4 Other Income',
    stateW4Deductions: 'W4 Deductions',
  },
};

/** For client users: an employee's tax withholding, and the form that shows the right to work. */
@Component({
  selector: 'app-employee-details-tax',
  imports: [ExportBar, Loaded, PageHeading, RecordFields],
  template: `
    <app-page-heading text="Tax Withholding">
      <app-export-bar formats="print" [rowCount]="tax.data() ? 1 : 0" (printed)="print()" />
    </app-page-heading>
    <div id="contentToRender" class="vstack gap-3" *appLoaded="tax; let data">
      <section class="card card-body">
        <h2 class="h5">Federal Tax Withholding</h2>
        <app-record-fields [record]="data.federal.record" [fields]="data.federal.fields" />
      </section>
      <section class="card card-body">
        <h2 class="h5">State Tax Withholding</h2>
        <div class="row row-cols-1 g-4" [class.row-cols-lg-2]="data.states.length > 1">
          @for (state of data.states; track $index) {
            <section>
              <h3 class="h6">State {{ $index + 1 }}</h3>
              <app-record-fields [record]="state.record" [fields]="state.fields" />
            </section>
          }
        </div>
      </section>
      <section class="card card-body">
        <h2 class="h5">I-9 Information</h2>
        <app-record-fields [record]="data.i9" [fields]="i9Fields" />
      </section>
    </div>
  `,
})
export class TaxWithholding {
  /**
   * Handed to shownEmployee as the signal itself, since a required input has no value yet while
   * the fields of the class are being initialised.
   */
  readonly employeeId = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly clientEmployeeService = inject(ClientEmployeeService);
  private readonly printingReportService = inject(PrintingReportService);

  /**
   * `as const` keeps the field names as literal types instead of plain strings, so they can be
   * matched with the keys of the record. The last one, `ficaExempt`, comes from the federal record
   * and not from the I-9 form.
   */
  protected readonly i9Fields = [
    { label: 'Completed INS Form', field: 'i9Completed' },
    { label: 'IRCA Document Number', field: 'i9IrcaIdNr' },
    { label: 'IRCA ID Document', field: 'i9EligDoc' },
    { label: 'Alien Registration #', field: 'i9AlienRegistration' },
    { label: 'I-9 Renewal Date', field: 'i9RenewDate' },
    { label: 'FICA Exempt', field: 'ficaExempt' },
  ] as const;

  /**
   * The withholding is requested with the client ID that comes with the shown employee, the list
   * of states with the client ID of the session.
   */
  private readonly reply = replyTo(shownEmployee(this.employeeId), ({ employeeId, clientId }) => {
    const { clientEmployeeService: service, authService } = this;
    return withStates2020(
      service.getClientEmployeeTaxWithHoldingData(employeeId, clientId),
      service.getSolvTax2020W4States(authService.getClientID()!),
    );
  });
  protected readonly tax = {
    message: this.reply.message,
    data: computed(() => {
      const reply = this.reply.data();
      // withholdingRecords destructures the reply, so a missing one has to stop here.
      if (!reply) return undefined;
      // Just the first form counts. Without one, spreading `i9` adds nothing and `i9Completed`
      // reads 'NO'. The two YES/NO texts stand after the spread, so that they replace the flag of
      // the form instead of being overwritten by it.
      const i9 = reply.i9Form?.[0];
      return {
        ...withholdingRecords(reply, labels),
        i9: {
          ...i9,
          i9Completed: i9?.i9Completed ? 'YES' : 'NO',
          ficaExempt: reply.federalTax?.[0]?.ficaExempt ? 'YES' : 'NO',
        },
      };
    }),
  };

  /**
   * The elementId must equal the `id` in the template. That element stands under appLoaded, so it
   * exists only while the data is shown.
   */
  protected print(): void {
    this.printingReportService.printAsMultiImage({
      elementId: 'contentToRender',
      title: 'Tax Withholding',
      width: 1660,
      print: true,
    });
  }
}
