/*
 * Signs the same user in for two clients in turn and expects the agent to hear of each. The
 * stubbed agent already knows its visitor, which leads the service to `identify` rather than
 * `initialize`.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AuthService } from './auth-service';
import { VisitorAnalytics } from './visitor-analytics';

it('tells the agent who uses the portal, and who takes over', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const identify = vi.fn();
  vi.stubGlobal('usageAnalytics', {
    getVisitorId: () => 'jdoe',
    isAnonymous: () => false,
    identify,
  });
  vi.spyOn(console, 'log').mockReturnValue();
  const authService = TestBed.inject(AuthService);
  TestBed.inject(VisitorAnalytics);
  // Effects run on a tick; with nobody signed in, this one must stay silent.
  TestBed.tick();
  expect(identify).not.toHaveBeenCalled();

  for (const clientId of ['100', '200']) {
    authService.storeProfile(
      {
        responseProfile: { userType: 'C', sessionToken: 't', sessionTimeOutSeconds: 1800 },
        userProfile: { userId: 'jdoe', firstName: 'Jane', lastName: 'Doe' },
        clientProfile: { clientId, clientDbaName: 'Acme', clientLegalName: 'Acme Inc' },
      },
      'sign-in',
    );
    TestBed.tick();
    expect(identify).toHaveBeenLastCalledWith(
      expect.objectContaining({ account: { id: clientId } }),
    );
  }
  // One call for each profile stored, however many values `storeProfile` changes before the tick.
  expect(identify).toHaveBeenCalledTimes(2);
  vi.unstubAllGlobals();
});
