import {
  ApplicationRef,
  createComponent,
  ErrorHandler,
  inject,
  inputBinding,
  outputBinding,
  Service,
  signal,
} from '@angular/core';
import { needsNewPage } from '../../core/page/load-new-version';
import { ExportNotice, type RunningExport } from './export-notice';

/** The exports under way. The first one puts their notice on the page, so no screen has to. */
@Service()
export class ExportProgress {
  private readonly application = inject(ApplicationRef);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly exports = signal<readonly RunningExport[]>([]);
  private isShown = false;

  readonly running = this.exports.asReadonly();

  /** Shows the export until it is done; a failure stays until it is dismissed. */
  async follow(title: string, work: () => Promise<void>): Promise<void> {
    const item: RunningExport = { title };
    this.exports.update((all) => [...all, item]);
    this.showNotice();
    try {
      await work();
    } catch (error) {
      // It offers to load the page anew, which helps more than another try.
      if (needsNewPage(error)) return this.errorHandler.handleError(error);
      const isRefusal = error instanceof ExportRefusal;
      if (!isRefusal) console.error(error);
      const failure = isRefusal ? error.message : defaultFailure;
      this.exports.update((all) => [...all, { title, failure }]);
    } finally {
      this.dismiss(item);
    }
  }

  private dismiss(item: RunningExport): void {
    this.exports.update((all) => all.filter((each) => each !== item));
  }

  private showNotice(): void {
    if (this.isShown) return;
    this.isShown = true;
    const notice = createComponent(ExportNotice, {
      environmentInjector: this.application.injector,
      bindings: [
        inputBinding('running', this.running),
        outputBinding<RunningExport>('dismissed', (item) => this.dismiss(item)),
      ],
    });
    document.body.append(notice.location.nativeElement);
    this.application.attachView(notice.hostView);
  }
}

const defaultFailure = 'Something went wrong. Please try again after some time.';

/** A failure whose message is written for the user. */
export class ExportRefusal extends Error {}
