import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';

@Component({
  selector: 'app-frames-sample',
  imports: [IonContent],
  template: `<ion-content><h1>Frames</h1></ion-content>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FramesSample {}
