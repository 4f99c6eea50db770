/*
 * Sets up linting for the portal: the recommended rules for TypeScript and Angular, and some of
 * its own about imports, endless subscriptions, slow rebuilds and old phones. The table `areas`
 * drives both the rule `areaImports`, which looks up what a file's area may import, and the file
 * patterns that the rule runs on. The other rules of its own are syntax selectors, handed to
 * `no-restricted-syntax` in one set for `core` and another for the rest of the app.
 */
import { dirname, relative, resolve, sep } from 'node:path';
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/**
 * The areas below `src/app`, each with those that it may import beside `core`. What two areas share
 * belongs to the one that owns the idea; `import()` opens any other area's screens and dialogs.
 */
const areas = {
  core: [],
  support: [],
  benefits: ['employees', 'reporting', 'support'],
  'client-portal': ['documents', 'support'],
  documents: [],
  'sign-in': ['client-portal'],
  'year-end': ['employees', 'reporting'],
  reporting: ['support'],
  reports: ['employees', 'reporting'],
  employees: ['reporting', 'sign-in', 'support'],
  onboarding: ['client-portal', 'documents', 'reporting', 'setup', 'support'],
  'payroll-run': ['employees', 'reporting', 'setup', 'tasks'],
  tasks: ['reporting'],
  setup: ['documents', 'support'],
  'employee-portal': [
    'benefits',
    'client-portal',
    'documents',
    'employees',
    'hr-resources',
    'reporting',
  ],
  internal: ['client-portal', 'reporting', 'sign-in'],
  'hr-resources': ['employees'],
  shell: ['client-portal', 'documents', 'onboarding', 'reporting', 'setup', 'sign-in', 'tasks'],
};

/**
 * The first folder below `src/app`: 'tasks' for `src/app/tasks/list.ts`. A file outside gives
 * '..'.
 */
const areaOf = (file) => relative(resolve(import.meta.dirname, 'src/app'), file).split(sep)[0];

const areaImports = {
  create({ filename, report }) {
    const area = areaOf(filename);
    const check = ({ source }) => {
      // An export without `from` has no source, and a name without a leading dot is a package.
      if (!source?.value.startsWith('.')) return;
      // Permission isn't passed on: `tasks` may import `reporting`, and `reporting` may import
      // `support`, yet '../support/x' in a file of `tasks` is reported.
      const other = areaOf(resolve(dirname(filename), source.value));
      if (other !== '..' && ![area, 'core', ...areas[area]].includes(other)) {
        report({
          node: source,
          message: `"${area}" may not import "${other}": see eslint.config.js.`,
        });
      }
    };
    // `import()` is a node of another kind, so it isn't checked.
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check };
  },
};

/** Without an end, the answer to a call comes to a closed screen, or to the next company. */
const endlessCall = {
  selector: [
    'CallExpression[callee.property.name=subscribe]',
    '.callee',
    'CallExpression:not(:has(> [callee.name=/^takeUntil/]))',
  ].join(' > '),
  message:
    'A read ends with its screen: `replyTo`, or `takeUntil…`. A write goes through a `saver`.',
};

/**
 * Finds a class by its decorator, and is the common part of the next two selectors. With `Program
 * >` before it, it matches a class that isn't exported, since an export puts a node of its own
 * between.
 */
const component =
  'ClassDeclaration:has(> Decorator[expression.callee.name=/^(Component|Directive|Pipe)$/])';

// With either, the compiler takes the component for changed, and checks the templates of all its users.
const notExported = {
  selector: `Program > ${component}`,
  message: 'Export it: each save would check all its users anew.',
};
const boundType = {
  selector: `${component} > TSTypeParameterDeclaration > TSTypeParameter[constraint]`,
  message:
    'Each save would check all its users anew. `input<Value & Bound>()` allows the same values.',
};

/**
 * Finds `(?<=` and `(?<!` but not a named group like `(?<year>`, and only in regex literals, not
 * in strings given to `RegExp`.
 */
const lookbehind = {
  selector: 'Literal[regex.pattern=/\\(\\?<[=!]/]',
  message: 'The build leaves it as it is, and phones before iOS 16.4 fail at it.',
};

/**
 * Where two entries set one rule for the same file, the later options replace the earlier ones.
 * The two lists for `no-restricted-syntax` therefore cover separate files, and a selector meant
 * for both has to stand in both.
 */
export default defineConfig(
  { ignores: ['dist', '.angular', 'node_modules', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: 'app', style: 'kebab-case' },
      ],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: 'app', style: 'camelCase' },
      ],
    },
  },
  {
    files: Object.keys(areas).map((area) => `src/app/${area}/**/*.ts`),
    plugins: { portal: { rules: { 'area-imports': areaImports } } },
    rules: { 'portal/area-imports': 'error' },
  },
  {
    files: ['src/app/core/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: { 'no-restricted-syntax': ['error', notExported, boundType, lookbehind] },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['src/app/core/**', '**/*.spec.ts', '**/test-*.ts'],
    // A part with few users may have a bound.
    rules: { 'no-restricted-syntax': ['error', endlessCall, notExported, lookbehind] },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
);
