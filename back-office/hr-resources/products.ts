/*
 * Answers a client's request for the product list from a constant table. Each row becomes an
 * object of text fields, with an ID from its position and addresses that begin with the origin of
 * the request.
 */
import { clientsOnly } from '../client-users.ts';
import { form, type Operations } from '../operation.ts';

/**
 * The order matters: ProductID is the position plus one, so a row put in between renumbers those
 * after it. ' > ' separates the points of a description.
 */
const offers: [category: string, title: string, description: string, path: string][] = [
  [
    'Payroll',
    'Time Clocks',
    'Hours go straight into the payroll > Clocks for the wall, the web and phones',
    'time-clocks',
  ],
  [
    'HR',
    'Applicant Tracking',
    'Post jobs to many job boards > Follow every applicant > Begin the onboarding of new hires',
    'applicant-tracking',
  ],
  [
    'HR',
    'Electronic Onboarding',
    'Forms in English and Spanish > Electronic signatures > E-Verify',
    'onboarding',
  ],
  ['HR', 'Custom Handbooks', 'Written for your company, and kept up to date', ''],
  ['HR', 'Performance Management', 'Goals for everybody > Reminders of reviews', 'performance'],
  ['Payroll', 'Payroll Cards', 'Pay employees who have no bank account', 'payroll-cards'],
  ['Insurance', 'Employment Practices Liability', 'Cover against claims of employees', 'epli'],
];

/**
 * An empty path gives an empty link, as for Custom Handbooks, and not the address of the folder.
 */
export const products: Operations = {
  getProductsList: form(
    clientsOnly(({ origin }) => ({
      Table: offers.map(([Category, Title, Description, path], index) => ({
        ProductID: String(index + 1),
        Title,
        Description,
        Icon: '',
        Route: '',
        Active: 'Y',
        Category,
        link: path && `${origin}/partner/products/${path}`,
        IconName: `${origin}/icon.svg`,
      })),
    })),
  ),
};
