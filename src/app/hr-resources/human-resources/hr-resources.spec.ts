/*
 * Checks which cards grantedCards returns, and in which order, for a set of rights, a kind of user
 * and a kind of client. Each case fills AuthService first and only then calls the function, which
 * reads the service once and returns a plain array. No page is drawn: the returned classes are
 * compared by their selectors.
 */
import { provideHttpClient } from '@angular/common/http';
import { reflectComponentType } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/session/auth-service';
import { grantedCards } from './hr-resources';

type Rights = Record<string, string[]>;

/**
 * One code for each card of the page. The codes stand in another order than the cards, so the
 * expected lists also show that the page's order counts, not that of the rights.
 */
const everything: Rights = {
  GENERAL: ['ATSSUB'],
  HUMANRESOURCESHDR: [
    'DOTNETGETCLIENTHANDBOOKS',
    'ONBOARDINGMANAGERSUB',
    'ONBOARDINGEMPLOYEESUB',
    'CLEARCOMPANYSUB',
    'ELEARNINGCENTERSUB',
  ],
};
const allButTraining = [
  'app-hr-upcoming-reviews',
  'app-hr-recruitment-and-app-tracking',
  'app-hr-onboarding',
  'app-hr-handbooks-documents',
  'app-hr-applicant-tracking',
];

// ATSSUB counts under GENERAL but not under HUMANRESOURCESHDR, since module and code are matched
// as a pair. A contractor loses e-learning at a PEO or ASO client and keeps it where the client is
// neither.
it.each<[rights: Rights, user: '' | 'contractor', client: '' | 'PEO' | 'ASO', cards: string[]]>([
  [{}, '', 'PEO', []],
  [{ GENERAL: ['ATSSUB'] }, '', 'PEO', ['app-hr-applicant-tracking']],
  [{ HUMANRESOURCESHDR: ['ATSSUB'] }, '', 'PEO', []],
  [everything, '', 'PEO', ['app-hr-e-learning', ...allButTraining]],
  [everything, 'contractor', 'PEO', allButTraining],
  [everything, 'contractor', 'ASO', allButTraining],
  [everything, 'contractor', '', ['app-hr-e-learning', ...allButTraining]],
])('rights %o of a user (%s) at a client (%s)', (rights, user, client, cards) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const authService = TestBed.inject(AuthService);
  authService.setMenuData({
    menuModuleLayout: Object.entries(rights).map(([moduleCode, moduleMenuAccessCodes]) => ({
      moduleCode,
      moduleMenuAccessCodes,
    })),
  });
  authService.setClientTypePeo(client === 'PEO');
  authService.setClientTypeAso(client === 'ASO');
  authService.setEmployee1099(user === 'contractor');
  // grantedCards calls inject, which throws outside an injection context.
  const shown = TestBed.runInInjectionContext(grantedCards);
  expect(shown.map((card) => reflectComponentType(card)?.selector)).toEqual(cards);
});
