// @ts-check
/** All resources of the backend, by who may call them. */
import { appCheckRoutes } from './app-check.mjs';
import { consentRoutes } from './consents.mjs';
import { contractRoutes } from './contracts.mjs';
import { customerRoutes } from './customers.mjs';
import { letterRoutes } from './papers/letters.mjs';
import { serviceRequestRoutes } from './papers/service-requests.mjs';
import { submissionRoutes } from './papers/submissions.mjs';
import { partnerDataRoutes } from './partner-data.mjs';
import { registrationRoutes } from './registration.mjs';
import { supportRoutes } from './support.mjs';
import { createRouter } from '../router.mjs';
import { refuse } from '../web/answers.mjs';
import { signedIn } from '../web/sessions.mjs';

/** @typedef {import('../router.mjs').Call} Call */

const TENANT = '03';

/**
 * These routes are tried before any session is looked for, so a guest can reach them.
 */
const openRoute = createRouter({ ...appCheckRoutes, ...registrationRoutes });

const signedInRoute = createRouter({
  ...consentRoutes,
  ...contractRoutes,
  ...customerRoutes,
  ...letterRoutes,
  ...partnerDataRoutes,
  ...serviceRequestRoutes,
  ...submissionRoutes,
  ...supportRoutes,
});

/** @param {Call} call the path is "protected/03/submissions" and the like */
export function answerBackend(call) {
  // The tenant is cut out before the lookup, because the route keys do not contain it:
  // "protected/03/submissions" becomes "protected/submissions".
  const [segment, tenant, ...rest] = call.path.split('/');
  if (tenant !== TENANT) refuse(404, '150', `unknown tenant "${tenant}"`);
  const path = [segment, ...rest].join('/');

  const open = openRoute(call.method, path);
  if (open) return open.handler(Object.assign(call, { parameters: open.parameters }));

  // Without this, an unknown public path would go on to the session check, although no session
  // could help.
  if (segment === 'public') refuse(404, '150', 'there is no such resource');

  const signedInCall = signedIn(call);
  // The level is checked before the route is looked up, so a session of a lower level gets 403 for
  // any private path, known or not.
  if (segment === 'private' && signedInCall.account.level !== '2') refuse(403, '150', 'this needs auth level 2');
  const found = signedInRoute(call.method, path);
  if (!found) return refuse(404, '150', 'there is no such resource');
  // Steps that have become due are carried out first, so the handler sees the account as of now.
  call.world.catchUp(signedInCall.account);
  return found.handler(Object.assign(signedInCall, { parameters: found.parameters }));
}
