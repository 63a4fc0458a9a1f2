#include "board/scene/SceneFortress.h"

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
	std::erase_if(mStandPosList, [this](const auto &known) { return !known || known.Get() == this; });
	mStandPosList.emplace_back(this);
}

Ref<SceneFortress> SceneFortress::Find(int iFortressID)
{
	const auto found = std::ranges::find_if(
		mStandPosList, [iFortressID](const auto &known) { return known && known->Id() == iFortressID; });
	return found == mStandPosList.end() ? nullptr : *found;
}

void SceneFortress::EndEffects()
{
	Show(mRedParticleSys, false);
	Show(mBlueParticleSys, false);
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

void SceneFortress::Finish()
{
	Show(mDefault, false);
	EndEffects();
}
