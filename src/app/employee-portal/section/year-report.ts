import { computed } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { replyTo, withoutInformation, type BodyOf } from '../../core/back-office/reply';
import { chosenOf } from '../../core/ui/select-box/chosen-of';
import { textOptions } from '../../core/ui/select-box/options';

/**
 * What belongs to a year: of the latest at once, of another when the user asks for it. What failed can be
 * asked for again. `app-year-choice` lets the user choose, `*appLoaded` shows the answer.
 *
 *     protected readonly report = yearReport({
 *       years: () => this.annualPayService.getAnnualPayYears(),
 *       yearsOf: ({ availableEmployeeYears }) => availableEmployeeYears?.map((year) => year.employeeYear),
 *       ask: (year) => this.annualPayService.getAnnualPaySummary(year),
 *     });
 */
export function yearReport<Years, Reply>({
  years: askYears,
  yearsOf,
  ask,
}: {
  years: () => Observable<Years>;
  yearsOf: (reply: BodyOf<Years>) => readonly (string | null | undefined)[] | undefined;
  ask: (year: string) => Observable<Reply>;
}) {
  const list = replyTo(
    () => true,
    () => askYears().pipe(map(withoutInformation)),
  );
  const years = computed(() => {
    const reply = list.data();
    return reply && (yearsOf(reply as BodyOf<Years>) ?? []).flatMap((year) => year || []);
  });
  const year = chosenOf(years);
  const shown = chosenOf(years);
  const reply = replyTo(() => shown() ?? undefined, ask);
  const hasFailed = () => reply.message()?.type === 'warning';

  return {
    years: computed(() => years() && textOptions(years()!)),
    /** The chosen one; the answer is about the `shown` one. */
    year,
    shown: shown.asReadonly(),
    isEmpty: computed(() => years()?.length === 0),
    data: reply.data,
    message: computed(() => list.message() ?? reply.message()),
    canRun: computed(() => {
      if (list.isLoading()) return false;
      if (year() === shown() && reply.isLoading()) return false;
      return !!list.message() || (!!year() && (year() !== shown() || hasFailed()));
    }),
    run(): void {
      if (list.message()) list.reload();
      else if (year() === shown()) reply.reload();
      else shown.set(year());
    },
  };
}
