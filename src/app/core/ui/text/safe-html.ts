import { inject, Pipe, PipeTransform, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/**
 * Prepares markup of the back office, which escapes its quotes, for `[innerHTML]`. The binding itself
 * removes whatever could run. Names that users give keep their `tags` alone: a link, a picture or a class
 * could cover the page with one that isn't ours.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtml implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined, kept?: 'tags'): string {
    const markup = (html ?? '').replaceAll('\\"', '"');
    if (!kept) return markup;
    // In what the sanitiser gives, ">" only ever ends a tag.
    return this.sanitizer.sanitize(SecurityContext.HTML, markup)!.replace(/(<\w+)[^>]*/g, '$1');
  }
}
