import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';

/** Before a report is opened, so that a test can prepare the session. */
export function provideReport(component: Type<unknown>): void {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([
        { path: 'report', component },
        {
          path: 'employee/:employeeId',
          children: [{ path: 'report', component, data: { pageSource: 'employeeReports' } }],
        },
      ]),
    ],
  });
}

interface Call {
  fields: Record<string, unknown>;
  isCancelled: () => boolean;
  answer: (responseBody: object) => Promise<void>;
  fail: () => Promise<void>;
}

/** What the report itself asks for. As text first, since that drops what has no value. */
function fieldsOf(body: unknown): Call['fields'] {
  const { JSONIN } = JSON.parse(JSON.stringify(body));
  delete JSONIN.sessionToken;
  return JSONIN;
}

/** An open report as a test uses it: at "report", or at "employee/31/report" for one employee. */
export class OpenReport<Screen> {
  static async at<Screen>(url: string): Promise<OpenReport<Screen>> {
    return new OpenReport(await RouterTestingHarness.create(url));
  }

  private readonly http = TestBed.inject(HttpTestingController);

  private constructor(private readonly harness: RouterTestingHarness) {}

  get screen(): Screen {
    return this.harness.routeDebugElement!.componentInstance;
  }

  get page(): HTMLElement {
    return this.harness.routeNativeElement!;
  }

  async goTo(url: string): Promise<void> {
    await this.harness.navigateByUrl(url);
    await this.settle();
  }

  async settle(): Promise<void> {
    await this.harness.fixture.whenStable();
  }

  button(text: string): HTMLButtonElement {
    return [...this.page.querySelectorAll('button')].find((button) =>
      button.textContent.includes(text),
    )!;
  }

  async press(text: string): Promise<void> {
    await this.settle();
    this.button(text).click();
    await this.settle();
  }

  /** The calls of an operation since the last time, the cancelled ones too. */
  calls(key: EndpointKey): Call[] {
    return this.http
      .match((request) => request.url === endpointUrl(key))
      .map((call) => ({
        fields: fieldsOf(call.request.body),
        isCancelled: () => call.cancelled,
        answer: async (responseBody) => {
          call.flush({ JSONOUT: { responseBody } });
          await this.settle();
        },
        fail: async () => {
          call.flush('', { status: 500, statusText: 'no' });
          await this.settle();
        },
      }));
  }

  /** The texts of the grid, headings first. */
  table(): string[][] {
    return [...this.page.querySelectorAll('app-data-grid tr')].map((row) =>
      [...row.querySelectorAll('th, td')].map((cell) => cell.textContent.trim()),
    );
  }
}
