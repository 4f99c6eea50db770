/*
 * Shows employees their own federal and state tax withholding, labelled with the portal's
 * translated texts. The employee ID from the session leads to two requests, which withStates2020
 * joins into one reply. withholdingRecords then pairs each record with the labelled fields that
 * fit its W-4 form, and the template receives the outcome through `tax`. Labels are computed apart
 * from the requests, so changed texts relabel the page without asking the back office again.
 */
import { Component, computed, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { ClientSite } from '../../core/partners/client-site';
import { AuthService } from '../../core/session/auth-service';
import { RecordFields } from '../../core/ui/field/record-fields';
import { ClientEmployeeService } from '../client-employee-service';
import { withholdingRecords, withStates2020, type WithholdingLabels } from './withholding';

/** For employees: their own tax withholding, and the way to the page where they change it. */
@Component({
  selector: 'app-own-tax-withholding',
  imports: [Loaded, PageHeading, RecordFields],
  template: `
    <app-page-heading [text]="texts().title">
      @if (canChange) {
        <button type="button" class="btn btn-sm btn-primary" (click)="goToTaxUrl()">
          {{ common().txt_edit_tax }}
        </button>
      }
    </app-page-heading>
    <div class="row row-cols-1 row-cols-lg-2 g-3" *appLoaded="tax; let data">
      <section>
        <div class="card card-body">
          <h2 class="h5">{{ texts().txt_fed }}</h2>
          <app-record-fields [record]="data.federal.record" [fields]="data.federal.fields" />
        </div>
      </section>
      <div>
        @for (state of data.states; track $index) {
          <section class="card card-body mb-3">
            <h2 class="h5">{{ texts().txt_st }} {{ $index + 1 }}</h2>
            <app-record-fields [record]="state.record" [fields]="state.fields" />
          </section>
        }
      </div>
    </div>
  `,
})
export class OwnTaxWithholding {
  private readonly authService = inject(AuthService);
  private readonly clientEmployeeService = inject(ClientEmployeeService);
  private readonly clientSite = inject(ClientSite);
  private readonly i18 = inject(I18);

  protected readonly texts = this.i18.comp_tax_withhold;
  protected readonly common = this.i18.comp_common;
  /**
   * Read once, while the component is created, so an open page doesn't gain or lose the button
   * when the rights change later.
   */
  protected readonly canChange = inject(MenuAccess).isAllowAccessESWSecondary('USVCHANGEW4SUB');

  /**
   * The order of the keys is the order on the screen, because fieldsOf walks them with
   * Object.entries. A key left out, such as w4FiledYear, stays hidden, yet the year in the record
   * still decides which federal fields appear.
   */
  private readonly labels = computed((): WithholdingLabels => {
    const texts = this.texts();
    const amounts = [texts.txt_w4_jobs, texts.txt_w4_dep, texts.txt_w4_inc, texts.txt_w4_ded];
    // The names must follow the order of the array above, or a label lands on another amount. The
    // federal and the state records share these four texts.
    const [multiJob, dependants, otherIncome, deductions] = amounts;
    return {
      federal: {
        fedFilingStatusDescription: texts.txt_fed_fl_sts,
        withholding: texts.txt_fed_exem,
        overrideType: texts.txt_fed_ovr_cd,
        overrideAmount: texts.txt_fed_ovr_amt,
        eicFileStatus: texts.txt_eic_sts,
        federalW4MultiJob: multiJob,
        federalW4Dependants: dependants,
        federalW4OtherIncome: otherIncome,
        federalW4Deductions: deductions,
      },
      state: {
        state: this.common().profile_address.txt_state,
        filingStatusDescription: texts.txt_st_fl_sts,
        altCalc: texts.txt_alt_calc,
        allowance: texts.txt_st_allw,
        exemption: texts.txt_st_exem,
        overrideType: texts.txt_st_ovr_cd,
        overrideAmount: texts.txt_st_ovr_amt,
        stateW4MultiJob: multiJob,
        stateW4Dependants: dependants,
        stateW4OtherIncome: otherIncome,
        stateW4Deductions: deductions,
      },
    };
  });

  /**
   * withStates2020 waits with forkJoin until both requests have completed, so the slower one
   * decides when the withholding can appear.
   */
  private readonly reply = replyTo(
    () => this.authService.getEmployeeID() ?? undefined,
    (employeeId) =>
      withStates2020(
        this.clientEmployeeService.getEmployeeTaxWithHoldingData(employeeId),
        this.clientEmployeeService.getSolvTax2020W4States(this.authService.getClientID()!),
      ),
  );
  protected readonly tax = {
    message: this.reply.message,
    data: computed(() => {
      // Stays undefined until there is data. For a w4FiledYear of '2019' the federal part then has
      // `withholding` and `eicFileStatus`; for '2020' these two give way to the four federalW4
      // fields.
      const reply = this.reply.data();
      return reply && withholdingRecords(reply, this.labels());
    }),
  };

  protected goToTaxUrl(): void {
    this.clientSite.open('com.telvaro.employee.administration.controllers.ChangeW4Servlet');
  }
}
