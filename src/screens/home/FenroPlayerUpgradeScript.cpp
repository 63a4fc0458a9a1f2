#include "screens/home/FenroPlayerUpgradeScript.h"

#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "model/LevelRewards.h"
#include "screens/home/RewardCells.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UILogin.h"
#include "tutorial/GuideManager.h"
#include "ui/UITextureInfo.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroPlayerUpgradeScript, OpenTask, mLabelPlayerLevel, mRewardItemPrefab, mGrid, mPlayerUpgradeObj,
	mUnLockNewOrderObj, OnColseClick)

void FenroPlayerUpgradeScript::OpenTask(int level, bool isMainGame)
{
	if (Ref<UILogin> home = UILogin::GetInstanceWithoutCreate())
		home->CheckUIState();
	UIRootCacheManager::OpenTask(enFuncName_FenroPlayerUpgrade, [=] {
		if (Ref<FenroPlayerUpgradeScript> window = UIRootCacheManager::GetFunc<FenroPlayerUpgradeScript>())
			window->Show(std::max(1, level), isMainGame);
	});
}

void FenroPlayerUpgradeScript::Show(int level, bool isMainGame)
{
	CancelAllCalls();
	AtEnd([isMainGame] {
		GlobalEventManager::GetInstance().SetEvent(EVENT_LEVEL_CHANGE);
		if (isMainGame)
			GuideManager::GetInstance().CheckGuide();
	});
	type = FenroPlayerUpgradeState_ShowPlayerLevel;
	iCurrentPlayerLevel = level;
	mIsMainGame = isMainGame;
	mPlayerUpgradeObj->SetActive(true);
	mUnLockNewOrderObj->SetActive(false);
	mLabelPlayerLevel->SetText(ToText(level));
	rewardCells::Show(*mGrid, mRewardItemPrefab, levelRewards::Of(level, isMainGame));

	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("FenroUpgradeOpen");
	if (Ref<Object> figure = GetObject().Find("Root/Panel/shengji")) {
		Ref<SkeletalAnimation> dance = figure->Get<SkeletalAnimation>();
		dance->SetToSetupPose();
		dance->SetAnimation("animation", false);
	}
	if (Ref<Object> effect = GetObject().Find("Root/shengji"))
		effect->Get<ParticleSystem>()->Play();
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_lvup_1);
	CallLater<&FenroPlayerUpgradeScript::FlyRewards>(2);
}

void FenroPlayerUpgradeScript::FlyRewards()
{
	int &unseen = (*levelRewards::unseen)[mIsMainGame];
	unseen = std::max(0, unseen - 1);
	rewardCells::Fly(*mGrid, levelRewards::Of(iCurrentPlayerLevel, mIsMainGame));
}

void FenroPlayerUpgradeScript::OnColseClick()
{
	if (IsCallPending<&FenroPlayerUpgradeScript::FlyRewards>())
		return;
	const bool hasNewOrders =
		mIsMainGame && !ElementFactory::GetInstance().GetUnLockElementProduceListByLevel(iCurrentPlayerLevel).empty();
	if (type == FenroPlayerUpgradeState_ShowPlayerLevel && hasNewOrders)
		ShowNewOrders();
	else
		CloseUI();
}

// There is room for two orders at most.
void FenroPlayerUpgradeScript::ShowNewOrders()
{
	type = FenroPlayerUpgradeState_ShowUnLock;
	mPlayerUpgradeObj->SetActive(false);
	mUnLockNewOrderObj->SetActive(true);
	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("UnLockNewOrderShow");
	const auto orders = ElementFactory::GetInstance().GetUnLockElementProduceListByLevel(iCurrentPlayerLevel);
	mUnLockNewOrderObj->Find("One")->SetActive(orders.size() == 1);
	mUnLockNewOrderObj->Find("Two")->SetActive(orders.size() > 1);
	const Ref<Object> page = mUnLockNewOrderObj->Find(orders.size() == 1 ? "One" : "Two");
	for (std::size_t i = 0; i < std::min<std::size_t>(orders.size(), 2); i++) {
		const Ref<Object> entry = page->Find(i == 0 ? "Bg/Sprite/OrderItem" : "Bg/Sprite2/OrderItem");
		const QVGame::ElementItem &goods = ElementFactory::GetInstance().KindItem(orders[i]->mID);
		entry->Find("TextureInfo")->Get<UITextureInfo>()->SetDisplay(orders[i]->mID);
		entry->Find("LabelName")->Get<Label>()->SetText(TextOf(ElementNameLocID(goods.mBlockName)));
	}
}

void FenroPlayerUpgradeScript::CloseUI()
{
	CloseWith(type == FenroPlayerUpgradeState_ShowUnLock ? "UnLockNewOrderHidden" : "WindowClose");
}
