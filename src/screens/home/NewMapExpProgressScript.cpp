#include "screens/home/NewMapExpProgressScript.h"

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

DESCRIBE(NewMapExpProgressScript, mLabelLevel, mLabelExp, mSpriteProgress)

void NewMapExpProgressScript::SetDisplay()
{
	if (!OwnProfile())
		return;
	mExp = std::max(0, BoardCounters::GetInstance().Get(eP_InstanceExp));
	iLevel = Show();
}

int NewMapExpProgressScript::Show()
{
	const PlayerFactory &players = PlayerFactory::GetInstance();
	const int level = players.GetInstanceLevelByTotalExp(mExp);
	const auto &row = players.GetExpItem(level);
	const int needed = row ? row->mInstanceExp : 0;
	const int gathered = std::min(mExp - players.GetInstanceTotalExpByCurLevel(level), needed);
	mLabelLevel->SetText(ToText(level));
	mLabelExp->SetText(ToText(gathered) + "/" + ToText(needed));
	mSpriteProgress->SetValue(needed > 0 ? float(gathered) / needed : 1);
	return level;
}

void NewMapExpProgressScript::AddExp(int iAddExp)
{
	mExp += iAddExp;
	if (OwnProfile())
		Show();
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_EXP_UP);
	Pulse(*Crown());
}

Ref<Object> NewMapExpProgressScript::Crown() const
{
	return GetObject().Find("Bg/SpriteCrown");
}
