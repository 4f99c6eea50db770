import { addDays, dayText } from '../dates.ts';
import type { Employee } from '../model.ts';

/** What an employee confirmed in the last two open enrollments. */
export function benefitStatements(employee: Employee, today: Date) {
  const { firstName, lastName } = employee.personal;
  const { address1, city, stateCode, zip } = employee.homeAddress;
  return [0, 1].map((yearsAgo) => {
    const year = today.getFullYear() - yearsAgo;
    const confirmationId = `${employee.employeeId}-${year}`;
    return {
      entry: { confirmationId, selectDescription: `Benefit Confirmation ${year}` },
      statement: {
        employeeName: `${firstName} ${lastName}`,
        confirmNumberText: `Confirmation Number: ${confirmationId}`,
        employeeAddress: address1,
        employeeIdText: `Employee ID: ${employee.employeeId}`,
        employeeCityStateZip: `${city}, ${stateCode} ${zip}`,
        confirmedDateTimeText: `Confirmed: ${dayText(addDays(new Date(year, 0, 1), -40))} 10:15 AM`,
        summaryText: `These are your choices for ${year}.`,
        totalCostText: 'Total cost per pay period: $84.50',
        confirmationTitle: '**Please keep this statement.**',
        confirmationText:
          'I confirm these choices.\\r**Changes:** I can change them at the next open enrollment.',
      },
      offers: [
        offer(['Medical', 'Bronze Plan', 'Employee Only', '$62.00', '$62.00']),
        offer(['Dental', 'Basic Plan', 'Employee Only', '$22.50', '$22.50']),
      ],
    };
  });
}

function offer(data: string[]) {
  const titles = ['Benefit', 'Plan', 'Coverage', 'Price', 'You Pay'];
  return Object.fromEntries([
    ...titles.map((title, index) => [`header${index + 1}`, title]),
    ...data.map((text, index) => [`data${index + 1}`, text]),
    ['giOverLimitMessage', ''],
  ]);
}
