import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../../core/i18n/texts-stand-in';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { CompanyDocuments } from '../company-documents';
import { DocumentUpload } from './document-upload';

it.each([
  [{ Error: 'Links are full.' }, 'Links are full.'],
  [500, 'Upload failed. Please try again.'],
  [504, 'whether your change was saved'],
])('keeps a link that was not stored, and says why: %o', async (reply, text) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
  const store = TestBed.runInInjectionContext(() => new CompanyDocuments());
  const fileCategoryData = { ItemType: 'Category', ChildName: 'Policies' } as const;
  const dialog = TestBed.inject(Dialog).open(DocumentUpload, {
    inputs: { store, fileCategoryData },
  });
  const settle = async () => {
    await new Promise((done) => setTimeout(done));
    TestBed.tick();
  };
  await settle();
  const find = <E extends Element>(selector: string) => document.querySelector<E>(selector)!;
  const add = () => find<HTMLButtonElement>('.modal-footer .btn-primary');
  const type = async (address: string) => {
    const field = find<HTMLInputElement>('#address');
    field.value = address;
    field.dispatchEvent(new Event('input'));
    await settle();
  };
  find<HTMLInputElement>('#uploadLink').click();
  await settle();
  await type('ftp://example.com');
  expect(add().disabled).toBe(true);
  await type('https://example.com');
  add().click();

  const request = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('clientSOAPClientSetupDocumentUpload'),
  );
  if (typeof reply === 'number') request.flush('', { status: reply, statusText: 'Failed' });
  else request.flush(`<string>${JSON.stringify(reply)}</string>`);
  await settle();
  expect(find('.alert').textContent).toContain(text);
  expect(find<HTMLInputElement>('#address').value).toBe('https://example.com');
  dialog.close();
});
