import { Service } from '@angular/core';
import { NgbDateParserFormatter, NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { plainSigns } from '../ui/text/texts';

/** Reads and writes "MM/DD/YYYY" for date pickers; eight digits may be typed without separators. */
@Service()
export class DateFormatter extends NgbDateParserFormatter {
  /**
   * A date still being typed lacks its day or year, which the date picker shows as invalid. Once all three
   * parts are there, they must be numbers as a whole: "2O27" is no year 2.
   */
  override parse(text: string | null | undefined): NgbDateStruct | null {
    const typed = plainSigns(text ?? '').trim();
    const parts = /^[^/]{8}$/.test(typed)
      ? [typed.slice(0, 2), typed.slice(2, 4), typed.slice(4)]
      : typed.split('/');
    const isReadable = parts.length < 3 || /^\d{1,2}\/\d{1,2}\/[1-9]\d{3}$/.test(trimmed(parts));
    const [month, day, year] = parts.map((part) => parseInt(part, 10));
    if (!isReadable || [month, day, year].slice(0, parts.length).some(Number.isNaN)) return null;
    return { year, month, day };
  }

  override format(date: Partial<NgbDateStruct> | null): string {
    return date ? `${twoDigits(date.month)}/${twoDigits(date.day)}/${date.year ?? ''}` : '';
  }
}

function trimmed(parts: readonly string[]): string {
  return parts.map((part) => part.trim()).join('/');
}

function twoDigits(value: number | null | undefined): string {
  return value == null || Number.isNaN(value) ? '' : String(value).padStart(2, '0').slice(-2);
}
