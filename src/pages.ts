/** Everything behind the login: it is fetched while the player types. */
import.meta.glob(['./{ctrl,lobby,account,tourney,tambola}/*.ts', './app/extras.ts', '!./**/*.test.ts'], {
  eager: true,
});
