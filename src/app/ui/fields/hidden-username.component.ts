import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Tells password managers whose password a form asks for or changes, when the form itself does not show the address. */
@Component({
  selector: 'app-hidden-username',
  template: `<input type="text" name="username" autocomplete="username" tabindex="-1" readonly hidden [value]="eMail()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HiddenUsernameComponent {
  readonly eMail = input.required<string>();
}
