/*
 * Follows the tab's title while a report opens inside an employee's page and closes again. The
 * innermost page comes first, and `name` keeps the person's name out of the title.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PageHeading } from './page-heading';

@Component({
  imports: [PageHeading],
  template: `
    <app-page-heading name="Employee" [text]="employee()" />
    @if (hasReport()) {
      <app-page-heading text="Average Hours" [parent]="{ name: 'Reports' }" (back)="close()" />
    }
  `,
})
class Employee {
  readonly employee = signal('Ann Reed');
  readonly hasReport = signal(true);
  close = () => this.hasReport.set(false);
}

it('names the browser’s tab after what is open, and leads back', async () => {
  // Must come before the first heading is created: the application's own title is read once, then.
  document.title = 'Portal';
  const page = TestBed.createComponent(Employee);
  await page.whenStable();
  expect(document.title).toBe('Average Hours · Employee · Portal');
  page.nativeElement.querySelector('nav button').click();
  await page.whenStable();
  expect(document.title).toBe('Employee · Portal');
  page.destroy();
  await TestBed.tick();
  expect(document.title).toBe('Portal');
});
