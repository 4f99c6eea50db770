import { clientEnvelope } from '../client-users.ts';
import { codes, describe, onOffer } from '../codes.ts';
import { dayText } from '../dates.ts';
import type { Employee } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, deleteLine, saveLine } from '../records.ts';
import { keepEach, type World } from '../world.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

interface ScheduledPayment {
  payCode: string;
  payStartDate: string;
  payStopDate: string;
  payAmount: number;
  /** The pays of a month, "24" for the second and the fourth. */
  payDeductionPeriod: string;
  paymentActiveStatusCode: string;
}

type SentLines = Named & {
  recordChecksum: string;
  paymentLineItems: [Partial<ScheduledPayment> & { paymentsIndex: string }];
};

const statuses = codes('A Active', 'I Inactive');

/** Some get a bonus from next month on. */
const scheduledPayments = keepEach((world: World, employee: Employee): ScheduledPayment[] => {
  const { today } = world;
  const dice = world.dice(employee.employeeId, 'scheduled payments');
  if (dice.chance(0.7)) return [];
  return [
    {
      payCode: 'BON',
      payStartDate: dayText(new Date(today.getFullYear(), today.getMonth() + 1, 1)),
      payStopDate: '',
      payAmount: dice.between(2, 10) * 25,
      payDeductionPeriod: '24',
      paymentActiveStatusCode: 'A',
    },
  ];
});

export const scheduledPaymentOperations: Operations = {
  clientEmployeeGetScheduledPayments: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const lines = scheduledPayments(call.world, employee);
    const { payCodes } = call.world.client(employee.clientId);
    return {
      scheduledPaymentItems: [
        {
          recordChecksum: checksum(lines),
          paymentLineItems: lines.map((line, index) => ({
            ...line,
            paymentsIndex: String(index + 1),
            payDescription: describe(payCodes, line.payCode),
            paymentActiveStatusDesc: describe(statuses, line.paymentActiveStatusCode),
          })),
        },
      ],
      availableClientPayCodes: onOffer(payCodes).map(({ code, description }) => ({
        payCode: code,
        payDescription: description,
      })),
      availablePaymentStatusCodes: statuses.map(({ code, description }) => ({
        paymentStatusCode: code,
        paymentStatusDescription: description,
      })),
      availablePaymentDeductionPeriods: ['1', '2', '3', '4', '5'].map((period) => ({
        paymentDeductionPeriod: period,
      })),
    };
  }),

  clientEmployeeSetScheduledPayments: clientEnvelope<SentLines>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const lines = scheduledPayments(world, employee);
    const [{ paymentsIndex, ...sent }] = input.paymentLineItems;
    const { payCode, payAmount, payDeductionPeriod, paymentActiveStatusCode } = sent;
    if (!payCode || payAmount == null || !payDeductionPeriod || !paymentActiveStatusCode) {
      throw new Refusal('Please enter the pay code, its periods, the status and the amount.');
    }
    const stored = lines[Number(paymentsIndex) - 1];
    const line = {
      payCode,
      payStartDate: sent.payStartDate ?? stored?.payStartDate ?? '',
      payStopDate: sent.payStopDate ?? stored?.payStopDate ?? '',
      payAmount,
      payDeductionPeriod,
      paymentActiveStatusCode,
    };
    changeEmployee(
      call,
      employee,
      () => saveLine(lines, paymentsIndex, line, input.recordChecksum),
      { effectiveDate: line.payStartDate, kept: { scheduledPayments: lines } },
    );
    return { recordUpdateStatus: ['The scheduled payment has been saved.'] };
  }),

  clientEmployeeDeleteScheduledPayments: clientEnvelope<SentLines>((call) => {
    const { world, input } = call;
    const employee = employeeOf(call);
    const lines = scheduledPayments(world, employee);
    const [{ paymentsIndex }] = input.paymentLineItems;
    changeEmployee(call, employee, () => deleteLine(lines, paymentsIndex, input.recordChecksum), {
      kept: { scheduledPayments: lines },
    });
    return { recordUpdateStatus: ['The scheduled payment has been deleted.'] };
  }),
};
