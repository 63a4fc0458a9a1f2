#include "board/scene/SceneFortress.h"

#include "engine/Log.h"
#include "engine/Object.h"

#include <algorithm>

DESCRIBE(SceneFortress, mDefault, mRed, mBlue, mRedParticleSys, mBlueParticleSys)

namespace {
void Show(const Ref<Object> &object, bool isShown)
{
	if (object)
		object->SetActive(isShown);
}
}

void SceneFortress::OnEnabled()
{
	std::erase_if(*mStandPosList, [this](const auto &known) { return !known || known.Get() == this; });
	mStandPosList->emplace_back(this);
}

Ref<SceneFortress> SceneFortress::Find(int iFortressID)
{
	const auto found = std::ranges::find_if(
		*mStandPosList, [iFortressID](const auto &known) { return known && known->Id() == iFortressID; });
	return found == mStandPosList->end() ? nullptr : *found;
}

void SceneFortress::PlayFortress(int iFortressID, int side)
{
	if (const Ref<SceneFortress> fortress = Find(iFortressID))
		fortress->Play(side);
}

void SceneFortress::ResetFortress(int iFortressID)
{
	if (const Ref<SceneFortress> fortress = Find(iFortressID))
		fortress->Reset();
}

void SceneFortress::FinishFortress(int iFortressID, int side)
{
	if (const Ref<SceneFortress> fortress = Find(iFortressID))
		fortress->Finish(side);
}

void SceneFortress::CancelFortress(int iFortressID)
{
	if (const Ref<SceneFortress> fortress = Find(iFortressID))
		fortress->Cancel();
}

void SceneFortress::EndEffects()
{
	Show(mRedParticleSys, false);
	Show(mBlueParticleSys, false);
}

void SceneFortress::Play(int)
{
	LogInfo("Play GetLocalPlayer() is null");
}

void SceneFortress::Reset()
{
	Show(mDefault, true);
	Show(mRed, false);
	Show(mBlue, false);
	EndEffects();
}

void SceneFortress::Cancel()
{
	EndEffects();
}

void SceneFortress::Finish(int)
{
	Show(mDefault, false);
	EndEffects();
	LogInfo("Finish GetLocalPlayer() is null");
}
