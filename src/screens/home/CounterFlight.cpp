#include "screens/home/CounterFlight.h"

#include "board/OnScreens.h"
#include "board/UsedElements.h"
#include "config/ItemFactory.h"
#include "elements/JumpNumManager.h"
#include "engine/Object.h"
#include "engine/motion/Animator.h"
#include "model/ShopFactory.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

namespace counterFlight {
namespace {
void Hop(Object &icon)
{
	const Ref<Object> door = icon.Get<UICommonGoldAnimationItemScript>()->mTargetTra;
	const Ref<Animator> hop = door ? door->GetBelow<Animator>(true) : nullptr;
	if (!hop)
		return;
	hop->SetEnabled(true);
	hop->Play("JumpTip");
}
}

Gain Read(const EventArgs_UIPropertyRefresh &args)
{
	Gain gain{args.propkId};
	if (args.pos == Vec3(0))
		return gain;
	// Workers appear one at a time.
	gain.amount = args.propkId == eP_Worker ? 1 : args.isUI ? args.iCurrentValue : args.iChangeValue;
	gain.place = args.isUI ? args.pos : OnScreens(args.pos);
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

bool IsAnyToCome()
{
	const UIRootCacheManager &windows = UIRootCacheManager::GetInstance();
	// The notes about steps and tasks wait while a window is open, where the player wants to see what he has.
	const bool isNoteToCome = !windows.IsWindowOpen() && (windows.IsToCome(enFuncName_FenroTaskFinish) ||
															 windows.IsToCome(enFuncName_FenroActivityReward));
	return UICommonGoldAnimationSgl::GetOpen() || isNoteToCome || windows.IsToCome(enFuncName_FenroPlayerUpgrade) ||
		   windows.isUIExist(enFuncName_FenroRotary);
}

void Undrawn::Add(const EventArgs_UIPropertyRefresh &change)
{
	mChanged.set(change.propkId);
	if (change.iChangeValue < 0)
		mFallen.set(change.propkId);
}

void Undrawn::Draw(const std::function<void(ePropId)> &draw)
{
	if (mChanged.none())
		return;
	const std::bitset<eP_Num> due = IsAnyToCome() ? mFallen : mChanged;
	mChanged &= ~due;
	mFallen.reset();
	for (int counter = 0; counter < eP_Num; counter++)
		if (due[counter])
			draw(ePropId(counter));
}

void FlyCollected(
	const EventArgs_ResourceCollectInfo &gift, const std::function<Ref<Object>(const QVGame::ItemItem &)> &doorOf)
{
	const Award &award = gift.award;
	if (award.type == GSProto::enAwardType_Prop && award.id == GSProto::enPropId_Diamond) {
		BoardCounters::GetInstance().Add(eP_DiamondLifeEarned, award.value);
		return ShopFactory::NotifyUIPropChangedByCampsite(eP_Diamond, award.value, gift.pos);
	}
	const auto &item = ItemFactory::GetInstance().GetItem(award.id);
	if (award.type != GSProto::enAwardType_Item || !item)
		return;
	const Ref<Object> door = doorOf(*item);
	const Vec3 start = OnScreens(gift.pos);
	JumpNumManager::GetInstance().PlayFenroHarvestTip(start, award.value, item->mID, 0, 1);
	// Materials for orders are no elements.
	const bool isElement = item->mItemElementID > 0;
	UICommonGoldAnimationSgl::Open(
		{.enType = isElement ? enTypeCommonGoldAnimation_Element : enTypeCommonGoldAnimation_Item,
			.iGoldNum = award.value,
			.start = start,
			.target = door->Position(),
			.oneGoldFinish = Bind<&Hop>(),
			.strItemArt = item->mSmallArtID,
			.iElementID = item->mItemElementID,
			.tra = door});
}
}
