/*
 * Renders a short note whose content depends on one menu right, read once at construction. With
 * the right, the note offers a button that opens a support case with its fields already filled in;
 * without it, the text that the parent passes as otherwise is shown, if there is one.
 */
import { Component, inject, input } from '@angular/core';
import { SupportCase } from '../../support/case/support-case';
import { MenuAccess } from '../../core/access/menu-access';
import { settings } from '../../core/settings';

/** Tells those who may ask for them how to get reports of earlier years. */
@Component({
  selector: 'app-history-note',
  template: `
    @if (mayOpenCase) {
      <p>
        Employee history data is available online for the last 3 years. To request reports for data
        older than 3 years
        <button type="button" class="btn btn-link" (click)="openSupportCase()">
          click here to open a support case
        </button>
      </p>
    } @else if (otherwise()) {
      <p>{{ otherwise() }}</p>
    }
  `,
  styles: `
    p {
      margin-bottom: 0.75rem;
      color: var(--bs-secondary-color);
      font-size: 0.8125rem;
    }
    .btn {
      padding: 0;
      font-size: inherit;
      vertical-align: baseline;
    }
  `,
})
export class HistoryNote {
  /** For users who may not open a support case. */
  readonly otherwise = input('');

  private readonly supportCase = inject(SupportCase);

  protected readonly mayOpenCase = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETCREATECASE',
  );

  /**
   * The case type depends on the configured account: 'qa' sends '1059' and any other account sends
   * '1172'. Both are strings, as are the other prefilled values.
   */
  protected openSupportCase(): void {
    this.supportCase.open({
      selectedCaseCategory: 'Client Reporting',
      selectedCaseType: settings.account === 'qa' ? '1059' : '1172',
      selectedCasePriority: 'High',
      prePopHaveFilesToUpload: 'No',
    });
  }
}
