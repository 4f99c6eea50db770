import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import texts from '../../../texts/en.json';
import { settings } from '../settings';
import { Dialog } from '../ui/dialog/dialog';
import {
  defaultText,
  DisplayAlertMessageService,
  notSentText,
  notYetText,
  outOfDateText,
  translated,
  unansweredText,
} from './display-alert-message-service';
import { GlobalDisplayMessage } from './global-display-message';

@Component({
  imports: [GlobalDisplayMessage],
  template: '<app-global-display-message closeable />',
})
class Screen {}

describe('the global message', () => {
  let service: DisplayAlertMessageService;
  let fixture: ComponentFixture<Screen>;

  beforeEach(() => {
    service = TestBed.inject(DisplayAlertMessageService);
    fixture = TestBed.createComponent(Screen);
  });

  async function box(): Promise<HTMLElement | null> {
    await fixture.whenStable();
    return fixture.nativeElement.querySelector('.alert');
  }

  it('follows the type of each new message', async () => {
    service.setGlobalMessage(true, 'success', 'Saved');
    expect((await box())?.className).toContain('alert-success');
    service.setGlobalMessage(true, 'warning', '');
    expect((await box())?.className).toContain('alert-warning');
    expect((await box())?.textContent).toContain(
      'Something went wrong. Please try again after some time.',
    );
    service.setGlobalMessage(true, 'info', 'Nothing due');
    expect((await box())?.className).toContain('alert-light');
  });

  it('shows links and runs no script', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    service.setGlobalMessage(
      true,
      'info',
      '<a href="https://example.com" onclick="alert(1)">here</a><script>alert(2)</script>',
    );
    const link = (await box())?.querySelector('a');
    expect(link?.href).toBe('https://example.com/');
    expect((await box())?.innerHTML).not.toContain('alert(');
  });

  it('shows the same text again after it was closed', async () => {
    service.setGlobalMessage(true, 'warning', 'Name is missing');
    (await box())?.querySelector('button')?.click();
    expect(await box()).toBeNull();
    service.setGlobalMessage(true, 'warning', 'Name is missing');
    expect(await box()).toBeTruthy();
  });

  it('gives way to a notice, and keeps apart from it when it follows', async () => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    service.setGlobalMessage(true, 'warning', 'Not saved');
    const told = service.showNotice('Choose a date');
    expect(await box()).toBeNull();
    service.setGlobalMessage(true, 'info', 'Nothing due');
    await told;
    expect(notice).toHaveBeenCalledWith('Choose a date');
    expect((await box())?.textContent).toContain('Nothing due');
  });

  it('tells of a change whose screen has closed, in a notice where no message can be seen', async () => {
    const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
    const refusal = { type: 'warning', text: 'No right' } as const;
    service.showLate(refusal);
    expect((await box())?.textContent).toContain('No right');
    expect(notice).not.toHaveBeenCalled();
    // As a page is below a dialog.
    fixture.nativeElement.setAttribute('aria-hidden', 'true');
    service.showLate(refusal);
    expect(await box()).toBeNull();
    await vi.waitFor(() => expect(notice.mock.lastCall?.[0]).toContain('No right'));
    fixture.destroy();
    service.showLate(refusal);
    await vi.waitFor(() => expect(notice).toHaveBeenCalledTimes(2));
  });

  it('lets a success leave by itself, but not the message that replaced it', () => {
    vi.useFakeTimers();
    service.showSuccess('Saved');
    service.setGlobalMessage(true, 'warning', 'Refused');
    vi.advanceTimersByTime(settings.setTimeSuccessMsg);
    expect(service.showMessage()).toBe(true);
    service.showSuccess('Saved');
    vi.advanceTimersByTime(settings.setTimeSuccessMsg);
    expect(service.showMessage()).toBe(false);
    vi.useRealTimers();
  });
});

it.each([defaultText, unansweredText, notYetText, notSentText, outOfDateText])(
  'says in the code and in the texts alike: "%s"',
  (text) => expect(translated(text, texts.Shared.Controls)).toBe(text),
);
