import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'app-choices-sample',
  imports: [IonContent],
  template: `<ion-content><h1>Choices</h1></ion-content>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoicesSample {}
