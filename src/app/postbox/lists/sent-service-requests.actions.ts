import { ServiceRequest } from '../../backend/submission/service-request.model';

/** The list as it was read just now, newest first. */
export class AddSentServiceRequests {
  static readonly type = '[SENT_SERVICE_REQUESTS]: AddSentServiceRequests';
  constructor(readonly serviceRequests: ServiceRequest[]) {}
}
