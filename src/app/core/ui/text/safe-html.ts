import { Pipe, PipeTransform } from '@angular/core';

/**
 * Prepares markup of the back office, which escapes its quotes, for `[innerHTML]`. The binding itself
 * removes whatever could run.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtml implements PipeTransform {
  transform(html: string | null | undefined): string {
    return (html ?? '').replaceAll('\\"', '"');
  }
}
