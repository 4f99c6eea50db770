/*
 * Shows one plan as a card with a list of its filled fields and opens the details on request. The
 * plan passes through `shown`, which prepares some values for display, and `fields` then keeps
 * those rows that have a value there. Both are computed, so a new plan or another language updates
 * the card.
 */
import { Component, computed, inject, input } from '@angular/core';
import { PlanCard } from '../../benefits/plan-documents/plan-card';
import { I18 } from '../../core/i18n/i18';
import { Dialog } from '../../core/ui/dialog/dialog';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import type { OwnPlan } from './employee-benefits-plan-service';
import { OwnPlanDetails } from './own-plan-details';
import { isEnrolled, wordsFor } from './plan-kinds';
import { yesOrNo } from './plan-table';

/** One of the employee's plans: when and whom it covers, and what it costs. */
@Component({
  selector: 'app-benefits-group-benefits-plans-card',
  imports: [PlanCard, RecordFields],
  template: `
    <app-plan-card
      [title]="benefitItem().planName || benefitItem().planId"
      [planYear]="benefitItem().planYear"
      [isAvailable]="!isEnrolled()"
      [website]="benefitItem().carrierUrl"
      [words]="words()"
      (details)="openPlanDetails()"
    >
      <app-record-fields [record]="shown()" [fields]="fields()" />
    </app-plan-card>
  `,
})
export class BenefitPlanCard {
  readonly benefitItem = input.required<OwnPlan>();

  private readonly dialog = inject(Dialog);
  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_benefits_card;
  protected readonly isEnrolled = computed(() => isEnrolled(this.benefitItem()));
  protected readonly words = computed(() => wordsFor(this.isEnrolled(), this.texts()));

  /**
   * One amount is enough to make the plan count as insurance, whichever of the three people it
   * covers.
   */
  private readonly isInsured = computed(() => {
    const { employeeCoverage, spouseCoverage, dependentCoverage } = this.benefitItem();
    return !!(employeeCoverage || spouseCoverage || dependentCoverage);
  });
  /**
   * When somebody is covered, the missing amounts become "0". A plan with 50000 for the employee
   * and nothing for the spouse then shows a zero for the spouse, while a plan without any amount
   * shows none of the three rows.
   */
  protected readonly shown = computed((): OwnPlan => {
    const plan = this.benefitItem();
    return {
      ...plan,
      section125: yesOrNo(plan.section125, this.i18.comp_benefits().Health),
      ...(this.isInsured() && {
        employeeCoverage: plan.employeeCoverage || '0',
        dependentCoverage: plan.dependentCoverage || '0',
        spouseCoverage: plan.spouseCoverage || '0',
      }),
    };
  });
  protected readonly fields = computed(() => {
    // Where both groups of texts have the same key, the card's own text wins, as it is spread
    // last.
    const texts = { ...this.i18.comp_benefits().Health, ...this.texts() };
    const { showEmployerContribution } = this.benefitItem();
    const fields: RecordField<OwnPlan>[] = [
      { label: texts.txt_eff_dt, field: 'effectiveDate' },
      { label: texts.txt_cov_st_dt, field: 'coverageStartDate' },
      { label: texts.txt_cov_end_dt, field: 'coverageEndDate' },
      { label: texts.txt_sec_125, field: 'section125' },
      { label: texts.txt_cov_tier, field: 'planType' },
      { label: texts.txt_emp_cov, field: 'employeeCoverage', format: 'currency' },
      { label: texts.txt_dep_cov, field: 'dependentCoverage', format: 'currency' },
      { label: texts.txt_spo_cov, field: 'spouseCoverage', format: 'currency' },
      {
        label: texts.txt_prem,
        field: 'totalPremium',
        format: 'currency',
        visible: showEmployerContribution,
      },
      { label: texts.txt_emp_cost, field: 'employeeContribution', format: 'currency' },
      {
        label: texts.txt_er_cost,
        field: 'employerContribution',
        format: 'currency',
        visible: showEmployerContribution,
      },
    ];
    // The test reads `shown` and not the plan itself: the string "0" is truthy and keeps its row,
    // whereas an empty or missing value drops it.
    return fields.filter(({ field }) => this.shown()[field]);
  });

  protected openPlanDetails(): void {
    const plan = this.benefitItem();
    // Capitals don't matter in the category, and a plan without one gets the medium size.
    const size = plan.solvaneCategory?.toUpperCase() === 'MEDICAL' ? 'lg' : 'md';
    // The details receive the plan as it came, without the zeros and the yes or no put in for the
    // card.
    this.dialog.open(OwnPlanDetails, { size, inputs: { plan } });
  }
}
