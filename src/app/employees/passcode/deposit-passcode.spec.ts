/*
 * Runs the passcode check against stubs for the session, the back office and the passcode dialog.
 * Each case queues the dialog's results, then compares whether the change may go ahead and which
 * users were sent a passcode.
 */
import { TestBed } from '@angular/core/testing';
import { lastValueFrom, of } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import { MultiFactor } from '../../sign-in/multi-factor/multi-factor';
import { DepositPasscode } from './deposit-passcode';

it('asks for a passcode until one is accepted, and again unless the reading says that it was', async () => {
  const checkPasscode = vi.fn();
  // Returns the user id as the session id, so the last check can tell that the reply to the
  // sending reaches the dialog.
  const send = vi.fn((...request: [string, { userId: string }]) =>
    of({ results: { sessionId: request[1].userId } }),
  );
  const authService = { getLoggedInUser: () => 'ann', getToken: () => 't' };
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthService, useValue: authService },
      { provide: BackOffice, useValue: { plain: send } },
      { provide: MultiFactor, useValue: { checkPasscode } },
    ],
  });
  const passcode = TestBed.inject(DepositPasscode);
  const prove = async (record: object) => {
    // Counts the sendings of this call alone.
    send.mockClear();
    const employee = { employeeId: 'E1', clientId: '9' };
    // Giving up ends the stream without a value, on which lastValueFrom would reject; the default
    // turns that into false.
    const isProven = await lastValueFrom(passcode.prove(record, employee), { defaultValue: false });
    return [!!isProven, send.mock.calls.map(([, { userId }]) => userId)];
  };

  const record = {};
  checkPasscode.mockResolvedValueOnce('left');
  expect(await prove(record)).toEqual([false, ['ann']]);
  // A request for a new code starts over, hence two sendings to ann before the success.
  checkPasscode.mockResolvedValueOnce('newCode').mockResolvedValueOnce('done');
  expect(await prove(record)).toEqual([true, ['ann', 'ann']]);
  // The same data that are read again are the same object.
  checkPasscode.mockResolvedValueOnce('left');
  // The success before is not remembered on the object, so a passcode is sent again.
  expect(await prove(record)).toEqual([false, ['ann']]);

  expect(await prove({ mfaSessionOtp: true })).toEqual([true, []]);
  checkPasscode.mockResolvedValueOnce('done');
  // The user named in the record takes precedence over ann, who is signed in.
  expect(await prove({ mfaSessionOtp: false, ogMfaUser: 'bob' })).toEqual([true, ['bob']]);
  expect(checkPasscode).toHaveBeenLastCalledWith(
    { sessionId: 'bob' },
    { userId: 'bob', sessionToken: 't', reqType: 'C_DD_VERIFY' },
  );
});
