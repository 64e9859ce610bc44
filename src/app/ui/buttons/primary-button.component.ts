import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular';

/** The filled button: the next step of a page. */
@Component({
  selector: 'app-primary-button',
  imports: [IonButton],
  host: { '[attr.id]': 'null' }, // belongs to the button alone
  template: `
    <ion-button
      class="globalFontMedium_17"
      [class.on-photo]="backgroundStyle() !== 'Light'"
      [id]="id()"
      [type]="type()"
      [disabled]="disabled()"
      (click)="onClickEvent.emit()"
    >
      <span [innerHTML]="label()"></span>
    </ion-button>
  `,
  styleUrls: ['./button.css', './primary-button.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrimaryButtonComponent {
  readonly label = input('');
  readonly id = input('');
  /** With "submit" the button, and the return key in a field, submit the form around it. */
  readonly type = input<'button' | 'submit'>('button');
  readonly backgroundStyle = input<'Light' | 'Photo' | 'DarkPhoto'>('Light');
  readonly disabled = input(false);
  readonly onClickEvent = output<void>();
}
