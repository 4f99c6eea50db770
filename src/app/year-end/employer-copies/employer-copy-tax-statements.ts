/*
 * Shows the employer copies dialog with the types of copy that the user's menu rights open, and
 * places a note about older data inside it.
 */
import { Component, inject } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { HistoryNote } from '../../reporting/landing/history-note';
import { copyTypes } from './copy-types';
import { EmployerCopies } from './employer-copies';

/** The copies that the user's rights open. */
@Component({
  selector: 'app-employer-copy-tax-statements',
  imports: [EmployerCopies, HistoryNote],
  template: `
    <app-employer-copies [copyTypes]="copyTypes">
      <app-history-note
        otherwise="Employee history data is available online for the last 3 years. To request reports for data older then 3 years please see your company administrator."
      />
    </app-employer-copies>
  `,
})
export class EmployerCopyTaxStatements {
  private readonly menuAccess = inject(MenuAccess);
  private readonly types = copyTypes();

  /**
   * Each right adds its own group, W-2 forms before health forms, and this order reaches the
   * select box. With neither right the list is empty, which the dialog answers with its
   * restricted-access warning. The rights are read once, when the component is created.
   */
  protected readonly copyTypes = [
    ...(this.menuAccess.isAllowAccessSecondary('YECONSIDERATIONS', 'DYNAMICW2SUB')
      ? this.types.w2
      : []),
    ...(this.menuAccess.isAllowAccessSecondary('YECONSIDERATIONSLOCKDOWN', 'W2EMPLOYERSLINKSUB')
      ? this.types.health
      : []),
  ];
}
