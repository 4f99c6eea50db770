/*
 * Loads the plans of one kind, fills their gaps and arranges them in groups for display. For
 * medical plans a second request follows, because the carriers to ask about wellness are read from
 * the plans of the first. While the plans are loading, an effect tells the tabs through a signal
 * in the shared service. Details of a plan open in a dialog.
 */
import { Component, computed, effect, inject, input } from '@angular/core';
import { allFilled } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { pageTitle } from '../../core/page/page-title';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { Dialog } from '../../core/ui/dialog/dialog';
import { PlanCard } from '../plan-documents/plan-card';
import { WellnessPlansCard } from '../wellness-plans-card/wellness-plans-card';
import { carrierGroups, carriersOf } from './carrier-groups';
import {
  ClientBenefitsPlanService,
  noPlan,
  type ActivePlan,
  type PlanType,
} from './client-benefits-plan-service';
import { PlanDetails } from './plan-details';

/**
 * The keys are the values of `PlanType`, so a new kind needs an entry here, or `kind` is undefined
 * and the title fails.
 */
const kinds = {
  MEDICAL: { name: 'Medical', noEmployees: 'No employees on this plan' },
  ANCILLARY: { name: 'Ancillary', noEmployees: 'No employees on this plan' },
  SUPPLEMENTAL: { name: 'Supplemental', noEmployees: 'No employees for this plan' },
};
const longestText = 100;

/** The company's plans of one kind; medical ones by their carriers. */
@Component({
  selector: 'app-benefits-plans',
  imports: [NothingHere, PlanCard, ReplyBox, TelvaroLoader, WellnessPlansCard],
  templateUrl: './benefit-plans.html',
  styleUrl: './benefit-plans.scss',
})
export class BenefitPlans {
  private readonly service = inject(ClientBenefitsPlanService);
  private readonly dialog = inject(Dialog);

  readonly planType = input.required<PlanType>();
  protected readonly kind = computed(() => kinds[this.planType()]);
  protected readonly isMedical = computed(() => this.planType() === 'MEDICAL');

  protected readonly reply = replyTo(this.planType, (planType) =>
    this.service.getBenefitsActiveList(planType),
  );
  private readonly plans = computed(() => {
    // A plan that doesn't tell its kind is of the one that was asked for.
    const planType = this.planType();
    // Gaps are filled before the filter runs; the other way round, a plan without a kind would be
    // dropped. After that `planDescription` is a string, on which `beginningOf` relies.
    return allFilled(this.reply.data()?.BenefitPlans, { ...noPlan, planType }).filter(
      (plan) => plan.planType === planType,
    );
  });
  /** Nobody misses them when they can't be had. */
  private readonly wellness = replyTo(
    () => {
      // Empty until the plans are there and for the other two kinds; undefined then takes the
      // place of the empty list.
      const carriers = this.isMedical() ? carriersOf(this.plans()) : [];
      return carriers.length ? carriers : undefined;
    },
    (carriers) => this.service.getClientWellnessPlanData(carriers),
  );
  /**
   * Medical groups appear as soon as the plans are there and are built again when the wellness
   * data arrive. Other kinds form one group without a title, or no group at all, so that an empty
   * list means there is nothing to show.
   */
  protected readonly groups = computed(() =>
    this.isMedical()
      ? carrierGroups(this.plans(), this.wellness.data()?.response ?? [])
      : this.plans().length
        ? [{ grpTitle: '', medicalPlanData: this.plans(), wellnessPlanData: [] }]
        : [],
  );

  constructor() {
    pageTitle(() => this.kind().name);
    // An answer that comes at once shouldn't make the tabs flicker.
    effect((onCleanup) => {
      // Leaves before a cleanup is registered, so a page that isn't loading doesn't touch the
      // shared signal.
      if (!this.reply.isLoading()) return;
      const { isBenefitsDataLoading } = this.service;
      // With an answer after 60 ms the timer is cleared and the signal stays false; with one after
      // 300 ms it is true from about 100 ms to the end.
      const timer = setTimeout(() => isBenefitsDataLoading.set(true), 100);
      // Runs when loading ends and also when the page is destroyed in the middle of it; otherwise
      // the tabs would go on resting after the page is gone.
      onCleanup(() => {
        clearTimeout(timer);
        isBenefitsDataLoading.set(false);
      });
    });
  }

  /**
   * The limit counts the text without the dots: 100 characters stay as they are, 101 become the
   * first 100 and three dots.
   */
  protected beginningOf({ planDescription }: ActivePlan): string {
    return planDescription.length > longestText
      ? `${planDescription.slice(0, longestText)}...`
      : planDescription;
  }

  protected openDetails(plan: ActivePlan): void {
    // The dialog doesn't know the kind, so the sentence for a plan without employees is handed
    // over with the plan.
    const { noEmployees } = this.kind();
    this.dialog.open(PlanDetails, { inputs: { plan, noEmployees } });
  }
}
