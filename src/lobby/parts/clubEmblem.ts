import { $app } from '../../app/app';

/** The address of a club's picture. The main club, "global lobby", has one that comes with the client. */
export function clubEmblem({ name, logo }: { name?: string | undefined; logo?: string | undefined }): string {
  if (String(name).toLowerCase() === 'global lobby') return 'dist/images/variation-img/app_images/mainClubLogo.png';
  return $app.getHeadUrl(logo);
}
