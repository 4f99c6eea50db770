/*
 * Answers the calls about documents: listing, fetching, uploading, renaming, publishing, ordering
 * and deleting them, and reading forms and benefit statements. The stored documents stand on
 * shelves, one for each company and one for each employee, and shelfOf finds or makes the right
 * one from the ids in the call. The calls for employee documents and those for setup documents
 * share their handlers; the ids that come with a call decide whose documents it touches. Changes
 * are made on the shelf that is kept for the world, so the next list shows them. Lists pass
 * through rows, which hides from employees what they may not read.
 */
import { clientsOnly } from '../client-users.ts';
import { dayText, readDay } from '../dates.ts';
import { employeeOf } from '../employees/find.ts';
import {
  dataIn,
  envelope,
  form,
  formRules,
  plainRules,
  Refusal,
  shape,
  type Area,
  type Call,
  type Operations,
} from '../operation.ts';
import { keep } from '../world.ts';
import { companyShelf, employeeShelf, newDocument, pdfFile } from './sample-documents.ts';
import type { Category, Shelf, StoredDocument } from './shelf.ts';
import { benefitStatements } from './statements.ts';

/** What the calls about documents have in common; the client's id has three spellings. */
interface Fields {
  ClientID?: string;
  clientId?: string;
  clientid?: string;
  /**
   * With it a call is about the documents of that employee, without it about those of the company.
   */
  employeeId?: string;
  /**
   * When sent, it has to equal the user type of the account, or the list is refused.
   */
  portalType?: string;
  fileId: string;
}

/**
 * The updateType decides which members count: a change of name uses formName alone, the other kind
 * the publishing and the dates.
 */
interface Change extends Fields {
  formId: string;
  updateType: 'docNameChange' | 'publishToEmployee';
  formName: string;
  publishToEmployee: boolean;
  notifyToEmployee?: boolean;
  startDate: string;
  endDate: string;
}

interface Order extends Fields {
  categoryId: string;
  /**
   * The places may come in any order; reorder sorts by fileOrder before it passes the ids on.
   */
  docItems: { formId: string; fileOrder: number }[];
}

/**
 * Most of this comes from the address, so even the yes and no values are texts and have to be
 * compared with 'true'. The file has no member here, because store finds it by its type.
 */
interface Upload extends Record<string, unknown> {
  clientId?: string;
  clientid?: string;
  employeeId?: string;
  categoryId: string;
  fileOrder: string;
  postedBy: string;
  linkUrl?: string;
  publishToEmployee: string;
  notifyToEmployee: string;
  startDate: string;
  endDate: string;
}

/** A refusal of these calls says why in a member of its own. */
const documentForm = shape({
  ...formRules,
  refuse: (texts, ended) => ({ ...(formRules.refuse(texts, ended) as object), Error: texts[0] }),
});

/** The address carries everything but the file; tokens and categories were encoded once more. */
export const upload = shape({
  ...formRules,
  // searchParams has decoded everything once. The three names below need a second round: a
  // category sent as "a%252Fb" is "a%2Fb" after the first and "a/b" after the second. Other values
  // must not get it, since a title such as "50% off" would make decodeURIComponent throw.
  read: async (request) => {
    const query = Object.fromEntries(new URL(request.url).searchParams);
    for (const name of ['sessionToken', 'O_CUST_ID', 'categoryId']) {
      if (name in query) query[name] = decodeURIComponent(query[name]);
    }
    // The body is spread last, so a field in it wins over one of the same name in the address.
    return { ...query, ...(await formRules.read(request)) };
  },
  refuse: (texts, ended) => ({ ...(formRules.refuse(texts, ended) as object), Error: texts[0] }),
});

/** The second store says why it refuses in ways of its own. */
const zivList = shape({
  ...plainRules,
  // Each text becomes a record of its own in the list.
  refuse: (texts) => ({ errorMessage: texts.map((message) => ({ message })) }),
});
const zivDownload = shape({
  ...plainRules,
  // Only the first text is told, in the member that is empty when a download succeeds.
  refuse: ([message]) => ({ response: null, message }),
});

/**
 * Gives a handler for one spelling of the file type, since the two families of calls differ in
 * nothing else here. Employees, of user type 'E', get the shortened view.
 */
