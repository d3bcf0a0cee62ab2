/*
 * Lets a player found a club for gems, answer those who apply, and remove members. Membership is
 * kept in each account's list of club ids, while the club itself holds only its owner and the open
 * requests. The owner's endpoints therefore first find his club through `ownedClub`, then change
 * the club's requests or a member's list. The inbox needs only a club's id.
 */
import { sameId } from '../../src/app/ids';
import type { Account, Club } from '../model';
import { Refusal } from '../refusal';
import { type Backend, done, type Endpoints } from './call';

/** The price in gems for founding a club. */
const PRICE_GEMS = 50_000;

/**
 * The endpoints for a club that a player founds himself, which three made-up players ask to join at once, and for the
 * inbox of any club.
 */
export function ownClub({ world }: Backend): Endpoints {
  const clubOf = (account: Account) => world.clubs.find(({ owner }) => owner?.uid === account.uid);
  // Searches all accounts, since a club has no list of its members. The founder is among them.
  const membersOf = (club: Club) => [...world.accounts.values()].filter(({ clubs }) => clubs.includes(club.id));

  /** The player's own club, with those who ask to join it; without one the request is refused. */
  function ownedClub(account: Account) {
    const club = clubOf(account);
    if (!club?.owner) throw new Refusal(1060, 'You have no club of your own.');
    return { club, applicants: club.owner.applicants };
  }

  return {
    'createSelfClub.php': ({ account, fields }) => {
      const name = fields.name?.trim() ?? '';
      // All refusals come before the gems are taken, so a refused request changes nothing.
      if (clubOf(account)) throw new Refusal(1061, 'You have a club already.');
      if (name.length < 5 || name.length > 20) throw new Refusal(1062, 'The name of a club has 5 to 20 characters.');
      if (account.gems < PRICE_GEMS) throw new Refusal(1063, 'You have too few gems.');
      account.gems -= PRICE_GEMS;
      // Clubs of players are numbered from 100 on.
      const id = Math.max(100, ...world.clubs.map((club) => club.id + 1));
      // The club's id makes these account names differ from club to club: the first club gets
      // "Sari100", the next "Sari101".
      const applicants = ['Sari', 'Mateo', 'Linh'].map((firstName) =>
        world.addAccount({ acc: `${firstName}${id}`, isBot: true }),
      );
      // A missing icon, or one that is no number, gives logo 1.
      const logo = `/dist/images/lobby_clubLogos/${Number(fields.icon) || 1}.png`;
      // With no games, the club shows no tables in the lobby and has no letters in its inbox.
      world.clubs.push({
        id,
        name,
        logo,
        pop: '',
        games: [],
        welcomeCredit: 0,
        owner: { uid: account.uid, applicants },
      });
      // Makes the founder a member: a new club reports one player and three requests.
      account.clubs = [...account.clubs, id];
      return done;
    },
    'getSelfClub.php': ({ account }) => {
      const { club, applicants } = ownedClub(account);
      const { id, name, logo } = club;
      return { club: { id, name, logo, playerQty: membersOf(club).length, applyQty: applicants.length } };
    },
    'getSelfClubApply.php': ({ account }) => {
      const { club, applicants } = ownedClub(account);
      return {
        apply: applicants.map(({ uid, name }) => ({ id: uid, player: name })),
        players: membersOf(club).map(({ uid, name }) => ({ userID: uid, player: name })),
      };
    },
    'acceptApply.php': ({ account, fields }) => {
      const { club, applicants } = ownedClub(account);
      const applicant = applicants.find(({ uid }) => sameId(uid, fields.id));
      if (!applicant) throw new Refusal(1064, 'This request has been answered already.');
      // This is the club's own array, not a copy, so the request is gone for good and a second
      // answer is refused. It goes whether the player is accepted or not.
      applicants.splice(applicants.indexOf(applicant), 1);
      // Type 1 accepts the player, and 2 rejects him.
      if (fields.type === '1') applicant.clubs = [...applicant.clubs, club.id];
      return done;
    },
    'kickPlayer.php': ({ account, fields }) => {
      const { club } = ownedClub(account);
      const member = membersOf(club).find(({ uid }) => sameId(uid, fields.uid));
      // The owner is a member as well, so he has to be ruled out here.
      if (!member || member === account) throw new Refusal(1065, 'This player can not be kicked.');
      member.clubs = member.clubs.filter((id) => id !== club.id);
      return done;
    },

    'getInboxNews.php': ({ fields }) => {
      const club = world.club(fields.cid);
      // An unknown club gets no letters, and neither does one without games.
      const letters = club?.games.length
        ? [`Welcome to ${club.name}!`, club.pop, 'New tables open every Friday at 20:00.']
        : [];
      // Drops the club's notice when it is empty, so that no blank letter appears.
      return { news: letters.filter(Boolean).map((postCont) => ({ postCont })) };
    },
  };
}
