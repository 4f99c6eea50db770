import { afterNextRender, Component, computed, inject, input, model } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { asRead, filled } from '../../core/back-office/filled';
import { draftOf } from '../../core/back-office/draft';
import { saver } from '../../core/back-office/save';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { ReplyBox } from '../../core/messages/reply-box';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { BeingSaved } from '../../core/ui/dialog/being-saved';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { leftForms } from '../../core/ui/dialog/left-forms';
import { clashTeller, toldAs } from '../../core/ui/field/clashes';
import { Entries } from '../../core/ui/field/entries';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { TextField } from '../../core/ui/field/text-field';
import { withOwn } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { isSameText, joined } from '../../core/ui/text/texts';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import {
  ClientSetupWorkSiteService,
  noDetails,
  worksiteIn,
  type Worksite,
  type WorksiteContact,
  type WorksiteList,
} from './client-setup-work-site-service';
import { EditContact } from './edit-contact';

export type WorksiteTab = 'worksite' | 'contacts';

/** The worksite waits for "Confirm"; its contacts are saved one by one, whatever waits beside them. */
@Component({
  selector: 'app-edit-worksite',
  imports: [
    BeingSaved,
    DataGrid,
    DialogFrame,
    FormField,
    GlobalDisplayMessage,
    GridCell,
    NgbNavModule,
    RecordFields,
    ReplyBox,
    SelectBox,
    TextField,
  ],
  templateUrl: './edit-worksite.html',
})
export class EditWorksite {
  readonly worksites = input.required<WorksiteList>();
  readonly code = input.required<string>();
  readonly tab = model.required<WorksiteTab>();

  private readonly service = inject(ClientSetupWorkSiteService);
  private readonly dialogs = inject(Dialog);
  private readonly alert = inject(DisplayAlertMessageService);
  protected readonly dialog = inject(DialogHandle);

  protected readonly worksite = computed(() => worksiteIn(this.worksites(), this.code()));
  protected readonly shown = computed(() => {
    const worksite = this.worksite();
    return worksite && { ...worksite, obsoleteLocation: worksite.obsoleteLocation || 'No' };
  });
  protected readonly saving = saver();
  private readonly entries = inject(Entries);
  protected readonly forms = leftForms();
  protected readonly isBusy = computed(
    () => this.saving.isSaving() || this.worksites().isLoading() || this.forms.isAwaited(),
  );

  /** Worksites that report to the EEOC themselves: this one may do so under their unit. */
  protected readonly units = computed(() => {
    const units = (this.worksites().known()?.availableEeoOverrideLocations ?? []).map(
      ({ eeoLocationCode, eeoUnitNumber, eeoLocationDescription }) => ({
        value: eeoLocationCode ?? '',
        text: joined(' - ', eeoUnitNumber, eeoLocationCode, eeoLocationDescription),
      }),
    );
    const own = this.worksite()?.eeoOverrideLocationCode;
    return units.some(({ value }) => isSameText(value, own)) ? units : withOwn(units, own);
  });
  protected readonly form = form(
    draftOf(this.worksite, (worksite) => {
      const { eeoUnitNumber, eeoOverrideLocationCode, ...fields } = filled(worksite, noDetails);
      const override = this.units().find(({ value }) => isSameText(value, eeoOverrideLocationCode));
      return {
        faxNumber: fields.faxNumber,
        glSegmentCode1: fields.glSegmentCode1,
        glSegmentCode2: fields.glSegmentCode2,
        glSegmentCode3: fields.glSegmentCode3,
        unit: {
          // One of its own isn't given up where the back office doesn't say whether it holds.
          isResident: !(worksite?.displayEeoUnitNumber ?? eeoUnitNumber),
          eeoUnitNumber,
          eeoOverrideLocationCode: override?.value ?? eeoOverrideLocationCode,
        },
      };
    }),
    ({ unit }) =>
      toldAs(
        unit,
        () => this.unitLabel,
        ({ isResident, eeoUnitNumber, eeoOverrideLocationCode: code }) =>
          isResident
            ? (this.units().find(({ value }) => value === code)?.text ?? code)
            : eeoUnitNumber,
      ),
  );
  protected readonly clashes = clashTeller(() => this.form);
  protected readonly message = this.clashes.beside(this.saving.message);

  protected readonly unitLabel = 'HQ/Establishment-Level Unit ID';
  protected readonly fixedFields: RecordField<Worksite>[] = [
    { label: 'Location Code', field: 'locationCode' },
    { label: 'Obsolete Location', field: 'obsoleteLocation' },
    { label: 'Street Address Line 1', field: 'addressLine1' },
    { label: 'Street Address Line 2', field: 'addressLine2' },
    { label: 'City', field: 'city' },
    { label: 'State', field: 'state' },
    { label: 'Zip Code', field: 'zipCode' },
    { label: 'Work Comp State', field: 'workCompState' },
    { label: 'County', field: 'county' },
  ];
  protected readonly contactColumns: GridColumn<WorksiteContact>[] = [
    { field: 'contactName', wrap: true, names: true },
    { field: 'contactTitle', wrap: true },
    { field: 'contactPhone' },
    { field: 'contactEmail', caption: 'Contact Email Address', wrap: true },
    { id: 'actions', caption: '', align: 'right' },
  ];

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
    // The tabs would have the focus.
    afterNextRender(() => this.form.faxNumber().focusBoundControl());
  }

  protected async confirm(): Promise<void> {
    if (this.entries.leadToUnreadable()) return;
    if (this.clashes.tell()) return this.saving.clearMessage();
    const { unit, ...fields } = this.form().value();
    const saved = await this.saving.send(
      this.service.setWorkSiteData({
        ...asRead(
          {
            ...fields,
            displayEeoUnitNumber: !unit.isResident,
            eeoUnitNumber: unit.isResident ? '' : unit.eeoUnitNumber,
            eeoOverrideLocationCode: unit.isResident ? unit.eeoOverrideLocationCode : '',
          },
          this.worksite(),
        ),
        locationCode: this.code(),
        recordChecksum: this.worksite()?.recordChecksum,
      }),
    );
    if (saved) {
      this.alert.showSaved(saved);
      this.dialog.close();
    } else {
      // Somebody else may have changed the worksite; the next try sends its new checksum.
      await this.worksites().reload();
      this.clashes.tell();
    }
  }

  protected async editContact(contact?: WorksiteContact): Promise<void> {
    const [worksites, code] = [this.worksites(), this.code()];
    const inputs = { worksites, code, contactIndex: contact?.contactIndex ?? undefined };
    await this.forms.resultOf(this.dialogs.open(EditContact, { size: 'sm', inputs }));
    worksites.reload();
  }
}
