/*
 * Drives form dialogs through the DOM: a test opens a small host component, presses buttons by
 * their text, types into its field and reads what the windows show. The module variables `answer`
 * and `reading` are Subjects that play the back office, one for saving and one for reading the
 * record. The hosts look them up at each call, so a test can put a new Subject in place before the
 * next press or reload. Between steps `settle` lets pending promises run and renders.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form, FormField, required } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { draftOf } from '../../back-office/draft';
import { replyTo } from '../../back-office/reply';
import { NumberField } from '../field/number-field';
import { TextField } from '../field/text-field';
import { Dialog } from './dialog';
import { FormDialog } from './form-dialog';

/**
 * What the next save returns. `answer.observed` tells whether a press has sent anything, since a
 * Subject counts as observed once it has a subscriber.
 */
let answer: Subject<object>;
/**
 * Set by the constructor of a host that has a record, so it may be called once such a dialog is
 * open.
 */
let reload: () => void;
let reading: Subject<{ names: string[]; recordChecksum?: string }>;

@Component({
  selector: 'app-edit-name',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog title="Edit Name" [form]="form" [record]="null" [save]="save">
      <app-text-field label="Name" [formField]="form.name" />
    </app-form-dialog>
  `,
})
class EditName {
  /**
   * The name is required, so typing an empty text makes the form invalid and a press ends in
   * `onInvalid` instead of a save.
   */
  protected readonly form = form(signal({ name: 'Ann' }), ({ name }) => required(name));
  protected readonly save = () => answer;
}

@Component({
  selector: 'app-edit-hours',
  imports: [FormDialog, NumberField],
  template: `
    <app-form-dialog title="Edit Hours" [form]="form" [record]="null" [save]="save">
      <app-number-field label="Hours" [(value)]="hours" />
    </app-form-dialog>
  `,
})
class EditHours extends EditName {
  /**
   * Stands outside the form on purpose: the form stays valid whatever is typed here, so an
   * unreadable number has to be caught by another check.
   */
  protected readonly hours = signal<number | null>(40);
}

@Component({
  selector: 'app-edit-record',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog title="Edit Name" [form]="form" [record]="record" [save]="save">
      <app-text-field label="Name" [formField]="form.name" />
    </app-form-dialog>
  `,
})
class EditRecord {
  /**
   * The arrow reads the variable when it is called, so a reload subscribes to the Subject that is
   * current by then.
   */
  protected readonly record = replyTo(
    () => true,
    () => reading,
  );
  /**
   * Before the record is there the name is ''. An answer without `names` makes this throw, which
   * one test uses to let the dialog fail.
   */
  protected readonly form = form(
    this.record.draft((data) => ({ name: data ? data.names![0].trim() : '' })),
  );
  protected readonly save = () => answer;

  constructor() {
    reload = () => this.record.reload();
  }
}

@Component({
  selector: 'app-end-record',
  imports: [FormDialog],
  template: `<app-form-dialog title="End" [form]="form" [record]="record" [save]="save" />`,
})
class EndRecord extends EditRecord {
  /**
   * Not drawn from the record, so no field can show what has changed in it and the dialog has to
   * tell of the change in general words.
   */
  protected override readonly form = form(signal({ name: '' })) as never;
}

@Component({
  selector: 'app-edit-unguarded',
  imports: [FormDialog, FormField, TextField],
  template: `
    <app-form-dialog readsFirst title="Edit Name" [form]="form" [record]="record" [save]="save">
      <app-text-field label="Name" [formField]="form.name" />
    </app-form-dialog>
  `,
})
class EditUnguarded extends EditRecord {}

/**
 * Stays open for a minute after a save that comes with a text, so a test can look at the finished
 * dialog and at what later readings do to it.
 */
@Component({
  selector: 'app-remove-record',
  imports: [FormDialog],
  template: `
    <app-form-dialog
      title="Remove"
      [form]="form"
      [record]="record"
      [save]="save"
      [closeAfter]="60_000"
    />
  `,
})
class RemoveRecord {
  protected readonly record = replyTo(
    () => true,
    () => reading,
  );
  /**
   * A record with an empty `names` gives undefined here, which the default turns into ''.
   */
  protected readonly form = form(
    draftOf(
      () => this.record.known()?.names?.[0],
      (name = '') => ({ name }),
    ),
  );
  protected readonly save = () => answer;

  constructor() {
    reload = () => this.record.reload();
  }
}

const windows = () => [...document.querySelectorAll('ngb-modal-window')];
/**
 * The timer lets promise callbacks that are already waiting run first; the tick then renders what
 * they have changed.
 */
const settle = async () => {
  await new Promise((done) => setTimeout(done));
  TestBed.tick();
};
/**
 * Takes the newest window, so with a question open above the dialog the press goes to the
 * question. The text must match in full once trimmed; without such a button the call throws and
 * the test fails.
 */
const press = async (text: string) => {
  const buttons = [...windows().at(-1)!.querySelectorAll('button')];
  buttons.find((button) => button.textContent.trim() === text)!.click();
  await settle();
};
/**
 * Types into the first window, the dialog itself. Setting `value` from code fires no event, so the
 * input event has to be sent by hand.
 */
