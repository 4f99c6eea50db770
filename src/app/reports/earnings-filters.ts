/*
 * Supplies the four filters that reports of earnings share (location, division, department and pay
 * code) and turns what was chosen into the fields of a request. All four draw on one lookup and
 * are built by the same helper, so they behave alike.
 */
import { inject } from '@angular/core';
import type { Sparse } from '../core/back-office/filled';
import type { ClientCodes } from '../core/lookups/client-codes';
import { ClientAvailableCodesService } from '../core/lookups/client-available-codes-service';
import { codeOptions } from '../core/ui/select-box/options';
import type { SelectOption } from '../core/ui/select-box/select-box';
import { Choice } from '../reporting/report-screen/filters/choice';
import { codeLists } from '../reporting/report-screen/filters/code-lists';
import type { Values } from '../reporting/report-screen/report';

/**
 * By what reports of earnings are narrowed. Each begins with all of its kind, so neither a run nor an
 * export waits for the lists.
 */
export function earningsFilters() {
  // `inject` works only in an injection context, so this function has to be called while a
  // component is being constructed, as from a field initialiser.
  const codes = codeLists(
    inject(ClientAvailableCodesService).getPayrollEarningsSummaryDropdownData,
  );
  const filter = (
    label: string,
    all: () => string,
    read: (codes: Sparse<ClientCodes>) => SelectOption<string>[],
  ): Choice<SelectOption<string>, 'value' | 'text'> =>
    new Choice({
      label,
      placeholder: label,
      // Before the lookup answers, `codes()` is undefined and the list consists of the first entry
      // alone.
      items: () => [{ value: '', text: all() }, ...read(codes() ?? {})],
      code: 'value',
      text: 'text',
      // Matches the value of the first entry, which is therefore chosen from the start.
      initial: () => '',
    });
  // The text refers to the very constant being assigned, so it must stay a function that is called
  // later.
  const payCode = filter(
    'Pay Code',
    // Exports have always spelt it so until a pay code is picked.
    () => (payCode.choices() ? 'ALL PAY CODES' : 'ALL PAYCODES'),
    (codes) => codeOptions(codes.availablePayCodes, 'payCode', 'payCodeDescription'),
  );
  return {
    location: filter(
      'Location',
      () => 'ALL LOCATIONS',
      (codes) =>
        codeOptions(codes.availableCompanyLocations, 'locationCode', 'locationDescription'),
    ),
    division: filter(
      'Division',
      () => 'ALL DIVISIONS',
      (codes) =>
        codeOptions(codes.availableCompanyDivisions, 'divisionCode', 'divisionDescription'),
    ),
    department: filter(
      'Department',
      () => 'ALL DEPARTMENTS',
      (codes) =>
        codeOptions(codes.availableCompanyDepartments, 'departmentCode', 'departmentDescription'),
    ),
    payCode,
  };
}

/** As requests name them. */
export function sentCodes(chosen: Values<ReturnType<typeof earningsFilters>>) {
  // Picking overtime sends its code, such as 'OT'; a filter left at its first entry sends ''.
  return {
    payCode: chosen.payCode?.value,
    location: chosen.location?.value,
    division: chosen.division?.value,
    department: chosen.department?.value,
  };
}
