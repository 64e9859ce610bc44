import { DocumentMetaData } from '../../backend/documents/document.model';
import { ServiceRequestData, ServiceRequestStatusEnum } from '../../backend/submission/service-request.model';
import {
  EventEnum,
  EventTypeEnum,
  ReceiptTypeEnum,
  SubmissionError,
  SubmissionEvent,
  SubmissionLabel,
  SubmissionStatusEnum,
  UserInterventionEnum,
} from '../../backend/submission/submission.model';

/*
 * View beans are what the detail pages of the postbox show: everything about one submission or service request, put
 * together from several answers of the backend.
 */

/** A page. On a phone both texts are addresses of files, in the browser the pictures themselves as Base64. */
export interface PageViewBean {
  id: string;
  /** Empty until known, as the other. */
  thumbnailImageFileUri: string;
  /** The page in full size, which is loaded when the user looks at it. */
  documentImageFileUri: string;
}

/** What the backend has read from the codes of an invoice. */
export interface BarcodeViewBean {
  invoiceNumber?: string;
  /** "DD.MM.YYYY-HH:mm:ss" */
  invoiceDate?: string;
  /** In euros. */
  invoiceAmount?: number;
}

export interface ReceiptViewBean {
  id: string;
  type: ReceiptTypeEnum;
  hasPages: boolean;
  pages?: PageViewBean[];
  /** Only sent receipts have it. */
  barcode?: BarcodeViewBean;
  filenamePdf?: string;
  pageCountPdf: number;
}

/** A received letter, with the name that its file gets. */
export interface DocumentViewBean {
  metaData: DocumentMetaData;
  fileName: string;
}

export interface SubmissionErrorViewBean extends SubmissionError {
  /** Filled before the questions are shown. */
  pages?: PageViewBean[];
}

/** What service requests go through; their history is made up from their status. */
export type ServiceRequestEvent =
  | 'SERVICEREQUEST_RECEIVED'
  | 'SERVICEREQUEST_BACKOFFICE'
  | 'SERVICEREQUEST_FINISHED'
  | 'CHANGEREQUEST_BACKOFFICE'
  | 'CHANGEREQUEST_FINISHED';

export interface SubmissionEventViewBean extends Omit<SubmissionEvent, 'event'> {
  event: EventEnum | ServiceRequestEvent;
  eventType: EventTypeEnum;
}

/** A submission that the insurer has received, or one whose sending has failed. Of the latter much is not known. */
export interface SubmissionViewBean {
  /** Of one that was not sent the id of its place in the send queue. */
  id: string;
  referenceSubmissionId?: string;
  receipts: ReceiptViewBean[];
  documents?: DocumentViewBean[];
  /** Empty until a receipt is opened. */
  currentReceiptViewBeanId: string;
  /** "DD.MM.YYYY-HH:mm:ss" */
  submissionDate: string;
  isUnsentSubmission: boolean;
  status?: SubmissionStatusEnum;
  submissionErrors?: SubmissionErrorViewBean[];
  userIntervention?: UserInterventionEnum;
  userInterventionDate?: string;
  /** Oldest first. */
  submissionEvents?: SubmissionEventViewBean[];
  isRead: boolean;
  /** Nothing will happen with it any more. */
  isReady: boolean;
  labels: SubmissionLabel[];
  claimIds?: string[];
}

export interface ServiceRequestViewBean {
  id: string;
  documents: DocumentViewBean[];
  permissionId: string;
  serviceRequestData: ServiceRequestData;
  /** "DD.MM.YYYY-HH:mm:ss" */
  serviceRequestDate: string;
  status: ServiceRequestStatusEnum;
  isRead: boolean;
  serviceRequestEvents: SubmissionEventViewBean[];
}
