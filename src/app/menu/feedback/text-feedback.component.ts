/*
 * Lets the user choose a topic and write a text, both into controls owned by the parent, and
 * counts the characters that are left. When the parent turns on checkSelection, the two fields are
 * made to show their messages in different ways: the text field gets a flag through the template,
 * while the combobox is given its blank value again by an effect.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, effect, input, untracked, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { TranslatePipe } from '../../core/texts/translate.pipe';
import { ComboboxItemComponent } from '../../ui/choices/combobox-item.component';
import { KeyValueEntry } from '../../ui/choices/key-value-entry.model';
import { MultiLineInputItemComponent } from '../../ui/fields/multi-line-input-item.component';
import { followControl } from '../../ui/form-field/follow-control';

/**
 * Both the field's limit and the counter use it, so they cannot drift apart.
 */
const LONGEST_TEXT = 1000;

/** A text, and what it is about. */
@Component({
  selector: 'app-text-feedback',
  imports: [ComboboxItemComponent, MultiLineInputItemComponent, TranslatePipe],
  template: `
    <h2 class="globalFontRegular_17" [innerHTML]="title()"></h2>
    <app-combobox-item
      id="feedbackScopeId"
      [label]="'feedback.scopeText' | translate"
      [placeholder]="'feedback.scopePlaceholder' | translate"
      [keyValueList]="scopeKVList()"
      [control]="feedbackScopeControl()"
    />
    <h2 class="globalFontRegular_17" [innerHTML]="textTitle()"></h2>
    <p class="globalFontRegular_14" [innerHTML]="textInfo()"></p>
    <app-multi-line-input-item
      id="feedbackTextId"
      autocapitalize="sentences"
      [label]="'feedback.labelFeedback' | translate"
      [maxLength]="longestText"
      [control]="feedbackTextControl()"
      [forceErrorMessage]="checkSelection()"
    >
      {{ charactersLeft() }}
    </app-multi-line-input-item>
  `,
  styles: `
    :host {
      display: block;
    }
    h2 {
      margin: var(--app-space-24) 0 12px;
      color: var(--app-text-title);
    }
    app-combobox-item + h2 {
      margin-top: var(--app-space-8); /* below the room for its message */
    }
    p {
      margin: 0 0 12px;
      color: var(--app-text-lighter);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextFeedbackComponent {
  readonly feedbackTextControl = input.required<FormControl<string>>();
  readonly feedbackScopeControl = input.required<FormControl<string>>();
  /** The first entry is the blank one. */
  readonly scopeKVList = input.required<readonly KeyValueEntry[]>();
  /** Tells what is missing even before the user has been in the fields. */
  readonly checkSelection = input(false, { transform: booleanAttribute });
  readonly title = input('');
  readonly textTitle = input('');
  readonly textInfo = input('');

  protected readonly longestText = LONGEST_TEXT;
  /**
   * 'Gut' leaves 997, and 1000 characters leave 0. The control must hold a string, since null has
   * no length.
   */
  protected readonly charactersLeft = followControl(this.feedbackTextControl, ({ value }) => LONGEST_TEXT - value.length);
  /**
   * Can be read only once the view exists; before that, a required query throws.
   */
  private readonly scope = viewChild.required(ComboboxItemComponent);

  constructor() {
    // Only checkSelection triggers the effect. Without untracked, the inputs and the query read in
    // checkScope would become triggers too, and a new list of entries would start the check again.
    // While the flag is false, checkScope is not reached.
    effect(() => this.checkSelection() && untracked(() => this.checkScope()));
  }

  /** The field speaks up as soon as somebody chooses nothing. */
  private checkScope(): void {
    // A topic already chosen is left alone. Otherwise the blank key is set through the combobox,
    // not on the control, so that the component treats it like a choice; an empty list falls back
    // to ''.
    if (!this.feedbackScopeControl().value) {
      this.scope().updateValue(this.scopeKVList()[0]?.key ?? '');
    }
  }
}
