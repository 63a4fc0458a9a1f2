#include "board/TileMapEditorManager.h"

#include "board/BlockDragging.h"
#include "board/BoardLife.h"
#include "board/BoardSession.h"
#include "board/BoardView.h"
#include "board/BoardWorkers.h"
#include "board/GameElements.h"
#include "board/Reached.h"
#include "board/TileClouds.h"
#include "board/TileGrey.h"
#include "board/TileHealth.h"
#include "board/TileMapEdit.h"
#include "board/UsedElements.h"
#include "config/PlayerFactory.h"
#include "config/WelfareFactory.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "core/QVObjectPoolManager.h"
#include "engine/Camera.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "garden/PlayerMap.h"
#include "model/BagSystem.h"
#include "model/OwnPlayer.h"
#include "platform/AdManager.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_shared.h"
#include "windows/UINetTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(TileMapEditorManager)

namespace {
constexpr int ElementLayer = 1; // what EVENT_MAP_EDIT_SAVE carries for the elements
}

void TileMapEditorManager::LoadSceneSync(eMapMode mode, int activityId)
{
	LeaveBoard();
	UIRootCacheManager::ForgetTasks();
	BoardSession::GetInstance().Enter(mode, activityId);
	OpenMap::m_MapMode = mode;
	OpenMap::m_ActivityId = activityId;
	LoadScene(mapKinds[mode].scene);
	LoadSceneOnTop("UILoading");
}

void TileMapEditorManager::LeaveBoard()
{
	if (instance && instance->Elements())
		instance->Elements()->EndMeetings();
}

void TileMapEditorManager::GiveUpLoading()
{
	if (!IsSceneLoaded("UILoading"))
		return;
	OpenScreens();
	CloseLoading();
}

void TileMapEditorManager::LoadUserSetting()
{
	s_WaterDropTip = Preferences::GetInt(LocalConstKey::WaterDropTip) == 1;
}

void TileMapEditorManager::SaveUserSetting()
{
	Preferences::SetInt(LocalConstKey::WaterDropTip, s_WaterDropTip);
}

void TileMapEditorManager::OnCreated()
{
	instance = *this;
	reached::hostLevel = 0;
	m_tileMapEdit = NewObject("TileMapEdit").Add<TileMapEdit>();
	m_tileClouds = NewObject("TileClouds").Add<TileClouds>();
	m_tileHealth = NewObject("TileHealth").Add<TileHealth>();
	m_tileGrey = NewObject("TileGrey").Add<TileGrey>();
	m_tileGrey->LieOver(m_tileMapEdit);
	m_tileHealth->LieOver(m_tileMapEdit);
	m_tileClouds->LieOver(m_tileMapEdit, m_tileGrey, m_tileHealth, UnlockRoot());
	mDragging = GetObject().Add<BlockDragging>();
	ShowActivity();
	BoardSession &session = BoardSession::GetInstance();
	session.onMapsDamaged = Bind<&TileMapEditorManager::HandleDamage>(this);
	if (GameElements::GetInstance().Load())
		session.onMapCome = Bind<&TileMapEditorManager::ShowMap>(this);
	else
		HandleDamage();
	Time::SetScale(1);
}

// Shows the ground of the current activity, and chooses its look for the elements.
void TileMapEditorManager::ShowActivity()
{
	if (!OpenMap::IsActivityMap()) {
		OpenMap::m_ActivityBlockSkinId = 0;
		return;
	}
	const auto &activity = WelfareFactory::GetInstance().GetActivityTimeItem(OpenMap::m_ActivityId);
	if (!activity)
		return;
	OpenMap::m_ActivityBlockSkinId = activity->mBlockShinID;
	const Ref<Object> grounds = FindObject("/Editor/MapRoot");
	const Ref<Object> ground = grounds ? grounds->Find(activity->mActivityBG) : nullptr;
	if (!ground)
		return;
	for (const Ref<Object> &other : grounds->Children())
		other->SetActive(other == ground);
}

void TileMapEditorManager::OpenScreens()
{
	if (!IsSceneLoaded(mapKinds[OpenMap::m_MapMode].screens))
		LoadSceneOnTop(mapKinds[OpenMap::m_MapMode].screens);
}

// Fades the loading picture out over the board, which can be played meanwhile. The picture leaves its scene for that of
// the board, so that it goes with the board if the player leaves at once.
void TileMapEditorManager::CloseLoading()
{
	if (const Ref<Object> picture = FindObject("UILoading/Panel")) {
		constexpr float seconds = 0.35f;
		picture->SetParent(nullptr, true);
		auto &fade = picture->Add<AlphaTween>();
		fade.to = 0;
		fade.duration = seconds;
		fade.Restart();
		DestroyLater(picture, seconds);
	}
	UnloadScene("UILoading");
}

Routine TileMapEditorManager::TellDamage()
{
	co_await NextFrame(); // the loading screen comes after the board
	OpenScreens();
	CloseLoading();
	co_await NextFrame();
	onNothingToPlay.Raise();
}

void TileMapEditorManager::OnStart()
{
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&TileMapEditorManager::HandleMapEditSaveEvent>(this));
	events.SubscribeEvent(
		EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&TileMapEditorManager::HandleRefreshPropertyEvent>(this));
	events.SubscribeEvent(EVENT_GUIDE_TASK_CREATE, Bind<&TileMapEditorManager::HandleGuildTaskEvent>(this));
	LoadUserSetting();
	QVObjectPoolManager::GetInstance().Clean();
}

void TileMapEditorManager::OnDestroyed()
{
	if (auto session = BoardSession::GetInstanceWithoutCreate())
		session->EndShowing();
	instance = nullptr;
	OpenMap::shown->reset();
}