const list = (fileType: 'File' | 'FILE') => async (call: Call<Fields>) => {
  const { portalType } = call.input;
  const { userType } = call.session.account;
  if (portalType && portalType !== userType) throw new Refusal('This is another portal.');
  return { Forms: rows(await shelfOf(call), userType === 'E', call.world.today, fileType) };
};

const download = async (call: Call<Fields>) => {
  const { file } = (await shelfOf(call)).find(call.input.fileId);
  // A document that is only a link has no file, so it ends here as well, with an HTTP status
  // instead of a refusal.
  return file ?? new Response('There is no such file.', { status: 404 });
};

/**
 * Removing, editing and reordering are wrapped in clientsOnly, while listing, downloading and
 * uploading are not. That is why store has a check of its own for employees.
 */
const remove = clientsOnly<Fields>(async (call) => {
  (await shelfOf(call)).remove(call.input.fileId);
  return { Success: true };
});

const edit = clientsOnly<Change>(async (call) => {
  const document = (await shelfOf(call)).find(call.input.formId);
  const { updateType, formName, publishToEmployee, notifyToEmployee, startDate, endDate } =
    call.input;
  if (updateType === 'docNameChange') document.name = formName;
  else {
    // The dates are written even when the document is being withdrawn from the employee.
    Object.assign(document, { isPublished: publishToEmployee, startDate, endDate });
    // Keeps the day of the latest notice. Publishing without a notice, or withdrawing, leaves an
    // earlier date as it was.
    if (publishToEmployee && notifyToEmployee) document.notifiedDate = dayText(call.world.today);
  }
  return { content: 'Updated document details' };
});

const reorder = clientsOnly<Order>(async (call) => {
  const { categoryId, docItems } = call.input;
  // Ids a, b and c with the places 2, 1 and 3 become b, a, c.
  const ids = docItems.sort((a, b) => a.fileOrder - b.fileOrder).map(({ formId }) => formId);
  (await shelfOf(call)).arrange(categoryId, ids);
  return { content: 'Updated document details' };
});

/**
 * All checks on what was sent come before the document is added, so a refused upload leaves the
 * shelf as it was.
 */
const store = async (call: Call<Upload>) => {
  const { input, world, session } = call;
  const isByEmployee = session.account.userType === 'E';
  // Without an employee id shelfOf would choose the company's shelf, and the employee would file
  // there.
  if (isByEmployee && !input.employeeId) {
    throw new Refusal('Employees can only add documents of their own.');
  }
  // The first file counts, whatever its field is called.
  const file = Object.values(input).find((value) => value instanceof File);
  // A link alone is enough; it then stands in for the file.
  if (!file && !input.linkUrl) throw new Refusal('Nothing was sent.');
  // Exactly 10,000,000 bytes still pass.
  if (file && file.size > 10_000_000) throw new Refusal('The file is too big.');
  // Employees go on seeing what they file themselves.
  const isPublished = input.publishToEmployee === 'true' || isByEmployee;
  const today = dayText(world.today);
  // An empty text counts as missing, so the title falls through from formName to docOrLinkName,
  // then to the name of the file and at last to the link.
  const name = String(input['formName'] || input['docOrLinkName'] || '');
  (await shelfOf(call)).category(input.categoryId).documents.push(
    newDocument({
      name: name || file?.name || input.linkUrl,
      file,
      linkUrl: input.linkUrl,
      postedBy: input.postedBy,
      createdDate: today,
      isPublished,
      startDate: input.startDate,
      endDate: input.endDate,
      notifiedDate: isPublished && input.notifyToEmployee === 'true' ? today : '',
    }),
  );
  return { Success: true };
};

