import { PartnerAddress } from '../../contracts/contracts.model';
import { NewPartnerName } from '../customer/partner.model';

export interface ServiceRequestData {
  /** "DD.MM.YYYY"; which day it is depends on the request type. */
  date?: string;
  contractId: string;
  personNumber: string | null;
  name: string | null;
  /** The new name or address of a change request. */
  contractData?: Partial<NewPartnerName & PartnerAddress>;
}

export interface NewServiceRequest {
  /** The request type. */
  permissionId: string;
  requestData: ServiceRequestData;
}

export const ServiceRequestStatusEnum = {
  RECEIVED: 'RECEIVED',
  FINISHED: 'FINISHED',
  BACKOFFICE: 'BACKOFFICE',
} as const;
export type ServiceRequestStatusEnum = (typeof ServiceRequestStatusEnum)[keyof typeof ServiceRequestStatusEnum];

export interface ServiceRequest extends NewServiceRequest {
  serviceRequestId: string;
  /** "DD.MM.YYYY-HH:mm:ss" */
  requestDate: string;
  status: ServiceRequestStatusEnum;
  /** Unread only when this is exactly false. */
  read?: boolean;
}
