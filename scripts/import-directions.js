// @ts-check
import path from 'node:path';

/** The rooms of src/app from the cellar to the roof. Every other folder is a feature, and those stand side by side. */
const FLOORS = ['core', 'store', 'shared', 'a feature', 'shell'];

/** @param {string} file */
const roomOf = (file) => file.split('/')[0];
/** @param {string} file */
const floorOf = (file) => FLOORS.indexOf(FLOORS.includes(roomOf(file)) ? roomOf(file) : 'a feature');

/**
 * Further lines inside that order: the files a line is about, what they never import, and why.
 * @type {{ files: RegExp, never: RegExp, because: string }[]}
 */
const LINES = [
  {
    files: /^core\/records\//,
    never: /^(?!core\/records\b)/,
    because: 'Records know only records.',
  },
  {
    files: /\.(actions|reducer|selectors)\.ts$/,
    never: /^(?!core\/records\b|store\/)|\.effects$/,
    because: 'Actions, reducers and selectors are pure: they know only records and each other.',
  },
  {
    files: /(?<!\.module\.ts)$/,
    // The home page comes with the app; the others are made to be shown inside other pages as well.
    never:
      /(?<!\/(home|calendar|calendar-list|event|event-list|favourites-list|host-detail|payment-default))\.page$/,
    because: 'Only a lazy route loads a page.',
  },
];

/** @type {import('eslint').Rule.RuleModule} */
export const importDirections = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const app = path.join(context.cwd, 'src/app');
    /** @param {string} name */
    const inApp = (name) => path.relative(app, name).replaceAll(path.sep, '/');
    const file = inApp(context.filename);
    const isSpec = file.endsWith('.spec.ts');

    /** @param {import('estree').Node & { source?: import('estree').Node | null }} node */
    function check(node) {
      if (node.source?.type !== 'Literal') return;
      const source = String(node.source.value);
      const isRelative = source.startsWith('.');
      if (!isRelative && !source.startsWith('@app/')) return;

      const target = isRelative
        ? inApp(path.resolve(path.dirname(context.filename), source))
        : source.slice('@app/'.length);
      if (file.startsWith('..') || target.startsWith('..')) return;
      if (isRelative && roomOf(target) !== roomOf(file)) {
        context.report({ node, message: `From another room this is "@app/${target}".` });
      }
      // A spec may put together what it tests with what stands above it.
      if (isSpec) return;
      if (floorOf(target) > floorOf(file)) {
        context.report({
          node,
          message: `${roomOf(target)}/ stands above ${roomOf(file)}/, which must not know it.`,
        });
      }
      for (const { files, never, because } of node.type === 'ImportExpression' ? [] : LINES) {
        if (files.test(file) && never.test(target)) context.report({ node, message: because });
      }
    }

    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportAllDeclaration: check,
      ExportNamedDeclaration: check,
    };
  },
};
