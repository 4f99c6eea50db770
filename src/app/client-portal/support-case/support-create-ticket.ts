import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { NgbNavModule } from '@ng-bootstrap/ng-bootstrap/nav';
import { MenuAccess } from '../../core/access/menu-access';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { askBeforeLeaving } from '../../core/unsaved-work/unsaved-work';
import { ClientSoapService, type SupportCaseCategory } from '../client-soap-service';
import type { CasePresets } from './support-case';

export interface CaseForm {
  subject: string;
  category: string;
  /** Id of the type. */
  type: string | number;
  priority: string;
  detail: string | null;
  haveFilesToUpload: boolean;
}

/** Asks what a support case is about. Its host sends the case and keeps the form open until then. */
@Component({
  selector: 'app-support-create-ticket',
  imports: [AlertBox, DialogFrame, NgbNavModule, ReactiveFormsModule],
  templateUrl: './support-create-ticket.html',
})
export class SupportCreateTicket implements OnInit {
  private readonly clientSoapService = inject(ClientSoapService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly dialog = inject(DialogHandle);

  readonly presets = input<CasePresets>({});
  readonly isSending = input(false);
  /** Why the case was not created. */
  readonly failure = input('');
  readonly createTicketEvent = output<CaseForm>();

  protected readonly tab = signal<'summary' | 'details'>('summary');
  protected readonly priorities = ['Critical', 'High', 'Medium', 'Low'];
  protected readonly mayUpload = inject(MenuAccess).isAllowAccessSecondary(
    'SUPPORTHDR',
    'DOTNETUPLOADFILE',
  );

  private readonly fields = inject(NonNullableFormBuilder);
  protected readonly form = this.fields.group({
    subject: ['', Validators.required],
    category: ['', Validators.required],
    type: this.fields.control<string | number>('', Validators.required),
    priority: ['', Validators.required],
    detail: this.fields.control<string | null>(null),
    haveFilesToUpload: false,
  });

  protected readonly categories = signal<SupportCaseCategory[]>([]);
  protected readonly listFailure = signal('');
  private readonly category = toSignal(this.form.controls.category.valueChanges);
  protected readonly types = computed(
    () => this.categories().find(({ Category }) => Category === this.category())?.CaseTypes ?? [],
  );

  constructor() {
    askBeforeLeaving(() => this.form.dirty);
  }

  ngOnInit(): void {
    const presets = this.presets();
    this.form.patchValue({
      subject: presets.prePopSubject,
      priority: presets.selectedCasePriority,
      haveFilesToUpload: presets.prePopHaveFilesToUpload === 'Yes',
    });
    this.clientSoapService
      .getSupportCaseCatTypesList()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: ({ Categories = [] }) => {
          this.categories.set(usable(Categories));
          this.choosePresets();
        },
        error: (error) => {
          console.error(error);
          this.listFailure.set(defaultText);
        },
      });
  }

  private choosePresets(): void {
    const { selectedCaseCategory, selectedCaseType, selectedCaseTypeDesc } = this.presets();
    if (!this.categories().some(({ Category }) => Category === selectedCaseCategory)) return;
    this.form.patchValue({ category: selectedCaseCategory });
    const type =
      this.types().find(({ TypeID }) => TypeID === selectedCaseType) ??
      this.types().find(({ Title }) => Title === selectedCaseTypeDesc);
    this.form.patchValue({ type: type?.TypeID });
  }

  /** The Enter key gets here too, past the button that rests. */
  protected submit(): void {
    if (this.form.valid && !this.isSending()) this.createTicketEvent.emit(this.form.getRawValue());
  }
}

/** Categories with types, each name once. */
function usable(categories: SupportCaseCategory[]): SupportCaseCategory[] {
  const names = new Set<string>();
  return categories.filter(
    ({ Category, CaseTypes }) => CaseTypes?.length && !names.has(Category) && names.add(Category),
  );
}
