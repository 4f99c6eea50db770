/*
 * Switches between the reports on a selection of timesheets. A select box on narrow screens and
 * tabs on wide ones share the signal selectedTab, so the choice survives a change of width. The
 * chosen entry of the panels list names the component, which the outlet creates with the
 * timesheets as its inputs.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, input, signal, type Type } from '@angular/core';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { EmployeeDefaults } from './employee-defaults';
import { OneTimeDeductionsPanel } from './one-time-deductions';
import { PayCodeDetailSummary } from './pay-code-detail-summary';
import { QuickSummary } from './quick-summary';
import { ReviewPanel } from './review-panel';
import { TimeOffOverLimit } from './time-off-over-limit';
import { UnpaidEmployees } from './unpaid-employees';

interface Panel {
  value: string;
  text: string;
  panel: Type<ReviewPanel>;
  /**
   * Spread after the timesheets in the template, so a value here would win over one of the same
   * name.
   */
  inputs?: object;
}

/**
 * The order here is that of the tabs and of the select box. Each value identifies its tab and has
 * to be unique. Extra inputs belong only to a component that declares them, since Angular reports
 * an error for an unknown one.
 */
const panels: readonly Panel[] = [
  { value: 'quick-summary', text: 'Quick Summary', panel: QuickSummary },
  { value: 'pto-over-time', text: 'Time Off Over Limit', panel: TimeOffOverLimit },
  {
    value: 'pay-code-details-summary',
    text: 'Pay Code Detail Summary',
    panel: PayCodeDetailSummary,
  },
  { value: 'onetime-deductions', text: 'One Time Deductions', panel: OneTimeDeductionsPanel },
  {
    value: 'unpaid-employees',
    text: 'Unpaid Employees',
    panel: UnpaidEmployees,
    inputs: { pageSource: 'PAYROLL_ENTRY' },
  },
  {
    value: 'detail-totals-by-ee-defaults',
    text: 'Detail Totals By EE Defaults',
    panel: EmployeeDefaults,
  },
];

/** Open timesheets in six reports, one at a time; each is read when it is shown. What can be done with them stands inside. */
@Component({
  selector: 'app-review-panels',
  imports: [NgbNavModule, NgComponentOutlet, SelectBox],
  template: `
    <div class="d-flex flex-wrap align-items-center justify-content-between gap-2 mb-3">
      <app-select-box
        class="d-xl-none flex-fill"
        label="Report"
        hideLabel
        [options]="panels"
        [value]="selectedTab()"
        (picked)="selectedTab.set($event)"
      />
      <ul ngbNav #nav="ngbNav" class="nav-underline d-none d-xl-flex" [(activeId)]="selectedTab">
        @for (panel of panels; track panel.value) {
          <li [ngbNavItem]="panel.value">
            <button ngbNavLink type="button">{{ panel.text }}</button>
            <ng-template ngbNavContent>
              <ng-container
                *ngComponentOutlet="panel.panel; inputs: { ...timesheets(), ...panel.inputs }"
              />
            </ng-template>
          </li>
        }
      </ul>
      <ng-content />
    </div>
    <div [ngbNavOutlet]="nav"></div>
  `,
})
export class ReviewPanels {
  /** All of the batch, unless codes narrow it. */
  readonly timesheets = input.required<{
    batchNumber: string;
    breakTypeCode?: string;
    payGroupCode?: string;
  }>();

  protected readonly panels = panels;
  /**
   * Has to be the value of an entry in panels, or no tab is open at the start.
   */
  protected readonly selectedTab = signal('quick-summary');
}
