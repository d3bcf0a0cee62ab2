import { $app } from '../../app/app';

/** The files of pictures, by the path under which the game asks for each. One that is not listed lies at that path. */
let manifest: Promise<Record<string, string>> | undefined;

/** The address of the file for a path. The file may have a more compact format than the path says. */
export async function addressOf(path: string): Promise<string> {
  if (!path.startsWith('dist/')) return path;
  manifest ??= fetch(`${$app.gameHtmlPath}dist/images/manifest.json${BUILD_SETTINGS.cacheVersion}`)
    .then((reply) => reply.json())
    .catch(() => {
      manifest = undefined;
      return {};
    });
  return $app.gameHtmlPath + ((await manifest)[path] ?? path) + BUILD_SETTINGS.cacheVersion;
}
