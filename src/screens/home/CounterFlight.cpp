#include "screens/home/CounterFlight.h"

#include "config/ItemFactory.h"
#include "elements/JumpNumManager.h"
#include "ui/UICommonGoldAnimationSgl.h"

namespace counterFlight {
Gain Read(const EventArgs_UIPropertyRefresh &args)
{
	Gain gain{args.propkId};
	if (args.pos == Vec3(0))
		return gain;
	// Of the workers one at a time appears.
	gain.amount = args.propkId == eP_Worker ? 1 : args.isUI ? args.iCurrentValue : args.iChangeValue;
	gain.place = args.isUI ? args.pos : JumpNumManager::OnScreens(args.pos);
	gain.hasNumber = !args.isUI && args.propkId != eP_Worker;
	return gain;
}

void ShowNumber(const Gain &gain, float delay)
{
	const auto &item = ItemFactory::GetInstance().GetItemOfCounter(gain.counter);
	if (gain.hasNumber && item)
		JumpNumManager::GetInstance().PlayFenroHarvestTip(gain.place, gain.amount, item->mID, delay, 1);
}

void Fly(const Gain &gain, Vec3 target, Ref<Object> counter, Handler<Object &> landed)
{
	GoldFlight flight{
		.iGoldNum = gain.amount, .start = gain.place, .target = target, .oneGoldFinish = landed, .tra = counter};
	if (gain.counter != eP_Gold) {
		const auto &item = ItemFactory::GetInstance().GetItemOfCounter(gain.counter);
		if (!item)
			return;
		flight.enType = enTypeCommonGoldAnimation_Item;
		flight.strItemArt = item->mSmallArtID;
	}
	UICommonGoldAnimationSgl::Open(flight);
}
}
