/*
 * Lists the samples as links, in the order of their table. Each link leads to "/catalogue/"
 * followed by the key of the sample.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { samples } from './samples';

/** The list of all samples. */
@Component({
  selector: 'app-catalogue',
  imports: [IonContent, RouterLink],
  template: `
    <ion-content class="ion-padding">
      <main>
        <h1 class="globalFontMedium_26">Catalogue</h1>
        <ul class="globalFontRegular_17">
          @for (sample of samples; track sample.name) {
            <li>
              <a [routerLink]="['/catalogue', sample.name]">{{ sample.title }}</a>
            </li>
          }
        </ul>
      </main>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CataloguePage {
  /**
   * The key becomes both the end of the address and the track key. The page loaders are left out,
   * so listing the samples loads none of them.
   */
  protected readonly samples = Object.entries(samples).map(([name, { title }]) => ({ name, title }));
}
