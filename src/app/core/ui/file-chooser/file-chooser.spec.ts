import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { Sending } from '../../back-office/sending';
import { WORDS } from '../words';
import { FileChooser } from './file-chooser';

it('keeps and names the files that were not stored, and holds back those that may be or have changed', async () => {
  const words = signal({ txt_files_again: 'Choose again' });
  TestBed.configureTestingModule({ providers: [{ provide: WORDS, useValue: words }] });
  const fixture = TestBed.createComponent(FileChooser);
  const chooser = fixture.componentInstance;
  const chosen = () => chooser.files().map((file) => file.name);
  chooser.files.set(['a.pdf', 'b.pdf', 'c.pdf', 'd.pdf'].map((name) => new File(['x'], name)));
  const changed = new File(['x'], 'e.pdf');
  changed.slice = () => ({ arrayBuffer: () => Promise.reject(new Error('changed')) }) as never;
  chooser.files.update((files) => [...files, changed]);
  const allStored = await chooser.upload((file) => {
    if (file.name === 'c.pdf') return throwError(() => new Error('offline'));
    if (file.name === 'd.pdf') return throwError(() => new HttpErrorResponse({ status: 504 }));
    return of(file.name === 'a.pdf');
  });
  await fixture.whenStable();
  expect(allStored).toBe(false);
  expect(chosen()).toEqual(['b.pdf', 'c.pdf']);
  const page = fixture.nativeElement as HTMLElement;
  const alerts = [...page.querySelectorAll('[role=alert]')].map((alert) => alert.textContent);
  expect(alerts[0]).toContain('did not upload: b.pdf, c.pdf');
  expect(alerts[0]).toContain('choose them again: e.pdf');
  expect(alerts[1]).toContain('we do not know whether these files were saved: d.pdf');

  const { changes } = TestBed.inject(Sending);
  const isOnItsWay = vi.fn(async () => changes.size === 1);
  expect(await chooser.upload(isOnItsWay)).toBe(false);
  expect(isOnItsWay).toHaveBeenCalledTimes(2);
  expect(changes.size).toBe(0);
  await fixture.whenStable();
  const buttons = [...page.querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes('Choose again'))!.click();
  expect(chosen()).toEqual(['d.pdf']);
  expect(await chooser.upload(isOnItsWay)).toBe(true);
});
