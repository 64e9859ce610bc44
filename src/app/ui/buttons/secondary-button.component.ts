import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { LargeButton } from './large-button';

/** The outlined button: every other way out of a page. */
@Component({
  selector: 'app-secondary-button',
  imports: [IonButton],
  template: `
    @if (type() === 'submit') {
      <button type="submit" class="return-key" tabindex="-1" aria-hidden="true"></button>
    }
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
  styleUrls: ['./large-button.css', './secondary-button.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SecondaryButtonComponent extends LargeButton {}
