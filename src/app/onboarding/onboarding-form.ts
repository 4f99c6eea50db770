import { computed, inject, Service } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { map, of, switchMap } from 'rxjs';
import type { Sparse } from '../core/back-office/filled';
import {
  asData,
  bodyOf,
  isRefused,
  linesOf,
  replyTo,
  withRetry,
  type ReplyMessage,
} from '../core/back-office/reply';
import type { SaveMessage } from '../core/back-office/save';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { AuthService } from '../core/session/auth-service';
import { ofCompany } from '../core/session/memory';
import { Entries } from '../core/ui/field/entries';
import { storedAs } from '../core/ui/field/masks';
import { codeOptions } from '../core/ui/select-box/options';
import type { SelectOption } from '../core/ui/select-box/select-box';
import {
  controlsOf,
  sectionsOf,
  type CellText,
  type Choices,
  type ListRow,
  type Page,
  type Step,
  type ValueOf,
} from './definition';
import { OnboardingService, type Orientation } from './onboarding-service';
import { Prefill } from './prefill';
import { SectionState } from './section-state';
import type { Value } from './sections/rules';
import type { Control, Section } from './sections/section';
import { pages } from './steps/steps';

/**
 * All that a new client has entered, and how far its onboarding is. The dashboard, the wizard and its
 * last page share it; it begins anew with each visit, and ends with the company.
 */
@Service()
export class OnboardingForm {
  private readonly service = inject(OnboardingService);
  private readonly prefill = inject(Prefill);
  private readonly codes = inject(ClientAvailableCodesService);
  private readonly authService = inject(AuthService);
  private readonly entries = inject(Entries);

  private readonly visit = ofCompany<object | undefined>(undefined);
  /** It stays until another one comes: a reply may lack it, or have it empty. */
  private readonly latestStatus = ofCompany<string | null | undefined>(undefined);
  /**
   * There once everything may be read: for a client that begins, and never for a live one, we first save
   * what we know already.
   */
  readonly status = replyTo(this.visit, (visit) =>
    this.service.serviceGetOrientationStatus().pipe(
      switchMap((reply) => {
        if (isRefused(reply)) return of(bodyOf(reply));
        const body = bodyOf(reply);
        const told = statusOf(body);
        const status = told || this.latestStatus() || told;
        this.latestStatus.set(status);
        // An information in place of a status is an answer, too.
        const answer = asData({ ...body, orientation: [{ status }] });
        const isKnown = this.begun === visit || hasBegun(answer);
        this.begun = visit;
        return isKnown || this.authService.getIsGswClient() !== 'Yes'
          ? of(answer)
          : this.prefill.run().pipe(map(() => answer));
      }),
    ),
  );
  /** A refusal may be over a moment later: without an answer, nothing can be entered. */
  readonly statusMessage = computed(() => withRetry(this.status.message(), this.status.reload));
  /** The visit for which that is done. */
  private begun?: object;
  readonly prefillFailure = computed((): ReplyMessage | undefined => {
    const failures = this.prefill.failures().map(({ section, reason }) => {
      const place = pages.find(({ page }) => section && sectionsOf(page).includes(section));
      return place ? `${place.step.title}: ${reason}` : reason;
    });
    const text =
      'We could not fill in all that we know about your company. Please enter it yourself.';
    return failures.length ? { type: 'warning', text: linesOf([text, ...failures]) } : undefined;
  });
  readonly isSubmitted = computed(() => statusOf(this.status.known()) === 'COMPLETE');

  private readonly sections = new Map<Section, SectionState>();

  constructor() {
    const surroundings = {
      visit: computed(() => (this.status.known() ? this.visit() : undefined)),
      isLocked: this.isSubmitted,
      valueOf: this.valueOf,
      textOf: this.textOf,
      rows: pages.flatMap(({ page }) => page.rows),
    };
    for (const section of new Set(pages.flatMap(({ page }) => sectionsOf(page)))) {
      this.sections.set(section, new SectionState(section, surroundings));
    }
    this.authService.cachesDropped.subscribe(() => this.end());
  }

  /** Once the client has seen on the last page what is missing, all pages mark it. */
  readonly marksMissing = ofCompany(false);

  /** Reads everything, unless that was done on the page before. */
  begin(): void {
    if (!this.visit()) this.visit.set({});
  }

  /** Forgets everything, entries that were not saved among it. */
  end(): void {
    this.visit.set(undefined);
    this.fault.set(undefined);
    this.marksMissing.set(false);
    this.running = undefined;
    for (const state of this.sections.values()) state.reset();
  }

  /** In the order in which they are saved. */
  statesOf(page: Page): SectionState[] {
    return sectionsOf(page).map((section) => this.sections.get(section)!);
  }

  /** Reads again what a page shows, or everything, and whether it was submitted at another device. */
  renew(page?: Page): void {
    this.status.reload();
    for (const state of page ? this.statesOf(page) : this.sections.values()) state.renew();
  }

