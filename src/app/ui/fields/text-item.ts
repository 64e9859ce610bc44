import { Directive, Signal, computed, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { createFieldId } from '../form-field/field-id';

/** A phone moves its keyboard and the page first. */
const TIME_UNTIL_FOCUS = 500;

/** What all items with a text field have in common. */
@Directive({ host: { '[attr.id]': 'null', '[attr.tabindex]': 'null' } }) // both belong to the text field inside alone
export abstract class TextItem {
  readonly control = input<FormControl>();
  readonly label = input<string>();
  readonly id = input<string>();
  readonly autocapitalize = input('none');
  readonly tabindex = input('0');

  readonly fieldId = createFieldId(this.id);
  /** An item without a control shows an empty field. */
  readonly boundControl = computed(() => this.control() ?? new FormControl());

  protected abstract readonly field: Signal<{ focus(): void } | undefined>;

  setFocus(): void {
    setTimeout(() => this.field()?.focus(), TIME_UNTIL_FOCUS);
  }
}
