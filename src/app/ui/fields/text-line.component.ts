/*
 * Draws a single input with its buttons and takes most of its behaviour from the item passed in.
 * The item supplies the control, the id, the type and the switches for the buttons, and it is told
 * of focus, blur and clicks. The only state kept here is a flag that is set on focus and used up
 * by the first edit, so that a field can be emptied when the user starts to type over its old
 * content.
 */
import { ChangeDetectionStrategy, Component, computed, input, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TEXTS } from '../../core/texts/text-table';
import { FieldButtonComponent } from '../form-field/field-button.component';
import { FieldControlComponent } from '../form-field/field-control.component';
import { FieldLineComponent } from '../form-field/field-line.component';
import type { OneLineItem } from './one-line-item';

/**
 * Icon and spoken name by biometric type. The item's type is looked up as it stands, so the keys
 * must match it in upper case; `biometrics` covers types without an entry.
 */
const BIOMETRICS: Record<string, { icon: string; name: string }> = {
  FINGER: { icon: 'fingerprint', name: TEXTS.iconNames.loginByFinger },
  FACE: { icon: 'scan-smiley', name: TEXTS.iconNames.loginByFace },
  BIOMETRIC: { icon: 'fingerprint-simple', name: TEXTS.iconNames.loginByBiometrics },
};

/** The text field of an item with the buttons at its right end. Further buttons of the item come first. */
@Component({
  selector: 'app-text-line',
  imports: [FieldButtonComponent, FieldControlComponent, FieldLineComponent, ReactiveFormsModule],
  template: `
    <app-field-line [invalid]="invalid()">
      <!-- Disables the field alone: its control keeps its value and its validators -->
      <fieldset role="presentation" [disabled]="disabled()">
        <input
          appFieldControl
          spellcheck="false"
          [id]="item().fieldId()"
          [type]="item().shownType()"
          [formControl]="item().boundControl()"
          [maxlength]="maxLength() ?? null"
          [pattern]="pattern()!"
          [readonly]="locked()"
          [attr.placeholder]="placeholder()"
          [attr.inputmode]="item().inputmode() === 'password' ? null : item().inputmode()"
          [attr.autocomplete]="autocomplete()"
          [attr.autocorrect]="item().autocorrect()"
          [attr.autocapitalize]="item().autocapitalize()"
          [attr.tabindex]="item().tabindex()"
          [attr.aria-invalid]="invalid() || null"
          [attr.aria-describedby]="describedBy()"
          (focus)="enter()"
          (beforeinput)="clearOnFirstEdit($event)"
          (blur)="item().onBlur()"
        />
      </fieldset>
      <ng-content />
      @if (item().passwordtoggle()) {
        <button
          appFieldButton
          [icon]="item().showPassword() ? 'eye-slash' : 'eye'"
          [attr.aria-label]="item().showPassword() ? names.hidePassword : names.showPassword"
          (click)="item().togglePassword()"
        ></button>
      }
      @if (item().biometricicon()) {
        <button
          appFieldButton
          [icon]="biometrics().icon"
          [size]="28"
          [attr.aria-label]="biometrics().name"
          (click)="item().startBiometrics()"
        ></button>
      }
    </app-field-line>
  `,
  styles: `
    fieldset {
      flex: 1;
      min-width: 0;
      height: 100%;
      margin: 0;
      padding: 0;
      border: 0;
    }
    fieldset:not(:last-child) {
      margin-inline-end: -4px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextLineComponent {
  readonly item = input.required<OneLineItem>();
  readonly invalid = input(false);
  readonly disabled = input(false);
  /**
   * Makes the field read-only. Unlike a disabled field it can still take the focus, so `enter`
   * runs for it too.
   */
  readonly locked = input(false);
  readonly placeholder = input<string>();
  readonly pattern = input<string>();
  /**
   * Without a value the template passes null, which leaves the length unlimited.
   */
  readonly maxLength = input<number | string>();
  /**
   * Ends up in `aria-describedby`, so it has to be the id of an element, or several ids with
   * spaces between them.
   */
  readonly describedBy = input<string>();

  protected readonly names = TEXTS.iconNames;
  private readonly field = viewChild.required(FieldControlComponent);
  /**
   * True from the moment the field gets the focus until the first edit after it.
   */
  private isUnchangedSinceFocus = false;

  /**
   * A value given by the item wins, even an empty one, since `??` passes over null and undefined
   * alone. Otherwise a password field gets "current-password", and for other fields null takes the
   * attribute away.
   */
  protected readonly autocomplete = computed(() => this.item().autocomplete() ?? (this.item().isPassword() ? 'current-password' : null));
  protected readonly biometrics = computed(() => {
    // Here an empty type counts as none. A type without an entry, say "IRIS", gets the general
    // fingerprint icon and "IRIS" itself as its spoken name.
    const type = this.item().biometrictype() || 'BIOMETRIC';
    return BIOMETRICS[type] ?? { icon: 'fingerprint-simple', name: type };
  });

  /**
   * Works only once the view exists: a required view query throws when it is read earlier.
   */
  focus(): void {
    this.field().focus();
  }

  /**
   * Each new focus sets the flag again, so leaving the field and coming back makes the next edit a
   * first one.
   */
  protected enter(): void {
    this.isUnchangedSinceFocus = true;
    this.item().onFocus();
  }

  /**
   * `beforeinput` comes before the browser changes the text. With "old" in the field and
   * `clearOnEdit` on, typing "x" first empties the field and then inserts, which gives "x" and not
   * "oldx"; a following "y" gives "xy".
   */
  protected clearOnFirstEdit({ inputType }: InputEvent): void {
    // Leaves before the flag is touched: Enter empties nothing, and the next real edit still
    // counts as the first.
    if (inputType === 'insertLineBreak') {
      return; // sends the form
    }
    if (this.isUnchangedSinceFocus && this.item().clearOnEdit()) {
      const { element } = this.field();
      // Setting the value from code raises no event, so without the `input` event below the form
      // control would keep the old text.
      element.value = '';
      element.dispatchEvent(new Event('input')); // a key that deletes finds nothing left, and then reports nothing
    }
    // Cleared even when the item does not want to be emptied, so switching `clearOnEdit` on in the
    // middle of typing has no effect before the next focus.
    this.isUnchangedSinceFocus = false;
  }
}
