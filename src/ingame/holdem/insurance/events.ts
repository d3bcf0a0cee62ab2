import { showNotice } from '../../../app/dialogs/notices';
import { isRefusal } from '../../../app/flags';
import type { Handlers } from '../../../wire/basics';
import type { HoldemEvents } from '../../../wire/holdem';
import type { SettledInsurance } from '../../../wire/insurance';
import { settlePurchase } from '../../table/paid/gems';
import type { Insurance } from './Insurance';
import { showNoInsuranceReason, showSettledInsuranceMsg } from './notices';
import type { Street } from './pots';

/** The handlers of all events of the insurance, and of others that concern an offer. */
export function insuranceEvents(insurance: Insurance): Handlers<HoldemEvents & { connect: [] }> {
  const { table } = insurance;

  function settled(street: Street, pots: SettledInsurance[]): void {
    if (!table.checkGameSteps(`insurance-${street}-settled`)) showSettledInsuranceMsg(table, pots);
  }

  return {
    // An order for more time that was lost with the line can be sent again.
    connect: () => insurance.extending.free(),
    promptTurnInsurance: (offer) => insurance.prompt('TURN', offer),
    promptRiverInsurance: (offer, hits) => insurance.prompt('RIVER', offer, hits),
    turnInsuranceRes: (answer) => insurance.answer('TURN', answer),
    riverInsuranceRes: (answer) => insurance.answer('RIVER', answer),
    endTurnInsurance: () => insurance.end('TURN'),
    endRiverInsurance: () => insurance.end('RIVER'),
    turnInsuranceSettled: (pots) => settled('TURN', pots),
    riverInsuranceSettled: (pots) => settled('RIVER', pots),
    noInsuranceReason: ({ pots = [] }) => showNoInsuranceReason(pots, insurance.lowestOdds),

    stateChange: ({ newState }) => insurance.follow(newState),
    commonDeal: () => insurance.follow(),
    cardInfo: () => insurance.follow(),
    result: () => insurance.reset(),

    extendInsuranceRes(answer) {
      insurance.extending.free();
      if (!settlePurchase(answer)) return;
      const { extension } = insurance;
      // The time itself comes with "extendInsurance", and then no more can be bought. If that event refuses it, the
      // player can try again at the price that is named here; without one he can't.
      const gem = answer.extendInsuranceCost;
      insurance.extension = extension && gem != null ? { ...extension, gem: Number(gem) } : undefined;
      insurance.draw();
    },
    extendInsurance({ code, msg = '', extendSeconds }) {
      insurance.extending.free();
      if (isRefusal(code)) showNotice({ msg, class: 'error' });
      else {
        showNotice({ msg: 'Insurance duration has been extended.', class: 'success' });
        insurance.addTime(Number(extendSeconds) || 0);
      }
    },

    insuranceProgressRes({ data: { nPot, uid, type, isTick } }) {
      if (type === 'lead' || type === 'chop') insurance.offer?.potOfOther(nPot, uid)?.tick(type, Boolean(isTick));
      insurance.draw();
    },
    receiveRealTimeUpdateSliderBar({ nPot, fromUserId, premium, totalPurchaseAmount }) {
      const pot = insurance.offer?.potOfOther(nPot, fromUserId);
      if (!pot || !(premium >= 0)) return;
      pot.choose('amount', Number(premium));
      pot.toldTotal = Number(totalPurchaseAmount) > 0 ? Number(totalPurchaseAmount) : undefined;
      insurance.draw();
    },
  };
}
