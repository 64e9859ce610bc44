/*
 * Shows the details of a service request beside its icon. The permission id picks both the icon
 * and the kind of request, whose content list then selects lines from the request data and the
 * requested text. Both are computed signals, so they follow when an input changes.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { escapeMarkup } from '../../core/texts/markup';
import { SERVICE_REQUEST_ICONS } from '../rules/card-icons';
import { IconComponent } from '../../ui/icon/icon.component';
import { getServiceRequestIconClass } from '../rules/service-request-rules';
import { ServiceRequestViewBean } from '../views/view-beans.model';
import { getRequestKind } from './request-kinds';

/** For whom and for which contract something was asked for, or what is to be changed. */
@Component({
  selector: 'app-service-request-overview-content',
  imports: [IconComponent],
  template: `
    @if (lines().length > 0) {
      @if (icon(); as icon) {
        <app-icon [name]="icon" [size]="32" />
      }
      <div>
        @for (line of lines(); track $index) {
          <p class="globalFontRegular_16" [innerHTML]="line"></p>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--app-space-16);
      color: var(--app-text);
    }
    app-icon {
      color: var(--app-text-title);
    }
    div {
      align-self: center;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceRequestOverviewContentComponent {
  readonly serviceRequestViewBean = input.required<ServiceRequestViewBean>();
  /** The new name or address, as mark-up. */
  readonly requestText = input('');

  /**
   * Goes from permission id to icon class to icon name. The template leaves the icon out if the
   * class has none.
   */
  protected readonly icon = computed(() => SERVICE_REQUEST_ICONS[getServiceRequestIconClass(this.serviceRequestViewBean().permissionId)]);
  protected readonly lines = computed(() => {
    const { permissionId, serviceRequestData } = this.serviceRequestViewBean();
    // The lines are bound as `innerHTML`, so plain data is escaped here. `requestText` is mark-up
    // already and would show its entities as text if escaped again.
    const texts = {
      name: escapeMarkup(serviceRequestData.name ?? ''),
      contractId: escapeMarkup(serviceRequestData.contractId ?? ''),
      requested: this.requestText(),
    };
    // Missing details are dropped rather than shown as empty paragraphs. A name change without a
    // requested text has no line left, and the template then shows nothing, not even the icon.
    return getRequestKind(permissionId)
      .content.map(line => texts[line])
      .filter(Boolean);
  });
}
