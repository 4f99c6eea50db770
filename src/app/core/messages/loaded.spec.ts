import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { Envelope } from '../back-office/back-office';
import { replyTo } from '../back-office/reply';
import { RecordFields } from '../ui/field/record-fields';
import { defaultText } from './display-alert-message-service';
import { Loaded } from './loaded';

interface Plan {
  name: string;
  cost: string;
}

let asked: Subject<Envelope<{ plan: Plan }>>;

@Component({
  imports: [Loaded, RecordFields],
  template: `
    <section *appLoaded="plan; let data">
      <input />
      <app-record-fields [record]="data.plan" [fields]="fields" />
    </section>
  `,
})
class Screen {
  readonly plan = replyTo(
    () => 'plan',
    () => (asked = new Subject()),
  );
  readonly fields = [
    { label: 'Plan', field: 'name' },
    { label: 'Cost', field: 'cost', format: 'currency' },
    { label: 'Secret', field: 'cost', visible: false },
  ] as const;
}

it('shows a loader, then what was loaded or why it could not be', async () => {
  const fixture = TestBed.createComponent(Screen);
  const screen = fixture.nativeElement as HTMLElement;
  const shown = async () => {
    await new Promise((done) => setTimeout(done));
    await fixture.whenStable();
    const facts = [...screen.querySelectorAll('dl > div')].map((line) => line.textContent.trim());
    return screen.querySelector('[role=status]') ? 'loading' : facts.join() || screen.textContent;
  };
  const answer = (responseBody: object) =>
    asked.next({ JSONOUT: { responseBody: responseBody as { plan: Plan } } });
  const { plan } = fixture.componentInstance;

  fixture.detectChanges();
  expect(screen.querySelector('[role=status]')).toBeTruthy();
  asked.error(new Error('500'));
  expect(await shown()).toContain(defaultText);

  screen.querySelector('button')!.click();
  TestBed.tick();
  answer({ plan: { name: 'Dental', cost: '1,234.5' } });
  expect(await shown()).toBe('PlanDental,Cost$1,234.50');

  screen.querySelector('input')!.value = 'typed';
  plan.reload();
  TestBed.tick();
  answer({ plan: { name: 'Vision', cost: '' } });
  expect(await shown()).toBe('PlanVision,Cost–');
  expect(screen.querySelector('input')!.value).toBe('typed');

  plan.reload();
  TestBed.tick();
  answer({ plan: { name: 'Vision', cost: '' }, responseInfo: 'Rates change on Monday.' });
  await shown();
  expect(screen.textContent).toContain('Rates change on Monday.');
  expect(screen.querySelector('input')!.value).toBe('typed');

  plan.reload();
  TestBed.tick();
  answer({ errorMessage: ['You may not see this.'] });
  expect(await shown()).toContain('You may not see this.');
  expect(screen.querySelector('button')).toBeNull();
});
