// Calls go one way through the folders. States, actions and records may be imported by anyone, and pages
// that load on first use are no dependency.
const layers = [
  'device',
  'core',
  'backend',
  'ui',
  'shell',
  'submission',
  '(?:account|recording|timeline|postbox|contracts|certificates|menu|health|home|notices|knowledge)',
];
const free = ['type-only', 'dynamic-import'];
const shared = '[.](state|actions|model)[.]ts$';

module.exports = {
  forbidden: [
    { name: 'no-circles', severity: 'error', from: {}, to: { circular: true, viaOnly: { dependencyTypesNot: free } } },
    ...layers.slice(0, -1).map((layer, i) => ({
      name: 'calls-go-down',
      severity: 'error',
      from: { path: `^src/app/${layer}/`, pathNot: '[.]spec[.]ts$' },
      to: { path: `^src/app/(${layers.slice(i + 1).join('|')})/`, pathNot: shared, dependencyTypesNot: free },
    })),
    { name: 'postbox-needs-no-timeline', severity: 'error', from: { path: '^src/app/postbox/' }, to: { path: '^src/app/timeline/' } },
    { name: 'app-needs-no-insurer', severity: 'error', from: { path: '^src/' }, to: { path: '^(insurer|e2e)/' } },
  ],
  options: { doNotFollow: { path: 'node_modules' }, tsPreCompilationDeps: true, tsConfig: { fileName: 'tsconfig.app.json' } },
};
