/*
 * A dialog that adds, edits or only previews one advertisement. It finds the record in the list
 * that it shares with the page and turns it into a draft, which feeds both the form and the slide.
 * An edit reads the list again before it writes and stops if others have changed the record; an
 * addition is looked for in the list if its outcome is unclear. Both go through send, which closes
 * the dialog only after a success.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { disabled, form, FormField, max, min, required, validate } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { Observable } from 'rxjs';
import { pictureOf, Slide } from '../../../client-portal/rail/slide';
import { draftOf } from '../../../core/back-office/draft';
import { listIn } from '../../../core/back-office/fate';
import { filled } from '../../../core/back-office/filled';
import { offersLook, saver, type Change } from '../../../core/back-office/save';
import { inTime } from '../../../core/back-office/sending';
import { Sequences } from '../../../core/back-office/sequences';
import { dayOf } from '../../../core/dates/calendar-day';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReportYears } from '../../../core/dates/report-years';
import { base64 } from '../../../core/files/base64';
import { DisplayAlertMessageService } from '../../../core/messages/display-alert-message-service';
import { ReplyBox } from '../../../core/messages/reply-box';
import { readMoney } from '../../../core/money/money';
import { AuthService } from '../../../core/session/auth-service';
import { DateField } from '../../../core/ui/date-field/date-field';
import { days } from '../../../core/ui/date-field/days';
import { DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { clashTeller, toldAs } from '../../../core/ui/field/clashes';
import { NumberField } from '../../../core/ui/field/number-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { TextField } from '../../../core/ui/field/text-field';
import { FileChooser } from '../../../core/ui/file-chooser/file-chooser';
import { askBeforeLeaving } from '../../../core/unsaved-work/unsaved-work';
import { AdvertisementService, type AdvertisementList } from './advertisement-service';
import {
  checkPicture,
  linkKind,
  noTexts,
  slideOf,
  type AdvertisementDraft,
  type AdvertisementRecord,
  type PortalCode,
} from './advertisement-record';

/** Writes an advertisement; it is looked at as a slide before it is sent. */
@Component({
  selector: 'app-advertisement-editor',
  imports: [
    DateField,
    DialogFrame,
    FileChooser,
    FormField,
    NumberField,
    ReadOnlyField,
    ReplyBox,
    Slide,
    TextField,
  ],
  templateUrl: './advertisement-editor.html',
})
export class AdvertisementEditor {
  readonly list = input.required<AdvertisementList>();
  readonly portal = input.required<PortalCode>();
  /** None for a new one. */
  readonly id = input<string | null>();
  /** Only shows the slide. */
  readonly isPreview = input(false);

  protected readonly dialog = inject(DialogHandle);
  private readonly advertisements = inject(AdvertisementService);
  private readonly dates = inject(DateFormatter);
  private readonly alert = inject(DisplayAlertMessageService);
  private readonly sequences = inject(Sequences);
  protected readonly pictureOf = pictureOf;
  /**
   * Only for the audit line of a new advertisement; the history that is sent gets its name from
   * the service.
   */
  private readonly userName = inject(AuthService).getLoggedInName() ?? '';

  /**
   * Undefined for a new advertisement, but also for an id that the list doesn't hold.
   */
  private readonly advertisement = computed(() => {
    const id = this.id();
    return id
      ? this.list()
          .known()
          ?.content?.find((one) => one.id === id)
      : undefined;
  });
  /**
   * The preview is asked first, because it comes with an id as well.
   */
  protected readonly title = computed(() => {
    const action = this.isPreview() ? 'preview' : this.id() ? 'edit' : 'add';
    return `${action} Product Advertisement`;
  });

  protected readonly form = form(
    draftOf(this.advertisement, (record) => this.draft(record)),
    (draft) => {
      toldAs(
        draft.img,
        () => 'Logo',
        () => 'another picture',
      );
      required(draft.desc);
      required(draft.img, { message: 'Please choose a JPEG or PNG picture.' });
      // The same path can be right in one portal and wrong in the other: "/client/benefits" passes
      // for "C", while for "E" the message asks for /employee.
      validate(draft.url, ({ value }) =>
        linkKind(value(), this.portal()) === 'wrong'
          ? { kind: 'link', message: `Must start with https:// or ${this.ownPages()}` }
          : undefined,
      );
      // A name without a link would be lost: the service sends it empty when the url is empty.
      disabled(draft.urlDisplayName, { when: ({ valueOf }) => !valueOf(draft.url) });
      for (const percent of [draft.imgOpacity, draft.sortOrder]) {
        min(percent, 0);
        max(percent, 100);
      }
      const { reports_MinDate, reports_MaxDate } = inject(ReportYears);
      // What is open on one side may have begun long ago.
      const first = (other: NgbDateStruct | null) =>
        other || !this.advertisement() ? reports_MinDate : null;
      // A new advertisement can't start before reports_MinDate. For a stored one without an end,
      // first(null) gives null and so sets no lower limit; as soon as an end is chosen, the limit
      // holds again. The start can't lie after the end either.
      days(draft.startDate, {
        first: ({ valueOf }) => first(valueOf(draft.endDate)),
        last: ({ valueOf }) => valueOf(draft.endDate) ?? reports_MaxDate,
      });
      // The chosen start is the lower limit. Without one, it is reports_MinDate for a new
      // advertisement and none for a stored one.
      days(draft.endDate, {
        first: ({ valueOf }) => valueOf(draft.startDate) ?? first(null),
        last: () => reports_MaxDate,
      });
    },
  );
  /**
   * Has to name the same beginnings that linkKind accepts, or the message would ask for a link
   * that is then refused.
   */
  protected readonly ownPages = computed(() => (this.portal() === 'E' ? '/employee' : '/client'));
  protected readonly linkTarget = computed(
    () => linkTargets[linkKind(this.form.url().value(), this.portal())],
  );
  /**
   * A stored record shows its own history, even an empty one, and never the present user's name in
   * its place.
   */
  protected readonly audit = computed(() => {
    const advertisement = this.advertisement();
    return advertisement ? advertisement.history : this.userName;
  });

