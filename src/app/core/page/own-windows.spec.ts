import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../session/auth-service';
import { OwnWindows } from './own-windows';

it('keeps the file of a window until the next one opens after it was closed, or the session ends', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  let files = 0;
  // Counts up, so the address tells which window it belongs to: `blob:2` is the second one's.
  URL.createObjectURL = () => `blob:${++files}`;
  URL.revokeObjectURL = vi.fn();
  const revoked = () => vi.mocked(URL.revokeObjectURL).mock.calls.flat();
  const ownWindows = TestBed.inject(OwnWindows);
  const print = () => {
    const opened = { location: { href: '' }, close: vi.fn(), closed: false };
    vi.spyOn(window, 'open').mockReturnValue(opened as unknown as Window);
    ownWindows.show(ownWindows.open({})!, new Blob());
    return opened;
  };
  const first = print();
  const second = print();
  expect(second.location.href).toBe('blob:2');
  expect(revoked()).toEqual([]);
  // Closing revokes nothing by itself; the next `open` sweeps closed windows out first.
  first.closed = true;
  const third = print();
  expect(revoked()).toEqual(['blob:1']);
  TestBed.inject(AuthService).leaving.next();
  expect(second.close).toHaveBeenCalledOnce();
  expect(third.close).toHaveBeenCalledOnce();
  expect(revoked()).toEqual(['blob:1', 'blob:2', 'blob:3']);
});

it('leaves the page alone where the browser has no other window', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  vi.spyOn(window, 'open').mockReturnValue(window);
  expect(TestBed.inject(OwnWindows).open({})).toBeNull();
});
