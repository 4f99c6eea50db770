import { getMMDDYYYY } from '../../core/dates/calendar-day';
import type { AuthService } from '../../core/session/auth-service';
import type { Say } from '../../core/ui/words';

/** The lines that tell whose report this is, what it holds and when it was made. */
export interface Heading {
  client: string;
  user: string;
  report: string;
  generated: string;
  /** Empty when no employee is selected. */
  employee: string;
  filterText: string;
  /** For the foot of each page; the place of the numbers is marked by their names. */
  foot: { title: string; page: string };
}

export interface HeadingOptions {
  title: string;
  filterText?: string;
  useLegalName?: boolean;
  isForAllPages?: boolean;
}

export function reportHeading(
  session: AuthService,
  say: Say,
  { title, filterText = '', useLegalName, isForAllPages }: HeadingOptions,
): Heading {
  const name = useLegalName ? session.getClientLegalName() : session.getClientDbaName();
  const employee = isForAllPages ? '' : session.getEmployeeNameandId();
  return {
    client: `${(name ?? '').toUpperCase()} (${session.getClientID() ?? ''})`,
    user: session.getLoggedInUser() ?? '',
    report: say('{{title}} Report', { title: say(title) }),
    generated: say('Report generated on {{day}} at {{time}}', moment(new Date())),
    employee: employee ? say('Employee: {{employee}}', { employee }) : '',
    filterText,
    foot: {
      title: say(title),
      page: say('Page {{page}} of {{total}}', { page: '{{page}}', total: '{{total}}' }),
    },
  };
}

/** "07/03/2026" and "2:15 PM" */
function moment(date: Date) {
  const minutes = String(date.getMinutes()).padStart(2, '0');
  const half = date.getHours() < 12 ? 'AM' : 'PM';
  return { day: getMMDDYYYY(date), time: `${date.getHours() % 12 || 12}:${minutes} ${half}` };
}

export function todaysDate(): string {
  return getMMDDYYYY(new Date());
}

/** The filter text or footer as its lines; callers end each with a newline. */
export function textLines(text = ''): string[] {
  return text.split('\n').filter((line) => line !== '');
}
