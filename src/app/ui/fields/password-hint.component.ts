/*
 * Shows four password rules and marks each as kept or not while the value changes. The value of
 * the given control runs through `followControl` into a trimmed string, from there into four
 * computed checks, and these feed the list that the template draws. Everything is derived by
 * signals, so nothing has to be updated by hand. The checks are public, so code that holds the
 * component can read the same answers that the list shows.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { DIGIT_PATTERN, REPEATED_CHARACTER_PATTERN, UPPER_AND_LOWER_CASE_PATTERN } from '../../core/forms/validation-patterns';
import { TEXTS } from '../../core/texts/text-table';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { followControl } from '../form-field/follow-control';
import { IconComponent } from '../icon/icon.component';

/** The rules for a new password, ticked off while the user types. A password with four ticks is accepted. */
@Component({
  selector: 'app-password-hint',
  imports: [IconComponent, TranslatePipe],
  template: `
    <p class="globalFontRegular_14">{{ texts.title }}</p>
    <ul class="globalFontRegular_14">
      @for (rule of rules(); track rule.text) {
        <li [class.kept]="rule.isKept" [class.broken]="rule.isBroken">
          <app-icon [name]="rule.isKept ? 'check-circle-fill' : rule.isBroken ? 'x-bold' : 'circle'" [size]="18" />
          <span [innerHTML]="rule.text | translate"></span>
          <span class="for-screen-readers">{{ rule.isKept ? texts.kept : texts.notKept }}</span>
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
    }
    p,
    li {
      color: var(--app-text-lighter);
    }
    p {
      margin: 0 0 var(--app-space-4);
    }
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: var(--app-space-8);
      padding-block: 2px;
    }
    .kept {
      color: var(--app-text-title);
    }
    .kept app-icon {
      color: var(--app-success);
    }
    .broken {
      color: var(--app-error);
    }
    @media (min-width: 768px) {
      :host {
        max-width: var(--app-width-input);
        margin-inline: auto;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PasswordHintComponent {
  readonly control = input<AbstractControl>();

  protected readonly texts = TEXTS.passwordHint;

  /** As it will be sent. Nothing as long as there is no control. */
  private readonly password = followControl(this.control, ({ value }) => String(value ?? '').trim());

  readonly checkCharactersOk = this.check(password => UPPER_AND_LOWER_CASE_PATTERN.test(password));
  readonly checkNumbersOk = this.check(password => DIGIT_PATTERN.test(password));
  /**
   * Counts what is left after trimming: " Abcd123 " is nine characters as typed but seven here, so
   * the rule is not kept.
   */
  readonly checkLengthOk = this.check(password => password.length >= 8);
  readonly checkRepetitionOk = this.check(password => !REPEATED_CHARACTER_PATTERN.test(password));

  /**
   * Only the repetition rule carries `isBroken`, so it changes between tick and cross, while the
   * other three show an open circle until they are kept. The template tracks the entries by
   * `text`, so each text must differ from the others.
   */
  protected readonly rules = computed(() => [
    { text: 'passwordHint.charactersHint' as const, isKept: this.checkCharactersOk() },
    { text: 'passwordHint.numbersHint' as const, isKept: this.checkNumbersOk() },
    { text: 'passwordHint.lengthHint' as const, isKept: this.checkLengthOk() },
    { text: 'passwordHint.repetitionHint' as const, isKept: this.checkRepetitionOk(), isBroken: !this.checkRepetitionOk() },
  ]);

  /**
   * Builds one signal per rule. `isKept` runs again only when the trimmed password changes, and it
   * must depend on nothing but its argument or on other signals.
   */
  private check(isKept: (password: string) => boolean) {
    return computed(() => {
      const password = this.password();
      // Without a password the rule counts as not kept and `isKept` is not called. An empty string
      // is a password and does reach it.
      return password !== undefined && isKept(password);
    });
  }
}
