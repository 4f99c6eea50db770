/*
 * Keeps the catalogue of sample plans and answers client users who ask about plans, the employees
 * on them and the carriers' wellness offers. The catalogue is the same for all companies; what
 * differs is the enrollment, which `enrolledIn` works out from the employees' deductions on each
 * request. The list of plans and the list of people on a plan both go through it, so the number
 * shown matches the names behind it.
 */
import { clientEnvelope, clientsOnly } from '../client-users.ts';
import { benefitsOf, planNames } from '../employees/benefits.ts';
import { peopleOf } from '../employees/find.ts';
import type { Client } from '../model.ts';
import { plain, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { wellnessOf } from './wellness.ts';

/**
 * A catalogue entry, not yet in the shape of a reply: optional members become blank texts when it
 * is sent.
 */
interface SamplePlan {
  /**
   * Compared with the deduction codes of employees, so a changed code would empty the plan.
   */
  planId: string;
  /**
   * Also the value that clients filter by, compared exactly.
   */
  planType: 'MEDICAL' | 'ANCILLARY' | 'SUPPLEMENTAL';
  planDescription: string;
  /** As somebody typed it for this plan. */
  carrier?: string;
  /**
   * Whether the reply has a `carrierUrl`; without it the address is blank.
   */
  hasSite?: boolean;
  /** The carrier doesn't tie the plan to one. */
  withoutYear?: boolean;
}

/** Those that employees are in have the code of their deduction; nobody has chosen the others. */
export const plans: SamplePlan[] = [
  {
    planId: 'MED',
    planType: 'MEDICAL',
    planDescription: planNames['MED'],
    carrier: 'Valley Choice',
    hasSite: true,
  },
  {
    planId: 'MEDCLINIC',
    planType: 'MEDICAL',
    planDescription:
      'Hillside Clinics Medical for employees who live more than fifty miles from a hospital of the other plans',
  },
  {
    planId: 'MEDLOW',
    planType: 'MEDICAL',
    planDescription: 'Valley Choice Low Deductible with Prescription Drugs',
    carrier: 'VALLEY CHOICE',
    hasSite: true,
  },
  { planId: 'DEN', planType: 'ANCILLARY', planDescription: planNames['DEN'], hasSite: true },
  { planId: 'VIS', planType: 'ANCILLARY', planDescription: planNames['VIS'], withoutYear: true },
  { planId: 'LIFE', planType: 'SUPPLEMENTAL', planDescription: planNames['LIFE'], hasSite: true },
  {
    planId: 'ACCIDENT',
    planType: 'SUPPLEMENTAL',
    planDescription: 'Steady Harbor Accident Insurance',
  },
];

/**
 * Without a `filterPlanType`, or with an empty one, all plans are listed; a type that no plan has
 * gives an empty list. The wellness answer uses `clientsOnly` inside `plain`, because
 * `clientEnvelope` would put the envelope around it, but employees must still be refused.
 */
export const planOperations: Operations = {
  clientGetAciveBenefits: clientEnvelope<{ filterPlanType?: string }>(
    ({ input: { filterPlanType }, world, client, origin }) => ({
      BenefitPlans: plans
        .filter(({ planType }) => !filterPlanType || planType === filterPlanType)
        .map(({ planId, planType, planDescription, carrier = '', hasSite, withoutYear }) => ({
          planId,
          planType,
          planDescription,
          planYear: withoutYear ? '' : String(world.today.getFullYear()),
          employeesEnrolled: enrolledIn(world, client, planId).length,
          carrierUrl: hasSite ? `${origin}/partner/carriers/${planId.toLowerCase()}` : '',
          insuranceProvider: carrier,
          teleMedicineContent: carrier,
        })),
    }),
  ),

  clientGetAciveBenefitEmployees: clientEnvelope<{ planId: string }>(
    ({ input, world, client }) => ({
      employeesOnPlan: enrolledIn(world, client, input.planId).map(({ employeeId, personal }) => ({
        employeeId,
        empFirstName: personal.firstName,
        empLastName: personal.lastName,
      })),
    }),
  ),

  benefitsGetCSWWellnessPlans: plain(
    clientsOnly<{ tRef: string[] }>(({ input, origin }) => ({
      response: wellnessOf(input.tRef, origin),
    })),
  ),
};

/** Who has left the company has left its plans. */
function enrolledIn(world: World, client: Client, planId: string) {
  // Goes through people and not deductions, so somebody with two deductions of the same code
  // counts once.
  return peopleOf(world, client).filter(
    (employee) =>
      employee.employment.statusCode !== 'TM' &&
      benefitsOf(world, employee).some(({ deductionCode }) => deductionCode === planId),
  );
}
