// @ts-check
/** Requests for certificates, and the changes of name and address in the same list. */
import { DAY, dayAndSecond } from '../../dates.mjs';
import { Answer, refuse } from '../../web/answers.mjs';
import { contractOf } from '../contracts.mjs';
import { addServiceRequest } from './request-life.mjs';

/** @typedef {import('../../router.mjs').SignedInCall} SignedInCall */

/** The same certificate can be asked for again after this time. */
const AGAIN_AFTER = 6 * DAY;

/** @type {import('../../router.mjs').SignedInRoutes} */
export const serviceRequestRoutes = {
  'GET protected/service-requests': ({ account }) =>
    account.serviceRequests.map(({ serviceRequestId, permissionId, requestData, requestedAt, status, read }) => ({
      serviceRequestId,
      permissionId,
      requestData,
      requestDate: dayAndSecond(requestedAt),
      status,
      read,
    })),

  'POST protected/service-requests': requestCertificate,

  'PUT protected/service-requests/{id}/read': call => {
    // requestOf hands back the entry that the account's list holds, so setting the mark here is
    // enough for the next GET to show it as read.
    requestOf(call).read = true;
    return {};
  },

  'PUT protected/service-requests/{id}': call => {
    const status = call.query.get('serviceRequestStatus');
    // A missing parameter gives null and is refused here like any other unknown text. This comes
    // before the lookup, so a wrong status answers 400 even when the id is unknown too.
    if (status !== 'RECEIVED' && status !== 'BACKOFFICE' && status !== 'FINISHED') return refuse(400, '150', 'unknown status');
    // The move itself is told only an id. Going through requestOf first makes sure that the id is
    // one of this account's, and ends in 404 otherwise.
    call.world.moveServiceRequest(requestOf(call).serviceRequestId, status);
    return {};
  },
};

/** 201: on its way. 200: asked for a short time ago, nothing new is made. @param {SignedInCall} call */
function requestCertificate({ world, account, body }) {
  const { permissionId, requestData } = body ?? {};
  const { contractId, personNumber = null, name = null, date } = requestData ?? {};
  const { permissions = [], parties } = contractOf(account, String(contractId));
  // What the contract allows counts for everybody on it, and the chosen person adds their own.
  // Without a number that is place 0 of the parties. A number with no party behind it adds
  // nothing.
  const allowed = [...permissions, ...(parties[Number(personNumber ?? 0)]?.permissions ?? [])];
  if (!allowed.includes(permissionId) || permissionId === '23')
    refuse(400, '150', `contract ${contractId} gives no certificate "${permissionId}"`);
  if (date !== undefined && !/^\d\d\.\d\d\.\d{4}$/.test(date)) refuse(400, '150', 'date is not "DD.MM.YYYY"');
  // Neither the status nor the name is compared. A request made five days ago still counts, one
  // that is exactly six days old does not. Leaving out the date matches only requests without one.
  const asked = account.serviceRequests.some(
    ({ permissionId: id, requestData: known, requestedAt }) =>
      id === permissionId &&
      known.contractId === contractId &&
      known.personNumber === personNumber &&
      known.date === date &&
      world.now() - requestedAt < AGAIN_AFTER,
  );
  if (asked) return new Answer(200, { json: {} });
  addServiceRequest(world, account, {
    permissionId,
    requestData: { contractId, personNumber, name, ...(date && { date }) },
    movesByTime: world.settings.papersMove,
  });
  return new Answer(201, { json: {} });
}

/** @param {SignedInCall} call */
function requestOf({ account, parameters }) {
  return (
    account.serviceRequests.find(({ serviceRequestId }) => serviceRequestId === parameters.id) ??
    refuse(404, '150', 'there is no such request')
  );
}
