// @ts-check
import eslint from '@eslint/js';
import ngrx from '@ngrx/eslint-plugin/v9';
import angular from 'angular-eslint';
import { globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

const features = [
  'shell',
  'auth',
  'profile',
  'home',
  'requests',
  'requests-classic',
  'notices',
  'family',
  'cards',
  'subscriptions',
  'marketplace',
  'city-info',
  'parking',
  'permits',
];

/** Imports point one way: models <- core/store, core/services <- shared <- features. */
const forbid = (files, group, message) => ({
  files,
  ignores: ['src/**/*.spec.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group, message }] }] },
});

export default tseslint.config(
  globalIgnores([
    'dist',
    'dist-journeys',
    '.angular',
    'out-tsc',
    'test-results',
    'playwright-report',
    'android',
    'ios',
  ]),
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, ...tseslint.configs.strict, ...tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-extraneous-class': ['error', { allowWithDecorator: true, allowEmpty: true }],
      '@typescript-eslint/no-unused-vars': ['error', { varsIgnorePattern: '^_', argsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended, ...ngrx.configs.store, ...ngrx.configs.effects],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: 'app', style: 'kebab-case' },
      ],
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      // Short callbacks and shared prop types read better here.
      '@ngrx/prefer-effect-callback-in-block-statement': 'off',
      '@ngrx/on-function-explicit-return-type': 'off',
      '@ngrx/prefer-inline-action-props': 'off',
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
  forbid(
    ['src/models/**/*.ts'],
    ['@core/*', '@shared/*', '@features/*', '@angular/*'],
    'The models depend on nothing.',
  ),
  forbid(
    ['src/core/{store,services,plugins,update}/**/*.ts'],
    ['@shared/*', '@features/*'],
    'Only the composition root knows the pages.',
  ),
  forbid(['src/shared/**/*.ts'], ['@features/*', '@core/app/*'], 'The kit knows no feature.'),
  ...features.map((name) =>
    forbid(
      [`src/${name}/**/*.ts`],
      [
        ...features.filter((other) => other !== name).map((other) => `**/${other}/**`),
        '!@core/**',
        '!@features/**',
        '@core/app/*',
        `@features/${name}`,
      ],
      "A feature uses another one through '@features/<name>' only.",
    ),
  ),
);
