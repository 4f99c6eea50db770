import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import type { Sparse } from '../../../core/back-office/filled';
import type { ReplyMessage } from '../../../core/back-office/reply';
import { saver } from '../../../core/back-office/save';
import type { ClientCodes } from '../../../core/lookups/client-codes';
import { AlertBox } from '../../../core/messages/alert-box';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { DataGrid } from '../../../core/ui/data-grid/data-grid';
import { GridHeading } from '../../../core/ui/data-grid/templates';
import { Dialog, DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { Entries } from '../../../core/ui/field/entries';
import { NumberField } from '../../../core/ui/field/number-field';
import { TextField } from '../../../core/ui/field/text-field';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { askBeforeLeaving, askInstead } from '../../../core/unsaved-work/unsaved-work';
import { PayrollService } from '../../run-state/payroll-service';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';
import { ColumnMapping } from './column-mapping';
import { createdText, LayoutTest } from './layout-test';
import { sampleTable } from './sample-table';

type SampleRow = (string | null)[];

/**
 * Makes an import layout of a sample file: the user says what each column holds, then names the layout.
 * One that finds the pay codes in the file is tried on the sample at once.
 */
@Component({
  selector: 'app-payroll-run-timesheet-new-import-layout-table',
  imports: [
    AlertBox,
    DataGrid,
    DialogFrame,
    FormField,
    GridHeading,
    LayoutTest,
    NumberField,
    SelectBox,
    TextField,
  ],
  templateUrl: './layout-table.html',
  styleUrl: './layout-table.scss',
})
export class LayoutTable {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  private readonly payrollService = inject(PayrollService);
  private readonly dialog = inject(Dialog);
  protected readonly handle = inject(DialogHandle);

  /** The text of the sample file */
  readonly sample = input.required<string>();
  /** What translations of a tried layout are chosen from */
  readonly codes = input<Sparse<ClientCodes>>();

  protected readonly step = signal<'' | 'Template' | 'JobCostErrorReport'>('');
  private readonly table = computed(() => sampleTable(this.sample()));
  protected readonly rows = computed(() => this.table().rows);
  protected readonly mapping = computed(
    () => new ColumnMapping(this.table().columns.length, this.payrollService.layOutPaycodes),
  );
  protected readonly columns = computed(() =>
    this.table().columns.map((caption, index): GridColumn<SampleRow> => ({
      id: String(index),
      caption,
      value: (row) => row[index],
      width: 200,
    })),
  );

  private readonly template = signal({
    tsTemplateName: '',
    tsImportSalariedEmployee: true,
    tsImportStartRowNumber: 1 as number | null,
  });
  protected readonly form = form(this.template);

  protected readonly saving = saver();
  private readonly entries = inject(Entries);
  private readonly notice = signal('');
  /** The new layout, once it is stored */
  protected readonly saved = signal<{ code: string; text: string } | undefined>(undefined);
  protected readonly message = computed((): ReplyMessage | undefined => {
    if (this.saved()) return { type: 'success', text: this.saved()!.text };
    return this.notice() ? { type: 'warning', text: this.notice() } : this.saving.message();
  });

  constructor() {
    askBeforeLeaving(() => !this.saved());
    askInstead(this.saving, async () => {
      if (this.saved()) return true;
      const answer = await this.dialog.confirm({
        title: 'Confirmation',
        message: 'Are you sure you want to exit ?',
        closable: true,
      });
      return answer === 'Yes';
    });
  }

  protected goOn(): void {
    if (this.entries.leadToUnreadable()) return;
    const isMapped = this.step() === 'Template';
    this.notice.set((isMapped ? this.templateFault() : this.mapping().fault()) ?? '');
    if (this.notice()) return;
    if (isMapped) this.save();
    else this.step.set('Template');
  }

  private templateFault(): string | undefined {
    const { tsTemplateName, tsImportStartRowNumber: row } = this.template();
    if (!tsTemplateName.trim()) return 'Template name should not be empty';
    if (row === null) return 'Start Import on Row Number should not be empty';
    return row < 1 ? 'Start Import on Row Number should not be 0 or empty' : undefined;
  }

  private async save(): Promise<void> {
    const { tsTemplateName, tsImportSalariedEmployee, tsImportStartRowNumber } = this.template();
    const saved = await this.saving.send(
      this.importService.postNewTimeSheetImportLayoutData({
        importDefinition: {
          tsTemplateName,
          tsImportDelimiter: 'Comma',
          tsImportSalariedEmployee,
          tsImportStartRowNumber: tsImportStartRowNumber!,
        },
        importLayout: this.mapping().layout(),
      }),
    );
    if (!saved) return;
    const [layout] = saved.data.timeSheetImportLayoutStatus ?? [];
    this.saved.set({ code: layout?.importFileLayout ?? '', text: saved.text || `${createdText}.` });
    if (this.mapping().hasPayCodes()) this.step.set('JobCostErrorReport');
  }
}
