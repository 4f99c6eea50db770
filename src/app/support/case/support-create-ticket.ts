import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { disabled, form, FormField, required } from '@angular/forms/signals';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { map } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { filled, type Sparse } from '../../core/back-office/filled';
import { accepted, reasonOf } from '../../core/back-office/reply';
import { AlertBox } from '../../core/messages/alert-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { RadioField } from '../../core/ui/field/radio-field';
import { TextField } from '../../core/ui/field/text-field';
import { codeOptions, textOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { SupportClientSpaceCase, type SupportCaseCategory } from './support-client-space-case';
import type { CasePresets } from './support-case';

export interface CaseForm {
  subject: string;
  category: string;
  /** Id of the type. */
  type: string | number;
  priority: string;
  detail: string;
  haveFilesToUpload: boolean;
}

/** Asks what a support case is about. Its host sends the case and keeps the form open until then. */
@Component({
  selector: 'app-support-create-ticket',
  imports: [AlertBox, DialogFrame, FormField, NgbNavModule, RadioField, SelectBox, TextField],
  templateUrl: './support-create-ticket.html',
})
export class SupportCreateTicket implements OnInit {
  private readonly cases = inject(SupportClientSpaceCase);
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  protected readonly dialog = inject(DialogHandle);

  readonly presets = input<CasePresets>({});
  readonly isSending = input(false);
  /** Why the case was not created. */
  readonly failure = input('');
  readonly createTicketEvent = output<CaseForm>();

  protected readonly tab = signal<'summary' | 'details'>('summary');
  protected readonly priorities = textOptions(['Critical', 'High', 'Medium', 'Low']);
  protected readonly mayUpload = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETUPLOADFILE',
  );

  protected readonly form = form(
    signal<CaseForm>({
      subject: '',
      category: '',
      type: '',
      priority: '',
      detail: '',
      haveFilesToUpload: false,
    }),
    ({ subject, category, type, priority }) => {
      for (const field of [subject, category, priority]) required(field);
      required(type);
      disabled(type, { when: () => !this.types().length });
    },
  );

  private readonly known = signal<SupportCaseCategory[] | undefined>(undefined);
  protected readonly listFailure = signal('');
  protected readonly categories = computed(
    () => this.known() && codeOptions(this.known(), 'Category'),
  );
  protected readonly types = computed(() => {
    const category = this.form.category().value();
    const types = this.known()?.find(({ Category }) => Category === category)?.CaseTypes ?? [];
    return codeOptions(types, 'TypeID', 'Title');
  });

  constructor() {
    askBeforeLeaving(() => this.form().dirty());
    this.open('summary');
  }

  /** The tabs, or a button that is gone, would have the focus. */
  protected open(tab: 'summary' | 'details'): void {
    this.tab.set(tab);
    const { subject, detail } = this.form;
    const first = tab === 'summary' ? subject : detail;
    afterNextRender(() => first().focusBoundControl(), { injector: this.injector });
  }

  ngOnInit(): void {
    const presets = this.presets();
    this.form().value.update((value) => ({
      ...value,
      subject: presets.prePopSubject ?? '',
      priority: presets.selectedCasePriority ?? '',
      haveFilesToUpload: this.mayUpload && presets.prePopHaveFilesToUpload === 'Yes',
    }));
    this.cases
      .getSupportCaseCatTypesList()
      .pipe(map(accepted), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: ({ Categories }) => {
          this.known.set(usable(Categories ?? []));
          this.choosePresets();
        },
        error: (error) => {
          console.error(error);
          this.listFailure.set(reasonOf(error));
        },
      });
  }

  private choosePresets(): void {
    const { selectedCaseCategory, selectedCaseType, selectedCaseTypeDesc } = this.presets();
    if (!this.categories()?.some(({ value }) => value === selectedCaseCategory)) return;
    this.form.category().value.set(selectedCaseCategory!);
    const type =
      this.types().find(({ value }) => value === selectedCaseType) ??
      this.types().find(({ text }) => text === selectedCaseTypeDesc);
    this.form.type().value.set(type?.value ?? '');
  }

  /** The Enter key gets here too, past the button that rests. */
  protected submit(): void {
    if (this.form().valid() && !this.isSending()) {
      this.createTicketEvent.emit(this.form().value());
    }
  }
}

/** Categories with a name and types, each name once. */
function usable(categories: Sparse<SupportCaseCategory>[]): SupportCaseCategory[] {
  const names = new Set<string>(['']);
  return categories
    .map(filled)
    .filter(
      ({ Category, CaseTypes }) => CaseTypes?.length && !names.has(Category) && names.add(Category),
    );
}
