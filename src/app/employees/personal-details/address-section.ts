/*
 * Displays or edits one address and completes it from its ZIP code. Typing a ZIP clears the old
 * place and puts a question into asked; the reply arrives in places, and an effect passes it to
 * found(), which fills in a sole place or offers the post office's spelling. Where several places
 * remain, choices lists them for the user. Results are written straight into the form field given
 * by the parent. An empty city marks an address whose place is still open, so each lookup starts
 * by clearing it.
 */
import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { FormField, type FieldTree } from '@angular/forms/signals';
import { switchMap, timer } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import { replyTo, type BodyOf } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { EnterGoesOn } from '../../core/ui/field/enter-goes-on';
import { FoldingSection } from '../../core/ui/field/folding-section';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { TextField } from '../../core/ui/field/text-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { ClientEmployeeService } from '../client-employee-service';
import { addressQuestions } from './address-questions';
import {
  awaitsPlace,
  lineOf,
  onlyPlace,
  withPlace,
  withRecommended,
  withZip,
  type Address,
  type GeoCode,
  type RecommendedAddress,
} from './addresses';

/**
 * Of recommendedAddress the first entry is used; geoCodeList serves both the automatic choice and
 * the list to pick from.
 */
interface ZipReply {
  recommendedAddress: RecommendedAddress[];
  geoCodeList: GeoCode[];
}

/**
 * One address of an employee. The back office tells the city of a typed ZIP code, and for the home address
 * how the post office writes it. Any other address may be the same as home, and then follows it.
 */
@Component({
  selector: 'app-address-section',
  imports: [EnterGoesOn, FoldingSection, FormField, RecordFields, ReplyBox, SelectBox, TextField],
  template: `
    @let texts = this.texts();
    <app-folding-section [heading]="heading()" [open]="!home() || isEditing()">
      @if (isEditing() && sameAsHome(); as same) {
        <label class="form-check mb-3">
          <input type="checkbox" class="form-check-input" [formField]="same" />
          {{ texts.txt_same }}
        </label>
      }
      @if (isEditing() && !isSame()) {
        @let fields = address();
        @let choices = places.isLoading() ? undefined : this.choices();
        <div class="row row-cols-1 row-cols-sm-2 row-cols-xl-3 g-3 mb-3" appEnterGoesOn>
          <app-text-field
            [label]="texts.txt_line1"
            [formField]="fields.address1"
            (touch)="lookUpLate()"
          />
          <app-text-field [label]="texts.txt_line2" [formField]="fields.address2" />
          <app-text-field [label]="texts.txt_unit" [formField]="fields.unitNumber" />
          <app-text-field
            mask="digits"
            [label]="texts.txt_zip"
            [formField]="fields.zip"
            [isWrong]="choices?.length === 0"
            (valueChange)="lookUp($event)"
          />
          @if (hasZip4()) {
            <app-text-field mask="digits" [label]="texts.txt_zip4" [formField]="fields.zip4" />
          }
        </div>
        <app-reply-box [of]="places.message()" />
        <div role="status">
          @if (places.isLoading()) {
            <p>
              <span class="spinner-border spinner-border-sm" aria-hidden="true"></span>
              {{ texts.txt_looking }}
            </p>
          } @else if (choices?.length) {
            <p class="mb-2">{{ texts.txt_msg_sel_st }}</p>
          }
        </div>
        @if (choices) {
          @if (choices.length) {
            <app-select-box
              class="choice mb-3"
              leadsFirst
              [label]="texts.txt_st_cit"
              [placeholder]="texts.txt_sel"
              [options]="choices"
              [value]="null"
              (picked)="choose($event)"
            />
          } @else {
            <p role="alert" class="text-danger">{{ texts.txt_no_place }}</p>
          }
        }
        <app-record-fields [record]="shown()" [fields]="placeFields()" />
      } @else if (isEditing()) {
        <p class="mb-0">{{ line() }}</p>
      } @else {
        <app-record-fields [record]="shown()" [fields]="allFields()" />
      }
      <ng-content />
    </app-folding-section>
  `,
  host: { class: 'd-block' },
  styles: `
    .choice {
      max-width: 30rem;
    }
  `,
})
export class AddressSection {
  readonly heading = input.required<string>();
  readonly address = input.required<FieldTree<Address>>();
  readonly isEditing = input.required<boolean>();
  /** Absent for the home address itself. */
  readonly home = input<Address>();
  /**
   * Without this field there is no checkbox, and the address counts as one of its own.
   */
  readonly sameAsHome = input<FieldTree<boolean>>();
  readonly hasZip4 = input(true);
  /** How the post office writes the address, if it says so; the user need not take it. */
  readonly recommended = output<RecommendedAddress | undefined>();

