import { Component, computed, inject, input } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { accepted, bodyOf, replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { RecordFields } from '../../core/ui/field/record-fields';
import { Icon } from '../../core/ui/icon/icon';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ClientEmployeeService } from '../client-employee-service';
import { shownEmployee } from '../details/shown-employee';
import type { Withholding, WithholdingTexts } from './withholding';
import { WithholdingRecord } from './withholding-record';

const texts: WithholdingTexts = {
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
  statesTitle: 'State Tax Withholding',
  stateTitle: 'State',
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
  imports: [Icon, Loaded, PageHeading, RecordFields, WithholdingRecord],
  template: `
    <app-page-heading text="Federal Tax Withholding">
      <button
        type="button"
        class="btn btn-sm btn-outline-primary"
        [disabled]="!tax.data()"
        (click)="print()"
      >
        <app-icon name="printer" /> PRINT
      </button>
    </app-page-heading>
    <div id="contentToRender" *appLoaded="tax; let data">
      <app-withholding-record [withholding]="data" [states2020]="data.states2020" [texts]="texts" />
      <hr />
      <h2 class="h5">I-9 Information</h2>
      <app-record-fields [record]="i9()" [fields]="i9Fields" />
    </div>
  `,
})
export class TaxWithholding {
  readonly employeeId = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly clientEmployeeService = inject(ClientEmployeeService);
  private readonly printingReportService = inject(PrintingReportService);

  protected readonly texts = texts;
  protected readonly i9Fields = [
    { label: 'Completed INS Form', field: 'i9Completed' },
    { label: 'IRCA Document Number', field: 'i9IrcaIdNr' },
    { label: 'IRCA ID Document', field: 'i9EligDoc' },
    { label: 'Alien Registration #', field: 'i9AlienRegistration' },
    { label: 'I-9 Renewal Date', field: 'i9RenewDate' },
    { label: 'FICA Exempt', field: 'ficaExempt' },
  ] as const;

  protected readonly tax = replyTo(shownEmployee(this.employeeId), ({ employeeId, clientId }) =>
    forkJoin([
      this.clientEmployeeService.getClientEmployeeTaxWithHoldingData<Withholding>(
        employeeId,
        clientId,
      ),
      this.clientEmployeeService.getSolvTax2020W4States(this.authService.getClientID()!),
    ]).pipe(
      map(([withholding, states]) => ({
        ...bodyOf(withholding),
        states2020: accepted(states).Table.map(({ stateDesc }) => stateDesc),
      })),
    ),
  );
  protected readonly i9 = computed(() => {
    const { i9Form, federalTax } = this.tax.data() ?? {};
    return {
      ...i9Form?.[0],
      i9Completed: i9Form?.[0]?.i9Completed ? 'YES' : 'NO',
      ficaExempt: federalTax?.[0]?.ficaExempt ? 'YES' : 'NO',
    };
  });

  protected print(): void {
    this.printingReportService.printAsMultiImage({
      elementId: 'contentToRender',
      title: 'Tax Withholding',
      width: 1660,
      print: true,
    });
  }
}
