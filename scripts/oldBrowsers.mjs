/**
 * Whether the built client runs in the oldest browsers that `package.json` names. Syntax is the bundler's business;
 * here it is about what no bundler can replace. Our own code is checked by its types: what such a browser may lack is
 * optional there, so the code has to look first. Of packages, only what is spelt out in the built files can be seen.
 */
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import bcd from '@mdn/browser-compat-data/forLegacyNode';
import postcss from 'postcss';
import { parseSync } from 'vite';
import { attempt, root } from './tools.mjs';

/** Features that a package looks for before it uses them. */
const GUARDED = ['OffscreenCanvas', 'VideoFrame', 'Uint8Array.fromHex', 'console.exception', 'anchor()'];
/** Parts of style sheets that a browser may lack: the page only looks plainer, or another declaration stands in. */
const PLAINER = [
  ...['text-wrap', 'content-visibility', 'contain-intrinsic-size', 'overflow-anchor', 'position-try-fallbacks'],
  ...['scrollbar-color', 'scrollbar-width', '@position-try', 'image-set()', 'color-adjust'],
];

/** The browsers' editions for phones, by the names that the data gives them. */
const PHONES = { safari: 'safari_ios', chrome: 'chrome_android', firefox: 'firefox_android' };
const { browserslist } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
/** The oldest browsers, each with the names of its editions for computers and for phones. */
const oldest = browserslist.map((entry) => {
  const [name, version] = entry.split(' ');
  return { names: [name, PHONES[name]], version: Number(version) };
});

/** Whether a browser has a feature in this version, under its own name and switched on. */
function has({ support }, name, version) {
  return [support[name] ?? []].flat().some((entry) => {
    const since = Number.parseFloat(String(entry.version_added).replace('≤', ''));
    const isGone = Number.parseFloat(entry.version_removed) <= version;
    return since <= version && !isGone && !entry.flags && !entry.prefix && !entry.alternative_name;
  });
}

/** True when one of the oldest browsers lacks a feature on computers and on phones. */
const isMissing = (feature) =>
  feature?.__compat && oldest.some(({ names, version }) => !names.some((name) => has(feature.__compat, name, version)));

/** True when one of the oldest browsers lacks a feature on computers or on phones. */
const mayBeMissing = (feature) =>
  feature?.__compat &&
  oldest.some(({ names, version }) => !names.every((name) => has(feature.__compat, name, version)));

/* ---------- Our own code ---------- */

/**
 * The types of the web, in which all that an oldest browser may lack is optional. Above each member of the usual types
 * stands the address of its description, which names it as the data does.
 */
function typesOfOldest() {
  const platform = `typescript-${process.platform}-${process.arch}`;
  const types = readFileSync(join(root, 'node_modules/@typescript', platform, 'lib/lib.dom.d.ts'), 'utf8');
  /** What the description above the next member calls it, as "Element/animate". */
  let described;
  /** The name of the last member, if an oldest browser may lack it. */
  let missing;
  const lines = types.split('\n').map((line) => {
    described = /\/API\/(\w+\/\w+)\)/.exec(line)?.[1] ?? described;
    if (/^\s*\/?\*/.test(line)) return line;
    const name = /^ {4}(?:readonly )?(\w+)[(:<]/.exec(line)?.[1];
    // Further forms of a method have no description of their own: they are as optional as the first.
    if (described || name !== missing) {
      const [owner, member] = described?.split('/') ?? [];
      missing = mayBeMissing(bcd.api[owner]?.[member]) ? name : undefined;
    }
    described = undefined;
    return missing ? line.replace(/^( {4}(?:readonly )?\w+)/, '$1?') : line;
  });
  return lines.join('\n');
}

/** Checks our code in a project made for this, where the types of the oldest browsers replace the usual ones. */
function checkTypes() {
  const project = join(root, '.cache/oldBrowsers');
  const types = join(project, 'node_modules/@typescript/lib-dom');
  mkdirSync(types, { recursive: true });
  writeFileSync(join(types, 'package.json'), '{ "name": "@typescript/lib-dom", "types": "index.d.ts" }');
  writeFileSync(join(types, 'index.d.ts'), typesOfOldest());
  const settings = {
    extends: '../../tsconfig.json',
    compilerOptions: { libReplacement: true },
    include: ['../../src'],
    exclude: ['../../src/**/*.test.ts', '../../src/testing'],
  };
  writeFileSync(join(project, 'tsconfig.json'), JSON.stringify(settings));
  return attempt('tsc', '--noEmit', '--project', project);
}

