import { clientEnvelope } from '../client-users.ts';
import { readDay } from '../dates.ts';
import {
  contributions,
  deferrals,
  newestFirst,
  retirementPlan,
  type ContributionField,
  type RetirementPlan,
} from '../ledger/retirement.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, saveRecord } from '../records.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

/** Changes either the employee's part in the plan or one line. */
type Update = Named &
  Partial<RetirementPlan> & { updateMatchStatus?: boolean } & {
    detailEffectiveDate?: string;
    deferralRecordChecksum?: string;
  } & Partial<Record<ContributionField, string | number | null>>;

export const deferralOperations: Operations = {
  clientEmpGet401KDeferralsData: clientEnvelope<Named>((call) => {
    const { world } = call;
    const employee = employeeOf(call);
    const lines = deferrals(world, employee).toSorted(newestFirst);
    const current = lines.findIndex((line) => readDay(line.detailEffectiveDate) <= world.today);
    return {
      clientSponsoredRetirementPlan: [retirementPlan(world, employee)],
      employee401kPlans: lines.map((line, index) => ({
        ...line,
        allowEditFlag: current < 0 || index <= current,
        deferralRecordChecksum: checksum(line),
      })),
    };
  }),

  clientEmpUpd401KDeferralsData: clientEnvelope<Update>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    if (input.updateMatchStatus) {
      const plan = retirementPlan(world, employee);
      const {
        matchStartsOn,
        eligibleForMatch = plan.eligibleForMatch,
        catchUpStartsAtLimit = plan.catchUpStartsAtLimit,
      } = input;
      if (!matchStartsOn) throw new Refusal('Please enter when the match starts.');
      changeEmployee(
        call,
        employee,
        () => Object.assign(plan, { matchStartsOn, eligibleForMatch, catchUpStartsAtLimit }),
        { effectiveDate: matchStartsOn, kept: { retirementPlan: plan } },
      );
      return { recordUpdateStatus: ['The match has been saved.'] };
    }

    const { detailEffectiveDate, deferralRecordChecksum } = input;
    const values = contributions
      .flatMap(({ percent, amount }) => [percent, amount])
      .map((field) => [field, numberOf(input[field])] as const);
    const given = values.flatMap(([, value]) => value ?? []);
    if (!detailEffectiveDate || !given.length || !given.every((value) => value >= 0)) {
      throw new Refusal('Please enter the start date and what is to be deducted.');
    }
    const lines = deferrals(world, employee);
    const line = {
      detailEffectiveDate,
      ...(Object.fromEntries(values) as Record<ContributionField, number | null>),
      recordChecksum: deferralRecordChecksum,
    };
    changeEmployee(call, employee, () => saveRecord(lines, 'detailEffectiveDate', line), {
      effectiveDate: detailEffectiveDate,
      kept: { deferrals: lines },
    });
    return { recordUpdateStatus: ['The deferrals have been saved.'] };
  }),
};

function numberOf(value: string | number | null | undefined): number | null {
  return value === null || value === undefined || value === '' ? null : Number(value);
}
