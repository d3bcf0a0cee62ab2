/**
 * Makes every picture, animation and sound of the game, and puts them below public/.
 *
 *     tsx art/bake.ts            makes what changed
 *     tsx art/bake.ts --sheet    … and lays pictures and animations out on contact sheets in art/sheets/
 *
 * `assets.tsv` lists what the game asks for, with its size. How a thing looks stands in modules: any file in a folder
 * of art/ that exports one or more of these, each by the path that the game asks for:
 *
 *     export const atlases: Atlases = { 'dist/images/a/sheet.json': { 'frame.png': (w, h) => '<circle …/>' } };
 *     export const images: Images = { 'dist/images/a/picture.png': (w, h) => '<rect …/>' };
 *     export const files: Files = { 'dist/sfx/bell.mp3': () => bytes };
 *
 * A drawing gets its size from the list and returns what stands inside an SVG of that size. Paint comes from `kit.ts`
 * (`vertical`, `radial`, `define`), which keeps gradients apart from one another. A frame that the list doesn't know is
 * given as `[w, h, draw]`. `scales` (atlas → factor) draws an atlas larger than its units. When `render.ts` changes,
 * everything is made anew; else a picture when its drawing changes, and a file when its module or one that this imports
 * does.
 *
 * Atlases are written as Pixi spritesheets. Pictures for the canvas become WebP under the asked name with the new
 * ending, and `dist/images/manifest.json` maps the one to the other; pictures for pages keep name and format.
 * A picture in the list that has no drawing appears as a labelled box.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { artFolder, assets, groupBy, publicFolder } from './assets';
import type { Atlases, Draw, Files, Images, Output, Scales } from './kit';

/** One atlas, picture or file to make. */
interface Job {
  /** The path that the game asks for. */
  path: string;
  /** The hash of what is drawn or written, or of the sources that make a file. */
  hash: string;
  make: () => Promise<Output>;
}

/** What was made last time, so that only changes are made anew. */
interface Stamps {
  /** The hash of all sources; empty before the first run, and after one with faults. */
  sources: string;
  /** By the path of each job: its hash, behind that of the renderer, and the files that it wrote. */
  jobs: Record<string, { hash: string; outputs: string[] }>;
}

const root = join(artFolder, '..');
const stampFile = join(root, '.cache/art/stamps.json');

async function bake(): Promise<void> {
  const started = Date.now();
  const stamps = readStamps();
  const sources = hashOf(
    readFileSync(join(root, 'package-lock.json')),
    ...sourceFiles().map((file) => readFileSync(file)),
  );
  const upToDate = sources === stamps.sources && Object.values(stamps.jobs).every((job) => allThere(job.outputs));

  if (!upToDate) {
    const { jobs, missing, faults } = await plan();
    const made = await run(jobs, stamps, faults);
    if (!faults.length) {
      const { check } = await import('./check');
      faults.push(...(await check(assets)));
    }
    if (missing.length) console.log(`Not drawn yet: ${missing.length} (${missing.slice(0, 5).join(', ')} …)`);
    console.log(`Art: ${made} made, ${jobs.length - made} kept, ${((Date.now() - started) / 1000).toFixed(1)} s`);
    for (const fault of faults) console.error(fault);
    stamps.sources = faults.length ? '' : sources;
    writeWhole(stampFile, JSON.stringify(stamps));
    if (faults.length) process.exitCode = 1;
  }
  if (process.argv.includes('--sheet')) {
    const { drawSheets } = await import('./sheet');
    const { drawFilms } = await import('./film');
    await drawSheets(assets, join(artFolder, 'sheets'));
    await drawFilms(
      assets.filter(({ kind }) => kind === 'skeleton'),
      join(artFolder, 'sheets'),
    );
  }
}

