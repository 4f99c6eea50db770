/*
 * Shows the list of DRUV users in a dialog and lets those with the right menu code ask for a
 * change. The list is requested when the dialog is created. The link in the text opens a support
 * case on top, filled in from fixed values and from `presets`, and the number that comes back is
 * handed to whoever opened this dialog.
 */
import { Component, inject, input } from '@angular/core';
import { SupportCase, type CasePresets } from '../../support/case/support-case';
import { MenuAccess } from '../../core/access/menu-access';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { settings } from '../../core/settings';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { WebLink } from '../../core/ui/text/web-link';
import { BenefitsContentLinksService, type DruvUser } from './benefits-content-links-service';

/**
 * Who may choose benefits for the company. A change is asked for with a support case; the dialog closes
 * with its number.
 */
@Component({
  selector: 'app-druv-users',
  imports: [DataGrid, DialogFrame, Loaded, WebLink],
  template: `
    <app-dialog-frame title="Current DRUV Users">
      <app-data-grid
        *appLoaded="users; let data"
        label="DRUV users"
        emptyText="No data"
        cards="narrow"
        [rows]="data.druvUserSecurity"
        [columns]="columns"
        [pageSize]="50"
        [pageSizes]="[50, 100, 200]"
      />
      @if (createCase) {
        <p class="mt-3 mb-0">
          To request a change to your list of authorized DRUV users, please complete and save the
          <strong>required</strong>&ngsp;<a [appWebLink]="authorizationForm"
            >Web User Authorization</a
          >
          Form, then
          <button
            type="button"
            class="btn btn-link d-inline p-0 align-baseline fw-bold text-decoration-underline"
            (click)="displaySupportCreateCaseModal()"
          >
            click here to submit your request
          </button>
          through our automated system.
        </p>
      }
    </app-dialog-frame>
  `,
})
export class DruvUsers {
  private readonly service = inject(BenefitsContentLinksService);
  private readonly supportCase = inject(SupportCase);
  /**
   * The handle of this dialog itself; its `string` is the case number passed to `close`.
   */
  protected readonly dialog = inject<DialogHandle<string>>(DialogHandle);

  /** The type of the case. */
  readonly presets = input.required<CasePresets>();

  /**
   * Without this code the whole paragraph is left out, with the form as well as the button, and
   * the dialog is a plain list.
   */
  protected readonly createCase = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETCREATECASE',
  );
  protected readonly authorizationForm = settings.webAuthorizationFormUrl;
  /**
   * The source never changes, so no signal makes the list load a second time while the dialog is
   * open.
   */
  protected readonly users = replyTo(
    () => true,
    () => this.service.getDruvUserSecurityData(),
  );
  protected readonly columns: GridColumn<Sparse<DruvUser>>[] = [
    { field: 'userName', caption: 'Name' },
    { field: 'employeeId', caption: 'Employee ID' },
    { field: 'employeeStatus', caption: 'EE Status' },
    { field: 'jobTitle', caption: 'Title' },
    { field: 'userEmail', caption: 'Email' },
  ];

  /**
   * `presets` is a required input, which throws when it is read before it is set; here that
   * happens only on a click, when the dialog has long been drawn.
   */
  protected async displaySupportCreateCaseModal(): Promise<void> {
    // The caller's presets are spread last, so they add to the values above and win where both
    // name the same field. With `{ selectedCaseType: '203' }`, the four values stay as they are
    // and the type is added.
    const caseNumber = await this.supportCase.open({
      selectedCaseCategory: 'Client Data',
      selectedCasePriority: 'High',
      prePopSubject: 'DRUV User Change Request',
      prePopHaveFilesToUpload: 'Yes',
      ...this.presets(),
    });
    // Without a number, no case has come of it, and the list stays open so that the user can try
    // again.
    if (caseNumber) this.dialog.close(caseNumber);
  }
}
