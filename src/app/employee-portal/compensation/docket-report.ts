/*
 * Finds the record of the selected docket among those passed in and shows its terms as labelled
 * fields, or a notice when none matches. The template and the field list both depend on that one
 * record, since the type of garnishment decides how some amounts are labelled and formatted.
 * Printing collects no data of its own: it names the element on the page that holds the fields,
 * and that element is what gets printed.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { I18 } from '../../core/i18n/i18';
import { SvSessionService } from '../../core/session/sv-session-service';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { joined } from '../../core/ui/text/texts';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ExportBar } from '../../reporting/report-screen/export-bar';
import type { Docket, DocketTerms } from './garnishments-docket-report-service';

/** The terms of a docket, to read and to print. */
@Component({
  selector: 'app-compensation-garnishments-docket-report',
  imports: [ExportBar, NothingHere, RecordFields],
  template: `
    @if (terms(); as terms) {
      @if (canPrint) {
        <app-export-bar
          class="justify-content-end mb-2"
          formats="print"
          [rowCount]="1"
          (printed)="print()"
        />
      }
      <div class="card card-body">
        <app-record-fields id="contentToRender" [record]="terms" [fields]="fields()" />
      </div>
    } @else {
      <app-nothing-here [text]="i18.comp_garnishment().txt_no_terms" />
    }
  `,
})
export class DocketReport {
  /**
   * Used twice: its docket number picks the record, and its employee name and ID head the
   * printout.
   */
  readonly selectedDocket = input.required<Docket>();
  readonly docketInformationData = input.required<readonly Sparse<DocketTerms>[]>();

  private readonly printingReportService = inject(PrintingReportService);
  protected readonly i18 = inject(I18);
  protected readonly canPrint = !inject(SvSessionService).isMobileOrTablet();

  /**
   * Takes the first record whose number is strictly equal, so case and spaces count: with records
   * A1 and B2, docket B2 finds the second and b2 finds none. An empty list gives undefined, which
   * the template turns into the notice.
   */
  protected readonly terms = computed(() =>
    this.docketInformationData().find(
      ({ docketNumber }) => docketNumber === this.selectedDocket().docket,
    ),
  );
  /**
   * For the type FLAT AMOUNT, both garnishmentTypeAmount and overrideAmount are formatted as
   * currency; for another type, neither gets a format. The remaining fields do not depend on the
   * type.
   */
  protected readonly fields = computed((): RecordField<Sparse<DocketTerms>>[] => {
    const texts = this.i18.comp_garnishment().TabReport;
    // The fallback gives the lookup below a string key even when no record matches or the record
    // has no type.
    const type = this.terms()?.garnishmentType ?? '';
    // Widened because the type arrives as a free string. A type without a text of its own then
    // gives undefined, and the label falls back to an empty one.
    const types: Partial<Record<string, string>> = texts.types;
    // Of the other types it is a percentage.
    const format = type === 'FLAT AMOUNT' ? 'currency' : undefined;
    return [
      { field: 'docketNumber', label: texts.txt_doc_num },
      { field: 'receiptDate', label: texts.txt_rec_date },
      { field: 'issuingAuthority', label: texts.txt_iss_auth },
      { field: 'category', label: texts.txt_cat },
      { field: 'garnishmentLimit', label: texts.txt_gar_limit, format: 'currency' },
      { field: 'garnishmentTypeAmount', label: types[type] ?? '', format },
      { field: 'startDate', label: texts.txt_st_dt },
      { field: 'stopDate', label: texts.txt_stp_dt },
      { field: 'payPeriodLimit', label: texts.txt_pay_prd_lmt },
      { field: 'payeeId', label: texts.txt_pay_id },
      { field: 'deductionCode', label: texts.txt_ded_code },
      { field: 'garnishmentFee', label: texts.txt_gar_fee, format: 'currency' },
      { field: 'maximumGarnishment', label: texts.txt_max_gar },
      { field: 'maximumBasis', label: texts.txt_max_basis },
      { field: 'suppressPayTypes', label: texts.txt_sup_paytype },
      { field: 'annotation1', label: texts.txt_ann },
      { field: 'annotation2', label: texts.txt_ann },
      { field: 'overrideAmount', label: texts.txt_ov_amt, format },
      { field: 'overrideStartDate', label: texts.txt_ov_st_dt },
      { field: 'overrideStopDate', label: texts.txt_ov_stp_dt },
    ];
  });

  /**
   * The elementId has to equal the id in the template. The export bar sits in the same branch as
   * that element, so printing is offered only while the element exists. Nothing is put between
   * txt_print_str and the name, so any space there has to come with the text.
   */
  protected print(): void {
    const { txt_print_name: title, txt_print_str } = this.i18.comp_garnishment().TabReport;
    const { employeeName, employeeId } = this.selectedDocket();
    this.printingReportService.printAsImage({
      elementId: 'contentToRender',
      title,
      width: 2000,
      print: true,
      filterText: `${txt_print_str}${joined(' - ', employeeName, employeeId)}\n`,
    });
  }
}
