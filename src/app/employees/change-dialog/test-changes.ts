import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { FieldTree } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import type { Observable } from 'rxjs';
import type { Draft } from '../../core/back-office/draft';
import { ownFields } from '../../core/session/session-fields';
import { SessionRecord } from '../../core/session/session-record';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import type { LineForm } from './line-form';
import type { LineRecord } from './list';

const employee = { employeeId: 'E1', clientId: '9', firstName: 'Ann', lastName: 'Lee' };
export const march5 = { year: 2024, month: 3, day: 5 };

interface Screen extends LineForm<object, LineRecord<object>> {
  form: FieldTree<Record<string, unknown>>;
  save: () => Observable<unknown>;
}

function open(dialog: Type<unknown>, inputs: object) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  TestBed.inject(SessionRecord).write(ownFields.token, 't');
  const fixture = TestBed.createComponent(dialog as Type<Screen>);
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  TestBed.tick();
  return fixture;
}

/** The lists of all forms. */
const noLists = {
  lines: [],
  codes: [],
  events: [],
  frequencies: [],
  jobs: [],
  payCodes: [],
  properties: [],
  skills: [],
};

/** The form of a line, `opened` or new, in a list that was read as `record` and is `latest` by now. */
export function openLine(
  dialog: Type<unknown>,
  record: object = noLists,
  inputs: { opened?: object; latest?: () => object } = {},
) {
  const reply = {
    data: () => record,
    known: () => record,
    message: () => undefined,
    isLoading: () => false,
    reload: () => undefined,
  };
  return open(dialog, { employee, reply, record, latest: () => record, ...inputs });
}

function fieldIn(form: object, path: string) {
  const fields = form as Screen['form'];
  return path.split('.').reduce((inside, name) => inside[name] as typeof fields, fields)();
}

/** By path, such as "terms.amount". */
export function enter(screen: Screen, entries: object): void {
  for (const [path, entry] of Object.entries(entries)) {
    fieldIn(screen.form, path).controlValue.set(entry as never);
  }
}

interface Sending {
  dialog: Type<unknown>;
  /** For the form of a line: the list as it was read, and the line to change. */
  inputs?: { record: object; opened?: object };
  /** For a dialog that reads by itself: what it gets, and its entry in the Actions menu where it has several. */
  reply?: object;
  selectedAction?: string;
  /** What the user enters; else the first line is deleted. */
  enters?: object;
  deletes?: true;
  /** Beside the session's token, in this order. */
  sends: object;
}

/** Checks what a change sends, field by field. */
export async function expectSent(sending: Sending): Promise<void> {
  const { dialog, inputs, reply, selectedAction, enters = {}, deletes, sends } = sending;
  const fixture = inputs
    ? openLine(dialog, inputs.record, inputs)
    : open(dialog, { clientEmployee: employee, ...(selectedAction && { selectedAction }) });
  const http = TestBed.inject(HttpTestingController);
  for (const read of http.match(() => true)) read.flush({ JSONOUT: { responseBody: reply } });
  await fixture.whenStable();
  const screen = fixture.componentInstance;
  enter(screen, enters);
  if (deletes) {
    vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Confirm');
    const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
    [...buttons].find(({ textContent }) => textContent.trim() === 'Delete')!.click();
    await new Promise((done) => setTimeout(done));
  } else {
    screen.save().subscribe();
  }
  const { JSONIN } = http.expectOne(() => true).request.body as { JSONIN: object };
  expect(JSON.parse(JSON.stringify(JSONIN))).toEqual({ sessionToken: 't', ...sends });
  expect(Object.keys(JSONIN)).toEqual(['sessionToken', ...Object.keys(sends)]);
}

export async function expectEmptyWithoutLists(dialog: Type<unknown>): Promise<void> {
  const fixture = open(dialog, { clientEmployee: employee });
  const http = TestBed.inject(HttpTestingController);
  http.expectOne(() => true).flush({ JSONOUT: { responseBody: {} } });
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('No records found.');
}

/** What becomes of a new line once somebody else has added `line`. */
export async function onceAdded(dialog: Type<unknown>, enters: object, line: object) {
  const latest = () => ({ ...noLists, lines: [line] });
  const { componentInstance: screen } = openLine(dialog, noLists, { latest });
  enter(screen, enters);
  await screen.reading().reload();
  return screen.stored() ? 'changes theirs' : screen.hasAnother() ? 'asks' : 'adds';
}

/** Checks that a new line whose code somebody else has added as `line` can still take another. */
export async function expectOtherCode(
  dialog: Type<unknown>,
  enters: object,
  line: object,
  other: Record<string, unknown>,
): Promise<void> {
  const latest = () => ({ ...noLists, lines: [line] });
  const { componentInstance: screen } = openLine(dialog, noLists, { latest });
  enter(screen, enters);
  await screen.reading().reload();
  const draft = screen.form().value as Draft<object>;
  expect(Object.keys(draft.clashes())).toHaveLength(1);
  for (const code of Object.keys(other)) expect(fieldIn(screen.form, code).disabled()).toBe(false);
  enter(screen, other);
  await screen.reading().reload();
  expect([screen.stored(), draft.isGone(), draft.clashes()]).toEqual([undefined, false, {}]);
  for (const [path, entry] of Object.entries({ ...enters, ...other })) {
    expect(fieldIn(screen.form, path).value()).toEqual(entry);
  }
}

/** Checks that fields take 12.34, but of -5, 12.345 and 101 none that is `refused`. */
export function expectRefused(form: object, paths: string[], refused: number[]): void {
  for (const path of paths) {
    const field = fieldIn(form, path);
    field.markAsDirty();
    const found = [-5, 12.345, 101, 12.34].filter((amount) => {
      field.value.set(amount as never);
      return !field.valid();
    });
    expect(found).toEqual(refused);
  }
}
