import { cardOf } from './milestones';

const past = '2020-01-06T00:00:00';
const future = '2999-01-06T00:00:00';

it.each([
  [0, future, false, 'red 0 In Progress'],
  [50, future, false, 'blue 50 In Progress'],
  [100, future, false, 'green 100 In Progress'],
  [100, past, false, 'red 100 In Progress, late'],
  [100, null, false, 'red 100 In Progress'],
  [undefined, future, false, 'red undefined In Progress'],
  [50, past, true, 'green 100 Complete'],
])('%s percent, due %s, submitted: %s, is shown as %s', (percent, due, isSubmitted, shown) => {
  const milestone = {
    MilestoneTitle: 'Getting Started',
    StartDate: due,
    EndDate: future,
    MilestoneStatus: 'In Progress',
  };
  const step = { name: 'Payroll Information', url: '', percent };
  const card = cardOf(step, milestone, isSubmitted);
  expect(`${card.color} ${card.percent} ${card.status}${card.isLate ? ', late' : ''}`).toBe(shown);
  const last = cardOf({ ...step, percent: 0, isLast: true }, milestone, isSubmitted);
  expect(last.color).toBe('green');
});
