// @ts-check
import eslint from '@eslint/js';
import ngrx from '@ngrx/eslint-plugin/v9';
import angular from 'angular-eslint';
import { globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';
import { importDirections } from './tools/eslint/import-directions.mjs';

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
    plugins: { nuvik: { rules: { 'import-directions': importDirections } } },
    processor: angular.processInlineTemplates,
    rules: {
      'nuvik/import-directions': 'error',
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: 'app', style: 'kebab-case' },
      ],
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'MemberExpression[property.name="bypassSecurityTrustHtml"], ' +
            'AssignmentExpression[left.property.name=/^(inner|outer)HTML$/], ' +
            'CallExpression[callee.property.name="insertAdjacentHTML"]',
          message: 'Only safeHtml shows HTML as it stands.',
        },
      ],
      // The compiler knows what the language had when the oldest browsers came out, not what the page had.
      'no-restricted-properties': [
        'error',
        { object: 'URL', property: 'canParse', message: 'iOS 16 lacks it: use parseAddress.' },
        { property: 'checkVisibility', message: 'iOS 16 lacks it: look at its boxes and its style.' },
      ],
      // Short callbacks and shared prop types read better here.
      '@ngrx/prefer-effect-callback-in-block-statement': 'off',
      '@ngrx/on-function-explicit-return-type': 'off',
      '@ngrx/prefer-inline-action-props': 'off',
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'BoundAttribute[name=/^(innerHTML|outerHTML|srcdoc)$/]' +
            ':not([value.ast.name=/^(safe|inline)Html$/])' +
            ':not([value.ast.name="translate"][value.ast.args.length=0][value.ast.exp.type=LiteralPrimitive])',
          message:
            'Texts from outside could cover the program: show them with app-rich-text, or pass them through inlineHtml.',
        },
      ],
    },
  },
);