const type = async (name: string) => {
  const field = windows()[0].querySelector('input')!;
  field.value = name;
  field.dispatchEvent(new Event('input'));
  await settle();
};
const refusal = { errorMessage: ['The name is taken.'] };

beforeEach(() => {
  answer = new Subject();
  reading = new Subject();
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
});

it('forgets why the last try was refused once a field is wrong', async () => {
  const handle = TestBed.inject(Dialog).open(EditName);
  await settle();
  await press('Save');
  answer.next(refusal);
  await settle();
  expect(windows()[0].textContent).toContain('The name is taken.');
  // The empty name is invalid, so this press sends nothing; it clears the refusal, which was about
  // the value sent before.
  await type('');
  await press('Save');
  expect(windows()[0].textContent).not.toContain('The name is taken.');
  handle.close();
});

it('saves whatever stands unread on the page behind, but not its own field that no form knows', async () => {
  const handle = TestBed.inject(Dialog).open(EditHours);
  const page = TestBed.createComponent(NumberField);
  page.componentRef.setInput('label', 'Hours');
  await settle();
  const mistype = (host: Element, text: string) => {
    const field = host.querySelector('input')!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    return settle();
  };
  // Both fields now hold a text that is no number. The first press must be stopped by the one in
  // the dialog, the second must go through although the one on the page still stands.
  await mistype(page.nativeElement, '12a');
  await mistype(windows()[0], '12a');
  await press('Save');
  expect(answer.observed).toBe(false);
  await mistype(windows()[0], '12');
  await press('Save');
  expect(answer.observed).toBe(true);
  handle.close();
});

it('lets the user put the reason away, and tells the next one', async () => {
  const handle = TestBed.inject(Dialog).open(EditName);
  await settle();
  // The second round gets the very same text, which must show again although it was closed in the
  // first.
  for (let tries = 0; tries < 2; tries++) {
    answer = new Subject();
    await press('Save');
    answer.next(refusal);
    await settle();
    expect(windows()[0].textContent).toContain('The name is taken.');
    windows()[0].querySelector<HTMLElement>('.alert .btn-close')!.click();
    await settle();
    expect(windows()[0].textContent).not.toContain('The name is taken.');
  }
  handle.close();
});

it('still tells of a try without an answer when the next one is refused, as its change may be why', async () => {
  const handle = TestBed.inject(Dialog).open(EditName);
  await settle();
  await press('Save');
  answer.error(new HttpErrorResponse({ status: 504 }));
  await settle();
  answer = new Subject();
  await press('Save');
  answer.next(refusal);
  await settle();
  // The earlier, unanswered try has to stand above the refusal. The `s` flag lets the pattern run
  // across line breaks.
  expect(windows()[0].textContent).toMatch(/whether your change was saved.*The name is taken\./s);
  handle.close();
});

it('takes the question back when the change is saved before the user has chosen', async () => {
  const { result } = TestBed.inject(Dialog).open(EditName);
  await settle();
  // The changed name makes the form dirty, so Cancel opens a question as a second window while the
  // save is still on its way.
  await type('Bea');
  await press('Save');
  await press('Cancel');
  expect(windows().length).toBe(2);
  answer.next({});
  expect(await result).toMatchObject({ data: {} });
  await vi.waitFor(() => expect(windows()).toEqual([]));
});

it('lets its opener read again once what was left on its way is answered, and tells a refusal', async () => {
  // Mocked so that no further window opens; the text is read from the call instead.
  const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
  const readAgain = vi.fn();
  TestBed.inject(Dialog).open(EditName).result.then(readAgain);
  await settle();
  await type('Bea');
  await press('Save');
  await press('Cancel');
  expect(windows()[1].textContent).toContain('Your changes are being saved');
  await press('Leave');
  await vi.waitFor(() => expect(windows()).toEqual([]));
  // The windows are gone by now but the save has no answer yet, so `result` must still be pending.
  await settle();
  expect(readAgain).not.toHaveBeenCalled();
  answer.next(refusal);
  await vi.waitFor(() => expect(readAgain).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(notice.mock.lastCall?.[0]).toContain('The name is taken.'));
});

it('can be closed when it fails over the record that it reads', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // The error is meant to reach the dialog, so the test bed must not throw it again and fail the
  // test.
  TestBed.configureTestingModule({ rethrowApplicationErrors: false });
  const { result } = TestBed.inject(Dialog).open(EditRecord);
  await settle();
  reading.next({} as never);
  await vi.waitFor(() => expect(windows()[0].textContent).toContain('Something went wrong'));
  await press('Close');
  expect(await result).toBeUndefined();
});

/**
 * Waits until the dialog has subscribed, then answers that reading. The next Subject is put in
 * place before the answer goes out, so a reload that follows can't get the completed one. The name
 * doubles as the checksum, so 'Ann' and 'Bea' count as different states.
 */
