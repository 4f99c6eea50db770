import { randomUUID } from 'node:crypto';
import { form, plain, type Area, type Call, type Operations } from '../operation.ts';
import { keep } from '../world.ts';

/** What a client has asked the provider's staff. */
interface SupportCase {
  clientId: string;
  caseNumber: string;
  rowGUID: string;
  category: string;
  caseType: string;
  subject: string;
  priority: string;
  caseInfo: string | null;
  files: { fileName: string; contentLength: number }[];
}

const supportCases = keep((): SupportCase[] => []);

const categories: Record<string, Record<string, string>> = {
  'Client Reporting': { '1172': 'Historical Report Request', '1173': 'New Report Request' },
  Payroll: { '1101': 'Payroll Question', '1102': 'Pay Correction' },
  Benefits: { '1120': 'Enrollment Question', '1121': 'Billing Question' },
  'Client Data': { '384': 'Job Codes' },
  'WSE Support': { '611': 'Share an Employee', '418': 'Transfer an Employee' },
  Portal: { '1150': 'User Access', '1151': 'Something Does Not Work' },
};

const operations: Operations = {
  getSupportCaseCategories: form(() => ({
    Categories: Object.entries(categories).map(([Category, types]) => ({
      Category,
      CaseTypes: Object.entries(types).map(([TypeID, Title]) => ({ TypeID, Title })),
    })),
  })),

  createClientSpaceSupportCase: plain<Omit<SupportCase, 'files'>>(({ input, world, client }) => {
    const { category, caseType, subject, priority, caseInfo } = input;
    if (!subject || !priority || !categories[category]?.[caseType]) {
      return { Errors: ['A case needs a subject, a category with its type, and a priority.'] };
    }
    const caseNumber = String(240_001 + supportCases(world).length);
    const rowGUID = randomUUID();
    const { clientId } = client;
    supportCases(world).push({
      ...{ clientId, caseNumber, rowGUID, category, caseType, subject, priority, caseInfo },
      files: [],
    });
    return { caseNumber, rowGUID, Errors: [] };
  }),

  uploadFileClientSpaceSupportCase: plain(
    ({
      input,
      world,
      client,
    }: Call<{
      entityRowGUID: string;
      fileName: string;
      contentLength: number;
      content: string;
    }>) => {
      const owner = supportCases(world).find(
        ({ rowGUID, clientId }) => rowGUID === input.entityRowGUID && clientId === client.clientId,
      );
      const { fileName, contentLength, content } = input;
      if (!owner) return { success: false, errors: ['There is no such case.'] };
      if (Buffer.from(content, 'base64').length !== contentLength) {
        return { success: false, errors: ['The file is incomplete.'] };
      }
      owner.files.push({ fileName, contentLength });
      return { success: true, errors: [] };
    },
  ),
};

export const support: Area = {
  rights: { client: { SUPPORTHDR: { DOTNETCREATECASE: [], DOTNETUPLOADFILE: [] } } },
  operations: [operations],
};
