#include "ui/LevelProgressScript.h"

#include "board/BoardCounters.h"
#include "core/QVAudioSgl.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "model/Actor.h"
#include "model/PlayerFactory.h"
#include "ui/Pulse.h"

#include <algorithm>

DESCRIBE(LevelProgressScript, mLabelLevel, mLabelExp, mSpriteProgress)

void LevelProgressScript::SetDisplay()
{
	mExp = std::max(0, BoardCounters::GetInstance().Get(eP_Exp));
	Show();
}

void LevelProgressScript::Show()
{
	if (!OwnProfile())
		return;
	const PlayerFactory &players = PlayerFactory::GetInstance();
	const int level = players.GetLevelByTotal(mExp);
	const int gathered = mExp - players.GetTotalExpByCurLevel(level);
	PlayInfoData::iCurrentLevelExp = gathered;
	mLabelLevel->SetText(ToText(level));
	// At the top level there is nothing more to gather.
	const auto &row = players.GetExpItem(level);
	const int needed = row ? row->mPlayerExp : 0;
	mLabelExp->SetText(ToText(std::min(gathered, needed)) + "/" + ToText(needed));
	mSpriteProgress->SetValue(needed > 0 ? float(gathered) / needed : 1);
}

void LevelProgressScript::AddExp(int iAddExp)
{
	mExp += iAddExp;
	Show();
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_EXP_UP);
	if (Ref<Object> crown = Crown())
		Pulse(*crown);
}

Ref<Object> LevelProgressScript::Crown() const
{
	return GetObject().Find("Bg/SpriteCrown");
}
