import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';

/** A picture of the brand that this build serves, for example "illustrations/maintenance". */
@Component({
  selector: 'app-tenant-picture',
  template: `<img [src]="address()" [alt]="alt()" />`,
  styles: `
    :host {
      display: block;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: inherit; /* how the picture fills its room is said at this component */
      object-position: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TenantPictureComponent {
  private readonly tenant = inject(HELTRAVA_CONFIG).tenant.toLowerCase();

  readonly path = input.required<string>();
  /** Empty for a picture that only decorates. */
  readonly alt = input('');
  protected readonly address = computed(() => `assets/pictures/${this.tenant}/${this.path()}.svg`);
}
