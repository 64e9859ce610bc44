import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'app-hints-sample',
  imports: [IonContent],
  template: `<ion-content><h1>Hints</h1></ion-content>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HintsSample {}
