import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Helpers } from '../phone/helpers';
import { FileService } from './file-service';

it.each([
  ['Employee Information', 'text/csv', 'Employee Information.csv'],
  ['report.pdf', 'text/csv', 'report.pdf'],
  [undefined, 'application/pdf', 'untitled.pdf'],
  ['notes', '', 'notes'],
])('saves "%s" of the type "%s" as "%s"', async (name, type, saved) => {
  const saveFile = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: Helpers, useValue: { saveFile } },
    ],
  });
  const download = TestBed.inject(FileService).downloadFileByUrl('/file', name);
  TestBed.inject(HttpTestingController)
    .expectOne('/file')
    .flush(new Blob(['x'], { type }));
  await download;
  expect(saveFile).toHaveBeenCalledWith(saved, expect.any(Blob));
});
