#include "board/AreaProgress.h"

#include "board/QueueHelp.h"
#include "board/Reached.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "engine/motion/Tweens.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/MapLimits.h"
#include "ui/ElementPicture.h"

#include <algorithm>

DESCRIBE(AreaProgress, mLockObj, mText, mProgressObj, mTextProgressCur, mSliderCur, mButton, mBtnText, ClickFinish)

namespace {
constexpr float ClickDelay = 0.1f;
constexpr float LockDistance = 1.2f;
constexpr float FingerWidth = 0.4f; // of a cell

void ShowLock(const Object &lock, bool isOpen)
{
	lock.Find("lock")->SetActive(!isOpen);
	lock.Find("unlock")->SetActive(isOpen);
}

Texture PictureOf(int element)
{
	const Texture own =
		AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, "lock_shop" + std::to_string(element)).Picture();
	return own ? own : elementPicture::GetElementTexture(element, nullptr, 1, 0, false).texture;
}
}

void AreaProgress::OnCreated()
{
	mSliderWidth = mSliderCur->size.x;
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_LEVEL_CHANGE, Bind<&AreaProgress::Draw>(this));
	events.SubscribeEvent(EVENT_MAP_FOUND_NEW_BLOCK, Bind<&AreaProgress::Draw>(this));
	events.SubscribeEvent(EVENT_UI_PROPERTY_REFRESH, Bind<&AreaProgress::HandleCounterEvent>(this));
}

void AreaProgress::HandleCounterEvent(const EventArgs_UIPropertyRefresh &change)
{
	if (change.propkId == eP_MagicStick)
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

// Whether the marker only shows "?": because the area's level is out of reach in this version, or because it asks for
// several elements and none of them belongs to a series.
bool AreaProgress::IsSecret() const
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const bool isKnown =
		m_UnlockRequireBlockIds.size() < 2 ||
		std::ranges::any_of(
			m_UnlockRequireBlockIds, [&](int element) { return elements.KindItem(element).mSeriesTypeId != 0; });
	return !isKnown || m_UnlockRequirePlayerLV >= MapLimits::LevelLock();
}

void AreaProgress::SetCloud()
{
	std::vector<Ref<Object>> row;
	const int level = reached::Level();
	const bool isSecret = IsSecret();
	const bool showsLevel = m_UnlockRequirePlayerLV > (m_UnlockRequireBlockIds.size() < 2 ? 0 : level);
	if (isSecret || showsLevel || m_UnlockRequireBlockIds.empty()) {
		row.push_back(mLockObj.at(0));
		mText->text = isSecret ? "?" : std::to_string(m_UnlockRequirePlayerLV);
		ShowLock(*row[0], !isSecret && level >= m_UnlockRequirePlayerLV);
		for (const Ref<WorldSprite> &sprite : row[0]->GetAllBelow<WorldSprite>(true))
			sprite->material.SetShader(isSecret ? "Unlit/Transparent Gray" : "Legacy Shaders/Particles/Alpha Blended");
	}
	for (std::size_t i = 0; i < m_UnlockRequireBlockIds.size() && i + 1 < mLockObj.size() && !isSecret; i++) {
		const int element = m_UnlockRequireBlockIds[i];
		row.push_back(mLockObj[i + 1]);
		ShowLock(*row.back(), !reached::IsMissing(element));
		row.back()->Find("Texture")->Get<WorldSprite>()->SetTexture(PictureOf(element));
	}
	const std::vector<Vec3> places = QueueHelp::CalculateArrangementPos(Vec3(0), row.size(), LockDistance);
	for (std::size_t i = 0; i < row.size(); i++) {
		row[i]->SetActive(true);
		row[i]->SetLocalPosition(places[i]);
	}
}

void AreaProgress::SetMist()
{
	const int sticks = std::max(0, BoardCounters::GetInstance().Get(eP_MagicStick));
	const bool isEnough = sticks >= m_UnlockRequireMagicStick;
	mTextProgressCur->text = std::to_string(sticks) + "/" + std::to_string(m_UnlockRequireMagicStick);
	mBtnText->text = std::to_string(m_UnlockRequireMagicStick);
	mButton->SetActive(isEnough);

	// Without the button, the bar stands in the middle of the land.
	Object &bar = mSliderCur->GetObject();
	mProgressObj->SetLocalPosition({0, isEnough ? 0 : -bar.LocalPosition().y, 0});
	// A sprite of width 0 is drawn as wide as its picture, so an empty bar is hidden instead.
	bar.SetActive(isEnough || sticks > 0);
	mSliderCur->size.x = mSliderWidth * (isEnough ? 1 : float(sticks) / m_UnlockRequireMagicStick);
	auto &pulse = bar.GetOrAdd<AlphaTween>();
	pulse.from = 0;
	pulse.style = TweenStyle::BackAndForth;
	if (isEnough)
		return pulse.Restart();
	pulse.SetEnabled(false);
	pulse.SetCurrentValueToEnd();
}

bool AreaProgress::IsOver(Vec3 place) const
{
	return std::ranges::any_of(GetObject().GetAllBelow<Renderer>(), [&](const Ref<Renderer> &picture) {
		const Rect area = picture->LocalArea();
		const Vec2 there(picture->GetObject().ToLocal(place));
		const Vec2 nearest = glm::clamp(there, Vec2(area.left, area.bottom), Vec2(area.right, area.top));
		return glm::distance(there, nearest) < FingerWidth / 2;
	});
}

Ref<Object> AreaProgress::OpenButton() const
{
	return mButton->IsActiveInHierarchy() ? mButton : nullptr;
}

// Waits a moment before it opens the area, so that several quick clicks count as one.
void AreaProgress::ClickFinish()
{
	CancelCalls<&AreaProgress::RequstUnlockBlock>();
	CallLater<&AreaProgress::RequstUnlockBlock>(ClickDelay);
}

void AreaProgress::RequstUnlockBlock()
{
	onOpen(m_CloudLayerBlockId);
}
