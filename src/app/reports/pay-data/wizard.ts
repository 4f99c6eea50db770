import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  viewChild,
  type Type,
} from '@angular/core';
import { Router, RouterLink, RouterOutlet } from '@angular/router';
import { PageHeading } from '../../core/page/page-heading';
import type { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { Steps } from '../../core/ui/steps/steps';
import { Eeo1ReportService, type ReportSource } from './eeo1-report-service';

export interface Wizard {
  source: ReportSource;
  title: string;
  address: string;
  steps: readonly WizardStep[];
}

export interface WizardStep {
  name: string;
  route: string;
  component: Type<unknown>;
  /** Whether the user has chosen what the later steps need. */
  isDone: (report: Eeo1ReportService) => boolean;
  /** Asks for what is missing all the same; answers whether it is there now. */
  complete?: (report: Eeo1ReportService, dialog: Dialog) => Promise<boolean>;
}

/** The frame of a report that is prepared in steps: where one is, and the ways back and on. */
@Component({
  selector: 'app-eeo1-report',
  imports: [Icon, PageHeading, RouterLink, RouterOutlet, Steps],
  template: `
    <app-page-heading
      [text]="wizard().title"
      [parent]="{ name: 'Reports', url: '/client/reports' }"
    >
      @if (!previous()) {
        <a class="btn btn-sm btn-outline-primary" routerLink="/client/reports">
          <app-icon name="arrow-left" /> BACK
        </a>
      }
    </app-page-heading>
    <app-steps [names]="names()" [step]="index() + 1" [links]="links()" />
    <div #content role="group" tabindex="-1" [attr.aria-label]="names()[index()]">
      <router-outlet (activate)="focus()" />
    </div>
    <div class="d-flex justify-content-end gap-2 mt-3">
      @if (previous(); as previous) {
        <a class="btn btn-outline-primary" [routerLink]="addressOf(previous)">Back</a>
      }
      @if (next(); as next) {
        <button
          type="button"
          class="btn btn-primary"
          [disabled]="!isDone()"
          (click)="router.navigateByUrl(addressOf(next))"
        >
          Next
        </button>
      }
    </div>
  `,
})
export class PayDataWizard {
  readonly wizard = input.required<Wizard>();

  protected readonly router = inject(Router);
  private readonly report = inject(Eeo1ReportService);

  private readonly steps = computed(() => this.wizard().steps);
  protected readonly names = computed(() => this.steps().map(({ name }) => name));
  protected readonly index = computed(() => {
    const address = this.router.lastSuccessfulNavigation()?.finalUrl?.toString() ?? '';
    return this.steps().findIndex((step) => address.startsWith(this.addressOf(step)));
  });
  protected readonly previous = computed(() => this.steps()[this.index() - 1]);
  protected readonly next = computed(() => this.steps()[this.index() + 1]);
  protected readonly isDone = computed(() => this.steps()[this.index()]?.isDone(this.report));

  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private isEntered = false;

  /** The steps that can be opened from here; "Back" leads to the first one. */
  protected readonly links = computed(() => {
    const open = this.steps().findIndex((step) => !step.isDone(this.report));
    return this.steps().map((step, index) =>
      index > 0 && (open < 0 || index <= open) ? this.addressOf(step) : undefined,
    );
  });

  /** The link that was pressed may be gone. Who only enters the report stays at the top of the page. */
  protected focus(): void {
    if (this.isEntered) this.content().nativeElement.focus({ preventScroll: true });
    this.isEntered = true;
  }

  protected addressOf({ route }: WizardStep): string {
    return `${this.wizard().address}/${route}`;
  }
}
