import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'app-texts-sample',
  imports: [IonContent],
  template: `<ion-content><h1>Texts</h1></ion-content>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextsSample {}
