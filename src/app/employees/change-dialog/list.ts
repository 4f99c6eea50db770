import type { Type } from '@angular/core';
import type { Observable } from 'rxjs';
import { newRecord, type Envelope } from '../../core/back-office/back-office';
import type { BodyOf } from '../../core/back-office/reply';
import type { SelectedEmployee } from '../../core/session/session-fields';
import type { GridColumn } from '../../core/ui/data-grid/column';
import type { DialogSize } from '../../core/ui/dialog/dialog';
import type { LineForm } from './line-form';

/** The lines of an employee, and all that their form needs. */
export interface LineRecord<Line> {
  lines: readonly Line[];
  /** Only where the lines share one. `app-list-change` fills it in for an employee without lines. */
  recordChecksum?: string | number | null;
}

/**
 * What tells one list of an employee's lines from another; `app-list-change` does the rest.
 *
 *     protected readonly list = defineList({
 *       title: 'Event Assignment',
 *       read: this.service.getEvents<EventReply>,
 *       record: ({ events }) => ({
 *         lines: events?.[0]?.lines ?? [],
 *         recordChecksum: events?.[0]?.recordChecksum,
 *       }),
 *       columns: [{ field: 'eventCode' }, { field: 'eventDate', format: 'date' }],
 *       addText: 'Add Event Assignment',
 *       form: EventForm,
 *       question: 'Are you sure you want to delete this event code?',
 *       remove: ({ index }, keys) => this.service.deleteEvent({ ...keys, events: [{ index }] }),
 *     });
 */
export interface ListDefinition<
  Reply,
  Line extends object,
  Lines extends LineRecord<Line> = LineRecord<Line>,
> {
  title: string;
  read: (employeeId: string, clientId: string) => Observable<Envelope<Reply>>;
  record: (reply: BodyOf<Envelope<Reply>>) => Lines;
  columns: readonly GridColumn<Line>[] | ((record: Lines) => readonly GridColumn<Line>[]);
  rowClass?: (line: Line, record: Lines) => string;
  /** Empty where nothing may be added. */
  addText: string | ((record: Lines) => string);
  form: Type<LineForm<Line, Lines>>;
  formSize?: DialogSize;
  isLocked?: (line: Line, record: Lines) => boolean;
  question?: string | ((line: Line) => string);
  /** Absent where lines stay for good. */
  remove?: (line: Line, keys: ReturnType<typeof keysOf>) => Observable<unknown>;
}

/** Returns the definition as it is: the compiler learns the types of reply, lines and record from it. */
export function defineList<Reply, Line extends object, Lines extends LineRecord<Line>>(
  list: ListDefinition<Reply, Line, Lines>,
): ListDefinition<Reply, Line, Lines> {
  return list;
}

/** What is sent with every change: the checksum is that of the list, else the line's own. */
export function keysOf(
  { employeeId, clientId }: SelectedEmployee,
  { recordChecksum: shared }: LineRecord<object>,
  line?: { recordChecksum?: string | null },
) {
  const own = line ? line.recordChecksum : newRecord;
  return { employeeId, clientId, recordChecksum: shared ?? own };
}
