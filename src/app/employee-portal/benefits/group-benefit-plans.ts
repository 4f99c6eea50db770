/*
 * Groups the employee's plans into sections and scrolls to the one that a link names. One reply
 * feeds `list`, and from that come the export table, the sections and the medical carriers. The
 * carriers are then asked for their wellness offers side by side; each answer is added to those
 * before it, so cards appear as they arrive, and a carrier that fails adds none. The scrolling
 * comes last, as it needs a section that has been drawn.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  viewChildren,
} from '@angular/core';
import { catchError, map, merge, of, scan } from 'rxjs';
import {
  wellnessItems,
  type WellnessItem,
} from '../../benefits/wellness-plans-card/wellness-contents';
import { WellnessPlansCard } from '../../benefits/wellness-plans-card/wellness-plans-card';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { SvSessionService } from '../../core/session/sv-session-service';
import { TableExports, type TableExport } from '../../reporting/report-screen/table-exports';
import { ActivePlansNote } from './active-plans-note';
import { BenefitPlanCard } from './benefit-plan-card';
import { EmployeeBenefitsPlanService, noPlan } from './employee-benefits-plan-service';
import { isEnrolled, planAnchors, plansOf, wordsFor, type PlanKind } from './plan-kinds';
import { planTable } from './plan-table';

/** The employee's plans by their kind, and what the medical carriers offer for health. */
@Component({
  selector: 'app-benefits-group-benefits-plans',
  imports: [ActivePlansNote, BenefitPlanCard, Loaded, PageHeading, TableExports, WellnessPlansCard],
  template: `
    <app-page-heading [text]="texts().txt_nav_health">
      @if (!isMobileOrTablet) {
        <app-table-exports [table]="table()" />
      }
    </app-page-heading>
    <app-active-plans-note />
    <div class="sections" *appLoaded="plans">
      @for (section of sections(); track section.id) {
        <section
          #section
          [id]="section.id"
          [style.--cards]="section.plans.length + section.wellness.length"
        >
          @if (section.name) {
            <h2>{{ section.name }}</h2>
          }
          <div class="plan-cards">
            @for (plan of section.plans; track $index) {
              <app-benefits-group-benefits-plans-card [benefitItem]="plan" />
            }
            @for (item of section.wellness; track $index) {
              <app-benefits-wellness-plans-card [benefitItem]="item" [words]="wellnessWords()" />
            }
          </div>
        </section>
      }
      @if (!list().length) {
        <p class="text-body-secondary">{{ texts().Health.txt_none }}</p>
      }
    </div>
  `,
  styleUrl: './plan-cards.scss',
})
export class GroupBenefitPlans {
  /** The section that a link leads to. */
  readonly navigateTo = input<string>();

  private readonly service = inject(EmployeeBenefitsPlanService);
  protected readonly texts = inject(I18).comp_benefits;
  /**
   * Read once, when the component is made; on such a device the exports are left out of the
   * heading.
   */
  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();

  protected readonly plans = replyTo(
    () => true,
    () => this.service.getEmployeeBenefitsPlanList(),
  );
  protected readonly list = computed(() =>
    allFilled(this.plans.data()?.employeeBenefitsSummary, noPlan),
  );
  /**
   * Undefined until the plans are there, so an empty table isn't offered while they load.
   */
  protected readonly table = computed(
    (): TableExport | undefined => this.plans.data() && planTable(this.list(), this.texts()),
  );

  /**
   * Each carrier is asked once, however many plans name it, and an empty name is dropped by way of
   * the empty array: `Valley`, an empty text and `Valley` again give just `Valley`.
   */
  private readonly carriers = computed(() => [
    ...new Set(plansOf('MEDICAL', this.list()).flatMap((plan) => plan.teleMedicineContent || [])),
  ]);
  /** Nobody misses what can't be had. */
  private readonly wellness = replyTo(
    () => (this.carriers().length ? this.carriers() : undefined),
    (carriers) =>
      merge(
        ...carriers.map((carrier) =>
          this.service.getWellnessPlanData(carrier).pipe(
            map(wellnessItems),
            catchError(() => of([])),
          ),
        ),
      ).pipe(scan((all, items) => [...all, ...items], [] as WellnessItem[])),
  );

  /**
   * One medical plan with enrolment is enough for all the wellness cards, whichever carrier they
   * come from.
   */
  protected readonly wellnessWords = computed(() =>
    wordsFor(plansOf('MEDICAL', this.list()).some(isEnrolled), this.texts().wellness),
  );

  /**
   * The sections follow the order of the keys in `planAnchors`, and one without cards is dropped
   * along with its heading and anchor. Two medical plans and one without a category, with no
   * wellness, make two sections.
   */
  protected readonly sections = computed(() => {
    const names = this.texts().kinds;
    const sections = (Object.keys(planAnchors) as PlanKind[]).map((kind) => ({
      id: planAnchors[kind],
      name: names[kind],
      plans: kind === 'WELLNESS' ? [] : plansOf(kind, this.list()),
      wellness: kind === 'WELLNESS' ? (this.wellness.data() ?? []) : [],
    }));
    // Plans without a category belong to no kind; they go last, in a section with neither heading
    // nor anchor.
    const others = this.list().filter(({ solvaneCategory }) => !solvaneCategory);
    return [...sections, { id: '', name: '', plans: others, wellness: [] }].filter(
      ({ plans, wellness }) => plans.length || wellness.length,
    );
  });

  private readonly drawn = viewChildren<ElementRef<HTMLElement>>('section');
  /**
   * Undefined until the section named by the link is in the page. The wellness section may be
   * drawn well after the others, since its cards wait for a second round of replies.
   */
  private readonly target = computed(() =>
    this.drawn()
      .map(({ nativeElement }) => nativeElement)
      .find(({ id }) => id === this.navigateTo()),
  );

  constructor() {
    // Runs after drawing, when the element has its place, and again when `target` changes.
    // Wellness cards that come later leave the target as the same element, so they don't pull the
    // reader back to it.
    afterRenderEffect(() => {
      this.target()?.scrollIntoView({ behavior: 'smooth' });
    });
  }
}
