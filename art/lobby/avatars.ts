/** The portraits of players who show no photo of their own; all are round. */

import { openPeeps } from '@dicebear/collection';
import { createAvatar } from '@dicebear/core';
import { assets } from '../assets';
import { type Images, num, vertical } from '../kit';

type Look = NonNullable<Parameters<typeof createAvatar<openPeeps.Options>>[1]>;
type Head = NonNullable<Look['head']>[number];
type Face = NonNullable<Look['face']>[number];

/** The colours of skin; `people` name them by their place. */
const skins = ['ffdbb4', 'edb98a', 'd08b5b', 'ae5d29', '694d3d'];
const hair = { black: '2c1b18', brown: '724133', copper: 'a55728', fair: 'd6b370', red: 'c93305', grey: 'e8e1e1' };

/** Friendly people who can be told apart at the size of a thumbnail. */
const people: [head: Head, face: Face, hair: keyof typeof hair, skin: number, extra?: Look][] = [
  ['short4', 'smile', 'black', 3],
  ['bun', 'smileBig', 'copper', 0],
  ['turban', 'calm', 'black', 2, { facialHair: ['full2'] }],
  ['longCurly', 'cute', 'red', 0],
  ['pomp', 'cheeky', 'brown', 1, { accessories: ['sunglasses'] }],
  ['afro', 'smileBig', 'black', 4],
  ['hijab', 'smile', 'black', 1],
  ['grayShort', 'calm', 'grey', 0, { accessories: ['glasses'], facialHair: ['moustache2'] }],
  ['mediumBangs', 'lovingGrin1', 'black', 1],
  ['hatBeanie', 'smile', 'copper', 0, { facialHair: ['full'] }],
  ['cornrows2', 'smileBig', 'black', 3],
  ['long', 'calm', 'fair', 0],
  ['flatTop', 'driven', 'black', 4, { accessories: ['glasses3'] }],
  ['buns', 'smileLOL', 'brown', 2],
  ['noHair1', 'smile', 'black', 1, { facialHair: ['full4'] }],
  ['grayBun', 'smile', 'grey', 1, { accessories: ['glasses2'] }],
  ['dreads1', 'cheeky', 'black', 3],
  ['bangs', 'cute', 'black', 0, { accessories: ['glasses4'] }],
  ['mohawk', 'smileTeethGap', 'red', 1],
  ['hatHip', 'calm', 'brown', 2, { accessories: ['sunglasses2'] }],
  ['medium1', 'smile', 'brown', 0],
  ['twists', 'smile', 'black', 4],
  ['short1', 'smileBig', 'fair', 0],
  ['mediumStraight', 'smile', 'copper', 1, { accessories: ['glasses'] }],
  ['bantuKnots', 'cute', 'black', 3],
  ['short5', 'cheeky', 'black', 1, { facialHair: ['goatee1'] }],
  ['longBangs', 'lovingGrin2', 'red', 0],
  ['shaved2', 'smile', 'black', 2],
];
const pastels = ['b6e3f4', 'c0aede', 'ffdfbf', 'bde0c3', 'd1d4f9', 'ffd5dc'];
const clothes = ['8fa7df', 'ffcf77', 'e78276', '9ddadb', 'fdea6b'];

/** A drawn person on a pastel disc. */
function person(index: number, size: number): string {
  const [head, face, colour, skin, extra] = people[index % people.length] as (typeof people)[number];
  const svg = createAvatar(openPeeps, {
    head: [head],
    face: [face],
    headContrastColor: [hair[colour]],
    skinColor: [skins[skin] as string],
    clothingColor: [clothes[index % clothes.length] as string],
    backgroundColor: [pastels[index % pastels.length] as string],
    accessoriesProbability: extra?.accessories ? 100 : 0,
    facialHairProbability: extra?.facialHair ? 100 : 0,
    maskProbability: 0,
    radius: 50,
    scale: 90,
    ...extra,
  }).toString();
  return svg.replace('<svg ', `<svg width="${size}" height="${size}" `);
}

/** A head and shoulders on a disc, which stand in place of a photo. */
export function nobody(size: number): string {
  const r = size / 2;
  return (
    `<circle cx="${r}" cy="${r}" r="${r}" fill="${vertical('#5b6d82', '#2a3646')}"/>` +
    `<circle cx="${r}" cy="${num(r * 0.78)}" r="${num(r * 0.36)}" fill="#cfdae5"/>` +
    `<path d="M${num(r * 0.34)} ${num(r * 1.75)}A${num(r * 0.68)} ${num(r * 0.62)} 0 0 1 ${num(r * 1.66)} ${num(r * 1.75)}A${r} ${r} 0 0 1 ${num(r * 0.34)} ${num(r * 1.75)}Z" fill="#cfdae5"/>`
  );
}

/**
 * The photos that show a drawn person. Those of the lobby are numbered from 19 on, and show the first 20 people; those
 * of tambola are numbered from 11 on, and show the others.
 */
const portraits = assets.flatMap(({ file }) => {
  const [, folder, number] = file.match(/(default_profiles\/|game_tambola\/player_)(\d+)\.png$/) ?? [];
  if (!folder) return [];
  const index = Number(number) + (folder.startsWith('default') ? -19 : 9);
  return [[file, (w: number) => person(index, w)] as const];
});

export const images: Images = {
  ...Object.fromEntries(portraits),
  'dist/images/noPhoto.png': nobody,
  'images/defaultHead.png': nobody,
  'dist/images/game_tambola/user-placeholder.png': nobody,
};
