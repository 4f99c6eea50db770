import assert from 'node:assert/strict';
import { test } from 'node:test';
import { payrollRuns } from '../payroll/runs.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import { asking, total, type Reply } from '../asking.ts';

const world = sampleWorld({ today: new Date(2026, 5, 15) });

test('each company gets the ledger lines of an invoice in a layout of its own, in balance', async () => {
  const layouts = new Set<string>();
  const parts = new Set<number>();
  for (const clientId of ['1001', '1002', '1003', '1004', '1006']) {
    const ask = asking(world, clientId);
    const { invoicesByYear } = await ask('clientReportsInvoicesByYear', { batchYear: '2026' });
    const invoiceNumber = invoicesByYear[0].InvoiceNumber;
    const { accountingType, downloadData } = await ask('clientReportsAccountingDownload', {
      invoiceNumber,
    });
    layouts.add(accountingType[0].accountingTypeName);
    assert.equal(total(downloadData, 'amount'), '0.00', clientId);
    for (const { accountNumber } of downloadData) parts.add(accountNumber.split(',').length);

    const paid = downloadData.filter(({ description }: Reply) => description === 'Payroll Invoice');
    assert.equal(total(paid, 'amount'), `-${total([invoicesByYear[0]], 'InvoiceAmount')}`);
  }
  assert.deepEqual([...layouts].sort(), ['CUST', 'GE', 'GP', 'PT', 'QB']);
  assert.deepEqual([...parts].sort(), [1, 2, 3]);
});

test('the invoice of a batch is the same wherever it is shown, and its lines add up', async () => {
  const ask = asking(world, '1003');
  const { invoicesByYear, reportOptions } = await ask('clientReportsInvoicesByYear', {
    batchYear: '2026',
  });
  assert.equal(reportOptions[0].useLegalName, true);
  const { InvoiceNumber: invoiceNumber, BatchNumber: batchNumber } = invoicesByYear[0];
  const { invoiceReprint: lines } = await ask('clientReportsInvoiceReprintDetail', {
    invoiceNumber,
  });
  const summary = (await ask('clientPayrollInvoiceSummaryRpt', { batchNumber })).invoiceReprint[0];
  assert.deepEqual(
    summary.invoiceDetail.map(Object.values),
    lines.map(({ valueDescription, valueAmount }: Reply) => [valueDescription, valueAmount]),
  );
  assert.ok(summary.openInvoiceDetail.length);

  const sum = lines.pop();
  assert.equal(sum.valueAmount, invoicesByYear[0].InvoiceAmount);
  assert.equal(total(lines, 'valueAmount'), total([sum], 'valueAmount'));
  const { employeeInformation } = await ask('reportsCheckRegisterDownload', { batchNumber });
  assert.equal(total(employeeInformation, 'grossPay'), total(lines.slice(0, 1), 'valueAmount'));
});

test('a batch that waits for approval has its invoice and its check register', async () => {
  const ask = asking(world, '1001');
  const { batchNumber } = payrollRuns(world).find(
    ({ clientId, calculatedAt }) => clientId === '1001' && calculatedAt === 0,
  )!;
  const { invoiceReprint } = await ask('clientPayrollInvoiceSummaryRpt', { batchNumber });
  const { employeeInformation } = await ask('reportsCheckRegisterDownload', { batchNumber });
  assert.equal(
    total(invoiceReprint[0].invoiceDetail.slice(0, 1), 'valueAmount'),
    total(employeeInformation, 'grossPay'),
  );
  const [check] = employeeInformation;
  assert.ok(Number(check.ytdGross.replace(',', '')) > Number(check.grossPay.replace(',', '')));
});
