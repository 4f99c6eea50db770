/*
 * Shows the form for a support case on two tabs and hands its value to the host, which does the
 * sending. The categories arrive after the form is built, and from then on `known`, `categories`
 * and `types` follow from one another, with `types` depending on the chosen category as well.
 * Presets therefore come in two steps: plain values at the start, category and type once the list
 * is there.
 */
import {
  afterNextRender,
  Component,
  computed,
  effect,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { disabled, form, FormField, required } from '@angular/forms/signals';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import type { SaveMessage } from '../../core/back-office/save';
import { ReplyBox } from '../../core/messages/reply-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { RadioField } from '../../core/ui/field/radio-field';
import { TextField } from '../../core/ui/field/text-field';
import { codeOptions, textOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { Unread } from '../../core/ui/unread';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { noCategory, SupportClientSpaceCase } from './support-client-space-case';
import type { CasePresets } from './support-case';

export interface CaseForm {
  subject: string;
  category: string;
  /** Id of the type. */
  type: string | number;
  priority: string;
  /** None until something is typed. */
  detail: string | null;
  haveFilesToUpload: boolean;
}

/** Asks what a support case is about. Its host sends the case and keeps the form open until then. */
@Component({
  selector: 'app-support-create-ticket',
  imports: [
    DialogFrame,
    FormField,
    NgbNavModule,
    RadioField,
    ReplyBox,
    SelectBox,
    TextField,
    Unread,
  ],
  templateUrl: './support-create-ticket.html',
})
export class SupportCreateTicket {
  private readonly cases = inject(SupportClientSpaceCase);
  /**
   * `open` also runs on clicks, outside the injection context, and `afterNextRender` then needs
   * this.
   */
  private readonly injector = inject(Injector);
  protected readonly dialog = inject(DialogHandle);

  readonly presets = input<CasePresets>({});
  readonly isSending = input(false);
  readonly isHeld = input(false);
  /** Why the case was not created. */
  readonly failure = input<SaveMessage>();
  readonly createTicketEvent = output<CaseForm>();

  protected readonly tab = signal<'summary' | 'details'>('summary');
  protected readonly priorities = textOptions(['Critical', 'High', 'Medium', 'Low']);
  /**
   * Read once, when the form is built. Without the right `haveFilesToUpload` starts as false, even
   * if the presets say `Yes`.
   */
  protected readonly mayUpload = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETUPLOADFILE',
  );

  /**
   * Starts from the presets, and starts over if the input gets a new object, which drops what was
   * typed. Category and type are left blank here because they can't be checked before the list
   * arrives; `choosePresets` sets them.
   */
  protected readonly form = form(
    linkedSignal((): CaseForm => {
      const { prePopSubject, selectedCasePriority, prePopHaveFilesToUpload } = this.presets();
      return {
        subject: prePopSubject ?? '',
        category: '',
        type: '',
        priority: selectedCasePriority ?? '',
        detail: null,
        haveFilesToUpload: this.mayUpload && prePopHaveFilesToUpload === 'Yes',
      };
    }),
    ({ subject, category, type, priority }) => {
      for (const field of [subject, category, priority]) required(field);
      required(type);
      // There is nothing to choose from until a category is chosen, as `known` drops those without
      // types.
      disabled(type, { when: () => !this.types().length });
    },
  );

  /**
   * The first function gives the same value each time, so nothing chosen in the form asks for the
   * list again.
   */
  protected readonly list = replyTo(
    () => true,
    () => this.cases.getSupportCaseCatTypesList(),
  );
  /** Categories with a name and types, each name once. */
  private readonly known = computed(() => {
    const reply = this.list.known();
    // The types are checked before the name is noted, so an empty `Reports` followed by one with
    // types 7 and 8 leaves the second. `add` returns the set, which counts as true and lets the
    // row through.
    const names = new Set(['']);
    return (
      reply &&
      allFilled(reply.Categories, noCategory).filter(
        ({ Category, CaseTypes }) =>
          CaseTypes.length && !names.has(Category) && names.add(Category),
      )
    );
  });
  /**
   * Undefined until the list is there, while `types` is an empty list by then.
   */
  protected readonly categories = computed(
    () => this.known() && codeOptions(this.known(), 'Category'),
  );
  protected readonly types = computed(() => {
    const category = this.form.category().value();
    const types = this.known()?.find(({ Category }) => Category === category)?.CaseTypes ?? [];
    return codeOptions(types, 'TypeID', 'Title');
  });

  /** Why Submit rests. */
  protected readonly missing = computed(() => {
    // With subject, category and type filled but no priority, the result is `Priority`. The keys
    // are the names the result lists, in this order.
    const { subject, category, type, priority } = this.form().value();
    const needed = { Subject: subject, Category: category, Type: type, Priority: priority };
    const names = Object.entries(needed).filter(([, value]) => !value);
    return names.map(([name]) => name).join(', ');
  });

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
    // Only the list may set this off. `choosePresets` also reads the chosen category, and if that
    // were tracked, choosing another one would bring the preset back.
    effect(() => this.known() && untracked(() => this.choosePresets()));
    this.open('summary');
  }

  /** The tabs, or a button that is gone, would have the focus. */
  protected open(tab: 'summary' | 'details'): void {
    this.tab.set(tab);
    const { subject, detail } = this.form;
    const first = tab === 'summary' ? subject : detail;
    // The control on the other tab may not exist until the change is drawn, so the focus waits for
    // the next render.
    afterNextRender(() => first().focusBoundControl(), { injector: this.injector });
  }

  private choosePresets(): void {
    const { selectedCaseCategory, selectedCaseType, selectedCaseTypeDesc } = this.presets();
    // A category that is not in the list leaves the type alone too, since types are looked up
    // within a category.
    if (!this.categories()?.some(({ value }) => value === selectedCaseCategory)) return;
    // Has to come before the type: `types` is worked out from the chosen category and would have
    // nothing to search otherwise.
    this.form.category().value.set(selectedCaseCategory!);
    // The id goes first and is compared strictly: `'7'` does not find type 7, and the title `New`
    // then picks type 8.
    const type =
      this.types().find(({ value }) => value === selectedCaseType) ??
      this.types().find(({ text }) => text === selectedCaseTypeDesc);
    // If neither fits, the type stays open and the form is not valid until the user chooses one.
    this.form.type().value.set(type?.value ?? '');
  }

  /** The Enter key gets here too, past the button that rests. */
  protected submit(): void {
    if (this.form().valid() && !this.isHeld()) {
      this.createTicketEvent.emit(this.form().value());
    }
  }
}