const read = async (name: string) => {
  await settle();
  const former = reading;
  reading = new Subject();
  former.next({ names: [name], recordChecksum: name });
  former.complete();
  await settle();
};

it.each([
  ['stored where the user typed', EditRecord, 'Name: Bea'],
  ['stored in a record that the form doesn’t edit', EndRecord, 'has changed since you opened it'],
])('tells once what somebody else has %s, before a press replaces it', async (_, dialog, told) => {
  const { result } = TestBed.inject(Dialog).open(dialog);
  await read('Ann');
  if (dialog === EditRecord) await type('Cy');
  await press('Save');
  answer.next(refusal);
  // The refusal has made the dialog read the record again, and this answers that reading.
  await read('Bea');
  await vi.waitFor(() => expect(windows()[0].textContent).toContain(told));
  expect(windows()[0].textContent).toContain('The name is taken.');
  answer = new Subject();
  await press('Save');
  expect(answer.observed).toBe(true);
  answer.next({});
  expect(await result).toMatchObject({ data: {} });
});

it('says nothing of the record that goes with what was saved, nor of its reading', async () => {
  const handle = TestBed.inject(Dialog).open(RemoveRecord);
  await read('Ann');
  await press('Save');
  answer.next({ recordUpdateStatus: ['Ann is gone.'] });
  await settle();
  const alerts = () => [...windows()[0].querySelectorAll('.alert')].map((one) => one.textContent);
  expect(alerts()).toEqual([expect.stringContaining('Ann is gone.')]);
  const told = alerts();
  // One reading comes back without a name, the other fails. Neither may add or change an alert, as
  // the save is over.
  for (const next of [() => reading.next({ names: [] }), () => reading.error(new Error())]) {
    reload();
    await settle();
    next();
    reading = new Subject();
    await settle();
    expect(alerts()).toEqual(told);
  }
  handle.close();
});

it('sends nothing with the press that tells of a clash from another reading', async () => {
  const handle = TestBed.inject(Dialog).open(EditRecord);
  await read('Ann');
  await type('Cy');
  reload();
  await read('Bea');
  // The user typed 'Cy' over 'Ann' while the record became 'Bea'. This press tells of that and
  // sends nothing; the next one may replace it, as the user now knows.
  await press('Save');
  expect(answer.observed).toBe(false);
  expect(windows()[0].textContent).toContain('Name: Bea');
  await press('Save');
  expect(answer.observed).toBe(true);
  handle.close();
});

it('does not take a record that can’t be read again for a changed one', async () => {
  const handle = TestBed.inject(Dialog).open(EndRecord);
  await read('Ann');
  await press('Save');
  answer.next(refusal);
  await settle();
  // Fails the reading that follows the refusal. The last known record is still 'Ann', so there is
  // no change to tell.
  reading.error(new Error());
  await vi.waitFor(() => expect(windows()[0].textContent).toContain('Try again'));
  expect(windows()[0].textContent).not.toContain('has changed');
  handle.close();
});

it('reads the record before each press where no checksum guards it, also after that has failed', async () => {
  const handle = TestBed.inject(Dialog).open(EditUnguarded);
  await read('Ann');
  await type('Cy');
  await press('Save');
  // Keeps the Subject that the press is waiting on, as the variable must hold a new one before the
  // failure goes out.
  const failing = reading;
  reading = new Subject();
  failing.error(new Error());
  await vi.waitFor(() => expect(windows()[0].textContent).toContain('Try again'));
  await settle();
  // Save can still be pressed after the failure, because with `readsFirst` it is enough that the
  // record was read once.
  await press('Save');
  await read('Bea');
  await vi.waitFor(() => expect(windows()[0].textContent).toContain('Name: Bea'));
  expect(answer.observed).toBe(false);
  await press('Save');
  // The same 'Bea' again is no new clash, so this press goes on to save.
  await read('Bea');
  await vi.waitFor(() => expect(answer.observed).toBe(true));
  handle.close();
});

it.each<[string, Type<unknown>]>([
  ['known', EditName],
  ['read first', EditUnguarded],
])('lets a text that was %s be typed over, but not what the user types', async (_, dialog) => {
  const handle = TestBed.inject(Dialog).open(dialog);
  // A field that rests can't have the focus, but for this test's browser.
  if (dialog === EditUnguarded) (windows()[0] as HTMLElement).focus();
  // For the host without a record nobody listens to this answer; the call then just lets the
  // dialog settle.
  await read('Ann');
  const field = windows()[0].querySelector('input')!;
  const selected = () => field.value.slice(field.selectionStart!, field.selectionEnd!);
  expect(selected()).toBe('Ann');
  await type('Cy');
  // A failed reading and then a good one make the fields ready a second time. The focus must stay
  // where the user types, and 'Cy' must not become selected, or the next key would wipe it out.
  if (dialog === EditUnguarded) {
    reload();
    await settle();
    reading.error(new Error());
    reading = new Subject();
    await vi.waitFor(() => expect(windows()[0].textContent).toContain('Try again'));
    reload();
    await read('Ann');
  }
  expect([document.activeElement, selected()]).toEqual([field, '']);
  handle.close();
});
