import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { FormControl } from '@angular/forms';
import { TickBoxComponent } from './tick-box.component';

/** Tells the new state of a checkbox. */
export interface CheckboxChange {
  detail: { checked: boolean };
}

/** A yes or no on a form: a checkbox with its label beside it and, where given, a title above. */
@Component({
  selector: 'app-checkbox-item',
  imports: [TickBoxComponent],
  template: `
    @if (title()) {
      <div class="title globalFontRegular_17" [innerHTML]="title()"></div>
    }
    <label class="globalFontRegular_17">
      <app-tick-box [control]="control()" (toggled)="onChangeEvent.emit({ detail: { checked: $event } })" />
      <span class="text" [innerHTML]="label()"></span>
    </label>
  `,
  styleUrl: './checkbox-item.component.css',
  host: {
    '[attr.title]': 'null', // would pop up beside the pointer
    '(click)': 'onClick($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckboxItem {
  readonly control = input.required<FormControl>();
  readonly title = input('');
  readonly label = input('');
  /** Pages may set these inputs, but nothing depends on them. */
  readonly extraClass = input('');
  readonly webtrekkCaller = input('');
  readonly externalLink = input<unknown>();
  /** Comes with the new state, and once more without it after a tap on the label. */
  readonly onChangeEvent = output<CheckboxChange | undefined>();

  private readonly tickBox = viewChild.required(TickBoxComponent);

  protected onClick(event: Event): void {
    const target = event.target as Element;
    const box = this.tickBox().box().nativeElement;
    if (target.closest('.text') && !target.closest('a') && !box.disabled) {
      event.preventDefault();
      box.click();
      this.onChangeEvent.emit(undefined);
    }
  }
}
