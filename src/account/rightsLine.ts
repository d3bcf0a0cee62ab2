import { $app } from '../app/app';
import { translate } from '../app/texts/texts';

/** The line that tells whose rights the client is under, with the year in which they begin. */
export const rightsLine = (year: number) => translate(`© ${year} ${$app.appModelName}. All rights reserved.`);
