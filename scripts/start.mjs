// Builds what is missing, starts the local insurer with the app, and says where everything is.
import { spawn } from 'node:child_process';
import { DEMO_PASSWORD, accountLines } from '../insurer/data/accounts.mjs';
import { startInsurer } from '../insurer/server.mjs';
import { SITES, isBuilt } from './build.mjs';

function buildInBackground(site) {
  return new Promise((resolve, reject) => {
    // On a build server nothing is cached: of two builds that shared their cache, one has crashed without a word.
    const env = { ...process.env, CI: '1' };
    const child = spawn(process.execPath, ['scripts/build.mjs', site], { stdio: ['ignore', 'ignore', 'inherit'], env });
    child.on('close', code =>
      code === 0 ? resolve() : reject(new Error(`The build "${site}" failed. See it with: node scripts/build.mjs ${site}`)),
    );
  });
}

async function buildMissingSites() {
  const missing = Object.keys(SITES).filter(site => !isBuilt(site));
  if (missing.length > 0) {
    console.log('Building the app …');
    await Promise.all(missing.map(buildInBackground));
  }
}

async function answers(address) {
  const { ok } = await fetch(address);
  if (!ok) {
    throw new Error(`${address} does not answer`);
  }
}

/** The usual ports are popular. @returns {never} */
function explainTakenPort(error) {
  if (error.code !== 'EADDRINUSE') {
    throw error;
  }
  console.error(`Port ${error.port} is taken. Choose others: WEB_PORT=4201 PHONE_PORT=4301 npm start`);
  process.exit(1);
}

await buildMissingSites();
const insurer = await startInsurer({
  sites: [
    { port: Number(process.env.WEB_PORT ?? 4200), folder: SITES.web },
    { port: Number(process.env.PHONE_PORT ?? 4300), folder: SITES.preview },
  ],
  announce: console.log,
  trustsEveryPhone: true,
}).catch(explainTakenPort);
const [web, phone] = insurer.origins;
await Promise.all([answers(web), answers(phone)]);
console.log(`
Web mailbox:        ${web}
Phone app:          ${phone}
Codes and accounts: ${web}/insurer

Accounts to try, all with the password ${DEMO_PASSWORD}:
${accountLines().join('\n')}
`);
