/*
 * Draws the rows of a page as cards and connects them with the onboarding form, which holds the
 * answers. On entry the page is renewed, and the focus moves from a pressed button to the content.
 * Once the form says that missing answers are to be marked, the page's controls are touched, which
 * makes their errors visible. The guard below saves the page on a move within the wizard and
 * otherwise asks about unsaved work.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  DOCUMENT,
  effect,
  ElementRef,
  inject,
  input,
  viewChild,
  type OnInit,
} from '@angular/core';
import { FormField } from '@angular/forms/signals';
import type { CanDeactivateFn } from '@angular/router';
import { AlertBox } from '../../core/messages/alert-box';
import { ReplyBox } from '../../core/messages/reply-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { pageTitle } from '../../core/page/page-title';
import { AuthService } from '../../core/session/auth-service';
import { DateField } from '../../core/ui/date-field/date-field';
import { TextField } from '../../core/ui/field/text-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { WORDS } from '../../core/ui/words';
import { UnsavedWork } from '../../core/unsaved-work/unsaved-work';
import { controlsOf, type AnswerRow, type Page, type Row } from '../definition';
import { OnboardingForm } from '../onboarding-form';
import type { Control } from '../sections/section';
import { Contacts } from '../steps/contacts/contacts';
import { wizardPath } from '../steps/steps';
import { AnswerField } from './answer-field';
import { EntryList } from './entry-list';
import { UploadRequest } from './upload-request';

/** A page of the wizard, drawn from its definition. */
@Component({
  selector: 'app-wizard-page',
  imports: [
    AlertBox,
    AnswerField,
    Contacts,
    DateField,
    EntryList,
    FormField,
    ReplyBox,
    SelectBox,
    TelvaroLoader,
    TextField,
    UploadRequest,
  ],
  templateUrl: './wizard-page.html',
  styleUrl: './wizard-page.scss',
})
export class WizardPage implements OnInit {
  protected readonly session = inject(AuthService);
  protected readonly onboarding = inject(OnboardingForm);
  protected readonly words = inject(WORDS);

  readonly page = input.required<Page>();

  protected readonly states = computed(() => this.onboarding.statesOf(this.page()));
  /** A heading begins a card. How many there are depends on no answer: the focus stays where it is. */
  protected readonly cards = computed(() =>
    this.page().rows.reduce<Row[][]>((cards, row) => {
      // A card begins even if its heading isn't open, so it may be empty. An open text, a closed
      // heading and an open field give two cards: one with the text, one with the field. Rows
      // before the first heading get a card too.
      if ('heading' in row || !cards.length) cards.push([]);
      if (this.onboarding.isOpen(row)) cards.at(-1)!.push(row);
      return cards;
    }, []),
  );

  private readonly content = viewChild<ElementRef<HTMLElement>>('content');

  constructor() {
    pageTitle(() => this.page().title);
    effect(() => {
      // Both are signals, so the effect runs again when one turns true. Before the page is read,
      // its fields are left alone.
      if (!this.onboarding.marksMissing() || !this.onboarding.isRead(this.page())) return;
      for (const { control } of this.page().rows.flatMap(controlsOf))
        this.onboarding.field(control)().markAsTouched({ skipDescendants: true });
    });
    // "Next" stays where it is, often below the fields to which it has led.
    const document = inject(DOCUMENT);
    // Looked up while the component is being made, when the button that led here still has the
    // focus.
    const pressed = document.activeElement?.closest('app-onboarding-wizard a.btn');
    const leading = afterRenderEffect(() => {
      const content = this.content()?.nativeElement;
      // The content may not be drawn at first. The effect then stays alive and tries again after a
      // later rendering.
      if (!content) return;
      // If the user has moved the focus meanwhile, it is left there. The page doesn't scroll
      // along.
      if (pressed && document.activeElement === pressed) content.focus({ preventScroll: true });
      leading.destroy();
    });
  }

  /**
   * The page is a required input, which can't be read in the constructor yet.
   */
  ngOnInit(): void {
    this.onboarding.renew(this.page());
  }

  /** For rows without a field that tells it. */
  protected isMarkedMissing(row: Row): boolean {
    return controlsOf(row).some(({ control }) => {
      const state = this.onboarding.field(control)();
      return state.touched() && !!state.getError('required');
    });
  }

  protected change(control: Control, value: string): void {
    const state = this.onboarding.field(control)();
    state.value.set(value);
    state.markAsDirty();
  }

  /**
   * Ticking an answer fills in the controls whose preset names it; several may match. A preset for
   * another answer changes nothing, so what an earlier tick filled in stays unless a matching
   * preset overwrites it.
   */
  protected follow({ presets = [] }: AnswerRow, ticked: string): void {
    for (const { on, control, value } of presets) {
      if (on === ticked) this.change(control, value);
    }
  }
}

/** A move inside the wizard saves the page; every other way out asks about what is unsaved. */
export const leaveWizardPage: CanDeactivateFn<WizardPage> = (component, _route, _from, { url }) =>
  url.startsWith(wizardPath)
    ? inject(OnboardingForm).save(component.page())
    : inject(UnsavedWork).canLeave();
