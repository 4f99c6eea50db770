/*
 * Checks the body of the request for an electronic pay statement, with and without an employee.
 * The testing backend catches the request, so no reply is needed.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { endpointUrl } from '../../core/settings';
import { PayrollAnalyticsService } from './payroll-analytics-service';

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
});

// An empty id must leave the field out, while "123" must arrive as `employeeId: '123'`. `toEqual`
// treats an undefined property like a missing one, but an empty text would fail.
it.each([
  ['', {}],
  ['123', { employeeId: '123' }],
])('asks for a pay statement of employee "%s" outside the envelope', (employeeId, sent) => {
  const service = TestBed.inject(PayrollAnalyticsService);
  service
    .getElectronicPayStatement({
      clientId: '1',
      batchNumber: '7',
      voucherNumber: '9',
      employeeId,
    })
    .subscribe();
  const { request } = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('getElectronicPayStubPDF'),
  );
  expect(request.body).toEqual({
    sessionToken: null,
    clientId: '1',
    batchNumber: '7',
    voucherNumber: '9',
    ...sent,
  });
});