Ref<Camera> TileMapEditorManager::EditCamera() const
{
	return boardView::Eye();
}

Board *TileMapEditorManager::GetBoard() const
{
	return mIsStanding ? &mMap->board : nullptr;
}

Board *TheBoard()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	return manager ? manager->GetBoard() : nullptr;
}

// Elements, fog and sick land are replaced at once, so that the player cannot touch elements of the last map. The rest
// follows in later frames, in which the loading screen goes on moving.
void TileMapEditorManager::ShowMap(const std::shared_ptr<PlayerMap> &map)
{
	mBuilding.Stop();
	const std::shared_ptr<PlayerMap> last = std::exchange(mMap, map);
	OpenMap::shown = map;
	map->onChange.Add(Bind<&TileMapEditorManager::HandleChange>(this));
	m_tileClouds->Prepare(mMap);
	m_tileGrey->Show(mMap);
	m_tileHealth->Show(mMap);
	m_tileMapEdit->Show(mMap->board);
	mDragging->Begin(mMap->board, *m_tileMapEdit);
	mEnergyRecovery.Begin(*mMap);
	BoardWorkers::GetInstance().ReadBag();
	mHasOtherWork = true;
	mBuilding = InitUserMap();
}

Routine TileMapEditorManager::InitUserMap()
{
	co_await NextFrame();
	m_tileClouds->Show();
	co_await NextFrame();
	OpenScreens();
	co_await NextFrame();
	if (OpenMap::IsMainGame() && Preferences::GetInt(LocalConstKey::NewGuide) == 1)
		OpenWindow(enFuncName_FenroGameOpen); // a short flight over the land
	CloseLoading();
	UINetTipsSgl::Hidden();
	mIsStanding = true;
	CheckBubbleInBag();
	BoardSession::GetInstance().EndBuilding(true);
	AdManager::GetInstance().ShowConsentDialog();
}

void TileMapEditorManager::HandleMapEditSaveEvent(int layer)
{
	if (layer == ElementLayer)
		SaveMap(SaveMapFlags::TileLayer1);
}

void TileMapEditorManager::SaveMap(int kinds)
{
	if (mMap)
		mMap->Change(kinds);
}

// Creates the elements that some tasks of the tutorials need: "3,4,601|7,8,602" is one element near each of two cells.
void TileMapEditorManager::HandleGuildTaskEvent(int task)
{
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(task);
	if (!row || !mMap)
		return;
	for (const std::string &place : Split(row->mOnStartCreateBlock, '|')) {
		const std::vector<int> numbers = Global::SplitToIntArray(place, ',');
		if (numbers.size() != 3)
			continue;
		const Cell cell{numbers[0], numbers[1]};
		if (!m_tileMapEdit->CreateBlocksAround({numbers[2]}, cell, {}))
			boardLife::Keep(numbers[2], boardView::PlaceOf(mMap->board.GetLand(), cell));
	}
}

void TileMapEditorManager::SetGuestState(bool isGuest, int unlockBlockLV)
{
	reached::hostLevel = isGuest ? std::max(1, unlockBlockLV) : 0;
	BoardSession::GetInstance().BeGuest(isGuest);
	onGuestState.Raise(isGuest);
}

void TileMapEditorManager::SetBlockUnlockLV(int level)
{
	if (const auto &profile = OwnProfile())
		profile->m_unlockBlockLV = level;
}

void TileMapEditorManager::OnFrame()
{
	BoardCounters::GetInstance().PassTime(Time::Delta());
	if (!GetBoard())
		return;
	mEnergyRecovery.Update();
	if (OpenMap::IsMainGame())
		CountWorkers();
}

void TileMapEditorManager::HandleRefreshPropertyEvent()
{
	BoardWorkers::GetInstance().ReadBag();
}

void TileMapEditorManager::CountWorkers()
{
	const int most = BoardWorkers::GetInstance().Max();
	if (!std::exchange(mHasOtherWork, false) && most == mWorkersTold)
		return;
	const int busy = std::min(BoardWorkers::CountBusy(mMap->board), most);
	if (busy == m_InProgressWorkerNum && most == mWorkersTold)
		return;
	m_InProgressWorkerNum = busy;
	mWorkersTold = most;
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_WORKERS_REFRESH, EventArgs_UIWorkersRefresh{busy, most});
}

// Asks the server for the elements that the bag holds for this map. BoardSession handles the answer.
void TileMapEditorManager::CheckBubbleInBag()
{
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	if (!bag)
		return;
	std::vector<RecordRef<GSProto::ItemInfo>> items;
	for (const ShopItemRef &row : bag->GetItemInfoList()) {
		const auto [element, mode] = usedElements::FindInBag(row->mID);
		if (element > 0 && mode == mMap->mode)
			items.emplace_back(GSProto::ItemInfo{.iItemID = row->mID, .iCount = row->mOwnCount});
	}
	if (!items.empty())
		BagSystem::SendBagItemInfo(0, 0, GSProto::enITEMBAGType_Use, items);
}

void TileMapEditorManager::UseBlock_Send2Server(const Object &block)
{
	if (const Piece *piece = mMap ? mMap->board.Find(m_tileMapEdit->PieceOf(block)) : nullptr)
		usedElements::Use(piece->element, piece->area.anchor);
}

Ref<Object> TileMapEditorManager::UnlockRoot() const
{
	return GetObject().Find("Markers/UnlockRoot");
}

float TileMapEditorManager::GetEnergyRecoveryLeftTime()
{
	return instance ? instance->mEnergyRecovery.LeftTime() : 0;
}

void TileMapEditorManager::NotifyUIPropChanged(ePropId type, int value, int iChangeValue, Vec3 position)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{type, position, value, iChangeValue, false});
}
