/*
 * Builds the part of a request's page that says what was asked for and when. One view bean feeds
 * the date, the id and both inner parts, while the ready-made mark-up in `contentText` is handed
 * on unchanged to the content part. The date arrives as `DD.MM.YYYY-HH:mm:ss` and is shown without
 * its time.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { isChangeRequest } from '../../backend/submission/service-request.model';
import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { TEXTS } from '../../core/texts/text-table';
import { DocumentTitleComponent } from '../parts/document-title.component';
import { ServiceRequestViewBean } from '../views/view-beans.model';
import { ServiceRequestOverviewContentComponent } from './service-request-overview-content.component';
import { ServiceRequestOverviewTitleComponent } from './service-request-overview-title.component';

/** What the user has asked for, and when. */
@Component({
  selector: 'app-service-request-overview-entry',
  imports: [DateFormatPipe, DocumentTitleComponent, ServiceRequestOverviewContentComponent, ServiceRequestOverviewTitleComponent],
  template: `
    <app-document-title
      [title]="getTextForTitle()"
      [date]="serviceRequestViewBean().serviceRequestDate | dateFormat: 'DD.MM.YYYY-HH:mm:ss' : 'DD.MM.YYYY'"
      [id1]="serviceRequestViewBean().id"
    />
    <div class="request">
      <app-service-request-overview-title [serviceRequestViewBean]="serviceRequestViewBean()" />
      <app-service-request-overview-content [serviceRequestViewBean]="serviceRequestViewBean()" [requestText]="contentText()" />
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .request {
      padding: 0 var(--app-space-16) var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceRequestOverviewEntryComponent {
  /**
   * Required, so reading it before the parent has bound it throws. The computed title below is
   * lazy and first reads it from the template.
   */
  readonly serviceRequestViewBean = input.required<ServiceRequestViewBean>();
  /** The new name or address of a change, as mark-up. */
  readonly contentText = input('');

  /**
   * Depends on the permission id alone: '20002' is a change and gets the words for a change, '14'
   * gets those for a request.
   */
  protected readonly getTextForTitle = computed(() => {
    const { yourRequest, yourChangeRequestFrom } = TEXTS.serviceRequestOverview;
    return isChangeRequest(this.serviceRequestViewBean().permissionId) ? yourChangeRequestFrom : yourRequest;
  });
}
