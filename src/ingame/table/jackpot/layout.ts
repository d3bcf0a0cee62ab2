import { $app } from '../../../app/app';

/** The places of the jackpot's parts on the phone canvas (1080 × 1920). */
const phone = {
  /** The place of the icon that opens the jackpot menu. */
  jackpotGroup: { x: 950, y: 1700, scale: 1 },
  /**
   * How far the icon moves towards the corner, and how much it shrinks, while the table is in its quadrant: the button
   * that enlarges the table then takes the icon's place.
   */
  collapsedIcon: { x: 52, y: 158, scale: 0.68 },
  /** The place of the logo, between the top right seat, with its open cards, and the edge. */
  logo: { x: 966, y: 160, scale: 0.42 },
  payoutBox: { y: 250, scale: 1 },
  /**
   * The distance by which logo and payouts stand lower in the editions without `velkarmode`, which have the network
   * button in the top right corner.
   */
  belowButton: 135,
};

/** The places of the jackpot's parts on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  jackpotGroup: { x: 1850, y: 2350, scale: 1.5 },
  collapsedIcon: { x: 50, y: 190, scale: 0.75 },
  logo: { x: 1820, y: 235, scale: 0.8 },
  payoutBox: { y: 400, scale: 1.5 },
  belowButton: 205,
};

export function jackpotLayout(): typeof phone {
  const layout = $app.isIpad ? tablet : phone;
  if ($app.velkarmode) return layout;
  const lower = <Part extends { y: number }>(part: Part) => ({ ...part, y: part.y + layout.belowButton });
  return { ...layout, logo: lower(layout.logo), payoutBox: lower(layout.payoutBox) };
}
