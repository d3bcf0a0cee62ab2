import { $app } from './app/app';
import { syncLoader } from './app/helpers';
import './ingame/gametable';

/** What a player needs right after the login. At the login page it is fetched while he types. */
import.meta.glob(['./{ctrl,lobby,account,tourney,tambola}/*.ts', './app/{extras,media}.ts', '!./**/*.test.ts'], {
  eager: true,
});

$app.infoService.lobbyLoaded();

// The pictures that pages show by class name, such as flags, cards and tiles.
void syncLoader.load(['dist/images/page/pictures.css']);
