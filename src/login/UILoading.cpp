#include "login/UILoading.h"

#include "config/TextOf.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/ui/Label.h"
#include "login/LoginManager.h"
#include "model/GameManager.h"

DESCRIBE(UILoading, mTips)

namespace {
constexpr int TextCount = 9;
constexpr float LongestLoading = 15; // seconds
}

void UILoading::OnStart()
{
	mHeldTasks.emplace();
	// Chooses a tip at random, but never the same one twice in a row.
	int &last = GameManager::GetInstance().iLoadTextIndex;
	last = (last + RandomInt(1, TextCount)) % TextCount;
	mTips->SetText(TextOf(enLanguage::KEY_STR_1019 + last));
	CallLater<&UILoading::ReturnToLogo>(LongestLoading);
}

void UILoading::ReturnToLogo()
{
	LogError("the board does not come up");
	LoginManager::GetInstance().ReturnToLogo();
}
