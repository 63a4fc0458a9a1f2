#include "ui/LevelProgressScript.h"

#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "garden/BoardCounters.h"
#include "model/OwnPlayer.h"
#include "ui/Pulse.h"

#include <algorithm>

namespace {
constexpr int AtTheTopLevel = 93137; // the number of a text
}

DESCRIBE(LevelProgressScript, isInstance, mLabelLevel, mLabelExp, mSpriteProgress)

void LevelProgressScript::OnStart()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&LevelProgressScript::Show>(this));
	SetDisplay();
}

int LevelProgressScript::Gathered() const
{
	return std::max(0, BoardCounters::GetInstance().Get(isInstance ? eP_InstanceExp : eP_Exp));
}

void LevelProgressScript::SetDisplay()
{
	mExp = Gathered();
	Show();
}

void LevelProgressScript::Show()
{
	if (!OwnProfile())
		return;
	const PlayerFactory &players = PlayerFactory::GetInstance();
	const auto [level, begin] = isInstance ? players.GetInstanceLevelAndLastTotalExpByTotalExp(mExp)
										   : players.GetLevelAndLastTotalExpByTotalExp(mExp);
	const int gathered = mExp - begin;
	if (!isInstance)
		PlayInfoData::iCurrentLevelExp = gathered;
	// At the top level there is nothing more to gather.
	const auto need = [&](int of) {
		const auto &row = players.GetExpItem(of);
		return !row ? 0 : isInstance ? row->mInstanceExp : row->mPlayerExp;
	};
	const int needed = need(level + 1) > 0 ? need(level) : 0;
	mLabelLevel->SetText(ToText(level));
	mLabelExp->SetText(needed > 0 ? ToText(std::min(gathered, needed)) + "/" + ToText(needed) : TextOf(AtTheTopLevel));
	mSpriteProgress->SetValue(needed > 0 ? float(gathered) / needed : 1);
}

void LevelProgressScript::AddExp(int iAddExp)
{
	mExp = std::clamp(Gathered(), mExp, mExp + iAddExp);
	Show();
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_EXP_UP);
	if (Ref<Object> crown = Crown())
		Pulse(*crown);
}

Ref<Object> LevelProgressScript::Crown() const
{
	return GetObject().Find("Bg/SpriteCrown");
}
