/*
 * Runs the password dialog as a portal switch opens it, with the real services and a fake HTTP
 * backend. `open` prepares the session and `loginModel`, creates the component and returns helpers
 * for typing. The tests then cover a successful change in either portal, the unlocking of the
 * fields by touch, and leaving without a change.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AuthService } from '../../core/session/auth-service';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { PortalToggleService } from '../portal-toggle-service';
import { ChangePassword } from './change-password';

describe('ChangePassword during a portal switch', () => {
  // Shared by all tests of this block, hence the clearing of mocks before each one.
  const passwordChangeCompleted = vi.fn();
  let logout: ReturnType<typeof vi.spyOn>;
  let close: ReturnType<typeof vi.spyOn>;

  function open(userType: 'C' | 'E') {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        DialogHandle,
      ],
    });
    close = vi.spyOn(TestBed.inject(DialogHandle), 'close');
    const authService = TestBed.inject(AuthService);
    // User type and `loginModel` must be set before the component is created, because it reads
    // both once in its field initialisers.
    authService.setUserType(userType);
    // Replaced by a stub, so the test sees the call without a real log-off taking place.
    logout = vi.spyOn(authService, 'logout').mockReturnValue();
    const { loginModel } = TestBed.inject(PortalToggleService);
    Object.assign(loginModel, { email: 'ann', password: 'Temporary1!' });

    const fixture = TestBed.createComponent(ChangePassword);
    fixture.componentRef.setInput('pageSource', 'togglePortal');
    fixture.componentInstance.passwordChangeCompleted.subscribe(passwordChangeCompleted);
    fixture.detectChanges();
    const page: HTMLElement = fixture.nativeElement;
    const type = (id: string, text: string) => {
      const field = page.querySelector<HTMLInputElement>(`#${id}`)!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
    };
    return { fixture, page, type };
  }

  beforeEach(() => vi.clearAllMocks());

  it.each([
    ['C', '/ChangePassword'],
    ['E', '/ChangeESWPassword'],
  ] as const)('changes the password of the portal entered (%s)', async (userType, path) => {
    const { fixture, page, type } = open(userType);
    expect(page.querySelector<HTMLInputElement>('#cp_username')!.value).toBe('ann');
    type('oldPassword', 'Temporary1!');
    type('newPassword', 'Changed!2026');
    type('confirmPassword', 'Changed!2026');
    // Lets the typed values reach the page, since a submit button that is still disabled would
    // ignore the click.
    await fixture.whenStable();
    page.querySelector<HTMLButtonElement>('[type=submit]')!.click();

    const http = TestBed.inject(HttpTestingController);
    // The path proves the choice: `C` and `E` must reach different endpoints with the same body.
    const call = http.expectOne(({ url }) => url.endsWith(path));
    expect(call.request.body.JSONIN).toMatchObject({
      oldPassword: 'Temporary1!',
      newPassword1: 'Changed!2026',
      newPassword2: 'Changed!2026',
    });
    call.flush({ JSONOUT: { responseBody: { recordUpdateStatus: ['Changed.'] } } });
    // The reply passes through promises before the component finishes, so the result can't be
    // expected right after `flush`.
    await vi.waitFor(() => expect(passwordChangeCompleted).toHaveBeenCalledExactlyOnceWith(true));
    expect(close).toHaveBeenCalledOnce();
    expect(TestBed.inject(PortalToggleService).loginModel.password).toBe('');
    // Success must close the dialog without the log-off that belongs to leaving it unchanged.
    expect(logout).not.toHaveBeenCalled();
  });

  it('can be written in from the touch on, also of a label: else an iPhone shows no keyboard', () => {
    const { page } = open('E');
    // Lists the ids of the fields that can be written in, in page order; at first there are none.
    const editable = () => [...page.querySelectorAll('input:not([readonly])')].map(({ id }) => id);
    expect(editable()).toEqual([]);
    for (const touched of ['#newPassword', '[for=confirmPassword]']) {
      const touch = new Event('pointerdown', { bubbles: true, cancelable: true });
      page.querySelector(touched)!.dispatchEvent(touch);
      // A listener that cancelled the event would keep the touch from leading into the field.
      expect(touch.defaultPrevented).toBe(false);
    }
    // The touched label has unlocked its own field, and `oldPassword`, which nobody touched, stays
    // locked.
    expect(editable()).toEqual(['newPassword', 'confirmPassword']);
  });

  it('ends the session when the user leaves it unchanged', () => {
    const { page } = open('E');
    page.querySelector<HTMLButtonElement>('.btn-outline-primary')!.click();
    expect(close).toHaveBeenCalledOnce();
    // The dialog was opened with `togglePortal`; for the other sources closing doesn't log out.
    expect(logout).toHaveBeenCalledWith('Portal Toggle - Password modal closed');
  });
});
