import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TenantPictureComponent } from '../picture/tenant-picture.component';

/**
 * Lays the content of a whole page on a photograph. The picture keeps its real size where that is enough: the light at
 * its top belongs behind the sign of the welcome.
 */
@Component({
  selector: 'app-photo-background',
  imports: [TenantPictureComponent],
  template: `
    <app-tenant-picture [path]="'photos/' + pictureName()" />
    <ng-content />
  `,
  styles: `
    :host {
      position: relative;
      isolation: isolate;
      display: block;
      min-height: 100%;
      padding: 0 16px calc(32px + var(--ion-safe-area-bottom, 0px));
      background: #2b3247; /* below the end of the picture */
      color: var(--app-photo-text);
    }
    :host::before {
      position: absolute;
      inset: 0;
      z-index: -1;
      background: var(--app-photo-scrim);
      content: '';
    }
    app-tenant-picture {
      position: absolute;
      inset: 0;
      z-index: -2;
      object-fit: none;
      object-position: 50% 0;
    }
    /* A wider window needs a larger picture. Its figure keeps standing above the greeting, 190 px below the edge. */
    @media (width > 1600px) {
      app-tenant-picture {
        top: calc((1600px - 100vw) * 190 / 1600);
        object-fit: cover;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhotoBackgroundComponent {
  readonly pictureName = input.required<'login' | 'registration'>();
}
