#include "elements/AreaProgress.h"

#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"

#include <algorithm>

DESCRIBE(AreaProgress, mLockObj, mText, mProgressObj, mTextProgressCur, mSliderCur, mButton, ClickFinish)

namespace {
constexpr float ClickDelay = 0.1f;
constexpr float LockDistance = 1.2f;

void ShowLock(const Object &lock, bool isOpen)
{
	lock.Find("lock")->SetActive(!isOpen);
	lock.Find("unlock")->SetActive(isOpen);
}
}

void AreaProgress::OnCreated()
{
	mSliderWidth = mSliderCur->size.x;
	auto &events = GlobalEventManager::GetInstance();
	for (int event : {EVENT_LEVEL_CHANGE, EVENT_MAP_FOUND_NEW_BLOCK, EVENT_UI_PROPERTY_REFRESH})
		events.SubscribeEvent(event, Bind<&AreaProgress::HandleRefresh>(this));
}

void AreaProgress::OnDestroyed()
{
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate())
		for (int event : {EVENT_LEVEL_CHANGE, EVENT_MAP_FOUND_NEW_BLOCK, EVENT_UI_PROPERTY_REFRESH})
			events->UnSubscribeEvent(event, Bind<&AreaProgress::HandleRefresh>(this));
}

// The same event may have ended this marker just now.
void AreaProgress::HandleRefresh(int, const Value &)
{
	if (!IsExpired())
		Draw();
}

void AreaProgress::SetState(eAreaProgressState state, int unlockRequireLV,
	const std::vector<int> &unlockRequireBlockIds, int unlockRequireMagicStick, int blockId)
{
	m_State = state;
	m_UnlockRequirePlayerLV = unlockRequireLV;
	m_UnlockRequireBlockIds = unlockRequireBlockIds;
	m_UnlockRequireMagicStick = unlockRequireMagicStick;
	m_CloudLayerBlockId = blockId;
	Draw();
}

void AreaProgress::Draw()
{
	for (const Ref<Object> &lock : mLockObj)
		lock->SetActive(false);
	mProgressObj->SetActive(m_State == eAPS_Mist);
	if (m_State == eAPS_Mist)
		SetMist();
	else
		SetCloud();
}

void AreaProgress::SetCloud()
{
	std::vector<Ref<Object>> row;
	const bool isToCome = m_UnlockRequirePlayerLV >= TileMapEditorManager::LevelLock();
	const int level = TileMapEditorManager::GetPlayerLV();
	if (isToCome || m_UnlockRequirePlayerLV > level || m_UnlockRequireBlockIds.empty()) {
		row.push_back(mLockObj.at(0));
		mText->text = isToCome ? "?" : std::to_string(m_UnlockRequirePlayerLV);
		ShowLock(*row[0], !isToCome && level >= m_UnlockRequirePlayerLV);
	}
	for (std::size_t i = 0; i < m_UnlockRequireBlockIds.size() && i + 1 < mLockObj.size() && !isToCome; i++) {
		const int element = m_UnlockRequireBlockIds[i];
		row.push_back(mLockObj[i + 1]);
		ShowLock(*row.back(), !TileMapEditorManager::IsElementMissing(element));
		row.back()->Find("Texture")->Get<WorldSprite>()->SetTexture(
			AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, "lock_shop" + std::to_string(element)).Picture());
	}
	for (std::size_t i = 0; i < row.size(); i++) {
		row[i]->SetActive(true);
		row[i]->SetLocalPosition({(i - (row.size() - 1) * 0.5f) * LockDistance, 0, 0});
	}
}

void AreaProgress::SetMist()
{
	const int sticks = std::max(0, BoardCounters::GetInstance().Get(eP_MagicStick));
	mTextProgressCur->text = std::to_string(sticks) + "/" + std::to_string(m_UnlockRequireMagicStick);
	mSliderCur->size.x = mSliderWidth * std::min(float(sticks) / std::max(1, m_UnlockRequireMagicStick), 1.f);
	mButton->SetActive(sticks >= m_UnlockRequireMagicStick);
}

// Several clicks in a row are one.
void AreaProgress::ClickFinish()
{
	CancelCalls<&AreaProgress::RequstUnlockBlock>();
	CallLater<&AreaProgress::RequstUnlockBlock>(ClickDelay);
}

void AreaProgress::RequstUnlockBlock()
{
	TileMapEditorManager::instance->RequstUnlockBlock(m_CloudLayerBlockId);
}
