/*
 * Answers the questions of the support pages and takes in new cases and their files. Lists, totals
 * and details start from `casesOf`, which narrows the world's cases to the client and, for
 * restricted users, to their own. Creating a case and uploading a file change the array and the
 * objects that `supportCases` hands out, so later reads show them. `support` joins these handlers
 * with the rights that go with them.
 */
import { randomUUID } from 'node:crypto';
import { dayText } from '../dates.ts';
import { form, plain, type Area, type Call, type Operations } from '../operation.ts';
import type { World } from '../world.ts';
import { categories, supportCases, type SupportCase } from './sample-cases.ts';

type Asked = Call<Record<string, string>>;

/** Restricted users see their own cases alone. */
function casesOf({ world, client, session }: Pick<Asked, 'world' | 'client' | 'session'>) {
  // Anything but "all" counts as restricted, so a new kind of rights sees its own cases until it
  // is added here.
  const { rights, userId } = session.account;
  return supportCases(world).filter(
    ({ clientId, createdBy }) =>
      clientId === client.clientId && (rights === 'all' || createdBy === userId),
  );
}

/**
 * The set keeps the order in which values first appear: New, Pending, New becomes New 2, Pending
 * 1. No values give an empty table.
 */
function counted(values: string[]): [value: string, total: number][] {
  return [...new Set(values)].map((value) => [
    value,
    values.filter((other) => other === value).length,
  ]);
}

/** What was asked before this world began has numbers of its own. */
function newCaseNumber(world: World): string {
  // Cases from the samples begin with "23" and don't count. The count runs over the cases of all
  // clients, so numbers are unique in the world: the first new case is 240001, the third 240003.
  // This holds as long as cases aren't removed.
  const opened = supportCases(world).filter(({ caseNumber }) => caseNumber.startsWith('24'));
  return String(240_001 + opened.length);
}

/** As a case tells it; the totals call an open one pending. */
function statusOf({ status }: SupportCase): string {
  return status === 'Pending' ? 'Open' : status;
}

const operations: Operations = {
  clientSOAPSupportGetCasesList: form((call) => ({
    Table: casesOf(call).map((one) => ({
      CaseNumber: one.caseNumber,
      luStatus: statusOf(one),
      Subject: one.subject,
      CasePriority: one.priority,
      CaseGUID: one.rowGUID,
      AssignedTo: one.assignedTo,
    })),
  })),

  getSupportCaseStatusTotals: form((call) => ({
    Table: counted(casesOf(call).map(({ status }) => status)).map(([luStatus, total]) => ({
      luStatus,
      total,
    })),
  })),

  getSupportCaseCategoryTotals: form((call) => ({
    Table: counted(casesOf(call).map(({ category }) => category)).map(([crCategory, total]) => ({
      crCategory,
      total,
    })),
  })),

  getSupportCasesDetails: form<{ caseGUID: string }>((call) => ({
    Table: casesOf(call)
      .filter(({ rowGUID }) => rowGUID === call.input.caseGUID)
      .map((one) => ({
        CaseNumber: one.caseNumber,
        luStatus: statusOf(one),
        Subject: one.subject,
        crCategory: one.category,
        Title: categories[one.category][one.caseType],
        priority: one.priority,
        details: one.caseInfo ?? '',
        discussion: one.discussion,
        resolution: one.resolution,
        CaseGUID: one.rowGUID,
        AssignedTo: one.assignedTo,
        CreateDate: one.created,
        CreatedBy: one.createdBy,
        DateUpdated: one.updated,
        UpdatedBy: one.updatedBy,
        EmailAddress: `${one.createdBy}@example.com`,
        CSWDisplayYN: one.showsDiscussion ? 'Yes' : 'No',
      })),
  })),

  getSupportCaseCategories: form(() => ({
    Categories: Object.entries(categories).map(([Category, types]) => ({
      Category,
      CaseTypes: Object.entries(types).map(([TypeID, Title]) => ({ TypeID, Title })),
    })),
  })),

  createClientSpaceSupportCase: plain<SupportCase>(({ input, world, client, session }) => {
    const { category, caseType, subject, priority, caseInfo } = input;
    // The optional chain turns an unknown category into undefined, so it fails like an unknown
    // type. The message goes back in `Errors` of a normal answer; nothing is thrown.
    if (!subject || !priority || !categories[category]?.[caseType]) {
      return { Errors: ['A case needs a subject, a category with its type, and a priority.'] };
    }
    // Has to be taken before the case is added, since the number comes from counting the cases
    // that are there.
    const caseNumber = newCaseNumber(world);
    const rowGUID = randomUUID();
    const { clientId } = client;
    const today = dayText(world.today);
    const { userId } = session.account;
    // Put in front, so the newest case leads the lists. Status, assignee and the empty texts are
    // set here and not taken from the input, although its type would offer them.
    supportCases(world).unshift({
      clientId,
      caseNumber,
      rowGUID,
      category,
      caseType,
      subject,
      priority,
      caseInfo,
      files: [],
      status: 'New',
      assignedTo: 'Paul Payroll',
      createdBy: userId,
      created: today,
      updatedBy: userId,
      updated: today,
      discussion: '',
      resolution: '',
      showsDiscussion: false,
    });
    // An empty `Errors` tells the page that the case was made.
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
      // Both the id and the client must match, so the id of another client's case finds nothing.
      const owner = supportCases(world).find(
        ({ rowGUID, clientId }) => rowGUID === input.entityRowGUID && clientId === client.clientId,
      );
      const { fileName, contentLength, content } = input;
      if (!owner) return { success: false, errors: ['There is no such case.'] };
      // The length is that of the decoded bytes, not of the base64 text: "aGk=" has four
      // characters but must come with a `contentLength` of 2.
      if (Buffer.from(content, 'base64').length !== contentLength) {
        return { success: false, errors: ['The file is incomplete.'] };
      }
      // The name and the length are kept; the content has served its purpose with the check above.
      owner.files.push({ fileName, contentLength });
      return { success: true, errors: [] };
    },
  ),
};

/**
 * Operations added to the object above are served without a change here, but a new code for a
 * right has to be entered in this table.
 */
export const support: Area = {
  rights: {
    client: {
      SUPPORTHDR: {
        DOTNETGETCASEDETAILS: ['/client/support'],
        DOTNETGETCASETOTALS: ['/client/support'],
        DOTNETGETCASECATTOTALS: ['/client/support'],
        DOTNETCREATECASE: ['/client/support'],
        DOTNETUPLOADFILE: [],
      },
      DASHBOARDHDR: { DOTNETGETCASEDETAILS: [] },
    },
    few: ['DOTNETGETCASEDETAILS'],
  },
  operations: [operations],
};
