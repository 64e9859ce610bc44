// @ts-check
/** What the app asks before anybody has signed in: is the backend there, and may this version be used? */
import { refuse } from '../web/answers.mjs';

/** @type {import('../router.mjs').OpenRoutes} */
export const appCheckRoutes = {
  'GET public/app-system-check': ({ world }) => ({
    code: world.settings.systemCode,
    description: world.settings.systemCode === 'UP' ? 'Alle Systeme sind erreichbar' : 'Die Systeme sind nicht erreichbar',
  }),

  'GET public/app-version-check': ({ world, query }) => {
    const missing = ['appId', 'os', 'version'].filter(name => !query.get(name));
    if (missing.length > 0) refuse(400, '150', `missing: ${missing.join(', ')}`);
    const { supported, maintenance, featureToggles } = world.settings;
    const onPhone = query.get('os') !== 'BROWSER';
    return {
      supported,
      ...(maintenance && { maintenance }),
      featureToggles: Object.entries(featureToggles).map(([name, toggle]) => ({ name, toggle })),
      appId: '1000000001',
      downloadURL: onPhone
        ? `https://${query.get('os') === 'IOS' ? 'ios' : 'android'}-store.example/apps/heltrava`
        : 'https://www.valdoria.example/heltrava',
    };
  },
};
