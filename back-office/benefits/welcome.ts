/*
 * Writes the benefits welcome page of client users and reports which of them may use DRUV. The day
 * asked about decides between the texts of `now`, `later` and no card at all; `message` and `link`
 * give the parts their shape. What is said about open enrollment follows `openEnrollment` and
 * `withoutEnrollment`, the same sources as the report that the text links to.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import { dayText, readDay } from '../dates.ts';
import { employeeStatuses } from '../lookups/codes.ts';
import type { Client } from '../model.ts';
import type { Operations } from '../operation.ts';
import { samePerson } from '../sign-in/accounts.ts';
import { openEnrollment, withoutEnrollment } from './open-enrollment.ts';

const page = '/client/benefits';

/**
 * The report lists accounts whose first company is this one, so a user of several companies
 * appears under one of them.
 */
export const welcomeOperations: Operations = {
  /** One text until the end of the month, another one after it, and none for former years. */
  clientBenefitsContentCardLinks: clientEnvelope<{ testToday?: string }>(
    ({ input, world: { today }, client, origin }) => {
      // `testToday` lets a caller look at the page as of another day; the year and the month it is
      // compared with still come from the world's own date.
      const asked = readDay(input.testToday ?? dayText(today));
      // The first day of the next month. In December the month overflows into January of the next
      // year, so 12/31 still gets the present text and 1/1 the later one.
      const nextMonth = new Date(today.getFullYear(), today.getMonth() + 1, 1);
      // Must come before the comparison below, since a day of a former year also lies before the
      // next month and would get the present text.
      if (asked.getFullYear() < today.getFullYear()) return { contentCards: [] };
      return { contentCards: [asked < nextMonth ? now(today, client, origin) : later(origin)] };
    },
  ),

  clientDruvUserSecurityReport: clientEnvelope(({ world, client }) => ({
    druvUserSecurity: world.accounts
      .filter(({ userType, clientIds }) => userType === 'C' && clientIds[0] === client.clientId)
      .map((account) => {
        // Not every user works for the company.
        const [works] = samePerson(world, account, 'E');
        // Employee numbers are kept by company, so both the company and the number must fit. For a
        // user who isn't an employee the number is undefined and nobody is found.
        const employee = world.employees.find(
          ({ employeeId, clientId }) =>
            clientId === client.clientId && employeeId === works?.employeeIds[clientId],
        );
        // Users without a job here stay in the report, with blank number, status and title.
        return {
          userName: `${account.lastName}, ${account.firstName}`,
          employeeId: employee?.employeeId ?? '',
          employeeStatus: describe(employeeStatuses, employee?.employment.statusCode ?? ''),
          jobTitle: describe(client.jobs, employee?.employment.jobCode ?? ''),
          userEmail: account.emailAddress,
        };
      }),
  })),
};

function now(today: Date, { clientId }: Client, origin: string) {
  const year = today.getFullYear();
  // The two years differ while enrollment is open: in November 2024 the header says 2024 and the
  // message 2025.
  const { isOpen, year: enrolledFor } = openEnrollment(today);
  const enrollment = [
    message(
      isOpen
        ? `Open enrollment for ${enrolledFor} is under way. Please remind your employees to choose.`
        : `Open enrollment for ${enrolledFor} has ended.`,
    ),
    message('See <b>who has chosen</b> and who has not', `${page}/open-enrollment-report`),
  ];
  // A company without enrollment loses both messages about it, but keeps those about DRUV.
  return {
    card1Header: `Your ${year} Benefits`,
    card1Messages: [
      ...(withoutEnrollment.includes(clientId) ? [] : enrollment),
      message('<br>Choose benefits for new employees in DRUV', `${page}/druvsso`),
      message('Check who may use DRUV for your company', `${page}/druv-users-report`),
    ],
    card2Links: [
      link('DRUV Sign-On', `${page}/druvsso`),
      link('DRUV Users', `${page}/druv-users-report`),
      link('Benefit Cost Sheets', `${page}/druv-view-cost-sheets`),
      link('Benefits Guide for Employers', `${origin}/partner/benefits-guide`),
    ],
  };
}

/**
 * Needs no company: this text is the same for all.
 */
function later(origin: string) {
  return {
    card1Header: 'Welcome to the New Plan Year',
    card1Messages: [
      message('New cards are on their way to your employees.'),
      message('What has changed in the plans', `${origin}/partner/plan-changes`),
    ],
    card2Links: [],
  };
}

/**
 * The text may hold markup. An empty link means that the message leads nowhere.
 */
function message(card1Message: string, card1Link = '') {
  return { card1Message, card1Link };
}

/**
 * Same idea as `message`, but the second card has its own member names.
 */
function link(card2Label: string, card2Link: string) {
  return { card2Label, card2Link };
}
