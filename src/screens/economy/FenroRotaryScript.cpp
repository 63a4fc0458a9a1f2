#include "screens/economy/FenroRotaryScript.h"

#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "config/enGlobal.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/BoardCounters.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "model/TankSystem.h"
#include "records/gs_economy.h"
#include "screens/economy/ShopGoods.h"
#include "windows/SampleTipsSgl.h"

#include <cmath>

DESCRIBE(FenroRotaryScript, Open, mSprite, mTweenRotation, mGlow, mLight, mTweenAlphaLights, mTweenAlphaSmallLights,
	mArrow, mAmounts, mAmount, OnLuckyDrawClick, OnTweenRotaryFinish)
DESCRIBE(FenroRotaryPosScript, mBindTarget)

namespace {
constexpr int rewards[] = {40, 80, 110, 50, 100, 70, 40, 90, 60, 120}; // energy, slot by slot
constexpr int Slots = std::size(rewards);
constexpr float SlotAngle = 360.f / Slots;
constexpr int WonText = 501;
constexpr float SeenFor = 1; // seconds that the window stays after the wheel has stopped

// The counter rises when the server has answered, though the player sees the energy come only when the wheel has
// stopped. If he has left the home map by then, the deed waits until he is back.
bool AddEnergy(const std::string &energy)
{
	BoardCounters::GetInstance().Add(eP_Energy, TryReadInt(energy).value_or(0));
	return true;
}
const Deed energyOfWheel("energy of the wheel", AddEnergy);
}

// Puts the amounts onto the wheel. They turn with it, but stay upright.
void FenroRotaryScript::OnCreated()
{
	constexpr float fromMiddle = 124;
	for (int slot = 0; slot < Slots; slot++) {
		const float angle = glm::radians(SlotAngle * slot);
		Object &place = NewObject("Slot");
		place.SetParent(mTweenRotation->GetObject());
		place.SetLocalPosition({fromMiddle * std::sin(angle), fromMiddle * std::cos(angle), 0});
		const Ref<Object> amount = AddChild(*mAmounts, mAmount);
		amount->Get<Label>()->SetText(ToText(rewards[slot]));
		amount->Get<FenroRotaryPosScript>()->Follow(place);
	}
}

void FenroRotaryScript::OnLuckyDrawClick()
{
	if (IsTurning() || Ledger::IsUnderway("wheel"))
		return;
	const int slot = RandomInt(0, Slots), wheel = shopGoods::GlobalNumber(enGlobal::KEY_LUCKY_GUY_SHOPID);
	mSprite->SetSprite("go1");
	mSprite->GetObject().Get<ScaleTween>()->RunWhile(false);
	Ledger::Begin(
		{.request = {.iCmd = GSProto::CMD_BUY_SHOPITEM, .buyShopItem = GSProto::CMD_BUY_SHOPITEM_CS{.iShopID = wheel}},
			.deed = &energyOfWheel,
			.about = ToText(rewards[slot]),
			.once = "wheel",
			.onEnd = [window = Ref(this), slot](bool isDone) {
				if (window)
					isDone ? window->Turn(slot) : window->End();
			}});
}

void FenroRotaryScript::Turn(int slot)
{
	CallLater<&FenroRotaryScript::End>(mTweenRotation->duration + SeenFor);
	mSlot = slot;
	mPassed = 0;
	mTweenRotation->from = Vec3(0);
	mTweenRotation->to = {0, 0, -(3 * 360 - SlotAngle * slot)};
	mTweenRotation->Restart();
	mGlow->SetActive(true);
	PlayLights(mTweenAlphaLights);
	PlayLights(mTweenAlphaSmallLights);
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		Preferences::SetText(
			profile->mUUID + LocalConstKey::FenroGetLimitGiftTime, ToText(ServerClock::GetWallTimeS() * 1000));
	TankSystem::SendQueryAssetsRequest();
}

// Makes the lights flash one after the other.
void FenroRotaryScript::PlayLights(const std::vector<Ref<AlphaTween>> &lights)
{
	for (std::size_t i = 0; i < lights.size(); i++) {
		AlphaTween &light = *lights[i];
		light.delay = 0.5f * i / lights.size();
		light.SetEnabled(true);
		light.Restart();
	}
}

void FenroRotaryScript::OnFrame()
{
	const int passed = std::abs(mTweenRotation->GetObject().LocalAngles().z) / SlotAngle;
	if (IsTurning() && passed != std::exchange(mPassed, passed))
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_LUNPAN);
}

void FenroRotaryScript::OnTweenRotaryFinish()
{
	mLight->SetActive(false);
	mSprite->SetSprite("go");
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_LUNPAN_END);
	SampleTipsSgl::Open(Format(TextOf(WonText), rewards[mSlot]));
	ShopFactory::NotifyUIPropChanged(eP_Energy, rewards[mSlot], mArrow->Position());
}

void FenroRotaryScript::CloseUI()
{
	if (!IsTurning())
		FenroUI::CloseUI();
}

void FenroRotaryPosScript::OnLate()
{
	if (mBindTarget)
		GetObject().SetPosition(mBindTarget->Position());
}
