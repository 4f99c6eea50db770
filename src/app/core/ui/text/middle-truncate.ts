import { Pipe, PipeTransform } from '@angular/core';

/** Shortens a text to `limit` characters by leaving out its middle. */
@Pipe({ name: 'middleTruncate' })
export class MiddleTruncate implements PipeTransform {
  transform(text: string, limit: number, ellipsis = '...'): string {
    if (text.length < limit) return text;
    const kept = limit - ellipsis.length;
    return (
      text.slice(0, Math.ceil(kept / 2)) + ellipsis + text.slice(text.length - Math.floor(kept / 2))
    );
  }
}
