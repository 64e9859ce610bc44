// Builds the phone app with samples of all components, and serves it with the local insurer.
import { startInsurer } from '../insurer/server.mjs';
import { build } from './build.mjs';

if (build('catalogue') !== 0) {
  process.exit(1);
}
const port = Number(process.env.CATALOGUE_PORT ?? 4400);
const insurer = await startInsurer({ sites: [{ port, folder: 'dist/catalogue/browser' }], trustsEveryPhone: true });
console.log(`\nCatalogue: ${insurer.origins[0]}/catalogue`);
