/*
 * Renders one line that names the wanted certificate or change more exactly, looked up by
 * permission id among the request kinds. The line is bound as mark-up, so text from the request
 * must be escaped by the time it leaves `typeLine`.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ServiceRequestViewBean } from '../views/view-beans.model';
import { getRequestKind } from './request-kinds';

/** What exactly was asked for. Where the title of the page says it all, nothing. */
@Component({
  selector: 'app-service-request-overview-title',
  template: `
    @if (typeLine(); as typeLine) {
      <p class="globalFontMedium_16" [innerHTML]="typeLine"></p>
    }
  `,
  styles: `
    p {
      margin: 0 0 var(--app-space-8);
      color: var(--app-text-title);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceRequestOverviewTitleComponent {
  readonly serviceRequestViewBean = input.required<ServiceRequestViewBean>();

  protected readonly typeLine = computed(() => {
    const { permissionId, serviceRequestData } = this.serviceRequestViewBean();
    // A kind without a `typeLine` gives undefined here, and then the template leaves out the whole
    // paragraph.
    return getRequestKind(permissionId).typeLine?.(serviceRequestData);
  });
}
