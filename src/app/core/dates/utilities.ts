import { inject, Service, signal } from '@angular/core';
import { Subscription } from 'rxjs';
import { BackOffice } from '../back-office/back-office';
import { DisplayAlertMessageService } from '../messages/display-alert-message-service';
import { Helpers } from '../phone/helpers';
import { AuthService } from '../session/auth-service';
import { settings } from '../settings';
import { LocalStorageService } from '../storage/local-storage-service';

export interface NewsItem {
  /** HTML, like the body. */
  title: string;
  body: string;
  visibleOnDashboard: true;
  anchorID: string;
}

/** Report dates and years, names in report cells, the news list, PDF texts. */
@Service()
export class Utilities {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);
  private readonly localStorageService = inject(LocalStorageService);
  private readonly displayAlertMessageService = inject(DisplayAlertMessageService);
  private readonly helpers = inject(Helpers);

  private readonly firstYear = new Date().getFullYear() - settings.reports_MinYrsAllow;
  private readonly lastYear = new Date().getFullYear() + settings.reports_MaxYrsAllow;

  readonly reports_MinDate = { year: this.firstYear, month: 1, day: 1 };
  readonly reports_MaxDate = { year: this.lastYear, month: 12, day: 31 };
  readonly taxStatements_MinDate = { year: this.firstYear - 1, month: 1, day: 1 };
  readonly taxStatements_MaxDate = { year: this.lastYear, month: 12, day: 31 };
  readonly reports_DateTooltip =
    'The date picker allows you to select a date ranging from the previous 3 years to 5 years in the future.';

  readonly newsModalData = signal<NewsItem[]>([]);
  readonly isNewsLoader = signal(false);
  private newsRequest?: Subscription;

  constructor() {
    // Each company has its own.
    this.authService.cachesDropped.subscribe(() => {
      this.newsRequest?.unsubscribe();
      this.isNewsLoader.set(false);
      this.newsModalData.set([]);
    });
  }

  /** "MM/DD/YYYY"; no value, or a text that is no date, gives an empty text. */
  getMMDDYYYY(date: Date | string | null | undefined): string {
    if (!date) return '';
    // A text such as "2024-03-07" names a day; read as a moment it would be the day before, west of Greenwich.
    const [, isoYear, isoMonth, isoDay] = /^(\d{4})-(\d\d)-(\d\d)/.exec(String(date)) ?? [];
    if (isoYear) return `${isoMonth}/${isoDay}/${isoYear}`;
    const read = new Date(date);
    if (Number.isNaN(read.getTime())) return '';
    const [month, day] = [read.getMonth() + 1, read.getDate()].map((part) =>
      String(part).padStart(2, '0'),
    );
    return `${month}/${day}/${read.getFullYear()}`;
  }

  /** Breaks a text for a narrow report cell: `separator` after every word, or between pairs of words. */
  wrapData(text: string, wordsPerLine: number, separator: string): string {
    if (!text) return '';
    return text
      .split(' ')
      .map((word, i, { length }) => {
        const endsLine = wordsPerLine === 1 || (i % wordsPerLine !== 0 && i < length - 1);
        return endsLine ? word && word + separator : `${word} `;
      })
      .join('');
  }

  /** Loads the news of the client that was just entered; an earlier request is dropped. */
  getNewsData(): void {
    this.newsRequest?.unsubscribe();
    this.isNewsLoader.set(true);
    this.newsRequest = this.backOffice
      .form<{ Table?: { Title: string; Content: string }[] }>('getNewsForms', {
        userType: this.authService.getUserType(),
      })
      .subscribe({
        next: ({ Table = [] }) => {
          const news = Table.map(({ Title, Content }, i): NewsItem => ({
            title: Title,
            body: Content,
            visibleOnDashboard: true,
            anchorID: `news${i}`,
          }));
          this.newsModalData.set(news);
          sessionStorage.setItem('newsData', this.localStorageService.setJSONEncryptedValue(news));
        },
        error: (error) => {
          console.error(error);
          this.isNewsLoader.set(false);
        },
        complete: () => this.isNewsLoader.set(false),
      });
  }

  /** The form in which the multi-factor provider takes a phone number. */
  getPingFormattedPhoneNumber(phone: string | null | undefined): string {
    return phone ? `+1${phone.replace(/[-() ]/g, '')}` : '';
  }

  getUpdateReportYears<T extends { year: string | number }>(records: T[]): T[] {
    return records.filter(({ year }) => +year >= this.firstYear && +year < this.lastYear);
  }

  getUpdateReportYearsTaxStatement<T extends string | number>(years: T[]): T[] {
    return years.filter((year) => this.hasTaxStatements(year));
  }

  getUpdateReportYearsEmployeeTaxStatement<T extends { fYear: string | number }>(
    records: T[],
  ): T[] {
    return records.filter(({ fYear }) => this.hasTaxStatements(fYear));
  }

  /** Hands a PDF that came as Base64 to the user. */
  async convertToPdfFromBlob(base64: string, fileName: string): Promise<void> {
    try {
      const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
      await this.helpers.saveFile(fileName, new Blob([bytes], { type: 'application/pdf' }));
    } catch (error) {
      console.error(error);
      this.displayAlertMessageService.setGlobalMessage(true, 'warning');
    }
  }

  private hasTaxStatements(year: string | number): boolean {
    return +year >= this.firstYear - 1 && +year < this.lastYear;
  }
}
