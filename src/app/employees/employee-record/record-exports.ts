import { Component, inject, input } from '@angular/core';
import { PrintingReportService } from '../../reporting/export/printing-report-service';
import { ExportBar } from '../../reporting/report-screen/export-bar';

/** Prints or saves the element "contentToRender" as it stands. */
@Component({
  selector: 'app-record-exports',
  imports: [ExportBar],
  template: `
    <app-export-bar
      formats="pdf"
      [rowCount]="isComplete() ? 1 : undefined"
      (printed)="write(true)"
      (downloaded)="write(false)"
    />
  `,
})
export class RecordExports {
  readonly title = input.required<string>();
  readonly caption = input<string>();
  /** Nothing is on its way any more, and there is something to show. */
  readonly isComplete = input.required<boolean>();

  private readonly printingReportService = inject(PrintingReportService);

  protected write(print: boolean): void {
    this.printingReportService.printAsMultiImage({
      elementId: 'contentToRender',
      title: this.title(),
      caption: this.caption(),
      // Four fields stand beside each other, in a size that is easy to read on paper.
      width: 1250,
      print,
    });
  }
}
