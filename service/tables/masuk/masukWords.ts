import { masukGame } from '../../../src/ingame/masuk/games';
import type { MasukEvents, MasukPlayerInfo, MasukResultPlayer } from '../../../src/wire/masuk';
import { emojiGem } from '../room/chatter';
import { seatInfo } from '../room/peerSeats';
import { type Person, playerOf, type Room } from '../room/room';
import { handOf, laidOf, levelsOf, type Play, type Round, seatsThat } from './masukRound';

/**
 * What a masuk table says, and to whom: nobody hears of cards that aren't his until they are shown. In the names of
 * fields, "level" means a tier and "combo" a claim.
 */
export function masukWords(room: Room, play: Play) {
  const say = room.voice<MasukEvents>();
  const { isSwitch, hasHintBar, hasLevelStatus, tiers } = masukGame(room.table.gameId);

  function infoOf(person: Person, viewer: Person): MasukPlayerInfo {
    const { seat } = person;
    const hand = handOf(play, person);
    const ownChoice = person === viewer && !hand?.chosen?.claim ? hand?.chosen : undefined;
    return {
      ...playerOf(person),
      ...(seat && { seatId: seat.seatId }),
      seated: seat ? 1 : 0,
      status: hand ? 'playing' : 'occupied',
      wallet: room.toAmount(seat?.wallet ?? 0),
      isFold: 0,
      isSitOut: 0,
      ready: hand?.chosen ? 1 : 0,
      ...(ownChoice && { cardLevels: levelsOf(ownChoice.tiers) }),
    };
  }

  const words = {
    /** What clients are told of the round. They read the stake from the field `name`. */
    gameInfo: () => ({ roundId: play.roundId, emojiGem, forcedBet: { name: Number(room.table.item.forcedBet) } }),

    /**
     * All seats. This list tells a player's chips as `currentWallet`, the events "playerInfo" and "result" tell them as
     * `wallet`.
     */
    seats: () => ({ seatInfo: seatInfo(room).map(({ wallet, ...seat }) => seat) }),

    /** What the viewer is told of all players who sit, and of himself. */
    playerInfo(viewer: Person): MasukPlayerInfo[] {
      const seated = room.seats.flatMap((seat) => seat?.person ?? []);
      return (viewer.seat ? seated : [...seated, viewer]).map((person) => infoOf(person, viewer));
    },

    tellPlayers(): void {
      for (const person of room.people.values()) say.to(person, 'playerInfo', words.playerInfo(person));
    },

    tellCards(person: Person): void {
      const hand = handOf(play, person);
      if (!hand) {
        say.to(person, 'dealed');
        return;
      }
      const hints = hand.hints.map(levelsOf);
      const told = hasHintBar ? { autoList: hints } : { autoCardLevels: hints[0] ?? [] };
      say.to(person, 'deal', { cards: hand.cards, canClaim: hand.claim ? 1 : 0, ...(!isSwitch && told) });
    },

    /** The seats that have chosen, in the lists of the events; at 3 pic switch one for each choice. */
    choiceLists(round: Round) {
      if (!isSwitch) return { readyList: seatsThat(round, () => true) };
      return { stayList: seatsThat(round, ({ gives }) => !gives), changeList: seatsThat(round, ({ gives }) => gives) };
    },

    /** Tells somebody who comes to a running round, or back to it, which seats have chosen, and his own choice. */
    tellChoice(person: Person, round: Round): void {
      const { chosen, cards = [] } = handOf(play, person) ?? {};
      const { claim, gives, tiers = [] } = chosen ?? {};
      say.to(person, 'dcReturnData', {
        ...words.choiceLists(round),
        ...(gives && { changedCard: { rank: gives.rank, suit: gives.suit } }),
        ...(chosen && !isSwitch && (claim ? { comboResult: cards } : { cardLevels: levelsOf(tiers) })),
      });
    },

    tellResult(viewer: Person, { hands, scores }: Round, isAgain: boolean): void {
      const shown = new Map([...hands].map(([{ seatId }, hand]) => [seatId, laidOf(hand)]));
      const players = [...(scores ?? [])].map(([seat, { against, win }]): MasukResultPlayer => {
        const { seatId, person } = seat;
        const { claim, tiers: laid = [] } = shown.get(seatId) ?? {};
        // Each opponent's points stand at his seat, so they are told as he sees them. (`0 - points` is never -0.)
        const detail = against.map((other) => {
          const opponentHand = shown.get(other.seatId);
          const levelWin = other.levelWin.map((points) => 0 - points);
          return {
            seatId: other.seatId,
            ...(opponentHand && !opponentHand.claim && { cardLevels: levelsOf(opponentHand.tiers) }),
            // At 4 treasures clients add up the tiers alone, so claims count to the lower one, as in `levelSum`.
            levelWin: hasLevelStatus ? levelWin.with(0, (levelWin[0] ?? 0) - other.comboWin) : levelWin,
            comboWin: 0 - other.comboWin,
            // When one of the two hands is claimed, its tiers are not compared: the winner has won them all.
            ...(hasLevelStatus && {
              levelStatus: levelWin.map((points) => Math.sign(points - other.comboWin) as 1 | 0 | -1),
            }),
          };
        });
        const comboSum = against.reduce((sum, { comboWin }) => sum + comboWin, 0);
        const levelSum = tiers.map((_, tier) => against.reduce((sum, { levelWin }) => sum + (levelWin[tier] ?? 0), 0));
        return {
          uid: person.account.uid,
          seatId,
          // Tiers are told from the lowest row upwards, the cards of a claim from the top row down.
          ...(claim ? { cardCombo: laid.toReversed().flat() } : { cardLevels: levelsOf(laid) }),
          levelSum: hasLevelStatus ? levelSum.with(0, (levelSum[0] ?? 0) + comboSum) : levelSum,
          comboSum,
          winFinal: room.toAmount(win),
          detail: person === viewer ? detail : [],
          ...hands.get(seat)?.jackpot,
        };
      });
      const wallets = [...hands.keys()].map(({ seatId, wallet }) => ({ seatId, wallet: room.toAmount(wallet) }));
      say.to(viewer, 'result', players, wallets, isAgain);
    },
  };
  return words;
}
