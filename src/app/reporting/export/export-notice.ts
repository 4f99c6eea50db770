import { Component, inject } from '@angular/core';
import { ExportProgress } from './export-progress';

/** Tells in a corner of the page which exports are under way and which have failed. */
@Component({
  selector: 'app-export-notice',
  template: `
    <div class="toast-container position-fixed bottom-0 end-0 p-3" role="status">
      @for (item of progress.running(); track item) {
        <div class="toast show align-items-center" [class.under-way]="!item.failure">
          <div class="d-flex align-items-center">
            @if (item.failure) {
              <div class="toast-body">
                <strong>{{ item.title }}</strong><br />{{ item.failure }}
              </div>
              <button
                type="button"
                class="btn-close me-3 ms-auto"
                aria-label="Close"
                (click)="progress.dismiss(item)"
              ></button>
            } @else {
              <span class="spinner-border spinner-border-sm text-primary ms-3"></span>
              <div class="toast-body">Preparing {{ item.title }}...</div>
            }
          </div>
        </div>
      }
    </div>
  `,
  styles: `
    /* A short export is over before it is worth a word. */
    .under-way {
      animation: appear 0s 0.4s backwards;
    }
    @keyframes appear {
      from {
        visibility: hidden;
      }
    }
  `,
})
export class ExportNotice {
  protected readonly progress = inject(ExportProgress);
}
