#include "screens/home/FenroMapSelectScript.h"

#include "board/TileMapEditorManager.h"
#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "config/WelfareFactory.h"
#include "core/GlobalEventManager.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "garden/rules/Search.h"
#include "login/MapScenes.h"
#include "login/NewElements.h"
#include "model/ActivityManager.h"
#include "model/TankSystem.h"
#include "platform/AdManager.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/home/ActivityHelpScripts.h"
#include "screens/home/UINewMap.h"
#include "tutorial/GuideManager.h"
#include "ui/ButtonColor.h"
#include "ui/Countdown.h"
#include "ui/UITextureInfo.h"
#include "ui/UprightLayout.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(FenroMapSelectItemScript, mLabelText, mTextureInfo, mRedObj, mHereObj, mGoObj, mUpdateCountDownObj,
	mLabelCountDownTime, OnSelectClick)
DESCRIBE(FenroMapSelectScript, Open, mGrid, mItem)

namespace {
constexpr int HomeName = 858, IslandName = 860, FestivalName = 170; // numbers of texts
constexpr int HowToSail = 5;                                        // a row of the table "NoticeBox"
constexpr float MarginBeside = 70, MarginAbove = 118, UprightWidth = 520;
}

void FenroMapSelectItemScript::SetDisplay(const FenroMapSelectItemData &data)
{
	mData = data;
	mLabelText->SetText(TextOf(data.mLabelText));
	mTextureInfo->SetDisplay(data.strTextureInfo);
	mRedObj->SetActive(data.isRed);
	mHereObj->SetActive(data.isHere);
	SetButtonColor(
		*mGoObj->Get<Sprite>(), *mGoObj->GetBelow<Label>(true), data.isOpen ? ButtonColor::Green : ButtonColor::Grey);
	Countdown::Of(*this).Run(data.iLeftTime, Bind<&FenroMapSelectItemScript::CountDown>(this));
}

// A festival begins when the server says so, a moment after its announced time. Until then its map is still that of the
// last festival, so the way there only opens with the server's word.
void FenroMapSelectItemScript::CountDown(int left)
{
	const bool isAnnounced = mData.iLeftTime > 0;
	mGoObj->SetActive(!isAnnounced && !mData.isHere);
	mUpdateCountDownObj->SetActive(isAnnounced);
	mLabelCountDownTime->SetText(timeTexts::HHMMSS(left));
	if (isAnnounced && left == 0)
		TankSystem::SendQueryAssetsRequest();
}

void FenroMapSelectItemScript::OnSelectClick()
{
	if (mData.activityType > 0)
		FenroMapSelectScript::OnActivityMapGoClick(mData.activityType);
	else if (!OpenMap::IsMainGame())
		FenroMapSelectScript::OnMainGoClick();
	else if (mData.isOpen)
		FenroMapSelectScript::OnInstanceGoClick();
	else
		FenroActivityHelpScript::Open(HowToSail);
}

void FenroMapSelectScript::Open()
{
	if (GuideManager::GetInstance().HidesMapScreen())
		return;
	if (const auto window = UIRootCacheManager::GetFunc<FenroMapSelectScript>())
		window->SetDisplay();
}

bool FenroMapSelectScript::IsIslandOpen()
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	return !FoundElements::IsElementLocked(ShipElement) ||
		   (board && board->GetBoard() && FindOpenOrIsotope(*board->GetBoard(), ShipElement));
}

bool FenroMapSelectScript::IsHomeCalling()
{
	return newElements::Has(true) || FenroMarketScript::HasFreeChest(eMM_MainGame);
}

bool FenroMapSelectScript::IsIslandCalling()
{
	return IsIslandOpen() && (newElements::Has(false) || FenroMarketScript::HasFreeChest(eMM_Instancing1) ||
								 BoardCounters::GetInstance().Get(eP_InstanceTask) >= UINewMap::TasksForReward ||
								 AdManager::GetInstance().IsAdCDReady("CornAd"));
}

bool FenroMapSelectScript::IsFestivalCalling()
{
	return ActivityManager::IsMapActivityTime() && FenroMarketScript::HasFreeChest(eMM_ActivityMap);
}

void FenroMapSelectScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&FenroMapSelectScript::SetDisplay>(this));
}

void FenroMapSelectScript::SetDisplay()
{
	using Data = FenroMapSelectItemScript::FenroMapSelectItemData;
	const bool isHome = OpenMap::IsMainGame();
	std::vector<Data> maps{
		{.mLabelText = HomeName, .strTextureInfo = "fb01", .isRed = !isHome && IsHomeCalling(), .isHere = isHome},
		{.mLabelText = IslandName,
			.strTextureInfo = "fb02",
			.isRed = isHome && IsIslandCalling(),
			.isHere = !isHome,
			.isOpen = IsIslandOpen()}};
	// A player who can choose a map may go to a running festival. The door of the festival itself comes to the home
	// screen one level later.
	if (const int festival = ActivityManager::GetCurrentMapActivityID(); festival > 0) {
		maps.push_back({.mLabelText = FestivalName,
			.strTextureInfo = "fb03",
			.isRed = IsFestivalCalling(),
			.activityType = festival});
	} else {
		for (const ActivityState &announced : ActivityManager::GetInstance().ScheduleActivityList())
			if (announced.LeftTime() > 0 && WelfareFactory::CheckIsMapActivity(announced.m_ActivityType)) {
				maps.push_back({.mLabelText = FestivalName,
					.strTextureInfo = "fb03",
					.activityType = announced.m_ActivityType,
					.iLeftTime = announced.LeftTime()});
				break;
			}
	}
	// The cells stay: new ones would lose a tap that has just begun.
	Object &cells = mGrid->GetObject();
	while (cells.ChildCount() > int(maps.size()))
		DestroyNow(cells.Child(cells.ChildCount() - 1));
	for (int i = 0; i < int(maps.size()); i++) {
		if (i == cells.ChildCount()) {
			const Ref<Object> cell = AddChild(cells, *mItem);
			cell->SetName(std::to_string(i));
			cell->SetActive(true);
		}
		cells.Child(i).Get<FenroMapSelectItemScript>()->SetDisplay(maps[i]);
	}
	mGrid->LayOut();
	// The window is as large as the maps need, which stand below each other on an upright screen.
	const float count = maps.size(), high = mGrid->cell.y * mGrid->GetObject().Get<UprightLayout>()->scale;
	GetObject().Get<UprightLayout>()->SetSizes({count * mGrid->cell.x + MarginBeside, mGrid->cell.y + MarginAbove},
		{UprightWidth, count * high + MarginAbove});
}

void FenroMapSelectScript::OnMainGoClick()
{
	UIRootCacheManager::DoClear();
	mapScenes::LoadMainScene();
}

void FenroMapSelectScript::OnInstanceGoClick()
{
	UIRootCacheManager::DoClear();
	mapScenes::LoadInstanceScene();
}

void FenroMapSelectScript::OnActivityMapGoClick(int activity)
{
	if (!ActivityManager::GetInstance().IsActivityActive(activity)) // the festival may have ended meanwhile
		return SampleTipsSgl::Open(TextOf(CommonText::FestivalOver), TipsType::Warn);
	UIRootCacheManager::DoClear();
	mapScenes::LoadDiyMapScene(eMM_ActivityMap, activity);
}
