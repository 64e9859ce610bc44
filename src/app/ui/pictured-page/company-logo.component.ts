import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TenantPictureComponent } from '../picture/tenant-picture.component';

/** The company's name at the top of a page that lies on a photograph. */
@Component({
  selector: 'app-company-logo',
  imports: [TenantPictureComponent],
  template: `<app-tenant-picture path="brand/logo-white" alt="Logo" />`,
  styles: `
    :host {
      display: block;
      padding: calc(30px + var(--app-space-status-bar)) 0 18px;
    }
    app-tenant-picture {
      height: 20.8px;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompanyLogoComponent {}
