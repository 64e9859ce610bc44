// @ts-check
/** Certificates and changes that a customer has asked for, from the request to the letter or the changed data. */
import { MINUTE } from '../../dates.mjs';

/** @typedef {import('../../world.mjs').World} World */
/** @typedef {import('../../world.mjs').Account} Account */
/** @typedef {'RECEIVED' | 'BACKOFFICE' | 'FINISHED'} RequestStatus */
/**
 * @typedef {object} RequestData
 * @property {string} [date]
 * @property {string} contractId
 * @property {string | null} personNumber
 * @property {string | null} name
 * @property {Record<string, string>} [contractData] the new address or name
 */
/**
 * @typedef {object} ServiceRequest
 * @property {string} serviceRequestId
 * @property {string} permissionId
 * @property {RequestData} requestData
 * @property {number} requestedAt
 * @property {RequestStatus} status
 * @property {boolean} read
 * @property {boolean} movesByTime
 * @property {() => void} [carryOut] applies a change to the customer's data
 */

const FINISHED_AFTER = 3 * MINUTE;

/** The subject of the letter that answers a request. Changes are answered by the changed data. */
const LETTERS = {
  14: 'Ihr Versicherungsschein',
  16: 'Bescheinigung Englisch',
  18: 'Ihre BEG Bescheinigung',
  19: 'Ihre Beitragsbescheinigung',
  20: 'Immatrikulationsbescheinigung',
  21: 'BEG Zwischenbescheinigung',
  22: 'Bescheinigung Finanzamt',
};

/**
 * @param {World} world @param {Account} account
 * @param {{ permissionId: string, requestData: RequestData, at?: number, movesByTime?: boolean, carryOut?: () => void }} wanted
 */
export function addServiceRequest(world, account, { permissionId, requestData, at = world.now(), movesByTime = false, carryOut }) {
  /** @type {ServiceRequest} */
  const request = {
    serviceRequestId: world.nextId(),
    permissionId,
    requestData,
    requestedAt: at,
    status: 'RECEIVED',
    read: true,
    movesByTime,
    carryOut,
  };
  account.serviceRequests.push(request);
  return request;
}

/** @param {World} world @param {Account} account @param {ServiceRequest} request @param {RequestStatus} status @param {number} [at] */
export function moveServiceRequest(world, account, request, status, at = world.now()) {
  const wasFinished = request.status === 'FINISHED';
  request.status = status;
  request.read = false;
  if (status !== 'FINISHED' || wasFinished) return;
  request.carryOut?.();
  const subject = LETTERS[/** @type {keyof typeof LETTERS} */ (Number(request.permissionId))];
  if (subject) {
    world.addLetter(account, { subject, at, contract: request.requestData.contractId, reference: request.serviceRequestId });
  }
}

/** @param {World} world @param {Account} account */
export function moveRequestsByTime(world, account) {
  for (const request of account.serviceRequests) {
    const due = request.requestedAt + FINISHED_AFTER;
    if (request.movesByTime && request.status !== 'FINISHED' && world.now() >= due) {
      moveServiceRequest(world, account, request, 'FINISHED', due);
    }
  }
}
