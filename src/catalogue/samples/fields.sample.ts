/*
 * Lays out the app's text, date and multi-line fields in their variants: locked, with an info
 * text, with password or biometric icons, and on a photo. The class creates the form controls and
 * the template binds them to the fields. Several fields share one control, so typing in one also
 * changes the value behind the others. One field is pushed into its error state by code, which has
 * to wait until the view exists.
 */
import { ChangeDetectionStrategy, Component, afterNextRender, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { TEXTS } from '../../app/core/texts/text-table';
import { DateInputItemComponent } from '../../app/ui/date-field/date-input-item.component';
import { InputItemWithBackgroundComponent } from '../../app/ui/fields/input-item-with-background.component';
import { InputItemComponent } from '../../app/ui/fields/input-item.component';
import { MultiLineInputItemComponent } from '../../app/ui/fields/multi-line-input-item.component';

/**
 * The number under the message counts down from the control's text: the 52 characters it starts
 * with leave 948. Its 1000 must be changed together with maxLength. Since message.value is a plain
 * property and not a signal, the number is refreshed only when this component is checked again.
 * The feedback field shows a fixed 1000 instead.
 */
@Component({
  selector: 'app-fields-sample',
  imports: [
    DateInputItemComponent,
    IonContent,
    InputItemComponent,
    InputItemWithBackgroundComponent,
    MultiLineInputItemComponent,
    ReactiveFormsModule,
  ],
  template: `
    <ion-content>
      <div class="page">
        <h1 class="globalFontMedium_26">Fields</h1>
        <app-input-item id="first-name" label="Vorname" autocomplete="given-name" [control]="firstName" />
        <app-input-item #lastName id="last-name" label='Nachname (ohne Vorsatz, z.B. "von")' [control]="nothing" />
        <app-input-item id="locked" label="Vorname" disabled [control]="firstName" />
        <app-date-input-item id="birth-date" label="Geburtsdatum" [dateControl]="birthDate" />
        <app-date-input-item id="travel-start" label="Von" errorMsg="Das Datum ist falsch" [dateControl]="travelStart" />
        <app-input-item
          id="number"
          label="Versicherungsnummer"
          type="tel"
          inputmode="tel"
          autocomplete="off"
          placeholder="123456789"
          infoicon
          infoLinecount="6"
          [infoText]="texts.infoInsuranceNumber"
          [control]="number"
        />
        <app-input-item
          id="code"
          label="Freischaltcode"
          inputmode="numeric"
          infoicon
          infoType="popup"
          infoTitle="Freischaltcode"
          infoText="Sie finden ihn in unserem Brief."
          [control]="number"
        />
        <app-input-item id="password" label="Passwort" type="password" passwordtoggle passwordhint [control]="password" />
        <app-input-item
          id="finger"
          label="Altes Passwort"
          type="password"
          biometricicon
          biometrictype="FACE"
          clearOnEdit
          [control]="password"
        />
        <app-multi-line-input-item id="message" label="Ihre Nachricht" maxLength="1000" autocapitalize="sentences" [control]="message">
          {{ 1000 - message.value.length }}
        </app-multi-line-input-item>
        <br />
        <app-multi-line-input-item id="feedback" label="Ihr Feedback" forceErrorMessage [control]="feedback"
          >1000</app-multi-line-input-item
        >
      </div>
      <div class="page photo">
        <app-input-item-with-background
          id="mail"
          label="E-Mail-Adresse"
          type="email"
          inputmode="email"
          autocomplete="username"
          [control]="mail"
        />
        <app-input-item-with-background id="login-password" label="Passwort" type="password" passwordtoggle [control]="password" />
        <app-input-item-with-background
          id="login-finger"
          label="Passwort"
          type="password"
          biometricicon
          biometrictype="FINGER"
          [control]="password"
        />
      </div>
    </ion-content>
  `,
  styles: `
    .page {
      padding: 16px;
    }
    .photo {
      background: url('/assets/pictures/valdoria/photos/login.svg') 50% 100% / cover;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldsSample {
  protected readonly texts = TEXTS.userData;
  /**
   * With nonNullable, reset() goes back to 'Mara' instead of null, and the value's type is string
   * without null. The same option lets the template read message.value.length without a null
   * check. This control also feeds the locked field.
   */
  protected readonly firstName = new FormControl('Mara', { nonNullable: true });
  /**
   * Empty and required, so invalid from the start; the constructor turns that into a visible
   * error.
   */
  protected readonly nothing = new FormControl('', { nonNullable: true, validators: Validators.required });
  /**
   * A required view query throws when read before the view has been created, so it must not be
   * read directly in the constructor.
   */
  private readonly lastName = viewChild.required<InputItemComponent>('lastName');

  constructor() {
    // Sets the state a field has after the user has entered and left it. Field initialisers run
    // before this body, so the control already exists.
    this.nothing.markAsTouched();
    // Runs once, after the next rendering, when the query can deliver the field. The call itself
    // must stay in the constructor because it needs an injection context.
    afterNextRender(() => this.lastName().handleError());
  }
  /**
   * A real leap day, as 1984 divides by 4 and not by 100, written as day, month, year.
   */
  protected readonly birthDate = new FormControl('29.02.1984', { nonNullable: true });
  protected readonly travelStart = new FormControl('', { nonNullable: true });
  protected readonly number = new FormControl('', { nonNullable: true });
  /**
   * Bound to four fields, two on the plain page and two on the photo.
   */
  protected readonly password = new FormControl('Sommmmmer', { nonNullable: true });
  protected readonly message = new FormControl('Guten Tag, ich habe eine Frage zu meiner Abrechnung.', { nonNullable: true });
  protected readonly feedback = new FormControl('', { nonNullable: true, validators: Validators.required });
  protected readonly mail = new FormControl('mara.albrecht@example.org', { nonNullable: true });
}
