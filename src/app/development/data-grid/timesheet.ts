/** Rows of an hours grid: one number for each pay code. */
export type TimesheetRow = Record<string, string | number>;

export const payCodes = Array.from({ length: 60 }, (_, at) => `pc_${at + 1}`);

export const timesheet = Array.from({ length: 5000 }, (_, at) => {
  const row: TimesheetRow = { id: at + 1, name: `Employee ${at + 1}` };
  for (const [column, code] of payCodes.entries()) {
    row[code] = (at * 7 + column * 3) % 11 ? 0 : ((at + column) % 80) + 0.5;
  }
  return row;
});
