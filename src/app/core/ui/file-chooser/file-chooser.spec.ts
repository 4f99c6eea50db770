import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { Sending } from '../../back-office/sending';
import { FileChooser } from './file-chooser';

describe('FileChooser', () => {
  it('keeps and names the files that were not stored', async () => {
    const fixture = TestBed.createComponent(FileChooser);
    const chooser = fixture.componentInstance;
    chooser.files.set(['a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'].map((name) => new File(['x'], name)));
    const allStored = await chooser.upload((file) => {
      if (file.name === 'c.pdf') return throwError(() => new Error('offline'));
      if (file.name === 'd.pdf') return throwError(() => new HttpErrorResponse({ status: 504 }));
      return of(file.name === 'a.pdf');
    });
    await fixture.whenStable();
    expect(allStored).toBe(false);
    expect(chooser.files().map((file) => file.name)).toEqual(['b.pdf', 'c.pdf', 'd.pdf']);
    expect(fixture.nativeElement.querySelector('[role=alert]').textContent).toContain(
      'did not upload: b.pdf, c.pdf There was no answer, so we do not know whether these files were saved: d.pdf',
    );
    const { changes } = TestBed.inject(Sending);
    const isOnItsWay = vi.fn(async () => changes.size === 1);
    expect(await chooser.upload(isOnItsWay)).toBe(true);
    expect(isOnItsWay).toHaveBeenCalledTimes(3);
    expect(changes.size).toBe(0);
    expect(chooser.files()).toEqual([]);
  });
});
