import { $app } from '../app/app';
import { translate } from '../app/texts/texts';

/** The line that tells whose rights the client is under. The login page names another year than the other pages. */
export const rightsLine = (year: number) => translate(`© ${year} ${$app.appModelName}. All rights reserved.`);
