import { computed, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { ClientEmployeeService } from '../client-employee-service';
import { isOLDStateW4Form } from '../tax-withholding/withholding';
import type { FieldLine, RecordBlock, SentRecord } from './record-blocks';

/**
 * The names of the states that take the W-4 of 2020: undefined until they are known, none when their
 * list can't be had, which `message` tells.
 */
export function statesOf2020(isNeeded = () => true) {
  const service = inject(ClientEmployeeService);
  const clientId = inject(AuthService).getClientID()!;
  const { data, message, isLoading } = replyTo(
    () => (isNeeded() ? clientId : undefined),
    (clientId) => service.getSolvTax2020W4States(clientId),
  );
  return {
    names: computed(() =>
      isLoading() ? undefined : (data()?.Table ?? []).flatMap(({ stateDesc }) => stateDesc ?? []),
    ),
    message,
  };
}

/**
 * The two states of each record, one below the other. The captions are those of a state's fields, with
 * "#" for its number; what its W-4 doesn't have is left out.
 */
export function stateBlock(
  records: readonly SentRecord[] = [],
  captions: FieldLine,
  states2020: readonly string[],
): RecordBlock {
  return {
    records: records.flatMap((record) => ['1', '2'].map((number) => ({ ...record, number }))),
    lines: (record) => {
      const number = record['number'] ?? '';
      const isOldForm = isOLDStateW4Form(record[`state${number}`], states2020);
      const fields = Object.entries(captions)
        .filter(([field]) => isOldForm || !/allow/i.test(field))
        .map((names) => names.map((name) => name?.replace('#', number)));
      return [{ ...Object.fromEntries(fields), ...(!isOldForm && amountsOf(number)) }];
    },
  };
}

/** Only those of the second state are numbered. */
function amountsOf(number: string): FieldLine {
  const end = number === '1' ? '' : number;
  return {
    [`stateW4MultiJob${end}`]: 'W4 Multi Job',
    [`stateW4Dependants${end}`]: 'W4 Dependents',
    [`stateW4OtherIncome${end}`]: 'W4 Other Income',
    [`stateW4Deductions${end}`]: 'W4 Deductions',
  };
}

/** An empty year is an old one; without any year, nobody knows which form it was. */
export function federalForm({ w4year }: SentRecord): 'before 2020' | 'since 2020' | undefined {
  const year = Number(w4year);
  return year <= 2019 ? 'before 2020' : year > 2019 ? 'since 2020' : undefined;
}