const operations: Operations = {
  clientSOAPEmployeeDocs: documentForm(list('File')),
  clientSOAPEmployeeDocsDelete: documentForm(remove),
  clientSOAPClientEmpDocumentDownload: documentForm(download),
  clientSOAPClientEmpDocDetailsEdit: dataIn(edit),
  clientSOAPClientEmpDocumentReorder: dataIn(reorder),
  clientSOAPClientEmpDocumentUpload: upload(store),

  clientSOAPSetupDocs: documentForm(list('FILE')),
  clientSOAPSetupDocsDelete: documentForm(remove),
  clientSOAPClientSetupDocumentDownload: documentForm(download),
  clientSOAPClientSetupDocDetailsEdit: dataIn(edit),
  clientSOAPClientSetupDocumentReorder: dataIn(reorder),
  clientSOAPClientSetupDocumentUpload: upload(store),

  getZIVDocumentList: zivList(({ input }) => ({
    results: {
      documentList: ['Direct Deposit Authorization', 'Confidentiality Agreement'].map(
        (description, index) => ({
          id: `${input['employeeId']}-${index + 1}`,
          description,
          mimeType: 'application/pdf',
        }),
      ),
    },
  })),
  getZIVDocumentDownload: zivDownload(async ({ input }) => {
    // This store sends a file as base64 text inside its JSON reply, not as a download.
    const bytes = await (await pdfFile(`Document ${input['docID']}`)).arrayBuffer();
    return { response: Buffer.from(bytes).toString('base64'), message: '' };
  }),

  employeeGetMBCStatements: envelope((call) => ({
    webConfirmationStmtsList: benefitStatements(call.world, employeeOf(call)).map(
      ({ entry }) => entry,
    ),
  })),
  employeeGetMBCStatementData: envelope((call) => {
    // Searched among the statements of this employee alone, so an id that belongs to none of them
    // is refused.
    const found = benefitStatements(call.world, employeeOf(call)).find(
      ({ entry }) => entry.confirmationId === call.input['confirmationId'],
    );
    if (!found) throw new Refusal('There is no such statement.');
    return { benefitConfirmationStatement: [found.statement], offerTypeHeadersData: found.offers };
  }),

  clientSOAPDocumentFormsList: form(({ origin }) => ({ Forms: makerForms(origin, clientForms) })),
  employeeSOAPGetEmployeeFormsByClient: form(({ origin }) => ({
    Forms: makerForms(origin, employeeForms),
  })),
  generalValidateUrlService: form(({ input, origin }) => ({
    isUrlValid: input['url'].startsWith(`${origin}/`) && !input['url'].includes('Withdrawn'),
  })),
};

/** By client, and by client and employee. */
const shelves = keep(() => new Map<string, Promise<Shelf>>());

/** Made at the first look, since most documents are never asked for. */
function shelfOf(call: Call<Partial<Fields>>): Promise<Shelf> {
  const { input, world, session } = call;
  // Joined with || so that an empty id also falls through, in the end to the client of the
  // session.
  const clientId = input.ClientID || input.clientId || input.clientid || session.clientId;
  const { employeeId } = input;
  // employeeOf gets an input with just these two ids, so it sees the client chosen above,
  // whichever spelling the call used. An empty employeeId means the company's own shelf.
  const employee = employeeId && employeeOf({ ...call, input: { employeeId, clientId } });
  const company = world.client(clientId);
  // A company's shelf opens within one group: a client can reach the documents of its sister
  // companies, but not those of others.
  if (!employee && company.group !== call.client.group) {
    throw new Refusal('This is another company.');
  }
  // Client 100 has the key "100/", its employee 7 the key "100/7", so the two kinds share one map
  // without clashing.
  const owner = `${clientId}/${employeeId ?? ''}`;
  // The promise is stored, not its result, and nothing is awaited between looking and storing. Two
  // calls that arrive together therefore get the same shelf; otherwise each could make one, and
  // changes to the first would be lost.
  const shelf =
    shelves(world).get(owner) ??
    (employee ? employeeShelf(world, employee) : companyShelf(world, company));
  shelves(world).set(owner, shelf);
  return shelf;
}

