import { Directive, booleanAttribute, computed, input, model, output, viewChild } from '@angular/core';
import { TextItem } from './text-item';
import { TextLineComponent } from './text-line.component';

/** What the one-line text fields have in common, on a white page as on a photograph. */
@Directive()
export abstract class OneLineItem extends TextItem {
  readonly type = input('text');
  readonly inputmode = input('text');
  /** What browsers and password managers may fill in, such as "username" or "new-password". */
  readonly autocomplete = input<string>();
  readonly autocorrect = input('off');
  /** The first edit after the focus has come replaces the whole text. */
  readonly clearOnEdit = input(false, { transform: booleanAttribute });
  readonly passwordtoggle = input(false, { transform: booleanAttribute });
  readonly showPassword = model(false);
  readonly biometricicon = input(false, { transform: booleanAttribute });
  /** "FINGER", "FACE" or "BIOMETRIC"; another text names the general picture. */
  readonly biometrictype = input<string>();

  readonly onFocusEvent = output<void>();
  readonly onBlurEvent = output<void>();
  readonly onTogglePasswordEvent = output<{ showPassword: boolean }>();
  readonly onStartBiometricsEvent = output<void>();

  readonly isPassword = computed(() => this.type() === 'password' || this.passwordtoggle());
  readonly shownType = computed(() => (this.isPassword() ? (this.showPassword() ? 'text' : 'password') : this.type()));

  protected readonly field = viewChild(TextLineComponent);

  onFocus(): void {
    this.onFocusEvent.emit();
  }

  onBlur(): void {
    this.onBlurEvent.emit();
  }

  togglePassword(): void {
    this.showPassword.update(isShown => !isShown);
    this.onTogglePasswordEvent.emit({ showPassword: this.showPassword() });
  }

  startBiometrics(): void {
    this.onStartBiometricsEvent.emit();
  }
}
