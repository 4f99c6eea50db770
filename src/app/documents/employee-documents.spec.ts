/*
 * Checks EmployeeDocuments against a simulated back office, from the calls it makes to the rows
 * and refusals it hands on. A client user is set up before each test, so list() asks for the filed
 * documents first and then for those of the second store. The helpers build a store, pick out its
 * open request and answer it; requests must be answered in the order in which the code sends them.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../core/i18n/test-texts';
import type { EndpointKey } from '../core/back-office/endpoints';
import { AuthService } from '../core/session/auth-service';
import { endpointUrl } from '../core/settings';
import type { DocumentTreeRow } from './document-row';
import { EmployeeDocuments } from './employee-documents';

/**
 * Asks for a notification without publishing, a combination that publish() must not pass on.
 */
const unpublished = {
  publishToEmployee: false,
  notifyToEmployee: true,
  startDate: '',
  endDate: '',
};
/**
 * The mixed-case names must still match the upper-cased path NEW HIRE, OTHER. "Other" has no
 * Children, so its first upload gets fileOrder 1.
 */
const newHire = {
  ItemType: 'Category',
  ChildName: 'New Hire',
  Children: [{ ItemType: 'Category', ChildName: 'Other', CategoryId: '7' }],
};
let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
  // Set before a store is made, because its fields read the user type and the client at
  // construction. The two client ids differ so that a test can tell which one was sent.
  TestBed.inject(AuthService).setUserType('C');
  TestBed.inject(AuthService).setClientId('1001');
  TestBed.inject(AuthService).setEmployeeClientId('1002');
  http = TestBed.inject(HttpTestingController);
});

/**
 * The store calls inject() in its fields, so it can't be made with a plain "new" outside an
 * injection context.
 */
const documentsOf = (employeeId: string) =>
  TestBed.runInInjectionContext(() => new EmployeeDocuments(employeeId));
/**
 * Compares the start of the address because uploads carry their values in the query. expectOne
 * fails if there are none or several.
 */
const call = (key: EndpointKey) => http.expectOne(({ url }) => url.startsWith(endpointUrl(key)));

/**
 * Gives the rows under New Hire, Other. Without zivDocuments it expects no second request: if one
 * were sent, list() would still be waiting, forms would stay empty and the last line would throw.
 */
function otherDocuments(employeeId: string, zivDocuments?: string[]) {
  let forms: DocumentTreeRow[] = [];
  documentsOf(employeeId)
    .list()
    .subscribe(({ Forms }) => (forms = Forms ?? []));
  const reply = { Forms: [newHire], responseInfo: 'New forms come on Monday.' };
  call('clientSOAPEmployeeDocs').flush(`<string>${JSON.stringify(reply)}</string>`);
  if (zivDocuments) {
    const documentList = zivDocuments.map((description) => ({ id: description, description }));
    const asked = call('getZIVDocumentList');
    expect(asked.request.body).toMatchObject({ clientId: '1002', employeeId });
    asked.flush({ results: { documentList } });
  }
  return forms[0].Children![0].Children!;
}

it('shows each employee the documents of the second store that are theirs, fetched once, also beside an information', () => {
  const [ofA, ofB] = ['A', 'B'].map((id) => [{ ChildName: `Contract of ${id}` }]);
  expect(otherDocuments('A', ['Contract of A'])).toMatchObject(ofA);
  expect(otherDocuments('B', ['Contract of B'])).toMatchObject(ofB);
  // No second reply is given here, so the documents of A must come from what the first call kept,
  // although this is a new store and B was asked for in between.
  expect(otherDocuments('A')).toMatchObject(ofA);
});

it('saves the documents of the second store, which are PDFs, under names that tell it', () => {
  // The ".2" of the first name must not pass for a file extension, and ".PDF" must not get a
  // second one.
  const names = otherDocuments('A', ['I-9 v1.2', 'Review.PDF']).map(({ FileName }) => FileName);
  expect(names).toEqual(['I-9 v1.2.pdf', 'Review.PDF']);
});

it('shows the documents that came, and why others are missing', () => {
  const came = vi.fn();
  documentsOf('A').list().subscribe(came);
  call('clientSOAPEmployeeDocs').flush(`<string>${JSON.stringify({ Forms: [newHire] })}</string>`);
  // The second request is refused after the first succeeded: the forms stay unchanged and the
  // reason goes into Error.
  call('getZIVDocumentList').flush({ errorMessage: [{ message: 'Closed at night.' }] });
  expect(came).toHaveBeenCalledWith({ Forms: [newHire], Error: 'Closed at night.' });
});

it('files an upload under the employee whose documents are shown', () => {
  const category = newHire.Children[0] as DocumentTreeRow;
  documentsOf('A')
    .uploadFile(category, '', unpublished, new File(['x'], 'a.pdf'))
    .subscribe();
  // The base address lets URL parse a relative request address; it has no effect on an absolute
  // one.
  const { searchParams } = new URL(
    call('clientSOAPClientEmpDocumentUpload').request.url,
    'http://localhost',
  );
  expect(Object.fromEntries(searchParams)).toMatchObject({
    clientId: '1002',
    employeeId: 'A',
    categoryId: '7',
    fileOrder: '1',
    startDate: '',
  });
});

it('announces a document to the employee only when it is published', () => {
  const row: DocumentTreeRow = { ItemType: 'File', ChildName: 'Review', FormId: '5' };
  // notifyToEmployee goes in as true and must be sent as false, since publishToEmployee is false.
  documentsOf('A').publish(row, unpublished).subscribe();
  expect(call('clientSOAPClientEmpDocDetailsEdit').request.body.dataIn).toMatchObject({
    employeeId: 'A',
    formId: '5',
    notifyToEmployee: false,
  });
});

// Success is the one known text and gives ""; a refusal may arrive as other content, in a list of
// errors or as a message beside a flag.
it.each([
  [{ d: { content: 'Updated document details' } }, ''],
  [{ d: { content: 'It is not yours.' } }, 'It is not yours.'],
  [{ d: { errors: ['It is not yours.'] } }, 'It is not yours.'],
  [{ errorMsg: true, errorMessage: 'It is not yours.' }, 'It is not yours.'],
])('reads from %j whether a document was renamed', (reply, refusal) => {
  const told = vi.fn();
  documentsOf('A').rename({ ItemType: 'File', FormId: '5' }, 'Contract').subscribe(told);
  call('clientSOAPClientEmpDocDetailsEdit').flush(reply);
  expect(told).toHaveBeenCalledWith(refusal);
});
