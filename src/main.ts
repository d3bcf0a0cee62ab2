import 'bootstrap/dist/css/bootstrap.min.css';
import './styles/icons.css';
import './styles/theme.css';
import './styles/pages.css';
import './app/settings';
import { launch } from './app/launch';
import { startRouter } from './app/router';

// The services, as far as they are there.
import.meta.glob(
  [
    './app/{catalogue,session,login,preferences,storeItems,infoService,news,sound,media,extras,pageChannel}.ts',
    './{ctrl,lobby,account,tourney,tambola}/*.ts',
    '!./**/*.test.ts',
  ],
  { eager: true },
);

await launch();
startRouter();
