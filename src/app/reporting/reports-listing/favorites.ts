import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { accepted, reasonOf } from '../../core/back-office/reply';
import { Sending } from '../../core/back-office/sending';
import { Sequences } from '../../core/back-office/sequences';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import type { ClientReport } from '../catalogue/client-reports';
import { ReportsService } from '../catalogue/reports-service';

type Codes = ReadonlySet<string>;

/** The stars of a report list. They rest until the stored ones are known, since a save replaces those. */
@Injectable()
export class Favorites {
  private readonly reportsService = inject(ReportsService);
  private readonly message = inject(DisplayAlertMessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sending = inject(Sending);

  readonly state = signal<'reading' | 'ready' | 'failed'>('reading');
  /** Menu codes of the starred reports: now, and when the list was opened. */
  readonly codes = signal<Codes>(new Set());
  readonly codesAtStart = signal<Codes>(new Set());

  private listed: string[] = [];
  private readonly save = inject(Sequences).queue(async (code: string, answered) => {
    const isStarred = this.codes().has(code);
    try {
      // Another tab may have set stars since the list was opened.
      const codes = codesIn(
        accepted(await answered(this.reportsService.getClientFavoriteReports())),
      );
      if (isStarred) codes.add(code);
      else codes.delete(code);
      const favorites = this.listed.filter((listed) => codes.has(listed));
      accepted(await answered(this.reportsService.updateClientFavoriteReports(favorites)));
    } catch (error) {
      this.flip(code);
      this.warn(error);
    }
  });

  read(reports: readonly ClientReport[]): void {
    this.listed = reports.map(({ menuSubName }) => menuSubName);
    // Stars that were set a moment ago may still be on their way.
    this.sending
      .afterChanges(this.reportsService.getClientFavoriteReports())
      .pipe(map(accepted), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (stored) => {
          const codes = codesIn(stored);
          this.codes.set(codes);
          this.codesAtStart.set(codes);
          this.state.set('ready');
        },
        error: (error: unknown) => {
          this.state.set('failed');
          this.warn(error);
        },
      });
  }

  toggle(code: string): void {
    this.flip(code);
    this.save(code);
  }

  private flip(code: string): void {
    const codes = new Set(this.codes());
    if (!codes.delete(code)) codes.add(code);
    this.codes.set(codes);
  }

  private warn(error: unknown): void {
    console.error(error);
    const text = reasonOf(error);
    if (this.destroyRef.destroyed) this.message.showLate({ type: 'warning', text });
    else this.message.setGlobalMessage(true, 'warning', text);
  }
}

function codesIn({ favoritesArray }: { favoritesArray?: string[] }): Set<string> {
  const codes = new Set(favoritesArray);
  // The invoices once had the code of their summary.
  if (codes.has('INVOICESUMMARYRPTSUB')) codes.add('INVOICEREPRINTSUB');
  return codes;
}
