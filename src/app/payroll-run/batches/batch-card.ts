import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { FormatDatePipe } from '../../core/dates/format-date-pipe';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { joined } from '../../core/ui/text/texts';
import {
  dueTime,
  isPastDue,
  payGroupsOf,
  type PayrollBatch,
  type Roster,
} from '../run-state/batches';
import { BatchStatus, markOf, type StatusMark } from './batch-status';
import type { RowAction, RowActionId } from './row-actions';

/**
 * The least that each column needs for one line, in proportions that let status and date stand below each
 * other from table to table. Where one of them is missing, its neighbour is wider.
 */
const [payGroup, long, short, date, actions] = [74, 151, 93, 126, 76];
const widths = {
  batch: 48,
  text: 137,
  payGroup,
  payGroups: payGroup + long,
  long,
  short,
  longAndShort: long + short,
  date,
  actions,
  lastDate: date + actions,
};

/** On the dashboard, what stands between batch and date shares the room. */
export function columnWidths(isDashboard: boolean): Partial<typeof widths> {
  return isDashboard ? { batch: widths.batch, lastDate: 133 } : widths;
}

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
    const width = columnWidths(this.isDashboard());
    // On the dashboard there is only room for what tells the rosters apart.
    const hasPlaces = first.breakTypeBatch && (isFull || isOpen);
    const place: GridColumn<Roster> = {
      field: 'location',
      caption: first.breakTypeDescription || 'Break',
      width: width.long,
      wrap: true,
      visible: hasPlaces,
      names: true,
    };
    const status: GridColumn<Roster> = {
      id: 'status',
      caption: 'Status',
      width: width.short,
      wrap: true,
      visible: isFull || !isOpen,
    };
    return [
      { id: 'batch', caption: 'Batch', width: width.batch },
      {
        id: 'period',
        caption: 'Pay Period',
        width: width.text,
        wrap: true,
        value: period,
        visible: isFull || (isOpen && !hasPlaces),
      },
      {
        id: 'payGroup',
        caption: hasPayGroups ? 'Pay Group Name' : 'Pay Group',
        width: hasPlaces ? width.payGroup : width.payGroups,
        wrap: true,
        value: (roster) => payGroupsOf(roster) || '-',
        names: true,
        visible: isFull,
      },
      ...(isOpen ? [place, status] : [status, place]),
      {
        id: 'checkDate',
        caption: 'Check Date',
        width: hasActions ? width.date : width.lastDate,
        wrap: true,
      },
      {
        id: 'actions',
        caption: '',
        align: 'right',
        width: width.actions,
        visible: hasActions,
      },
    ];
  });

  protected readonly isPastDue = isPastDue;
  protected readonly period = period;

  /** "12/23, 5:00 PM" */
  protected dueText(roster: Roster): string | undefined {
    return dueTime(roster)?.toLocaleString('en-US', {
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: '2-digit',
    });
  }

  protected markOf(roster: Roster): StatusMark {
    return this.actionsOf() ? markOf(roster) : 'status-inprogress-batch';
  }
}

/** "12/28 – 01/03/2027" */
function period({ periodStartDate: start, periodEndDate: end }: Roster): string {
  return joined(' – ', end ? start.slice(0, -5) : start, end);
}
