import { $app } from '../app/app';
import { translate } from '../app/texts/texts';

/** The login page names another year than the other pages. */
export const copyrightLine = (year: number) => translate(`© ${year} ${$app.appModelName}. All rights reserved.`);
