/*
 * Offers the finished report as downloads and saves the one that the user picks. The shared report
 * service decides which kinds apply and fetches the file from the choices made in the earlier
 * steps. A download goes from the disclaimer to the request, and then to a look at the reply,
 * because a reason for refusal can arrive in place of a file. The user then gets either the saved
 * file or a notice.
 */
import { Component, computed, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { bodyOf, messageOf } from '../../core/back-office/reply';
import { isPageInPlaceOf } from '../../core/files/base64';
import { Helpers } from '../../core/phone/helpers';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Waiting } from '../../core/ui/dialog/waiting';
import { Eeo1ReportService } from './eeo1-report-service';

/**
 * The format is sent with the request and also tracks the cards in the template, so it must be
 * unique among the kinds shown together. The name and the ending make up the file name, and the
 * media type is given to the saved file.
 */
interface FileKind {
  format: 'PDF' | 'CSV' | 'EXCEL';
  button: string;
  text: string;
  name: string;
  ending: string;
  mediaType: string;
}

const pdf: FileKind = {
  format: 'PDF',
  button: 'Download PDF Report',
  text: "Download a copy of your EEO-1 Component 1 data to review for accuracy. This document is the source of filing data for employers with few establishments, supporting simple, direct data entry on the EEOC's data collection website.",
  name: 'EEO1 Report',
  ending: 'pdf',
  mediaType: 'application/pdf',
};
const csv: FileKind = {
  format: 'CSV',
  button: 'Download CSV Report',
  text: "This type of file is designed to support bulk data upload for employers with many establishments, where direct data entry would be impractical. This file is formatted for upload to the EEOC's data collection website and generally should not be opened in Microsoft Excel or modified.",
  name: 'EEO1 Report',
  ending: 'csv',
  mediaType: 'text/csv',
};
const excel: FileKind = {
  format: 'EXCEL',
  button: 'Download Excel Report',
  text: 'This file is designed to support upload of pay data to the California Pay Data Reporting Portal. It is formatted according to the California Pay Data Report Excel file template.',
  name: 'CA PAY DATA Report',
  ending: 'xls',
  mediaType: 'application/vnd.ms-excel',
};

@Component({
  selector: 'app-eeo1-report-step4',
  template: `
    @if (!isForCalifornia) {
      <p>
        Please download the appropriate file type for your business: PDF for employers with few
        establishments, and CSV for employers with many establishments.
      </p>
    }
    @for (kind of kinds(); track kind.format) {
      <section class="card mb-3">
        <div class="card-body d-flex flex-wrap flex-md-nowrap align-items-center gap-3">
          <h2 class="format mb-0">{{ kind.format }}</h2>
          <p class="flex-grow-1 mb-0">{{ kind.text }}</p>
          <button type="button" class="btn btn-primary text-nowrap" (click)="download(kind)">
            {{ kind.button }}
          </button>
        </div>
      </section>
    }
  `,
  styles: `
    .format {
      min-width: 6rem;
    }
  `,
})
export class DeliveryStep {
  private readonly report = inject(Eeo1ReportService);
  private readonly dialog = inject(Dialog);
  private readonly helpers = inject(Helpers);
  private readonly waiting = inject(Waiting);

  protected readonly isForCalifornia = this.report.report_source() === 'CA_PAY_DATA_REPORT';
  /**
   * The CSV is left out when the companies have exactly one number and one headquarters location
   * to choose from. One number with two locations gives PDF and CSV; one number with one location
   * gives PDF alone.
   */
  protected readonly kinds = computed(() => {
    if (this.isForCalifornia) return [excel];
    return this.report.showCSVForSingleClient_EEOReport() ? [pdf, csv] : [pdf];
  });

  protected async download(kind: FileKind): Promise<void> {
    const isConfirmed = await this.dialog.confirm({
      title: 'Disclaimer',
      message: this.isForCalifornia
        ? 'This report is made from your payroll records. Please check it before you upload it: your company is responsible for the pay data that it reports.'
        : 'This report is made from your payroll records. Please check it before you file it: your company is responsible for the data that it reports.',
      buttons: ['Confirm'],
      size: 'md',
      closable: true,
    });
    // Without a confirmation nothing is requested.
    if (!isConfirmed) return;

    const fileName = `${kind.name} - ${new Date().getMilliseconds()}.${kind.ending}`;
    try {
      // The request starts here, as firstValueFrom subscribes at once; the waiting dialog then
      // accompanies a request that is already under way.
      const reply = firstValueFrom(this.report.getEEO1Step4ReportFileData(kind.format));
      const file = await this.waiting.during(reply, 'Please wait..');
      if (!file) return;
      // Compares the beginning only, since a content type may carry a suffix such as ";
      // charset=utf-8".
      const isReport = !file.type.startsWith('application/json');
      const refusal = isReport ? undefined : await refusalIn(file);
      // The order goes from the most specific answer to the least. A stated refusal comes before
      // the general message about no employees, and the page check applies only to what isn't
      // JSON. Its error lands in the catch below, so such a page is never saved as a report. The
      // new Blob gives the file the media type of its kind, whatever type the reply had.
      if (refusal) await this.dialog.notice(refusal);
      else if (!isReport) await this.tellNoData();
      else if (await isPageInPlaceOf(fileName, file)) throw new Error('No report came.');
      else await this.helpers.saveFile(fileName, new Blob([file], { type: kind.mediaType }));
    } catch (error) {
      // Also reached when a reply marked as JSON can't be parsed.
      console.error(error);
      await this.dialog.notice('Something went wrong. Please try again');
    }
  }

  /**
   * A confirm dialog with a single button; the caller waits for it to close but ignores the
   * answer.
   */
  private tellNoData(): Promise<unknown> {
    return this.dialog.confirm({
      title: 'Warning',
      message:
        'No employees found for the selected snapshot period. Please select new snapshot period and try again.',
      buttons: ['Close'],
      size: 'md',
      closable: true,
    });
  }
}

/** JSON in place of the file says that there is nobody to report, unless it tells another reason. */
async function refusalIn(file: Blob): Promise<string | undefined> {
  // An empty body is read as an empty object, because JSON.parse would throw on an empty text.
  const message = messageOf(bodyOf(JSON.parse((await file.text()) || '{}')));
  // For a message of another type the result is undefined, and the caller then says that no
  // employees were found.
  return message?.type === 'warning' ? message.text : undefined;
}
