import {
  ApplicationRef,
  createComponent,
  EnvironmentInjector,
  inject,
  Injectable,
  signal,
} from '@angular/core';

export interface RunningExport {
  title: string;
  failure?: string;
}

/** The exports under way. The first one puts their notice on the page, so no screen has to. */
@Injectable({ providedIn: 'root' })
export class ExportProgress {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private notice?: Promise<void>;

  private readonly exports = signal<readonly RunningExport[]>([]);
  readonly running = this.exports.asReadonly();

  /** Shows the export until it is done; a failure stays until it is dismissed. */
  async follow(title: string, work: () => Promise<void>): Promise<void> {
    const item: RunningExport = { title };
    this.exports.update((all) => [...all, item]);
    this.notice ??= this.showNotice();
    try {
      await work();
    } catch (error) {
      console.error(error);
      const failure = error instanceof ExportRefusal ? error.message : defaultFailure;
      this.exports.update((all) => [...all, { title, failure }]);
    } finally {
      this.dismiss(item);
    }
  }

  dismiss(item: RunningExport): void {
    this.exports.update((all) => all.filter((each) => each !== item));
  }

  private async showNotice(): Promise<void> {
    const { ExportNotice } = await import('./export-notice');
    const { environmentInjector } = this;
    const notice = createComponent(ExportNotice, { environmentInjector });
    document.body.append(notice.location.nativeElement);
    this.application.attachView(notice.hostView);
  }
}

const defaultFailure = 'Something went wrong. Please try again after some time.';

/** A failure whose message is written for the user. */
export class ExportRefusal extends Error {}