/** Returns all jobs, the names that still lack a drawing, and the faults of the modules. */
async function plan(): Promise<{ jobs: Job[]; missing: string[]; faults: string[] }> {
  const { placeholder } = await import('./kit');
  const { renderAtlas, renderImage } = await import('./render');
  const { atlases, images, files, scales, faults } = await loadModules();
  const jobs: Job[] = [];
  const missing: string[] = [];
  const manifest: Record<string, string> = {};
  /** Draws a picture. One that fails is noted as a fault and gives nothing, like one without a drawing. */
  const attempt = (name: string, w: number, h: number, draw?: Draw) => {
    try {
      return draw?.(w, h);
    } catch (error) {
      faults.push(`${name}: ${error}`);
    }
  };

  const frameRows = groupBy(
    assets.filter((row) => row.kind === 'frame'),
    (row) => row.file,
  );
  for (const path of new Set([...frameRows.keys(), ...Object.keys(atlases)])) {
    const drawings = atlases[path] ?? {};
    const listed = frameRows.get(path) ?? [];
    const frames = listed.map(({ name, w, h }) => {
      const drawing = drawings[name];
      if (!drawing) missing.push(name);
      const draw = Array.isArray(drawing) ? drawing[2] : drawing;
      return { name, w, h, svg: attempt(`${path}: ${name}`, w, h, draw) ?? placeholder(w, h, name) };
    });
    const listedNames = new Set(listed.map((row) => row.name));
    for (const [name, frame] of Object.entries(drawings)) {
      if (listedNames.has(name)) continue;
      if (!Array.isArray(frame)) faults.push(`${path}: ${name} is drawn, but not listed in assets.tsv`);
      else frames.push({ name, w: frame[0], h: frame[1], svg: attempt(name, frame[0], frame[1], frame[2]) ?? '' });
    }
    const scale = scales[path] ?? 1;
    jobs.push({
      path,
      hash: hashOf(String(scale), JSON.stringify(frames)),
      make: () => renderAtlas(path, frames, scale),
    });
  }

  const listedImages = new Set<string>();
  for (const { kind, file, w, h, anchor } of assets) {
    if (kind !== 'image') continue;
    listedImages.add(file);
    const forPages = anchor.startsWith('page');
    const target = forPages ? file : file.replace(/\.\w+$/, '.webp');
    if (target !== file) manifest[file] = target;
    const draw = images[file];
    if (!draw) missing.push(file);
    const svg = attempt(file, w, h, draw) ?? placeholder(w, h, file.replace(/.*\//, ''));
    jobs.push({ path: file, hash: hashOf(target, `${w} ${h}`, svg), make: () => renderImage(target, w, h, svg) });
  }
  for (const path of Object.keys(images))
    if (!listedImages.has(path)) faults.push(`${path} is drawn, but not listed in assets.tsv`);

  for (const [path, { make, moduleHash }] of Object.entries(files))
    jobs.push({ path, hash: moduleHash, make: async () => ({ [path]: await make() }) });

  const index = JSON.stringify(manifest, null, 1);
  const path = 'dist/images/manifest.json';
  jobs.push({ path, hash: hashOf(index), make: async () => ({ [path]: index }) });
  return { jobs, missing, faults };
}

/**
 * Runs the jobs whose result is missing or out of date, eight at a time, and deletes the files of jobs that are gone.
 * Returns how many ran.
 */
async function run(jobs: Job[], stamps: Stamps, faults: string[]): Promise<number> {
  const rendererHash = hashOf(readFileSync(join(artFolder, 'render.ts')));
  const isFresh = (job: Job) => {
    const stamp = stamps.jobs[job.path];
    return stamp?.hash === rendererHash + job.hash && allThere(stamp.outputs);
  };
  const waiting = jobs.filter((job) => !isFresh(job));
  const made = waiting.length;
  const work = async () => {
    for (let job = waiting.shift(); job; job = waiting.shift()) {
      try {
        const output = await job.make();
        for (const [path, bytes] of Object.entries(output)) writeWhole(join(publicFolder, path), bytes);
        stamps.jobs[job.path] = { hash: rendererHash + job.hash, outputs: Object.keys(output) };
      } catch (error) {
        faults.push(`${job.path}: ${error}`);
      }
    }
  };
  await Promise.all(Array.from({ length: 8 }, work));

  const jobPaths = new Set(jobs.map((job) => job.path));
  const neededFiles = new Set(jobs.flatMap((job) => stamps.jobs[job.path]?.outputs ?? []));
  for (const [path, stamp] of Object.entries(stamps.jobs)) {
    if (jobPaths.has(path)) continue;
    for (const output of stamp.outputs)
      if (!neededFiles.has(output)) rmSync(join(publicFolder, output), { force: true });
    delete stamps.jobs[path];
  }
  return made;
}

/** A module that can't be loaded is noted as a fault, and the others are still drawn. */
async function loadModules() {
  const faults: string[] = [];
  const atlases: Atlases = {};
  const images: Images = {};
  const scales: Scales = {};
  const files: Record<string, { make: Files[string]; moduleHash: string }> = {};
  /** Adds drawings to those of other modules; each may be drawn only once. */
  const add = <T>(all: Record<string, T>, more: Record<string, T>) => {
    for (const name of Object.keys(more)) if (name in all) faults.push(`${name} is drawn twice`);
    Object.assign(all, more);
  };
  for (const file of sourceFiles()) {
    if (!file.endsWith('.ts') || dirname(file) === artFolder) continue;
    try {
      const module = (await import(pathToFileURL(file).href)) as {
        atlases?: Atlases;
        images?: Images;
        files?: Files;
        scales?: Scales;
      };
      for (const [path, frames] of Object.entries(module.atlases ?? {})) {
        atlases[path] ??= {};
        add(atlases[path], frames);
      }
      add(images, module.images ?? {});
      Object.assign(scales, module.scales);
      const moduleHash = hashOf(...[...withImports(file)].map((source) => readFileSync(source)));
      for (const [path, make] of Object.entries(module.files ?? {})) files[path] = { make, moduleHash };
    } catch (error) {
      faults.push(`${file}: ${error}`);
    }
  }
  return { atlases, images, files, scales, faults };
}

/** Adds a module to `found`, and all modules of the project that it imports, also by way of others. Returns `found`. */
function withImports(file: string, found = new Set<string>()): Set<string> {
  if (found.has(file)) return found;
  found.add(file);
  for (const [, path = ''] of readFileSync(file, 'utf8').matchAll(/ from '(\..+)'/g))
    withImports(`${join(dirname(file), path)}.ts`, found);
  return found;
}

/** Everything below art/ that a picture may depend on. */
function sourceFiles(): string[] {
  return readdirSync(artFolder, { recursive: true, encoding: 'utf8' })
    .filter((file) => !file.startsWith('sheets') && !file.endsWith('.test.ts') && /\.\w+$/.test(file))
    .sort()
    .map((file) => join(artFolder, file));
}

function readStamps(): Stamps {
  try {
    return JSON.parse(readFileSync(stampFile, 'utf8')) as Stamps;
  } catch {
    return { sources: '', jobs: {} };
  }
}

function allThere(outputs: string[]): boolean {
  return outputs.every((path) => existsSync(join(publicFolder, path)));
}

/** Writes a file so that it appears whole or not at all, also for a page that loads it meanwhile. */
function writeWhole(path: string, bytes: string | Uint8Array): void {
  mkdirSync(dirname(path), { recursive: true });
  const temporary = `${path}.${process.pid}.tmp`;
  writeFileSync(temporary, bytes);
  renameSync(temporary, path);
}

function hashOf(...parts: (string | Uint8Array)[]): string {
  const hash = createHash('sha1');
  for (const part of parts) hash.update(part).update('\0');
  return hash.digest('hex');
}

await bake();