  field<V extends Value>(control: Control<V>): FieldTree<V> {
    return this.sections.get(control.section)!.field<V>(control.name);
  }

  readonly valueOf: ValueOf = <V extends Value>(control: Control<V>): V => {
    const state = this.field(control)();
    return state.hidden() ? (control.section.blank[control.name] as V) : (state.value() as V);
  };

  readonly availableStates = replyTo(this.visit, () => this.codes.getClientStates());
  private readonly stateOptions = computed(() =>
    codeOptions(this.availableStates.data()?.availableStates, 'stateCode', 'stateDescription'),
  );

  optionsOf(choices: Choices, chosen: string): readonly SelectOption<string>[] {
    const options =
      typeof choices === 'function' ? choices(this.valueOf, this.stateOptions()) : choices;
    const isKnown = !chosen || options.some(({ value }) => value === chosen);
    return isKnown ? options : [...options, { value: chosen, text: chosen }];
  }

  readonly textOf: CellText = ({ mask, options, isMultiple }, value) => {
    if (mask) return storedAs(value, mask);
    if (!options || isMultiple) return value;
    return this.optionsOf(options, value).find((one) => one.value === value)?.text ?? '';
  };

  isOpen({ when }: Page['rows'][number]): boolean {
    return !when || when(this.valueOf);
  }

  isRead(page: Page): boolean {
    return this.statesOf(page).every((state) => state.isRead());
  }

  /** What the client still has to enter on a page, by the names of the fields. */
  missing(page: Page): string[] {
    if (this.isSubmitted() || !this.isRead(page)) return [];
    return page.rows
      .filter((row) => this.isOpen(row))
      .flatMap((row) => {
        if ('contacts' in row) return row.missing(this.valueOf);
        const isWrong = controlsOf(row).some(({ control }) =>
          this.field(control)()
            .errors()
            .some(({ kind }) => kind === 'required' || !('format' in row)),
        );
        return isWrong && 'label' in row ? [row.label] : [];
      });
  }

  /** Of all that the pages of a step ask, how much isn't missing; unknown until they are read. */
  percent({ pages }: Step): number | undefined {
    if (!pages.every((page) => this.isRead(page))) return undefined;
    const all = sum(pages, ({ rows }) =>
      sum(rows, (row) => ('contacts' in row ? row.asks : controlsOf(row).length)),
    );
    return Math.round((1 - sum(pages, (page) => this.missing(page).length) / all) * 100);
  }

  /** With a page, only what it shows. */
  isReading(page?: Page): boolean {
    const states = page ? this.statesOf(page) : [...this.sections.values()];
    const isBeginning = this.status.isLoading() && !this.status.known();
    return isBeginning || states.some((state) => state.isReading());
  }

  readonly readingFailure = computed(() =>
    [...this.sections.values()]
      .map((state) => state.readingMessage())
      .find((message) => message?.type === 'warning'),
  );

  readonly isUnsaved = computed(() =>
    [...this.sections.values()].some((state) => state.isUnsaved()),
  );
  readonly isSaving = computed(() => [...this.sections.values()].some((state) => state.isSaving()));

  /** Why the page could not be left: the back office would lose some of what stands there. */
  readonly fault = ofCompany<SaveMessage | undefined>(undefined);
  private running?: { page: Page; saved: Promise<boolean> };

  /** Saves the sections of a page; answers whether the user may go on. */
  save(page: Page): Promise<boolean> {
    // There is nothing to save where nothing can be changed.
    if (this.isSubmitted() || !this.isRead(page)) return Promise.resolve(true);
    const faults = page.rows
      .filter((row): row is ListRow => 'list' in row && this.isOpen(row))
      .flatMap((row) => this.sections.get(row.list.section)!.faultsOf(row));
    this.fault.set(
      faults.length ? { type: 'warning', outcome: 'refused', text: faults.join('\n') } : undefined,
    );
    if (faults.length || this.entries.leadToUnreadable()) return Promise.resolve(false);
    if (this.running?.page !== page) {
      const saved = Promise.all(this.statesOf(page).map((state) => state.save(page))).then(
        (all) => {
          if (this.running === running) this.running = undefined;
          const isSaved = all.every(Boolean);
          // The reason may be that all was submitted at another device.
          if (!isSaved) this.status.reload();
          return isSaved;
        },
      );
      const running = (this.running = { page, saved });
    }
    return this.running.saved;
  }
}

/** Empty for a client that begins; none when nobody knows. */
function statusOf({ orientation }: Sparse<Orientation> = {}): string | null | undefined {
  return orientation?.length === 0 ? '' : (orientation || [])[0]?.status;
}

/** Also when nobody knows: what the client has entered must stay. */
function hasBegun(body: Sparse<Orientation>): boolean {
  // Texts of one or two characters stand for "not started", too.
  return (statusOf(body) ?? 'unknown').length > 2;
}

function sum<Item>(items: readonly Item[], countOf: (item: Item) => number): number {
  return items.reduce((all, item) => all + countOf(item), 0);
}
