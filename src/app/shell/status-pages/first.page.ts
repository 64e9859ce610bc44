import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { TenantPictureComponent } from '../../ui/picture/tenant-picture.component';

/** What a started app shows as long as it has no sign-in of its own. */
@Component({
  selector: 'app-first',
  imports: [IonContent, TenantPictureComponent],
  template: `
    <ion-content id="firstPageId" [scrollY]="false">
      <main>
        <app-tenant-picture class="photo" path="photos/registration" />
        <app-tenant-picture class="logo" path="brand/logo-white" alt="Valdoria" />
        <h1 class="globalFontRegular_33">Willkommen in der Heltrava</h1>
        <p class="globalFontRegular_17">Die App ist gestartet und mit Ihrer Versicherung verbunden.</p>
      </main>
    </ion-content>
  `,
  styles: `
    main {
      position: relative;
      display: flex;
      flex-direction: column;
      align-items: center;
      height: 100%;
      padding: 46px var(--app-space-24);
      overflow: hidden;
      background: #2b3247;
      color: var(--app-photo-text);
      text-align: center;
    }
    .photo {
      position: absolute;
      inset: 0;
    }
    .photo ::ng-deep img {
      object-fit: none;
      object-position: 50% 0;
    }
    .logo {
      position: relative;
      height: 20.8px;
    }
    h1 {
      position: relative;
      margin: auto 0 var(--app-space-16);
    }
    p {
      position: relative;
      margin: 0 0 auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FirstPage {}