/* ---------- The built files ---------- */

/** Every missing feature, and the file in which it was last seen. */
const found = new Map();

const { builtins, regular_expressions: patterns } = bcd.javascript;
const globalOf = (name) =>
  Object.hasOwn(bcd.api, name) ? bcd.api[name] : Object.hasOwn(builtins, name) && builtins[name];

/** Notes what a script uses that an oldest browser lacks: global names, their members, and forms of patterns. */
function checkScript(code, file) {
  const visit = (node) => {
    if (typeof node !== 'object' || !node) return;
    const { type, name, object, property, computed, callee, regex } = node;
    if (type === 'Identifier' && isMissing(globalOf(name))) found.set(name, file);
    if (type === 'MemberExpression' && object.type === 'Identifier' && !computed) {
      const owner = globalOf(object.name);
      const member = owner && (owner[`${property.name}_static`] ?? owner[property.name]);
      if (isMissing(member)) found.set(`${object.name}.${property.name}`, file);
    }
    // The bundler writes a pattern that it can't translate as `RegExp("…")`.
    const [text] = callee?.name === 'RegExp' ? node.arguments : [];
    const pattern = regex?.pattern ?? code.slice(text?.start ?? 0, text?.end ?? 0);
    if (/\(\?<[=!]/.test(pattern) && isMissing(patterns.lookbehind_assertion)) found.set(pattern, file);
    if (/\(\?[ims]*-?[ims]+:/.test(pattern) && isMissing(patterns.modifier)) found.set(pattern, file);
    for (const [key, child] of Object.entries(node)) {
      // The name of a field is no global name.
      if (computed || (key !== 'property' && key !== 'key')) visit(child);
    }
  };
  visit(parseSync(file, code).program);
}

/**
 * Whether each function and unit of CSS is missing. One that stands in the data several times must be missing in all.
 */
const missingValues = new Map();
(function collect(features) {
  for (const [name, feature] of Object.entries(features)) {
    if (name === '__compat') continue;
    missingValues.set(name, missingValues.get(name) !== false && Boolean(isMissing(feature)));
    collect(feature);
  }
})(bcd.css.types);

/** Notes what a style sheet uses that an oldest browser lacks. */
function checkStyle(code, file) {
  const { properties, selectors, 'at-rules': atRules } = bcd.css;
  const sheet = postcss.parse(code);
  // A browser skips what stands inside `@supports` when it lacks it.
  sheet.walkAtRules('supports', (rule) => void rule.remove());
  sheet.walkAtRules(({ name }) => isMissing(atRules[name]) && void found.set(`@${name}`, file));
  sheet.walkRules(({ selector }) => {
    for (const [text, name] of selector.matchAll(/::?([a-z][a-z-]+)/g))
      if (isMissing(selectors[name])) found.set(text, file);
  });
  sheet.walkDecls(({ prop, value, parent }) => {
    if (prop.startsWith('-')) return;
    const isPrefixed = parent.some((other) => other.prop === `-webkit-${prop}`);
    if (isMissing(properties[prop]) && !isPrefixed) found.set(prop, file);
    const plain = value.replace(/url\([^)]*\)|"[^"]*"/g, '');
    for (const [, unit, name] of plain.matchAll(/(?<![\w#-])[\d.]+([a-z]+)\b|([\w-]+)\(/g))
      if (missingValues.get(unit ?? name)) found.set(unit ?? `${name}()`, file);
  });
}

/** Checks all built files, and reports what is missing; true when that is nothing. */
function checkFiles() {
  const folder = join(root, 'build');
  for (const file of readdirSync(folder, { recursive: true })) {
    if (!/\.(js|css|html)$/.test(file)) continue;
    const code = readFileSync(join(folder, file), 'utf8');
    if (file.endsWith('.js')) checkScript(code, file);
    else if (file.endsWith('.css')) checkStyle(code, file);
    for (const [, script] of code.matchAll(/<script>(.*?)<\/script>/gs)) checkScript(script, `${file}.js`);
    for (const [, style] of code.matchAll(/<style>(.*?)<\/style>/gs)) checkStyle(style, file);
  }
  for (const known of [...GUARDED, ...PLAINER]) found.delete(known);
  for (const [what, file] of found) console.error(`${file}: not all of ${browserslist.join(', ')} have "${what}"`);
  return !found.size;
}

const results = [checkTypes(), checkFiles()];
process.exitCode = results.includes(false) ? 1 : 0;
