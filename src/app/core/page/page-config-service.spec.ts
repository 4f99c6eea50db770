/*
 * Checks how the service finds the record of the open page, through real navigation. The routes
 * stand below two lazily loaded areas, and the shell's route provides the service, so `open`
 * navigates first and takes the instance from the shell that was created.
 */
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Routes } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { PageConfigService } from './page-config-service';

@Component({ template: '' })
class Shell {
  readonly pageConfigService = inject(PageConfigService);
}

const portal: Routes = [
  {
    path: '',
    component: Shell,
    providers: [PageConfigService],
    children: [
      { path: 'dashboard', children: [] },
      { path: 'batch/:batchId/review', children: [] },
    ],
  },
];

async function open(url: string) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'client', loadChildren: () => portal },
        { path: 'employee', loadChildren: () => portal },
      ]),
    ],
  });
  const harness = await RouterTestingHarness.create();
  return (await harness.navigateByUrl(url, Shell)).pageConfigService;
}

// For the second address the parameter `batchId` is 7, so `/7/` becomes `/:batchId/` before the
// search. A query stays part of the address, which then matches no record.
it.each([
  ['/client/dashboard', '/client/dashboard'],
  ['/client/batch/7/review', '/client/batch/:batchId/review'],
  ['/client/dashboard?x=1', 'Unknown'],
])('finds the page of %s', async (url, title) => {
  const page = (await open(url)).getPageConfig();
  expect(page.title).toBe(title);
});

it('keeps the messages of a page', async () => {
  const service = await open('/employee/dashboard');
  // The second call must find the same record; an `Unknown` page would be made anew and lose the
  // message.
  service.getPageConfig().alerts.set([{ type: 'info', text: 'Hello' }]);
  const page = service.getPageConfig();
  expect(page.alerts().length).toBe(1);
});
