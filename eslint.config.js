// @ts-check
import eslint from '@eslint/js';
import angular from 'angular-eslint';
import perfectionist from 'eslint-plugin-perfectionist';
import { defineConfig, globalIgnores } from 'eslint/config';
import globals from 'globals';
import tseslint from 'typescript-eslint';
import { importDirections } from './scripts/import-directions.js';

export default defineConfig(
  globalIgnores(['dist/', '.angular/', 'android/', 'ios/', 'playwright-report/', 'test-results/']),
  eslint.configs.recommended,
  {
    files: ['**/*.js'],
    languageOptions: { globals: { ...globals.browser, ...globals.node } },
  },
  {
    // Browsers that are too old for the app have to understand what tells them so.
    files: ['src/start.js'],
    languageOptions: { ecmaVersion: 2016, sourceType: 'script' },
  },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommendedTypeChecked, tseslint.configs.stylisticTypeChecked],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    plugins: { perfectionist },
    rules: {
      // Packages, the app's rooms, then what lies near. A module's types come before its values.
      'perfectionist/sort-imports': [
        'error',
        {
          groups: ['builtin', 'external', 'internal', 'parent', 'sibling'],
          internalPattern: ['^@app/', '^@testing/'],
          newlinesBetween: 'ignore',
        },
      ],
      '@typescript-eslint/consistent-type-imports': 'error',
      // Handlers that wait for nothing are welcome wherever a promise may be ignored on purpose.
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/no-floating-promises': [
        'error',
        {
          allowForKnownSafeCalls: [
            { from: 'package', name: ['test', 'describe', 'it'], package: 'node:test' },
          ],
        },
      ],
      '@typescript-eslint/unbound-method': ['error', { ignoreStatic: true }],
      // An empty text or a 0 often counts as missing here, and "||" says so.
      '@typescript-eslint/prefer-nullish-coalescing': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    plugins: { app: { rules: { 'import-directions': importDirections } } },
    processor: angular.processInlineTemplates,
    rules: {
      'app/import-directions': 'error',
      'no-restricted-properties': [
        'error',
        ...['waitFor', 'waitUntil'].map((property) => ({
          object: 'vi',
          property,
          message: 'It gives up after a second: take the one from "@testing/wait".',
        })),
        ...['toReversed', 'toSorted', 'toSpliced'].map((property) => ({
          property,
          message: 'The last Chrome for Windows 7 and 8 lacks it: change a copy.',
        })),
      ],
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'qz', style: 'kebab-case' }],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: 'qz', style: 'camelCase' },
      ],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['src/app/core/records/date-time.ts', 'src/app/core/overlays/*-controller.ts', '**/*.spec.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            { name: 'luxon', message: 'Import it from "@app/core/records/date-time".' },
            ...['modal', 'popover'].map((kind) => ({
              name: `@ionic/angular/${kind}-controller`,
              message: `The app provides the one from "@app/core/overlays/${kind}-controller".`,
            })),
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message:
                'Import it from its own path, "@ionic/angular/ion-button": the index drags every component into the first page.',
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/app/core/records/**/*.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            { regex: '^@(angular|ngrx|ionic)/', message: 'Records know neither Angular, NgRx nor Ionic.' },
          ],
        },
      ],
    },
  },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Element[name="ion-select-option"]:not(:has(> Element[name="span"]))',
          message:
            'Put the text into a <span>: Ionic sets an option that holds nothing but text as HTML, uncleaned.',
        },
      ],
    },
  },
);
