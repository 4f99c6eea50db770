/*
 * Loads one section of an employee's record and shows it with its own messages, so a section that
 * fails leaves its neighbours alone. The section's `operation` picks the call and its `blocks` lay
 * out the reply. The blocks wait for the list of states as well as for the record, and the page
 * around reads `isAnswered` and `isShown` to decide on printing.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { followActions, shownEmployee } from '../details/shown-employee';
import type { PersonalSection } from './personal-sections';
import { RecordBlocks } from './record-blocks';
import { ReportsEmployeeInformationService } from './record-services';
import { statesOf2020 } from './w4-fields';

/** One section of an employee's record, with a message of its own. */
@Component({
  selector: 'app-employee-record-section',
  imports: [Loaded, RecordBlocks, ReplyBox, TelvaroLoader],
  template: `
    @if (allTabSelected()) {
      <h2 class="h5">{{ section().name }}</h2>
    }
    <ng-container *appLoaded="record; let reply">
      <app-reply-box [of]="states.message()" />
      @if (states.names(); as states2020) {
        <app-record-blocks [reply]="reply" [blocks]="section().blocks" [states2020]="states2020" />
      } @else {
        <app-telvaro-loader [isLoading]="true" />
      }
    </ng-container>
  `,
  host: { class: 'd-block' },
})
export class RecordSection {
  readonly employeeId = input.required<string>();
  readonly section = input.required<PersonalSection>();
  /** It stands among the others, and tells its name. */
  readonly allTabSelected = input(false, { transform: booleanAttribute });

  private readonly service = inject(ReportsEmployeeInformationService);

  /**
   * The inputs are read within the functions, or handed over uncalled, because a required input
   * throws when it is read before it is bound.
   */
  protected readonly record = replyTo(shownEmployee(this.employeeId), ({ clientId, employeeId }) =>
    this.service[this.section().operation](clientId, employeeId),
  );
  /**
   * Only the tax section has fields that hang on the states; for the others the function is false
   * and no client is given to ask with.
   */
  protected readonly states = statesOf2020(() => this.section().route === 'tax');
  readonly isAnswered = computed(() => !this.record.isLoading() && !!this.states.names());
  /**
   * Stays false for an answer that brought no data, whereas `isAnswered` is true for it.
   */
  readonly isShown = computed(() => this.isAnswered() && !!this.record.data());

  constructor() {
    followActions(this.record);
  }
}
