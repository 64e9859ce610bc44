import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'app-fields-sample',
  imports: [IonContent],
  template: `<ion-content><h1>Fields</h1></ion-content>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FieldsSample {}
