import { PartnerAddress } from '../contracts/contracts.model';
import { NewPartnerName } from '../customer/partner.model';

/** A new name or a new address. */
export type ChangedData = Partial<NewPartnerName & PartnerAddress>;

export interface ServiceRequestData {
  /** "DD.MM.YYYY"; which day it is depends on the request type. */
  date?: string;
  contractId: string;
  personNumber?: string | null;
  name?: string | null;
  /** Of a change request. */
  contractData?: ChangedData;
  /** Only with a journey that needs a visa. */
  tripData?: unknown;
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

/** The kinds of request. The contracts name them too, as the permissions that they give. */
export const RequestTypeIds = {
  INSURANCE_POLICY: '14',
  TAX_OFFICE_FULL_COVERAGE: '15',
  ABROAD: '16',
  EMPLOYER_SUBSIDY: '18',
  EMPLOYER_PAID_CONTRIBUTIONS: '19',
  UNIVERSITY: '20',
  EMPLOYER_PROVISIONAL: '21',
  TAX_OFFICE: '22',
  /** No request: the contract asks for consent to the company scheme's data protection. */
  BKV_DSE: '23',
  VALDORIA_CARD: '999',
  /** The backend lists these two after the change; the app never posts them. */
  ADDRESS_CHANGE: '20001',
  NAME_CHANGE: '20002',
} as const;

/** A change of data, where other requests ask for a document. */
export function isChangeRequest(permissionId: string): boolean {
  return permissionId === RequestTypeIds.ADDRESS_CHANGE || permissionId === RequestTypeIds.NAME_CHANGE;
}
