import { TestBed } from '@angular/core/testing';
import { DialogHandle } from '../../../core/ui/dialog/dialog';
import type { LayoutPayCode } from '../../run-state/layout-pay-codes';
import { PayrollService } from '../../run-state/payroll-service';
import type { ColumnMapping } from './column-mapping';
import { LayoutTable } from './layout-table';

it('keeps what the columns hold when the pay codes arrive', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: DialogHandle, useValue: {} }] });
  const fixture = TestBed.createComponent(LayoutTable);
  fixture.componentRef.setInput('sample', 'ID,Hours\n31,8');
  await fixture.whenStable();
  const { mapping } = fixture.componentInstance as unknown as { mapping: () => ColumnMapping };
  mapping().chooseField(1, 'HOURSPOS');
  const regular = { ID: 'REG', Name: 'Regular', disabled: false, Category: 'Hours' } as const;
  TestBed.inject(PayrollService).layOutPaycodes.set([regular satisfies LayoutPayCode]);
  await fixture.whenStable();
  expect(mapping().columns()[1].field).toBe('HOURSPOS');
  expect(mapping().payCodeOptions(1)).toMatchObject([{ value: 'REG' }]);
});
