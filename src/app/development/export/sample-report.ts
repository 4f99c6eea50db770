import type { ReportColumn, ReportSection } from '../../reporting/export/report';

/** Gross to net of an invented company: as many rows as a test or a look needs. */
export const sampleColumns: ReportColumn[] = [
  { title: 'Employee\nID', dataKey: 'id' },
  { title: 'Employee Name', dataKey: 'EmployeeName' },
  { title: 'Department', dataKey: 'department' },
  { title: 'Hours', dataKey: 'hours', valueType: 'number', dataType: 'number' },
  { title: 'Rate', dataKey: 'rate', valueType: 'rate', dataType: 'number' },
  { title: 'Gross Pay', dataKey: 'gross', valueType: 'amount', dataType: 'number' },
  { title: 'Taxes', dataKey: 'taxes', valueType: 'amount', dataType: 'number' },
  { title: 'Net Pay', dataKey: 'net', valueType: 'amount', dataType: 'number' },
  { title: 'Internal Key', dataKey: 'key', hideColumn: true },
];

const names = ['Acosta, Maria', 'Boone, Terrence', 'Castillo-Whitfield, Guadalupe', 'Muñoz, José'];
const departments = ['Assembly', 'Front Office', 'Shipping'];

export function sampleRows(count: number): Record<string, string>[] {
  const perDepartment = Math.ceil(count / departments.length);
  const rows: Record<string, string>[] = [];
  let total = 0;
  for (const [index, department] of departments.entries()) {
    let subtotal = 0;
    for (let i = index * perDepartment; i < Math.min(count, (index + 1) * perDepartment); i++) {
      const hours = 24 + ((i * 7) % 57);
      const rate = 15.5 + (i % 13) * 1.375;
      const gross = hours * rate;
      subtotal += gross;
      rows.push({
        id: String(100_000 + i),
        EmployeeName: names[i % names.length],
        department,
        hours: String(hours),
        rate: String(rate),
        ...pay(gross),
        key: `key-${i}`,
      });
    }
    total += subtotal;
    rows.push({ EmployeeName: 'SUBTOTALS: DEPARTMENT', ...pay(subtotal), ...grey });
  }
  rows.push({ EmployeeName: 'GRAND TOTALS', ...pay(total), ...grey });
  return rows;
}

const grey = { rowBackgroupColor: 'GREY' };

/** The back office sends amounts as texts with thousands separators. */
function pay(gross: number) {
  const text = (amount: number) =>
    amount.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  return { gross: text(gross), taxes: text(gross * 0.23), net: text(gross * 0.77) };
}

const amounts = (description: string): ReportColumn[] => [
  { title: description, dataKey: 'description' },
  { title: 'Amount', dataKey: 'amount', valueType: 'amount' },
];

export const sampleSections: ReportSection[] = [
  {
    name: 'summary',
    columns: amounts('Summary'),
    rows: [
      { description: 'Gross Pay', amount: '2,480.00' },
      { description: 'Net Pay', amount: '1,861.37' },
    ],
  },
  {
    name: 'earnings',
    columns: amounts('Earnings'),
    rows: [
      { description: 'Regular', amount: '2,080.00' },
      { description: 'Overtime', amount: '400.00' },
    ],
  },
  {
    name: 'deductions',
    columns: amounts('Deductions'),
    rows: [{ description: 'Medical', amount: '112.50' }],
  },
];
