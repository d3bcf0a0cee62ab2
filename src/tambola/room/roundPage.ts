import { withProgress } from '../../app/dialogs/progress';
import { sameId } from '../../app/ids';
import { find, make, write } from '../../app/pages/elements';
import { roundDownFixed } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import { keyedList } from '../../lobby/parts/keyedList';
import type { Id } from '../../wire/basics';
import { onTapWithSound, pager, tabs } from '../parts/controls';
import { tambolaService } from '../parts/tambolaService';
import { makeTicket, type Ticket } from '../parts/ticket';
import { counted, DECIMALS } from '../parts/words';
import { type Draw, FAR } from './draw';
import { scoreBoard } from './scoreBoard';
import type { Moment } from './stage';
import type { Visit } from './visit';

const TICKETS_ON_A_PAGE = 4;

/** The page of the round in which the player has tickets. */
export function roundPage(root: HTMLElement, { tid }: Visit) {
  // The ninety numbers stand in columns of fifteen.
  const showScore = scoreBoard(root, 15);
  tabs(find(root, '.tbl-tabs'), find(root, '.tbl-score'), 'tbl_toggleSwitch');
  onTapWithSound(find(root, '#stopAutoBtn'), 'tbl_menuTap', () => withProgress(tambolaService.cancelHousieAuto(tid)));

  /** The numbers that are out. */
  let out = new Set<number>();
  /** The number that has only just fallen. */
  let latest: number | undefined;
  const showPage = keyedList<Draw['tickets'][number]>(
    find(root, '#selfTicketSec'),
    ({ ticketID }) => ticketID,
    () => {
      const label = make('b', 'leftBall');
      const element = make('li');
      let ticket: Ticket | undefined;
      return {
        element,
        // `leftBall` is the number of balls that the ticket still needs for a prize.
        show({ ticketID, card, leftBall }) {
          if (!ticket) {
            ticket = makeTicket(card);
            element.append(make('p', '', `#${ticketID}`, label), ticket.element);
          }
          ticket.mark(out, latest);
          // `FAR` stands for that many balls or more.
          write(label, `${counted(leftBall, 'ball').replace(`${FAR}`, `${FAR}+`)} ${translate('left')}`);
          element.className = leftBall < 3 ? `leftBall${leftBall}` : '';
        },
      };
    },
  );
  const showTickets = pager(find(root, '#tblMDGRightTabs'), TICKETS_ON_A_PAGE, showPage);
  /** The round whose tickets are shown. */
  let rid: Id | undefined;

  /** Shows what the automatic purchase in this room is still to buy, if it is on. */
  function showAuto(): void {
    const auto = tambolaService.runningIn(tid);
    find(root, '#startGameInfo').classList.toggle('isAutoMode', Boolean(auto));
    write(find(root, '.autoRounds'), auto?.leftRounds ?? 0);
    write(find(root, '.autoTickets'), auto?.tickets ?? 0);
  }

  return {
    showAuto,

    show({ currentRid, lottery }: Moment): void {
      if (!sameId(rid, currentRid)) showTickets([]);
      rid = currentRid;
      write(find(root, '.rid'), currentRid ?? '');
      write(find(root, '.pot'), roundDownFixed(Number(lottery?.potAmount) || 0, DECIMALS));
      write(find(root, '.tickets'), counted(lottery?.ticketAmount, 'total ticket'));
      write(find(root, '.players'), counted(lottery?.joinUsers?.length, 'player'));
      showAuto();
    },

    showDraw({ lottery, cancelStake, currentRid }: Moment, draw: Draw, isFalling: boolean): void {
      out = new Set(draw.out);
      latest = isFalling ? draw.out[0] : undefined;
      showScore(lottery, draw);
      // Between the sale and the draw, the player's tickets are those that he has bought. The server tells them with
      // `cancelStake`, since he could return them until then.
      const bought = (sameId(cancelStake?.rid, currentRid) && cancelStake?.tickets?.tickets) || [];
      const areInPlay = sameId(lottery?.tickets?.rid, currentRid);
      showTickets(areInPlay ? draw.tickets : bought.map((ticket) => ({ ...ticket, leftBall: FAR })));
    },
  };
}
