import { createHash, scryptSync } from 'node:crypto';
import type { Account } from './model';
import { Refusal } from './refusal';

/** A password as the player has typed it, or as the SHA-512 digest that a browser's login sends. */
type Proof = { typed: string } | { digest: string };

/** The text that an account keeps in place of the password. */
function hashOf({ uid }: Account, proof: Proof): string {
  const digest = 'digest' in proof ? proof.digest : createHash('sha512').update(proof.typed).digest('hex');
  return scryptSync(digest, String(uid), 32).toString('hex');
}

/** Whether this is the player's password. Until he has chosen one, any password is right. */
export const hasPassword = (account: Account, proof: Proof) =>
  !account.password || account.password === hashOf(account, proof);

export function setPassword(account: Account, typed: string): void {
  account.password = hashOf(account, { typed });
}

/** Returns a new password. One that is too simple, or was typed differently the second time, is refused. */
export function checkNewPassword(password = '', again = ''): string {
  if (password.length < 8 || !/\d/.test(password))
    throw new Refusal(1050, 'A password has 8 characters or more, and a number.');
  if (password !== again) throw new Refusal(1051, 'The two passwords differ.');
  return password;
}
