// @ts-check
/*
 * Imports point one way: models <- core/store, core/services <- shared <- features. A feature is any other
 * folder of src/; the others reach it through '@features/<name>' only, which leads to its index.ts, or to that of
 * one of its domains: '@features/<name>/<domain>'. The composition root, app/, knows all; home/ is known to it alone.
 */
import { readFileSync } from 'node:fs';
import { dirname, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = resolve(dirname(fileURLToPath(import.meta.url)), '../..');
const source = resolve(root, 'src');
/** @type {Record<string, string[]>} */
const paths = JSON.parse(readFileSync(resolve(root, 'tsconfig.json'), 'utf8')).compilerOptions.paths;
const aliases = Object.entries(paths).map(([alias, [target]]) => {
  const [start, end] = alias.split('*');
  return { start, end, target };
});

/**
 * The file or folder that an import means; nothing for a package.
 * @param {string} specifier
 * @param {string} file
 */
const locate = (specifier, file) => {
  if (specifier.startsWith('.')) return resolve(dirname(file), specifier);
  for (const { start, end, target } of aliases) {
    if (end === undefined ? specifier === start : specifier.startsWith(start))
      return resolve(root, target.replace('*', specifier.slice(start.length)));
  }
  return undefined;
};

const layers = ['models', 'core', 'shared'];

/**
 * The part of the program that a path belongs to; the root is what puts all parts together.
 * @param {string} path
 */
const areaOf = (path) => {
  if (path === resolve(root, 'package.json')) return 'data';
  const steps = relative(source, path).split(sep);
  const [folder] = steps;
  if (folder === '..') return 'outside';
  if (folder === 'environments' || folder === 'assets') return 'data';
  if (steps.length === 1 && /\.ts$/.test(folder)) return 'root';
  if (folder === 'app') return 'root';
  return folder;
};

/**
 * @param {string} specifier
 * @param {string} file
 * @returns {string | undefined} what is wrong with the import
 */
const findFault = (specifier, file) => {
  const from = areaOf(file);
  if (from === 'root') return undefined;
  const target = locate(specifier, file);
  if (!target) return from === 'models' ? 'The models depend on nothing.' : undefined;
  const to = areaOf(target);
  const throughDoor = specifier.startsWith('@features/');
  if (to === from) return throughDoor ? 'Inside its own feature a file is imported by its path.' : undefined;
  if (to === 'outside') return 'The program uses nothing outside src/.';
  if (from === 'models') return 'The models depend on nothing.';
  if (to === 'root') return 'Only the composition root knows how all comes together.';
  if (to === 'data') return undefined;
  if (to === 'home') return 'The home page composes the others; none of them uses it.';
  const [low, high] = [layers.indexOf(to), layers.indexOf(from)];
  if (low < 0) {
    if (high >= 0) return `${from}/ knows no feature.`;
    return throughDoor ? undefined : "A feature uses another one through '@features/<name>' only.";
  }
  return high >= 0 && low > high ? `${from}/ does not use ${to}/.` : undefined;
};

/** @type {import('eslint').Rule.RuleModule} */
export const importDirections = {
  meta: { type: 'problem', schema: [], messages: { fault: '{{ fault }}' } },
  create(context) {
    /** @param {any} node */
    const check = ({ source }) => {
      const fixed = source?.type === 'TemplateLiteral' && !source.expressions.length;
      const specifier = fixed ? source.quasis[0].value.cooked : source?.value;
      const fault = typeof specifier === 'string' && findFault(specifier, context.filename);
      if (fault) context.report({ node: source, messageId: 'fault', data: { fault } });
    };
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
      TSImportType: check,
    };
  },
};
