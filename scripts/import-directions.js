// @ts-check
import path from 'node:path';

const FEATURES =
  /^(account|catalogue|event|seatplan|checkout|payment|orders|content|packages|memberships|lottery|community)\//;

/**
 * Who may import whom in src/app: the files a line is about, what they never import, and why.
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
  { files: /^shared\//, never: FEATURES, because: 'The UI kit knows no feature.' },
  {
    files: /(?<!\.module\.ts)$/,
    // The home page comes with the app; the others are made to be shown inside other pages as well.
    never: /(?<!\/(home|calendar|calendar-list|event-list|favourites-list|host-detail))\.page$/,
    because: 'Only a lazy route loads a page.',
  },
];

/** @type {import('eslint').Rule.RuleModule} */
export const importDirections = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const app = path.join(context.cwd, 'src/app');
    const file = path.relative(app, context.filename);
    const isSpec = file.endsWith('.spec.ts');

    return {
      ImportDeclaration(node) {
        const source = String(node.source.value);
        const isRelative = source.startsWith('.');
        if (!isRelative && !source.startsWith('@app/')) return;

        const target = isRelative
          ? path.relative(app, path.resolve(path.dirname(context.filename), source))
          : source.slice('@app/'.length);
        if (target.startsWith('..')) return;
        if (isRelative && target.split('/')[0] !== file.split('/')[0]) {
          context.report({ node, message: `From another room this is "@app/${target}".` });
        }
        for (const { files, never, because } of isSpec ? [] : LINES) {
          if (files.test(file) && never.test(target)) context.report({ node, message: because });
        }
      },
    };
  },
};
