// @ts-check
import { createRouter } from '../router.mjs';
import { refuse } from '../web/answers.mjs';
import { accountRoutes } from './account.mjs';
import { healthRecordRoutes } from './health-record.mjs';
import { loginRoutes } from './login.mjs';

const route = createRouter({ ...loginRoutes, ...accountRoutes, ...healthRecordRoutes });

/** @param {import('../router.mjs').Call} call the path is "auth" and the like */
export function answerGateway(call) {
  const found = route(call.method, call.path);
  // The parameters go into the same call object, not a copy: a handler that signs somebody in or
  // out changes its session, and the server compares that with the earlier one afterwards.
  return found
    ? found.handler(Object.assign(call, { parameters: found.parameters }))
    : refuse(404, '150', 'the gateway has no such operation');
}
