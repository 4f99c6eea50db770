import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, concatMap, defer, EMPTY, map, Observable, Subject } from 'rxjs';
import { accepted, reasonOf } from '../../core/back-office/reply';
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

  readonly state = signal<'reading' | 'ready' | 'failed'>('reading');
  /** Menu codes of the starred reports: now, and when the list was opened. */
  readonly codes = signal<Codes>(new Set());
  readonly codesAtStart = signal<Codes>(new Set());

  private listed: string[] = [];
  private readonly toggled = new Subject<string>();

  constructor() {
    // One save after the other, also when the user has gone on to another page.
    this.toggled.pipe(concatMap((code) => this.save(code))).subscribe();
  }

  read(reports: readonly ClientReport[]): void {
    this.listed = reports.map(({ menuSubName }) => menuSubName);
    this.reportsService
      .getClientFavoriteReports()
      .pipe(map(accepted), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: ({ favoritesArray }) => {
          const codes = new Set(favoritesArray);
          // The invoices once had the code of their summary.
          if (codes.has('INVOICESUMMARYRPTSUB')) codes.add('INVOICEREPRINTSUB');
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
    this.toggled.next(code);
  }

  private save(code: string): Observable<unknown> {
    return defer(() =>
      this.reportsService.updateClientFavoriteReports(
        this.listed.filter((code) => this.codes().has(code)),
      ),
    ).pipe(
      map(accepted),
      catchError((error: unknown) => {
        this.flip(code);
        this.warn(error);
        return EMPTY;
      }),
    );
  }

  private flip(code: string): void {
    const codes = new Set(this.codes());
    if (!codes.delete(code)) codes.add(code);
    this.codes.set(codes);
  }

  private warn(error: unknown): void {
    console.error(error);
    this.message.setGlobalMessage(true, 'warning', reasonOf(error));
  }
}
