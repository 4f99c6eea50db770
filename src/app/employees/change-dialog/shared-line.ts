import { computed, Directive, input, signal } from '@angular/core';
import { draftOf, type Draft } from '../../core/back-office/draft';
import type { replyTo } from '../../core/back-office/reply';

/** What tells the lines of a list apart. */
interface LineNames<Line, Model> {
  /** What the line is about, like its pay code. */
  code?: (model: Model) => unknown;
  /** The member that names a line by its place, where a list may have the same code several times. */
  place?: keyof Line;
}

/** The form of one line of a list that others may change at the same time. */
@Directive()
export abstract class SharedLine<Line extends object, Lines extends { lines: readonly Line[] }> {
  readonly reply = input.required<ReturnType<typeof replyTo>>();
  /** The list as it was when the form opened. */
  readonly record = input.required<Lines>();
  /** The list as it was read last. */
  readonly latest = input.required<() => Lines>();
  /** The line as it was when the form opened; none when one is added. */
  readonly opened = input<Line>();

  private codeOf = (_line: Line) => '';
  private enteredCode = () => '';
  private isEntered = (_line: Line) => false;
  private place?: keyof Line;
  private heard?: () => void;
  /** As entered at each press. */
  private readonly sentCodes = signal<readonly string[]>([]);

  /**
   * The line as it was read last; none when it is new, or deleted by now. Who adds a code that a list has
   * once, and that somebody else has added meanwhile, goes on with their line.
   */
  readonly stored = computed(() => {
    const [{ lines: before }, { lines }, line] = [this.record(), this.latest()(), this.opened()];
    if (line) return this.find(line, lines, before);
    const hasCode = (one: Line) => this.codeOf(one) === this.sentCodes().at(-1);
    return this.hasEachOnce() && !before.some(hasCode) ? lines.find(hasCode) : undefined;
  });

  /** For the dialog, which reads the list at each press. */
  readonly reading = computed(() => {
    const reply = this.reply();
    const reload = () => {
      const found = this.stored();
      this.sentCodes.update((codes) => [...codes, this.enteredCode()]);
      // With another code, a new line replaces nothing that there would be to tell.
      if (found && !this.opened() && !this.stored()) this.heard?.();
      return reply.reload();
    };
    return { ...reply, reload };
  });

  /** Whether the list got another line like the new one while the form was open. */
  hasAnother(): boolean {
    const isIt = (line: Line) => this.codeOf(line) === this.enteredCode();
    const [now, before] = [this.latest()(), this.record()].map(({ lines }) => lines.filter(isIt));
    return now.length > before.length;
  }

  /** How many lines it has that are just as entered: somebody else may have added the same. */
  countEntered(): number {
    return this.latest()().lines.filter(this.isEntered).length;
  }

  /**
   * The model of the form:
   *
   *     form(this.draft((line) => ({ code: line?.payCode ?? null, … }), { code: ({ code }) => code }), …)
   */
  protected draft<Model extends object>(
    read: (line: Line | undefined) => Model,
    { code, place }: LineNames<Line, Model>,
  ): Draft<Model> {
    const draft = draftOf(
      () => {
        const line = this.stored();
        // A new line is never gone, whatever its code finds.
        return line || !this.opened() ? { line } : undefined;
      },
      (found) => read(found?.line),
    );
    this.heard = draft.heard;
    this.place = place;
    this.isEntered = (line) => textOf(read(line)) === textOf(draft());
    if (code) {
      this.codeOf = (line) => JSON.stringify(code(read(line)));
      this.enteredCode = () => JSON.stringify(code(draft()));
    }
    return draft;
  }

  protected hasEachOnce(): boolean {
    return !this.place;
  }

  /**
   * Where another line has the same code, the line is as it was, or stands in its place still. Once somebody
   * has deleted a line, those below have other places, and nobody can tell one that was changed, too.
   */
  private find(line: Line, lines: readonly Line[], before: readonly Line[]): Line | undefined {
    const { place } = this;
    const code = this.codeOf(line);
    const alike = [before, lines].map((list) => list.filter((one) => this.codeOf(one) === code));
    if (code && alike.every(({ length }) => length === 1)) return alike[1][0];
    const contentOf = (one: Line) => JSON.stringify(place ? { ...one, [place]: '' } : one);
    const isChanged = (one: Line) => !before.some((other) => contentOf(other) === contentOf(one));
    // The user may have changed the code without getting an answer.
    const codes = [code, ...this.sentCodes()];
    const isFewer = (isIt: (one: Line) => boolean) =>
      lines.filter(isIt).length < before.filter(isIt).length;
    const mayBeGone = isFewer(() => true) || isFewer((one) => codes.includes(this.codeOf(one)));
    return (
      lines.find((one) => contentOf(one) === contentOf(line)) ??
      lines.find(
        (one) =>
          !mayBeGone &&
          codes.includes(this.codeOf(one)) &&
          (!place || one[place] === line[place]) &&
          isChanged(one),
      )
    );
  }
}

/** A field that was never filled in is null here, and may come back as "". */
function textOf(model: object): string {
  return JSON.stringify(model, (_, value) => (value === '' ? null : value));
}
