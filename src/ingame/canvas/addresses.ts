import { $app } from '../../app/app';

/** The files in which the pictures are, by the path under which the game asks for them; fetched once. */
let manifest: Promise<Record<string, string>> | undefined;

/** The address of a game's picture, which may have another format than the one it is named after. */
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
