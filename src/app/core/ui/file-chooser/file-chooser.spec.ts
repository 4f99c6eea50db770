import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { FileChooser } from './file-chooser';

describe('FileChooser', () => {
  it('keeps and names the files that were not stored', async () => {
    const fixture = TestBed.createComponent(FileChooser);
    const chooser = fixture.componentInstance;
    chooser.files.set(['a.pdf', 'b.pdf', 'c.pdf'].map((name) => new File(['x'], name)));
    const allStored = await chooser.upload((file) => {
      if (file.name === 'c.pdf') return throwError(() => new Error('offline'));
      return of(file.name === 'a.pdf');
    });
    await fixture.whenStable();
    expect(allStored).toBe(false);
    expect(chooser.files().map((file) => file.name)).toEqual(['b.pdf', 'c.pdf']);
    expect(fixture.nativeElement.querySelector('[role=alert]').textContent).toContain(
      'did not upload: b.pdf, c.pdf',
    );
    expect(await chooser.upload(async () => true)).toBe(true);
    expect(chooser.files()).toEqual([]);
  });
});
