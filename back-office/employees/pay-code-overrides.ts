import { readMoney } from '../../src/app/core/money/money.ts';
import { clientEnvelope } from '../client-users.ts';
import { describe, onOffer } from '../codes.ts';
import { payCodeOverrides, type PayCodeOverride } from '../ledger/pay-rates.ts';
import { Refusal, type Operations } from '../operation.ts';
import { hourlyRate, payCodeRule } from '../payroll/pay-codes.ts';
import { checksum, deleteLine, saveLine } from '../records.ts';
import { changeEmployee } from './change-log.ts';
import { employeeOf, type Named } from './find.ts';

type SentLines = Named & {
  recordChecksum: string;
  overrideLineItems: [Partial<PayCodeOverride> & { payCodeIndex: string }];
};

export const payCodeOverrideOperations: Operations = {
  clientEmployeeGetPayCodeOverrides: clientEnvelope<Named>((call) => {
    const employee = employeeOf(call);
    const { payCodes } = call.world.client(employee.clientId);
    const lines = payCodeOverrides(call.world, employee);
    return {
      employeePayCodeOverrides: [
        {
          overrideLineItems: lines.map(({ payCode, payRate }, index) => ({
            payCodeIndex: String(index + 1),
            payCode,
            payCodeDescription: describe(payCodes, payCode),
            payRate,
            multiplier: payCodeRule(payCode).factor,
            actualPayRate: hourlyRate(payCode, payRate),
          })),
          recordChecksum: checksum(lines),
        },
      ],
      availableEarningCodes: onOffer(payCodes)
        .filter(({ code }) => payCodeRule(code).isHourly)
        .filter(({ code }) => !lines.some(({ payCode }) => payCode === code))
        .map(({ code, description }) => ({
          earningCode: code,
          earningCodeDescription: description,
        })),
    };
  }),

  clientEmployeeSetPayCodeOverrides: clientEnvelope<SentLines>((call) => {
    const employee = employeeOf(call);
    const lines = payCodeOverrides(call.world, employee);
    const { overrideLineItems, recordChecksum } = call.input;
    const [{ payCodeIndex, payCode = '', payRate }] = overrideLineItems;
    if (!payCode || readMoney(payRate) === null)
      throw new Refusal('Please enter the pay code and its rate.');
    const write = () => saveLine(lines, payCodeIndex, { payCode, payRate }, recordChecksum);
    changeEmployee(call, employee, write, { kept: { payCodeOverrides: lines } });
    return { recordUpdateStatus: ['The pay code override has been saved.'] };
  }),

  clientEmployeeDeletePayCodeOverrides: clientEnvelope<SentLines>((call) => {
    const employee = employeeOf(call);
    const lines = payCodeOverrides(call.world, employee);
    const { overrideLineItems, recordChecksum } = call.input;
    const write = () => deleteLine(lines, overrideLineItems[0].payCodeIndex, recordChecksum);
    changeEmployee(call, employee, write, { kept: { payCodeOverrides: lines } });
    return { recordUpdateStatus: ['The pay code override has been deleted.'] };
  }),
};
