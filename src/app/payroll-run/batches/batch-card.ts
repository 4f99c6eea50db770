import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { joined } from '../../core/ui/text/texts';
import { isPastDue, payGroupsOf, type PayrollBatch, type Roster } from '../run-state/batches';
import { BatchStatus, markOf, type StatusMark } from './batch-status';
import type { RowAction, RowActionId } from './row-actions';

/**
 * In every list of batches, so that status and date stand below each other from card to card. `place`
 * and `end` go to the column before when a list has nothing to show there.
 */
export const cardWidths = {
  batch: 66,
  text: 168,
  payGroup: 82,
  place: 152,
  status: 181,
  date: 150,
  end: 116,
};

/** On the dashboard, where one or two values stand between a batch and its date. */
export const dashboardWidths: typeof cardWidths = {
  ...cardWidths,
  batch: 63,
  text: 245,
  place: 92,
  status: 153,
  date: 164,
  end: 0,
};

/** A batch with its rosters. What can be done with the whole batch stands inside, beside the title. */
@Component({
  selector: 'app-batch-card',
  imports: [BatchStatus, DataGrid, FormatDatePipe, GridCell, NgbDropdownModule],
  templateUrl: './batch-card.html',
  styleUrl: './batch-card.scss',
})
export class BatchCard {
  readonly batch = input.required<PayrollBatch>();
  /** What the user may do with a roster; without it, the rosters are shown only. */
  readonly actionsOf = input<(roster: Roster) => RowAction[]>();
  readonly isDashboard = input(false, { transform: booleanAttribute });
  readonly acted = output<{ id: RowActionId; roster: Roster }>();

  protected readonly columns = computed<GridColumn<Roster>[]>(() => {
    const [first] = this.batch().rosters;
    const hasPayGroups = first.multiplePayGroups.length > 0;
    const isFull = !this.isDashboard();
    const isOpen = !!this.actionsOf();
    const hasActions = isFull && isOpen;
    const widths = isFull ? cardWidths : dashboardWidths;
    const { batch, text, payGroup, place, status, date, end } = widths;
    // On the dashboard there is only room for what tells the rosters apart.
    const hasPlaces = first.breakTypeBatch && (isFull || isOpen);
    return [
      { id: 'batch', caption: 'Batch', width: batch },
      {
        id: 'period',
        caption: 'Pay Period',
        width: text,
        value: period,
        visible: isFull || (isOpen && !hasPlaces),
      },
      {
        id: 'payGroup',
        caption: hasPayGroups ? 'Pay Group Name' : 'Pay Group',
        width: first.breakTypeBatch ? payGroup : payGroup + place,
        value: (roster) => payGroupsOf(roster) || '-',
        visible: isFull,
      },
      {
        field: 'location',
        caption: first.breakTypeDescription || 'Break',
        width: isFull ? place : text,
        visible: hasPlaces,
      },
      {
        id: 'status',
        caption: 'Status',
        width: isFull ? status : text,
        visible: isFull || !isOpen,
      },
      { id: 'checkDate', caption: 'Check Date', width: hasActions ? date : date + end },
      { id: 'actions', caption: '', align: 'right', width: end, visible: hasActions },
    ];
  });

  protected readonly isPastDue = isPastDue;

  protected markOf(roster: Roster): StatusMark {
    return this.actionsOf() ? markOf(roster) : 'status-inprogress-batch';
  }
}

/** "12/21 – 12/27/2026" */
function period({ periodStartDate: start, periodEndDate: end }: Roster): string {
  const isOneYear = start.slice(-5) === end.slice(-5);
  return joined(' – ', isOneYear ? start.slice(0, -5) : start, end);
}
