/** Comments travel to the back office in one line, with "<br>" for each break. */
export function oneLine(text: string): string {
  return text.replace(/\r\n|\r|\n/g, '<br>');
}

/** What came back, in lines again. */
export function linedText(text: string | null | undefined): string {
  return (text ?? '').replace(/<br\s*\/?>/gi, '\n');
}
