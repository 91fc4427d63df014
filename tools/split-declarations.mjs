/*
 * Bundlers share out whole files, so a page loads much of a library for the little that it needs of it. This takes
 * the built files apart, declaration by declaration: each goes with the first group of pages that needs it, and
 * what none of these needs goes with the group "more".
 */
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { parseAst } from 'rollup/parseAst';

/** The names in a piece of code; a few too many, where a variable of its own is called like a declaration. */
function findNames(node, found = { read: new Set(), written: new Set() }) {
  if (Array.isArray(node)) for (const item of node) findNames(item, found);
  if (!node?.type) return found;
  if (node.type === 'Identifier') found.read.add(node.name);
  const target = { AssignmentExpression: node.left, UpdateExpression: node.argument }[node.type];
  for (const name of findNames(target).read) found.written.add(name);
  for (const [key, value] of Object.entries(node))
    if (typeof value === 'object' && (node.computed || !['property', 'key'].includes(key)))
      findNames(value, found);
  return found;
}

/** A built file in parts. One without names does something when the file is loaded. */
function readParts(path) {
  const code = readFileSync(path, 'utf8');
  const text = ({ start, end }) => code.slice(start, end);
  const file = { path, imports: '', sources: new Set(), imported: new Map(), exported: new Map(), parts: [] };
  const add = (node, names, prefix = '') =>
    file.parts.push({ file, names, text: `${prefix}${text(node)};`, ...findNames(node) });
  for (const node of parseAst(code).body) {
    if (node.type === 'ImportDeclaration') {
      const source = join(dirname(path), node.source.value);
      file.imports += `${text(node)};`;
      file.sources.add(source);
      for (const { local, imported } of node.specifiers)
        file.imported.set(local.name, { source, name: imported.name });
    } else if (node.type === 'ExportNamedDeclaration')
      for (const { local, exported } of node.specifiers) file.exported.set(exported.name, local.name);
    else if (node.type === 'VariableDeclaration')
      for (const item of node.declarations) add(item, [...findNames(item.id).read], 'var ');
    else add(node, node.id ? [node.id.name] : []);
  }
  return file;
}

/** `groups` names the entry files of each group, the first to load first. */
export function splitDeclarations(groups) {
  const files = new Map();

  const load = (path, group) => {
    if (files.has(path)) return files.get(path);
    const file = { ...readParts(path), group };
    files.set(path, file);
    for (const source of file.sources) load(source, group);
    for (const part of file.parts) if (!part.names.length) take(part, group);
    return file;
  };
  /** A part comes with all that it names. */
  const take = (part, group) => {
    if (part.group) return;
    part.group = group;
    for (const name of part.read) takeName(part.file, name, group);
    // An imported variable cannot be changed: who writes it stays with it.
    for (const other of part.file.parts)
      if (part.names.some((name) => other.written.has(name))) take(other, group);
  };
  const takeName = (file, name, group) => {
    const origin = file.imported.get(name);
    if (origin) takeExport(load(origin.source, group), origin.name, group);
    for (const part of file.parts) if (part.names.includes(name)) take(part, group);
  };
  const takeExport = (file, name, group) => takeName(file, file.exported.get(name), group);

  for (const [group, entries] of Object.entries(groups))
    for (const file of entries.map((entry) => load(entry, group)))
      for (const name of file.exported.keys()) takeExport(file, name, group);

  const order = [...Object.keys(groups), 'more'];
  const partsOf = (file, group) => file.parts.filter((part) => (part.group ?? 'more') === group);
  const namesOf = (file, group) => partsOf(file, group).flatMap(({ names }) => names);
  const hasEffect = (file, group) => partsOf(file, group).some(({ names }) => !names.length);
  const from = (path, group) => `from ${JSON.stringify(group ? `${path}?${group}` : path)};`;

  const writeParts = (file, group) => {
    const earlier = order.slice(0, order.indexOf(group)).filter((other) => namesOf(file, other).length);
    const code = [
      file.imports,
      ...earlier.map((other) => `import {${namesOf(file, other)}} ${from(file.path, other)}`),
      ...partsOf(file, group).map(({ text }) => text),
      `export {${namesOf(file, group)}};`,
    ].join('\n');
    return { code, moduleSideEffects: hasEffect(file, group) };
  };

  /** The file as the others know it: what it did and exported before, now out of its parts. */
  const writeFile = (file) => {
    const exports = [...file.exported].map(([exported, local]) => {
      const origin = file.imported.get(local);
      if (origin) return `export {${origin.name} as ${exported}} ${from(origin.source)}`;
      const { group = 'more' } = file.parts.find(({ names }) => names.includes(local));
      return `export {${local} as ${exported}} ${from(file.path, group)}`;
    });
    return [
      ...[...file.sources].map((source) => `import {} ${from(source)}`),
      ...order
        .filter((group) => hasEffect(file, group))
        .map((group) => `import {} ${from(file.path, group)}`),
      ...exports,
    ].join('\n');
  };

  return {
    name: 'split-declarations',
    /** The group that a file or a part of it belongs to. */
    groupOf: (id) => id.split('?')[1] ?? files.get(id)?.group,
    resolveId: (source, importer) =>
      importer && source.startsWith('.') ? join(dirname(importer), source) : source,
    load(id) {
      const [path, group] = id.split('?');
      const file = files.get(path);
      if (!file) return null;
      return group ? writeParts(file, group) : writeFile(file);
    },
  };
}
