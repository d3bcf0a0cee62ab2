import { $app } from '../app/app';
import { translate } from '../app/texts/texts';

export const rightsLine = (year: number) => translate(`© ${year} ${$app.appModelName}. All rights reserved.`);
