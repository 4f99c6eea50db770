/*
 * Prepares what the 401(k) page shows: captions for the payroll columns, the record-keeper's
 * balance as numbers, and the fields that display it. The fields name the keys of the converted
 * balance and not of the raw reply, so balanceOf has to run first.
 */
import type { I18 } from '../../core/i18n/i18';
import { readMoney } from '../../core/money/money';
import type { RecordField } from '../../core/ui/field/record-fields';
import type { savingsCaptions } from '../../employees/retirement/savings';
import type { AccountBalance } from './retirement-service';

type Texts = ReturnType<I18['comp_benefits_401k']>;
type Balance = Record<keyof AccountBalance, number>;

/** The columns of the payroll summary in the language of the page. */
export function savingsCaptionsOf(texts: Texts): typeof savingsCaptions {
  // The return type asks for the same keys as savingsCaptions, so a column added there doesn't
  // compile until it has a text here.
  return {
    employeeId: texts.txt_grid_eid,
    employeeName: texts.txt_grid_ename,
    baseEarnings: texts.txt_grid_qe,
    eePreTaxContribution: texts.txt_grid_precon,
    eeCatchUpContribution: texts.txt_grid_precat,
    eeRothContribution: texts.txt_grid_rothcon,
    eeRothCatchUpContribution: texts.txt_grid_rothcat,
    eePostTaxContribution: texts.txt_grid_pocon,
    ee401kLoanPayments: texts.txt_grid_401,
    er401kMatch: texts.txt_grid_empmat,
    erNonElectiveMatch: texts.txt_grid_empcon,
    erSafeHarborMatch: texts.txt_grid_empsaf,
    erSafeHarborNonElectiveContribution: texts.txt_grid_empnon,
  };
}

/** As numbers, the return as a fraction. */
export function balanceOf(reply: AccountBalance | undefined): Balance {
  // A missing reply or amount counts as 0, so the result is complete even before anything has
  // arrived.
  const number = (field: keyof AccountBalance) => readMoney(reply?.[field]) ?? 0;
  // A rateReturn of '7.5' becomes 0.075; the other amounts stay as they are read.
  return {
    accountBalance: number('accountBalance'),
    deferral: number('deferral'),
    loan: number('loan'),
    match: number('match'),
    rollOver: number('rollOver'),
    rateReturn: number('rateReturn') / 100,
    vestedBalance: number('vestedBalance'),
  };
}

/**
 * The order here is the order of the fields. The 'percent' format belongs with the division by 100
 * in balanceOf: change both or neither.
 */
export function balanceFields(texts: Texts): RecordField<Balance>[] {
  return [
    { label: texts.txt_grid2_ab, field: 'accountBalance', format: 'currency' },
    { label: texts.txt_grid2_def, field: 'deferral', format: 'currency' },
    { label: texts.txt_grid2_loan, field: 'loan', format: 'currency' },
    { label: texts.txt_grid2_match, field: 'match', format: 'currency' },
    { label: texts.txt_grid2_ro, field: 'rollOver', format: 'currency' },
    { label: texts.txt_grid2_rofr, field: 'rateReturn', format: 'percent' },
    { label: texts.txt_grid2_vb, field: 'vestedBalance', format: 'currency' },
  ];
}
