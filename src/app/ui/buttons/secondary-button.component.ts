import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular';

/** The outlined button: every other way out of a page. */
@Component({
  selector: 'app-secondary-button',
  imports: [IonButton],
  host: { '[attr.id]': 'null' }, // belongs to the button alone
  template: `
    <ion-button
      class="globalFontMedium_17"
      fill="outline"
      [id]="id()"
      [type]="type()"
      [disabled]="disabled()"
      (click)="onClickEvent.emit()"
    >
      <span [innerHTML]="label()"></span>
    </ion-button>
  `,
  styleUrls: ['./button.css', './secondary-button.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SecondaryButtonComponent {
  readonly label = input('');
  readonly id = input('');
  /** With "submit" the button, and the return key in a field, submit the form around it. */
  readonly type = input<'button' | 'submit'>('button');
  readonly disabled = input(false);
  readonly onClickEvent = output<void>();
}
