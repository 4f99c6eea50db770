/*
 * Thanks the user at the end of a submission, without loading anything itself. The roster of the
 * shared `RosterSheet` decides what is shown: a manual check takes its title from
 * `ManualCheckState` and gets no summary card, while another roster is named by its batch title
 * and has its pay groups and check date listed.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { RecordFields } from '../../core/ui/field/record-fields';
import { Icon } from '../../core/ui/icon/icon';
import { payGroupsOf } from '../run-state/batches';
import { ManualCheckState } from '../run-state/manual-check-state';
import { RosterSheet } from '../sheet/roster-sheet';
import { StepActions } from '../steps/step-actions';
import { makeBatchTitlePostSubmission } from './batch-title';

/** Step 4: thanks for what was submitted, a roster or a manual check. */
@Component({
  selector: 'app-payroll-run-confirmation',
  imports: [Icon, RecordFields, RouterLink, StepActions],
  template: `
    <ng-template appStepActions />
    <div class="parts">
      <section class="card card-body align-items-center text-center gap-3 py-5">
        <app-icon name="check-circle-fill" />
        <h2>{{ title() }}</h2>
        <p class="mb-0">Thank you!</p>
        <a class="btn btn-primary" routerLink="/client/payroll/run">Back to Payroll</a>
      </section>
      @if (!roster().isManual) {
        <section class="card card-body">
          <h2 class="h3">Payroll Summary</h2>
          <app-record-fields [record]="summary()" [fields]="fields" />
        </section>
      }
    </div>
  `,
  styles: `
    .parts {
      display: flex;
      flex-wrap: wrap;
      align-items: flex-start;
      gap: 1rem;
    }

    section {
      flex: 1 1 18rem;
    }

    section:first-child {
      flex: 2 1 30rem;
    }

    app-icon {
      color: var(--bs-success);
      font-size: 3rem;
    }
  `,
})
export class Confirmation {
  private readonly manualCheck = inject(ManualCheckState);
  private readonly sheet = inject(RosterSheet);
  /**
   * Needs `sheet` to be set first, so it stays below it.
   */
  protected readonly roster = this.sheet.roster;

  protected readonly title = computed(() =>
    this.roster().isManual
      ? this.manualCheck.manualCheckSuccessMessage()
      : makeBatchTitlePostSubmission(this.roster()),
  );
  /**
   * The keys are what `fields` refers to, so a key renamed here has to be renamed there too.
   */
  protected readonly summary = computed(() => ({
    payGroup: payGroupsOf(this.roster()),
    checkDate: this.sheet.checkDate(),
  }));
  /**
   * Without `as const` the names would widen to plain strings and no longer be tied to the keys of
   * `summary`.
   */
  protected readonly fields = [
    { label: 'Pay Period', field: 'payGroup' as const },
    { label: 'Employee Pay Date', field: 'checkDate' as const },
  ];
}