function rows(shelf: Shelf, isForEmployee: boolean, today: Date, fileType: 'File' | 'FILE') {
  // Calls itself for the categories inside a category. The level goes out as CategoryMaster: "0"
  // at the top, "1" for their children. Documents come before the inner categories.
  const toRow = (category: Category, level: number): object => {
    // Employees may add only where a category takes 'all', clients wherever it does not take
    // 'nothing'.
    const mayAdd = isForEmployee ? category.takes === 'all' : category.takes !== 'nothing';
    return {
      ItemType: 'Category',
      ChildName: category.name,
      CategoryId: category.id,
      CategoryMaster: String(level),
      Cat_AllowUpload: mayAdd,
      Cat_AllowDragDrop: category.takes !== 'nothing',
      Cat_AllowIntFileUploadDragDrop: true,
      Children: [
        ...category.documents
          .filter((document) => !isForEmployee || isReadable(document, today))
          .map((document) => documentRow(document, fileType)),
        ...category.categories.map((child) => toRow(child, level + 1)),
      ],
    };
  };
  return shelf.categories.map((category) => toRow(category, 0));
}

function isReadable({ isPublished, startDate, endDate }: StoredDocument, today: Date): boolean {
  // A missing date sets no limit, and both days count. At 3 p.m. on June 30 the end date 06/30
  // reads as midnight and would already be past, so today is cut down to its midnight for that
  // comparison. The start needs no such step, as midnight is not later than any time of the same
  // day.
  return (
    isPublished &&
    (!startDate || readDay(startDate) <= today) &&
    (!endDate || readDay(endDate) >= readDay(dayText(today)))
  );
}

function documentRow(document: StoredDocument, fileType: 'File' | 'FILE') {
  const { file, linkUrl = '' } = document;
  // ItemType follows the spelling of the calling operation, while RowType is the same for both.
  // Whatever has no file is shown as a link.
  return {
    ItemType: file ? fileType : 'LINK',
    RowType: file ? 'FILE' : 'LINK',
    ChildName: document.name,
    FormId: document.id,
    FileName: file?.name ?? '',
    FileType: file?.type ?? '',
    LinkUrl: linkUrl,
    PostedBy: document.postedBy,
    CreatedDate: document.createdDate,
    publishToEmployee: document.isPublished,
    startDate: document.startDate,
    endDate: document.endDate,
    notifiedEmployeeDate: document.notifiedDate,
    Cat_AllowIntFileUploadDragDrop: true,
  };
}

/**
 * A name with "Withdrawn" in it keeps that word in its address, and generalValidateUrlService then
 * answers that the address is not valid. This gives both lists a form that cannot be opened.
 */
const clientForms = {
  Payroll: ['Payroll Change Form', 'Direct Pay Notice', 'Manual Check Request'],
  'Human Resources': ['New Hire Packet', 'Termination Notice', 'Withdrawn Form'],
};
const employeeForms = {
  Taxes: ['Form W-4', 'State Withholding'],
  Pay: ['Direct Deposit Form', 'Debit Card Form'],
  Benefits: ['Beneficiary Change', 'Withdrawn Form'],
};

function makerForms(origin: string, forms: Record<string, string[]>) {
  // Ids follow from the position: "Human Resources" is second and gets 901, and its third form
  // gets 901-2. Spaces are taken out of the address, so "New Hire Packet" leads to
  // NewHirePacket.pdf.
  return Object.entries(forms).map(([name, files], index) => ({
    ItemType: 'Category',
    ChildName: name,
    CategoryId: String(900 + index),
    CategoryMaster: '0',
    Children: files.map((file, position) => ({
      ItemType: 'File',
      ChildName: file,
      FormId: `${900 + index}-${position}`,
      FilePath: `${origin}/partner/forms/${file.replaceAll(' ', '')}.pdf`,
    })),
  }));
}

/**
 * Joins the operations with the rights that go with them. Two employee rights name the same
 * address, and a right with an empty list names none.
 */
export const documents: Area = {
  rights: {
    client: {
      DASHBOARDHDR: { DOTNETGETFORMSBYCLIENT: [] },
      EMPLOYEESHDR: { DOTNETGETEMPLOYEEFILELIST: ['/details/empDocuments'] },
      SETUPHDR: { FOLDER_CLIENT_SETUP: ['/client/setup', '/client/setup/documents'] },
    },
    employee: {
      FORMSSUB: ['/employee/emp-documents'],
      EMPLOYEEDOCUMENTSSUB: ['/employee/emp-documents'],
      BENCONFIRMATIONSUB: [],
    },
    employeeSections: ['Documents'],
  },
  operations: [operations],
};
