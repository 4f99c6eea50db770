/*
 * Counts the locks that are open while reasons for keeping the session alive come and go. The fake
 * `request` adds a lock when work begins and takes it out once its promise has resolved.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from './auth-service';
import { KeepAlive } from './keep-alive';

it('holds a lock, which keeps the tab awake, until the last work has ended', async () => {
  const held = new Set<Promise<void>>();
  const request = (_name: string, _options: LockOptions, work: () => Promise<void>) => {
    const end = work();
    held.add(end);
    return end.then(() => held.delete(end));
  };
  vi.stubGlobal('navigator', Object.create(navigator, { locks: { value: { request } } }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideRouter([])] });
  const keepAlive = TestBed.inject(KeepAlive);
  const locksAfter = async (step: () => void) => {
    step();
    // The fake takes a lock out in a promise callback: without this turn of the event loop, `size`
    // would be read too early.
    await new Promise((done) => setTimeout(done));
    return held.size;
  };
  expect(await locksAfter(() => keepAlive.start('payroll run'))).toBe(1);
  expect(await locksAfter(() => keepAlive.start('import'))).toBe(1);
  expect(await locksAfter(() => keepAlive.stop('payroll run'))).toBe(1);
  expect(await locksAfter(() => keepAlive.stop('import'))).toBe(0);

  expect(await locksAfter(() => keepAlive.start('import'))).toBe(1);
  // Import is still under way here, so the event itself must release the lock.
  const signOut = () => TestBed.inject(AuthService).cachesDropped.next();
  expect(await locksAfter(signOut)).toBe(0);
  vi.unstubAllGlobals();
});