  private readonly service = inject(ClientEmployeeService);
  private readonly questions = addressQuestions();
  private readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_per_detail().address);

  protected readonly isSame = computed(() => !!this.sameAsHome()?.().value());
  /**
   * The home address is read through, not copied, so changes to it show here at once while the
   * form field keeps its own values.
   */
  protected readonly shown = computed(() =>
    this.isSame() ? this.home() : this.address()().value(),
  );

  /**
   * The template uses this line while editing an address that is the same as home, so shown() is
   * then the home address.
   */
  protected readonly line = computed(() => lineOf(this.shown()!));

  protected readonly placeFields = computed((): RecordField<Address>[] => {
    const [texts, isHome] = [this.texts(), !this.home()];
    return [
      { field: 'city', label: texts.txt_city },
      { field: 'state', label: texts.txt_state },
      { field: 'county', label: texts.txt_county, visible: isHome },
      { field: 'geoCode', label: texts.txt_geo, visible: isHome },
      { field: 'schoolDistrictId', label: texts.txt_school, visible: isHome },
    ];
  });
  protected readonly allFields = computed((): RecordField<Address>[] => {
    const texts = this.texts();
    // Takes the first two entries by position, so city and state must stay at the head of
    // placeFields.
    const [city, state, ...rest] = this.placeFields();
    return [
      { field: 'address1', label: texts.txt_line1 },
      { field: 'address2', label: texts.txt_line2 },
      { field: 'unitNumber', label: texts.txt_unit },
      city,
      state,
      { field: 'zip', label: texts.txt_zip },
      { field: 'zip4', label: texts.txt_zip4, visible: this.hasZip4() },
      ...rest,
    ];
  });

  /** An answer that comes after the user has cancelled must not change the address. */
  private readonly asked = linkedSignal<boolean, Partial<Address> | undefined>({
    source: this.isEditing,
    // Runs whenever isEditing changes, so an open question is dropped both on entering and on
    // leaving edit mode.
    computation: () => undefined,
  });
  /**
   * A question always has a zip, which the non-null assertion relies on. The street lines are
   * missing when only the ZIP code is to be looked up.
   */
  protected readonly places = replyTo(this.asked, ({ zip, address1, address2 }) =>
    // Somebody may still be typing.
    timer(200).pipe(
      switchMap(() => this.service.getEmployeeZipcodeData<ZipReply>(zip!, address1, address2)),
    ),
  );
  /** Where a ZIP code may be that has no place yet; undefined unless the back office was asked. */
  protected readonly choices = computed(() => {
    const places = this.places.data();
    const isDue = places && awaitsPlace(this.address()().value());
    // Once a place is taken the city is filled and the list disappears. With a recommended address
    // the dialog asks instead, so there is no list either.
    if (!isDue || places.recommendedAddress?.length) return undefined;
    // A place without a city would leave the address still waiting after it was chosen. If none is
    // left, the empty array marks the ZIP field as wrong and shows the alert, which undefined
    // doesn't.
    const cities = (places.geoCodeList ?? []).filter(({ city }) => city);
    return cities.map((place) => ({
      value: place,
      text: joined(' - ', place.stateCode, place.county, place.city),
    }));
  });

  constructor() {
    // The reply is the one thing to react to. found() reads the address and asked, and without
    // untracked a later keystroke would process the same reply again.
    effect(() => {
      const places = this.places.data();
      if (places) untracked(() => this.found(places));
    });
  }

  /**
   * Handles each change of the ZIP field. For 8528 it clears the place and the former question and
   * stops; for 85283 it goes on to ask. An address other than home sends the ZIP code alone, home
   * sends its street too, and home without a street gets a warning first.
   */
  protected lookUp(zip: string): void {
    const address = withZip(this.address()().value(), zip);
    this.address()().value.set(address);
    this.asked.set(undefined);
    if (!awaitsPlace(address)) return;
    if (this.home()) this.asked.set({ zip });
    else if (address.address1) this.asked.set(address);
    else this.askForStreet();
  }

  /**
   * lookUp doesn't wait for this. The cursor goes to the street, and leaving that field calls
   * lookUpLate(), which asks the postponed question.
   */
  private async askForStreet(): Promise<void> {
    await this.questions.warn(this.i18.comp_per_detail().txt_war_add1);
    this.address().address1().focusBoundControl();
  }

  /** The ZIP code was typed before the street. */
  protected lookUpLate(): void {
    const address = this.address()().value();
    // A ZIP code that came with the record isn't dirty, so merely passing through the street field
    // asks nothing. An open question isn't asked twice.
    const isDue = !this.home() && !this.asked() && this.address().zip().dirty();
    if (isDue && address.address1 && awaitsPlace(address)) this.asked.set(address);
  }

  /** Of several places, the ZIP+4 of the chosen one is a guess. */
  protected choose(place: GeoCode): void {
    // Emptying the place's zip4 lets withPlace keep one that the user has typed.
    this.take({ ...place, zip4: '' });
  }

  private take(place: GeoCode): void {
    // The county is blanked for addresses other than home, which don't show one; the other parts
    // of the place are kept.
    const county = this.home() ? '' : place.county;
    this.address()().value.update((address) => withPlace(address, { ...place, county }));
  }

  /**
   * Processes one reply. It first makes sure that the reply still fits the address, then tells the
   * parent about the recommendation, and finally either opens the suggestion, asks again without
   * the street or takes the sole place.
   */
  private async found(places: BodyOf<Envelope<ZipReply>>): Promise<void> {
    const { recommendedAddress, geoCodeList = [] } = places;
    const [recommended] = recommendedAddress ?? [];
    // Kept from before the wait below. lookUp() and a change of edit mode replace asked, so a
    // different value afterwards means that this reply is out of date.
    const asked = this.asked()!;
    // The suggestion would cut off what is being typed.
    if (recommended && (await this.questions.afterEntry()) && this.asked() !== asked) return;
    const [{ zip, address1, address2 }, now] = [asked, this.address()().value()];
    // If 12 Mill was asked and the field now says 12 Mill Road, the reply is dropped. A question
    // with the ZIP code alone has no address1 and skips this comparison.
    if (address1 && (address1 !== now.address1 || address2 !== now.address2)) {
      // The user has typed on, and the answer is about another address.
      this.asked.set(undefined);
      // Works only because asked was cleared just before; lookUpLate() does nothing while a
      // question is open.
      this.lookUpLate();
      return;
    }
    // Also emitted when undefined, so that the parent doesn't hold on to an earlier
    // recommendation.
    this.recommended.emit(recommended);
    // The second question, without a street, can't lead to a third, because address1 is then
    // missing from asked.
    if (recommended) this.suggest(recommended);
    // The post office doesn't know each new street yet.
    else if (address1 && !geoCodeList.length) this.asked.set({ zip });
    // Compared with the ZIP code in the form now, not with the one that was asked.
    const place = onlyPlace(geoCodeList, this.address().zip().value());
    if (place) this.take(place);
  }

  private async suggest(recommended: RecommendedAddress): Promise<void> {
    // Read before a dialog opens, and the writes below start from this copy. Accepting keeps just
    // its unit number; otherwise its ZIP code and place are cleared.
    const provided = this.address()().value();
    // A recommendation without a geoCode isn't offered: the user is warned instead and has to
    // enter the ZIP code again.
    if (!recommended.geoCode) {
      await this.questions.warn(this.i18.comp_per_detail().txt_war_zip);
    } else if (await this.questions.suggest(provided, recommended)) {
      this.address()().value.set(withRecommended(provided, recommended));
      return;
    }
    // Reached after the warning and after a refusal. The street stays, while the ZIP code goes
    // together with its place, so typing it starts a new lookup.
    this.address()().value.set(withZip(provided, ''));
    this.address().zip().focusBoundControl();
  }
}
