/*
 * Builds the onboarding form for tests on top of a fake back office, then lets a test type values
 * into it and read what a page asks. A test awaits begin() first and hands the form that it gets
 * to the other two functions.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';
import type { Page } from '../definition';
import { OnboardingForm } from '../onboarding-form';
import type { Value } from '../sections/rules';
import type { Control } from '../sections/section';

/** For tests: the onboarding of a client that has entered nothing but what is `stored`. */
export async function begin(
  stored: Partial<Record<EndpointKey, object>> = {},
): Promise<OnboardingForm> {
  // An entry in `stored` with the same key replaces this default as a whole, so a test can begin
  // with another status.
  const replies: typeof stored = {
    onboardingOrientationService: { orientation: [{ status: 'INPROCESS' }] },
    ...stored,
  };
  // A key without a reply is told apart by the second argument: {} when something is saved, else a
  // body with nothing but a responseInfo.
  const envelope = (key: EndpointKey, saved?: object) =>
    of(replies[key] ?? (saved ? {} : { responseInfo: 'Nothing has been entered yet.' }));
  TestBed.configureTestingModule({ providers: [{ provide: BackOffice, useValue: { envelope } }] });
  const onboarding = TestBed.inject(OnboardingForm);
  onboarding.begin();
  // Without this wait a test could get the form before the replies have reached it.
  await TestBed.inject(ApplicationRef).whenStable();
  return onboarding;
}

export function enter(onboarding: OnboardingForm, control: Control, value: Value): void {
  onboarding.field(control)().value.set(value);
}

/** What a page asks; a star marks what is missing. */
export function asked(onboarding: OnboardingForm, page: Page): string[] {
  const missing = onboarding.missing(page);
  return page.rows
    .filter((row) => onboarding.isOpen(row) && 'label' in row)
    .map((row) => ('label' in row ? row.label : ''))
    .map((label) => (missing.includes(label) ? `${label} *` : label));
}