  protected readonly checkPicture = checkPicture;
  protected readonly wantsSlide = signal(false);
  protected readonly showsSlide = computed(() => this.isPreview() || this.wantsSlide());
  /**
   * Made from the draft and not from the record, so it shows changes that aren't stored yet.
   */
  protected readonly slide = computed(() => slideOf(this.form().value(), this.portal()));

  protected readonly saving = saver();
  protected readonly clashes = clashTeller(() => this.form);
  /**
   * The look that is offered after an unclear outcome goes through send as well, so finding the
   * record closes the dialog just as a confirmed saving does.
   */
  protected readonly message = this.clashes.beside(() =>
    offersLook(this.saving.message(), (look) => this.send(look)),
  );
  /** A new one stays as it was sent until it is known whether it was stored. */
  protected readonly isHeld = computed(
    () => this.saving.isSaving() || this.list().isLoading() || (!this.id() && this.saving.isHeld()),
  );

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
  }

  protected async readLogo([logo]: readonly File[]): Promise<void> {
    const bytes = logo && new Uint8Array(await logo.arrayBuffer());
    // The picture is encoded twice: its bytes become base64 in a data URL, and btoa then encodes
    // that whole URL. If no file was chosen, the field is emptied, which the required rule
    // refuses.
    this.form.img().value.set(bytes ? btoa(`data:${logo.type};base64,${base64(bytes)}`) : '');
    // Setting a value from code doesn't make the field dirty. Without this, somebody who has only
    // chosen a picture could leave without being asked.
    this.form.img().markAsDirty();
  }

  /**
   * An edit goes in as a function, since it has to read the list before there is anything to send.
   * An addition takes the portal and the draft as they are now.
   */
  protected onClickSubmitAdvt(): Promise<void> {
    return this.send(
      this.id() ? () => this.edition() : this.addition(this.portal(), this.form().value()),
    );
  }

  /** Without a checksum, only a new reading tells what others have stored. */
  private async edition(): Promise<Observable<object> | undefined> {
    // Has to be awaited, because the checks below are about what is stored now, not what was
    // stored when the dialog opened.
    await inTime(this.list().reload());
    // A record that is gone must not reach write, which would make a new advertisement without it.
    // A clash stops this attempt and is told: if the user wrote "Cheap flu shots" and the list now
    // says "No flu shots", nothing is sent until Submit is pressed again.
    const mayReplace =
      !!this.list().data() && !this.clashes.isGone() && !this.clashes.tell() && this.form().valid();
    return mayReplace
      ? this.advertisements.write(this.portal(), this.form().value(), this.advertisement())
      : undefined;
  }

  private addition(portal: PortalCode, draft: AdvertisementDraft): Observable<object> {
    // Taken before sending, so that later readings are compared with what really went out.
    const sent = this.identity(draft);
    // The back office gives the new id, so the record can only be recognised by its portal and
    // content. The ids serve to tell it from an older advertisement with the same content.
    return this.sequences.proven(this.advertisements.write(portal, draft), {
      entries: (answered) => listIn(answered(this.advertisements.getAll()), 'content'),
      key: ({ id }) => id,
      isIt: (record) => record.portal === portal && this.identity(this.draft(record)) === sent,
      texts: {
        done: 'The advertisement has been added.',
        'not done': 'The advertisement was not added. Please submit it again.',
      },
    });
  }

  private async send(change: Change<object>): Promise<void> {
    const saved = await this.saving.send(change);
    // After a failure the slide stays only while the form is held. Otherwise it gives way, so that
    // the user can correct the fields and submit again.
    if (!saved) return this.wantsSlide.set(this.isHeld());
    this.alert.showSaved(saved);
    this.dialog.close(saved);
  }

  /**
   * What makes two advertisements the same when no id is known. Stored dates pass through draft
   * first, so both sides are formatted alike. Fields that are left out, such as sortOrder, don't
   * keep a record from being found.
   */
  private identity({ desc, url, img, startDate, endDate }: AdvertisementDraft): string {
    const dates = [startDate, endDate].map((date) => this.dates.format(date));
    return JSON.stringify([desc, url, img, dates]);
  }

  /**
   * Serves the form and the comparison of records alike. Without a record it gives the blank draft
   * of a new advertisement.
   */
  private draft(record?: AdvertisementRecord): AdvertisementDraft {
    return {
      ...filled(record, noTexts),
      imgOpacity: readMoney(record?.imgOpacity),
      sortOrder: readMoney(record?.sortOrder),
      startDate: dayOf(record?.startDate),
      endDate: dayOf(record?.endDate),
    };
  }
}

/**
 * Has one entry for each result of linkKind; a link that is refused gets no description, as it
 * leads nowhere yet.
 */
const linkTargets = {
  none: '',
  wrong: '',
  own: 'Internal SV Link',
  outside: 'Opens in a New Tab (_blank)',
};
