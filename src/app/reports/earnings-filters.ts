import { inject } from '@angular/core';
import type { ClientCodes } from '../core/lookups/client-codes';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import type { Values } from '../reporting/report-screen/report';

interface Entry {
  code: string;
  text: string;
}

/**
 * By what reports of earnings are narrowed. Each begins with all of its kind, so neither a run nor an
 * export waits for the lists.
 */
export function earningsFilters() {
  const codes = codeLists(
    inject(ClientAvailableCodesService).getPayrollEarningsSummaryDropdownData,
  );
  const filter = (
    label: string,
    all: () => string,
    read: (codes: ClientCodes) => Entry[] | undefined,
  ): Choice<Entry> =>
    new Choice({
      label,
      placeholder: label,
      items: () => [{ code: '', text: all() }, ...(read(codes() ?? {}) ?? [])],
      code: 'code',
      text: 'text',
      initial: () => '',
    });
  const payCode = filter(
    'Pay Code',
    // Exports have always spelt it so until a pay code is picked.
    () => (payCode.choices() ? 'ALL PAY CODES' : 'ALL PAYCODES'),
    ({ availablePayCodes }) =>
      availablePayCodes?.map((pay) => ({ code: pay.payCode, text: pay.payCodeDescription })),
  );
  return {
    location: filter(
      'Location',
      () => 'ALL LOCATIONS',
      ({ availableCompanyLocations }) =>
        availableCompanyLocations?.map((location) => ({
          code: location.locationCode,
          text: location.locationDescription,
        })),
    ),
    division: filter(
      'Division',
      () => 'ALL DIVISIONS',
      ({ availableCompanyDivisions }) =>
        availableCompanyDivisions?.map((division) => ({
          code: division.divisionCode,
          text: division.divisionDescription,
        })),
    ),
    department: filter(
      'Department',
      () => 'ALL DEPARTMENTS',
      ({ availableCompanyDepartments }) =>
        availableCompanyDepartments?.map((department) => ({
          code: department.departmentCode,
          text: department.departmentDescription,
        })),
    ),
    payCode,
  };
}

/** As requests name them. */
export function sentCodes(chosen: Values<ReturnType<typeof earningsFilters>>) {
  return {
    payCode: chosen.payCode?.code,
    location: chosen.location?.code,
    division: chosen.division?.code,
    department: chosen.department?.code,
  };
}
