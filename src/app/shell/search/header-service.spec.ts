import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { DocFormsSearchService } from '../../documents/doc-forms-search-service';
import { HeaderService } from './header-service';

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideRouter([])] });
});

it('finds documents by name, three of them until all are wanted, and none of a former company', () => {
  TestBed.inject(AuthService).setUserType('E');
  const headerService = TestBed.inject(HeaderService);
  const found = () => headerService.searchResults().flatMap(({ value }) => value);
  expect(found()).toEqual([]);

  const names = ['W-4', 'w-2 request', 'W-9', 'W-2 copy', 'Handbook'];
  TestBed.inject(DocFormsSearchService).filteredEmployeeDocumentsList.set([
    { FormName: 'W-2 without a file', FilePath: '' },
    ...names.map((FormName) => ({ FormName, FilePath: '/employee/emp-documents' })),
  ]);
  expect(found().length).toBe(3);
  headerService.seeAll.set(true);
  expect(found().length).toBe(5);
  headerService.searchText.set('W-2 ');
  expect(found().map(({ title }) => title)).toEqual(['w-2 request', 'W-2 copy']);

  TestBed.inject(AuthService).cachesDropped.next();
  expect(headerService.searchText()).toBe('');
  expect(found()).toEqual([]);
});
