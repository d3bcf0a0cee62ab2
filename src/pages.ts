/** Everything behind the login: it is fetched while the player types. */
import.meta.glob(['./{ctrl,lobby,account,tourney,tambola}/*.ts', './app/{extras,media}.ts', '!./**/*.test.ts'], {
  eager: true,
});
