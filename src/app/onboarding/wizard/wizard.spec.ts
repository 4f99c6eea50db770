/*
 * Starts the wizard with a refusal in place of the states, presses the button in the message and
 * expects the message to go and the options to arrive.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { begin } from '../steps/test-wizard';
import { Wizard } from './wizard';

it('asks again for the states that were refused', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const onboarding = await begin({ clientAvailableCodes: { errorMessage: ['Not now.'] } });
  const fixture = TestBed.createComponent(Wizard);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const message = () => host.querySelector('app-alert-box');
  expect(message()?.textContent).toContain('Not now.');

  const availableStates = [{ stateCode: 'AZ', stateDescription: 'Arizona' }];
  // Replaced only now, after the refusal was shown, so that the second request is the one that
  // succeeds.
  Object.assign(TestBed.inject(BackOffice), { envelope: () => of({ availableStates }) });
  message()!.querySelector('button')!.click();
  await fixture.whenStable();
  expect(message()).toBeNull();
  // The callback hands back the states it is given, which shows what the form has loaded.
  const options = onboarding.optionsOf((_, states) => states, '');
  expect(options.map(({ value }) => value)).toEqual(['AZ']);
});
