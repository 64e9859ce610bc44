/*
 * Sets the lint rules for three kinds of files: TypeScript, Angular templates, and plain
 * JavaScript for Node. Besides the recommended sets it bans some constructs of this project by
 * selector or import path, each with a message that names the replacement. A file gets the
 * settings of every block whose pattern matches it, and where two blocks set the same rule, the
 * later one wins.
 */
import eslint from '@eslint/js';
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/**
 * Plain JavaScript is checked for undefined names, so a Node global that is used there but not
 * listed here is reported as an error. All of them are registered as read-only further down, which
 * also makes an assignment to one an error.
 */
const globals = [
  ...['Buffer', 'URL', 'URLSearchParams', 'clearTimeout', 'console', 'crypto', 'fetch', 'module', 'performance', 'process', 'setImmediate'],
  ...['setTimeout', 'structuredClone'],
];

/** They never fail, and nothing depends on when they have ended. */
const loggerCalls = ['log', 'info', 'warn', 'error'].map(name => ({ from: 'file', path: 'src/app/core/logging/logger.ts', name }));

export default tseslint.config(
  { ignores: ['dist/', '.angular/', '.deployment/', 'node_modules/', 'test-results/', 'playwright-report/'] },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, ...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_', ignoreRestSiblings: true }],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'MemberExpression[property.name=/^bypassSecurityTrust/]',
          message: 'Show mark-up with [innerHTML], which sanitises it.',
        },
      ],
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message: "Import each component from its own file ('@ionic/angular/ion-content'): one import from here brings them all.",
            },
            ...['provide', 'alert-controller', 'modal-controller', 'popover-controller'].map(name => ({
              name: `@ionic/angular/${name}`,
              message: 'Use core/overlay, which leaves the overlays out of the first download.',
            })),
          ],
        },
      ],
      '@angular-eslint/no-output-on-prefix': 'off',
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
    },
  },
  { files: ['**/*.spec.ts'], rules: { '@typescript-eslint/no-explicit-any': 'off' } },
  {
    // Whose failure nobody waits for is said with `void`. The rule needs the types, which costs some seconds.
    files: ['src/**/*.ts', 'e2e/**/*.ts'],
    languageOptions: { parserOptions: { projectService: true } },
    rules: { '@typescript-eslint/no-floating-promises': ['error', { allowForKnownSafeCalls: loggerCalls }] },
  },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/label-has-associated-control': ['error', { controlComponents: ['app-tick-box'] }],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Element[name="app-action-hint"] > TextAttribute[name="style"]',
          message: `Write [style]="'info'": Angular takes a plain style attribute for CSS, and the hint never gets it.`,
        },
        {
          selector: 'Element[name="form"]:has(> [name="ngxsForm"]):not(:has(> [name="ngxsFormDebounce"]))',
          message: 'Write ngxsFormDebounce="-1": otherwise the store gets what was typed last only after a pause, and may lose it.',
        },
      ],
    },
  },
  {
    files: ['**/*.mjs', '**/*.cjs', '*.js'],
    extends: [eslint.configs.recommended],
    languageOptions: {
      globals: Object.fromEntries(globals.map(name => [name, 'readonly'])),
    },
    rules: { 'no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }] },
  },
);
