/** Figures that the client asks for but never shows: there, and empty. */
import { assets } from '../assets';
import type { Files } from '../kit';

const nothing = JSON.stringify({ bones: [{ name: 'root' }] });

export const files: Files = Object.fromEntries(
  assets
    .filter(({ kind, priority }) => kind === 'skeleton' && priority === 'X')
    .map(({ file }) => [file, () => nothing]),
);
