import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import type { PingResponse, SignInProfile, UserType } from '../../core/session/sign-in-profile';
import { Dialog } from '../../core/ui/dialog/dialog';
import { MultiFactor } from '../../sign-in/multi-factor/multi-factor';
import { HeaderState } from '../header/header-state';
import { Switching } from './switching';

const accounts = ['1', '2'].map((clientId) => ({
  clientId,
  clientDbaName: `Client ${clientId}`,
  cswUserId: `ann.${clientId}`,
}));

function profile(userType: UserType, more: object = {}): SignInProfile {
  return {
    responseProfile: { userType, sessionToken: userType, sessionTimeOutSeconds: 1800, ...more },
    userProfile: {
      userId: 'ann',
      firstName: 'Ann',
      lastName: 'Doe',
      mfaUser: userType === 'C',
      availableCswUsers: [{ ...accounts[0], cswUserId: '' }, ...accounts],
    },
  };
}

const runMultiFactor = vi.fn();
const openDialog = vi.fn();
let authService: AuthService;

/** An employee with two accounts in the client portal, and one that leads nowhere, who chooses the second. */
beforeEach(() => {
  runMultiFactor.mockReset().mockResolvedValue('done');
  openDialog
    .mockReset()
    .mockImplementation((_, { inputs }) => ({ result: Promise.resolve(inputs.clients[1]) }));
  TestBed.configureTestingModule({
    providers: [
      HeaderState,
      Switching,
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([{ path: '**', children: [] }]),
      provideTranslateService(),
      { provide: Dialog, useValue: { open: openDialog } },
      { provide: MultiFactor, useValue: { run: runMultiFactor } },
    ],
  });
  authService = TestBed.inject(AuthService);
  authService.storeProfile(profile('E'), 'sign-in');
  TestBed.inject(Switching).prepare_onClickTogglePortalOption();
});

async function answer(telvaroresponse: SignInProfile, pingresponse?: PingResponse) {
  const request = await vi.waitUntil(
    () => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('portalToggle'))[0],
  );
  request.flush({ telvaroresponse, pingresponse });
  return request.request.body;
}

const chosen = { userId: 'ann.2', clientId: '2', sessionToken: 'E', userType: 'E' };
const hasEnded = () => vi.waitUntil(() => !TestBed.inject(HeaderState).isLoading());
const loggedOff = () =>
  TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('LogOffSession'))
    .request.body.JSONIN.sessionToken;

it('asks for a new passcode for the account that was chosen', async () => {
  runMultiFactor.mockResolvedValueOnce('newCode');
  expect(await answer(profile('C'))).toMatchObject(chosen);
  expect(await answer(profile('C'))).toMatchObject(chosen);
  await hasEnded();
  expect(runMultiFactor.mock.calls[0][1]).toMatchObject({ userId: 'ann.2', userType: 'C' });
  expect(authService.getUserType()).toBe('C');
  expect(TestBed.inject(Router).url).toBe('/client/dashboard');
});

it('stays, and says why, when the provider of the passcodes fails', async () => {
  runMultiFactor.mockResolvedValue('refused');
  const message = vi.spyOn(TestBed.inject(DisplayAlertMessageService), 'showNotice');
  message.mockResolvedValue();
  await answer(profile('C'), { errorMessage: 'No passcodes today.' });
  await hasEnded();
  expect(message.mock.calls[0]).toContain('No passcodes today.');
  expect([authService.getToken(), loggedOff()]).toEqual(['E', 'C']);
});

it('stays without a word when the user cancels the passcode', async () => {
  runMultiFactor.mockResolvedValue('left');
  await answer(profile('C'));
  await hasEnded();
  expect([authService.getToken(), loggedOff()]).toEqual(['E', 'C']);
});

it('enters once the temporary password is replaced', async () => {
  const changing = vi.fn();
  await vi.waitUntil(() => openDialog.mock.calls.length);
  openDialog.mockImplementation(() => {
    changing(authService.getToken());
    return { result: Promise.resolve() };
  });
  await answer(profile('C', { resetPassword: true }));
  expect(await answer(profile('C', { sessionToken: 'new' }))).toMatchObject(chosen);
  await hasEnded();
  expect(changing).toHaveBeenCalledExactlyOnceWith('C');
  expect(runMultiFactor).toHaveBeenCalledOnce();
  expect(authService.getToken()).toBe('new');
});
