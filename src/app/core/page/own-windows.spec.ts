import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../session/auth-service';
import { OwnWindows } from './own-windows';

it('leaves nothing to open again when the session ends', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const report = { location: { href: '' }, close: vi.fn() };
  vi.spyOn(window, 'open').mockReturnValue(report as unknown as Window);
  URL.createObjectURL = () => 'blob:report';
  URL.revokeObjectURL = vi.fn();
  const ownWindows = TestBed.inject(OwnWindows);
  ownWindows.show(ownWindows.open({})!, new Blob());
  expect(report.location.href).toBe('blob:report');
  expect(URL.revokeObjectURL).not.toHaveBeenCalled();
  TestBed.inject(AuthService).leaving.next();
  expect(report.close).toHaveBeenCalledOnce();
  expect(URL.revokeObjectURL).toHaveBeenCalledExactlyOnceWith('blob:report');
});
