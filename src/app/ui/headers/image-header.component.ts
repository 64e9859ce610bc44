import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TenantPictureComponent } from '../picture/tenant-picture.component';

/** The header of the login and registration pages. What the page places inside stands below the logo. */
@Component({
  selector: 'app-image-header',
  imports: [TenantPictureComponent],
  template: `
    <header>
      <div class="logo-bar"><app-tenant-picture path="brand/logo" alt="Startseite" /></div>
      <ng-content />
    </header>
  `,
  styleUrl: './header.css',
  styles: `
    header {
      border-bottom: 1px solid var(--app-border);
      background: var(--app-surface);
    }
    .logo-bar {
      display: grid;
      place-content: center;
      height: 103px;
    }
    @media (height < 500px) and (width >= 600px) {
      .logo-bar {
        height: calc(var(--app-height-header) - 1px); /* and the border */
      }
    }
    app-tenant-picture {
      width: 160px;
      height: 28px;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageHeaderComponent {}
