// @ts-check
/** The session's heartbeat, and what users write to the insurer. */
import { Answer, refuse } from '../web/answers.mjs';

/** @type {import('../router.mjs').SignedInRoutes} */
export const supportRoutes = {
  'GET protected/session-keep-alive': () => ({}),

  'POST protected/app-support-requests': ({ world, account, body }) => {
    // An empty text passes, a missing one does not. The topic must not be empty.
    if (!body?.topic || typeof body.text !== 'string') refuse(400, '150', 'topic or text is missing');
    world.supportRequests.push({ account: account.email, body });
    return new Answer(201, { json: {} });
  },

  'POST protected/app-feedbacks': ({ world, account, body }) => {
    // One digit needs its leading zero: "07" passes, "7" and "00" do not.
    if (!/^(0[1-9]|10)$/.test(body?.feedbackScore ?? '')) refuse(400, '150', 'feedbackScore is not "01" to "10"');
    // The type is checked and not the value, because false is a valid answer to allowContact.
    if (typeof body.feedbackText !== 'string' || typeof body.allowContact !== 'boolean')
      refuse(400, '150', 'feedbackText or allowContact is missing');
    world.feedbacks.push({ account: account.email, body });
    return new Answer(201, { json: {} });
  },

  'POST protected/devices': registerInstallation,
  'PUT protected/devices': registerInstallation,
};

/** A phone that wants push messages. @param {import('../router.mjs').SignedInCall} call */
function registerInstallation({ world, account, headers, body }) {
  if (!/^Basic [A-Za-z0-9+/=]{100}$/.test(String(headers['authorization-push']))) refuse(401, '150', 'authorization-push is missing');
  if (!body?.deviceToken || body.deviceToken !== headers['devicetoken']) refuse(400, '150', 'deviceToken is not the one of the header');
  const others = world.installations.filter(({ body: known }) => known.deviceToken !== body.deviceToken);
  // A token stands in the list once. Registering it again replaces the entry, also when another
  // account had it before, so it belongs to whoever registered last. The array is refilled in
  // place and stays the same object for whoever holds it.
  world.installations.splice(0, Infinity, ...others, { account: account.email, body });
  return {};
}
