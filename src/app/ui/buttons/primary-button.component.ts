/*
 * Wraps the toolkit's button, whose clicks it emits through the event inherited from
 * `LargeButton`. With the type "submit" a native button stands before it, out of reach of the tab
 * key. That one stays enabled even when the visible button is disabled, so the return key still
 * submits the form.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { LargeButton } from './large-button';

/** The filled button: the next step of a page. */
@Component({
  selector: 'app-primary-button',
  imports: [IonButton],
  template: `
    @if (type() === 'submit') {
      <button type="submit" class="return-key" tabindex="-1" aria-hidden="true"></button>
    }
    <ion-button
      class="globalFontMedium_17"
      [attr.data-background]="backgroundStyle()"
      [id]="id()"
      [type]="type()"
      [disabled]="disabled()"
      (click)="onClickEvent.emit()"
    >
      <span [innerHTML]="label()"></span>
    </ion-button>
  `,
  styleUrls: ['./large-button.css', './primary-button.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrimaryButtonComponent extends LargeButton {
  /**
   * Only handed to the style sheet as an attribute.
   */
  readonly backgroundStyle = input<'Light' | 'Photo' | 'DarkPhoto'>('Light');
}
