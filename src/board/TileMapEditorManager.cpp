#include "board/TileMapEditorManager.h"

#include "board/BlockDragging.h"
#include "board/BoardSession.h"
#include "board/BoardTouch.h"
#include "board/BoardWorkers.h"
#include "board/FoundElements.h"
#include "board/FreeLayer.h"
#include "board/GameElements.h"
#include "board/MapEditing.h"
#include "board/PlayerMap.h"
#include "board/TileClouds.h"
#include "board/TileGrey.h"
#include "board/TileHealth.h"
#include "board/TileMapEdit.h"
#include "board/TuvoLayer.h"
#include "board/WorkerFigures.h"
#include "board/rules/ElementId.h"
#include "board/rules/Search.h"
#include "config/LocManager.h"
#include "core/Global.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/QVObjectPoolManager.h"
#include "elements/ElementBubble.h"
#include "elements/ElementFactory.h"
#include "elements/Tuvo.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "model/Actor.h"
#include "model/BagSystem.h"
#include "model/GameManager.h"
#include "model/PlayerFactory.h"
#include "model/WelfareFactory.h"
#include "net/Request.h"
#include "platform/AdManager.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_shared.h"
#include "tutorial/GuideManager.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UINetTipsSgl.h"
#include "ui/UIRootCacheManager.h"
#include "ui/Windows.h"
#include "ui/enFuncName.h"

#include <algorithm>

DESCRIBE(TileMapEditorManager)

namespace {
constexpr int ElementLayer = 1; // as EVENT_MAP_EDIT_SAVE names it

bool IsDiscovery(int element)
{
	const auto &row = ElementFactory::GetInstance().ElementItem(elementId::KindOf(element));
	return element > 0 && row && row->mbNewFound == 1;
}
}

void TileMapEditorManager::LoadSceneSync(eMapMode mode, int activityId)
{
	UIRootCacheManager::ForgetTasks();
	BoardSession::GetInstance().Enter(mode, activityId);
	m_MapMode = mode;
	m_ActivityId = activityId;
	LoadScene(mapKinds[mode].scene);
	LoadSceneOnTop("UILoading");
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
	m_tileMapEdit = NewObject("TileMapEdit").Add<TileMapEdit>();
	m_tileClouds = NewObject("TileClouds").Add<TileClouds>();
	m_tileHealth = NewObject("TileHealth").Add<TileHealth>();
	m_tileGrey = NewObject("TileGrey").Add<TileGrey>();
	mDragging = GetObject().Add<BlockDragging>();
	GetObject().Add<WorkerFigures>();
	GetObject().Add<MapEditing>();
	GuideManager::GetInstance(); // it hears of a tap before the block does, which may be gone after it
	ShowActivity();
	BoardSession &session = BoardSession::GetInstance();
	session.onMapsDamaged = Bind<&TileMapEditorManager::HandleDamage>(this);
	if (GameElements::GetInstance().Load())
		session.onMapCome = Bind<&TileMapEditorManager::ShowMap>(this);
	else
		HandleDamage();
	Time::SetScale(1);
}

// Each activity has its own look: a ground, and a skin of the elements.
void TileMapEditorManager::ShowActivity()
{
	if (!IsActivityMap()) {
		m_ActivityBlockSkinId = 0;
		return;
	}
	const auto &activity = WelfareFactory::GetInstance().GetActivityTimeItem(m_ActivityId);
	if (!activity)
		return;
	m_ActivityBlockSkinId = activity->mBlockShinID;
	const Ref<Object> grounds = FindObject("/Editor/MapRoot");
	const Ref<Object> ground = grounds ? grounds->Find(activity->mActivityBG) : nullptr;
	if (!ground)
		return;
	for (const Ref<Object> &other : grounds->Children())
		other->SetActive(other == ground);
}

void TileMapEditorManager::OpenScreens()
{
	if (!IsSceneLoaded(mapKinds[m_MapMode].screens))
		LoadSceneOnTop(mapKinds[m_MapMode].screens);
}

void TileMapEditorManager::CloseLoading()
{
	if (IsSceneLoaded("UILoading"))
		UnloadScene("UILoading");
}

// There is nothing to play on. The player can try again from the start.
Routine TileMapEditorManager::TellDamage()
{
	OpenScreens();
	CloseLoading();
	co_await NextFrame();
	startBox::Tell(enLanguage::KEY_START_DAMAGED, enLanguage::KEY_START_AGAIN, [](enClickType) {
		UIMessageBoxSgl::PopHidden();
		LoginManager::GetInstance().ReturnToLogo();
	});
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
	events.SetEvent(EVENT_MAP_EDIT_CHANGE_MODEL_END);
}

void TileMapEditorManager::OnDestroyed()
{
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate()) {
		events->UnSubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&TileMapEditorManager::HandleMapEditSaveEvent>(this));
		events->UnSubscribeEvent(
			EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&TileMapEditorManager::HandleRefreshPropertyEvent>(this));
		events->UnSubscribeEvent(EVENT_GUIDE_TASK_CREATE, Bind<&TileMapEditorManager::HandleGuildTaskEvent>(this));
	}
	instance = nullptr;
}

Ref<Camera> TileMapEditorManager::EditCamera() const
{
	if (!m_EditCamera)
		if (Ref<Object> camera = FindObject("/Editor/Camera/EidtCamera"))
			m_EditCamera = camera->Get<Camera>();
	return m_EditCamera;
}

Board *TileMapEditorManager::GetBoard() const
{
	return mIsStanding ? &mMap->board : nullptr;
}

// The elements change over at once, so that nothing is played on a board that has been replaced. The rest follows step
// by step, and the loading screen keeps moving.
void TileMapEditorManager::ShowMap(const std::shared_ptr<PlayerMap> &map)
{
	mBuilding.Stop();
	const std::shared_ptr<PlayerMap> last = std::exchange(mMap, map);
	m_tileClouds->Prepare(mMap);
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
	m_tileGrey->Show(mMap);
	m_tileHealth->Show(mMap);
	co_await NextFrame();
	OpenScreens();
	co_await NextFrame();
	if (IsMainGame() && Preferences::GetInt(LocalConstKey::NewGuide) == 1)
		OfferWindow(enFuncName_FenroGameOpen); // a short flight over the land
	CloseLoading();
	UINetTipsSgl::Hidden();
	mIsStanding = true;
	CheckBubbleInBag();
	BoardSession::GetInstance().EndBuilding(true);
	AdManager::GetInstance().ShowConsentDialog();
}

void TileMapEditorManager::HandleMapEditSaveEvent(int, const Value &layer)
{
	if (layer.Int() == ElementLayer)
		SaveMap(SaveMapFlags::TileLayer1);
}

// Some tasks of the tutorials bring what they are about: "3,4,601|7,8,602" is an element near each of two cells.
void TileMapEditorManager::HandleGuildTaskEvent(int, const Value &task)
{
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(task.Int());
	if (!row || !mMap)
		return;
	for (const std::string &place : Split(row->mOnStartCreateBlock, '|'))
		if (const std::vector<int> numbers = Global::SplitToIntArray(place, ','); numbers.size() == 3)
			m_tileMapEdit->CreateBlockNear({numbers[0], numbers[1]}, numbers[2]);
}

void TileMapEditorManager::SaveMap(int saveMapFlag)
{
	mHasOtherWork = true;
	BoardSession::GetInstance().Save(mMap, saveMapFlag);
}

void TileMapEditorManager::SetGuestState(bool isGuest, int unlockBlockLV)
{
	m_bGuest = isGuest;
	m_GuestUnlockBlockLV = std::max(1, unlockBlockLV);
	BoardSession::GetInstance().BeGuest(isGuest);
	BoardTouch::GetInstance().SetTapwellAction(!isGuest);
}

void TileMapEditorManager::OnFrame()
{
	BoardCounters::GetInstance().PassTime(Time::Delta());
	if (!GetBoard())
		return;
	mEnergyRecovery.Update();
	if (IsMainGame())
		CountWorkers();
}

void TileMapEditorManager::HandleRefreshPropertyEvent(int, const Value &)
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

void TileMapEditorManager::UI2MapElementBubble(Ref<ActorAI> &bubble, int blockId, int num)
{
	if (Ref<ElementBubble> full = bubble ? bubble->GetObject().Get<ElementBubble>() : nullptr)
		return full->AddBlocks(blockId, num);
	bubble = FreeLayer::GetInstance().CreateElementBubble(blockId, num, FreeLayer::MiddleOfView());
	if (bubble)
		bubble->GetObject().SetActive(false);
}

const std::vector<Ref<Tuvo>> &TileMapEditorManager::GetAllTuvos()
{
	return TuvoLayer::GetInstance().Tuvos();
}

bool TileMapEditorManager::HeroEquipTuvo(int tuvoUid, int heroUid)
{
	const Ref<Tuvo> tuvo = TuvoLayer::GetInstance().FindTuvo(tuvoUid);
	return tuvo && tuvo->Equip(heroUid);
}

bool TileMapEditorManager::HeroUnquipTuvo(int tuvoUid)
{
	const Ref<Tuvo> tuvo = TuvoLayer::GetInstance().FindTuvo(tuvoUid);
	if (tuvo)
		tuvo->Unequip();
	return bool(tuvo);
}

// Elements that the bag holds for this map come to it; the session hears the answer.
void TileMapEditorManager::CheckBubbleInBag()
{
	const Ref<Actor> player = GameManager::GetInstance().mActor;
	const Ref<BagSystem> bag = player ? player->GetSubSystem<BagSystem>() : nullptr;
	if (!bag)
		return;
	std::vector<RecordRef<GSProto::ItemInfo>> items;
	for (const ShopItemRef &row : bag->GetItemInfoList()) {
		const auto [element, mode] = BoardSession::ElementInBag(row->mID);
		if (element > 0 && mode == mMap->mode)
			items.emplace_back(GSProto::ItemInfo{.iItemID = row->mID, .iCount = row->mOwnCount});
	}
	if (!items.empty())
		BagSystem::SendBagItemInfo(0, 0, GSProto::enITEMBAGType_Use, items);
}

void TileMapEditorManager::UseBlock_Send2Server(const Object &block)
{
	if (const Piece *piece = mMap ? mMap->board.Find(m_tileMapEdit->PieceOf(block)) : nullptr)
		BoardSession::GetInstance().UseBlock(piece->element, piece->area.anchor);
}

bool TileMapEditorManager::IsElementLocked(int blockId)
{
	return IsDiscovery(blockId) && !FoundElements::GetInstance().IsFound(blockId);
}

bool TileMapEditorManager::CanGetElementAward(int blockId)
{
	return IsDiscovery(blockId) && FoundElements::GetInstance().HasAward(blockId);
}

void TileMapEditorManager::SetElementAwardFlag(int blockId)
{
	if (IsDiscovery(blockId) && FoundElements::GetInstance().SetAward(blockId, true))
		BoardSession::GetInstance().Save(nullptr, SaveMapFlags::ElementAwardFlag);
}

void TileMapEditorManager::RemoveElementAwardFlag(int blockId)
{
	if (IsDiscovery(blockId) && FoundElements::GetInstance().SetAward(blockId, false))
		BoardSession::GetInstance().Save(nullptr, SaveMapFlags::ElementAwardFlag);
}

bool TileMapEditorManager::IsElementMissing(int blockId)
{
	if (!IsActivityMap())
		return IsElementLocked(blockId);
	return !instance || !instance->mMap || !FindOpenOrIsotope(instance->mMap->board, blockId);
}

void TileMapEditorManager::CheckFindNewElement(int blockId)
{
	if (IsActivityMap() && instance)
		instance->m_tileClouds->CheckPreUnlock();
	if (!IsDiscovery(blockId) || !FoundElements::GetInstance().Find(blockId))
		return;
	BoardSession::GetInstance().Save(nullptr, SaveMapFlags::ElementFlag);
	SetElementAwardFlag(blockId);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, elementId::KindOf(blockId));
}

int TileMapEditorManager::GetPlayerLV()
{
	if (!IsMainGame())
		return PlayerFactory::GetInstance().GetInstanceLevelByTotalExp(
			BoardCounters::GetInstance().Get(eP_InstanceExp));
	const Ref<Actor> player = GameManager::GetInstance().mActor;
	return player && player->mPlayInfoData ? std::max(1, player->mPlayInfoData->mPlayerLevel) : 1;
}

void TileMapEditorManager::InitMapLockLevel(const std::string &levels)
{
	const std::vector<std::string> parts = Split(levels, '#');
	if (parts.size() < 2)
		return;
	auto read = [&](std::size_t place, int otherwise) {
		return place < parts.size() ? TryReadInt(parts[place]).value_or(otherwise) : otherwise;
	};
	(*s_LevelLock)[eMM_MainGame] = read(0, (*s_LevelLock)[eMM_MainGame]);
	(*s_LevelLock)[eMM_Instancing1] = read(1, (*s_LevelLock)[eMM_Instancing1]);
	s_ShopNum = read(2, s_ShopNum);
}

Ref<Object> TileMapEditorManager::UnlockRoot() const
{
	return GetObject().Find("Markers/UnlockRoot");
}

void TileMapEditorManager::AddEnergy(int addValue)
{
	if (IsMainGame())
		BoardCounters::GetInstance().Add(eP_Energy, addValue);
	else if (IsActivityMap())
		BoardCounters::GetInstance().Add(eP_ActivityInstanceEnergy, addValue);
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

void TileMapEditorManager::playerDayTaskAdd(int iArchiveType, int iAddCount)
{
	BoardSession::GetInstance().Report({.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerDayTaskAdd,
		.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
		.iParamType = iArchiveType,
		.iParamValue = iAddCount});
}

void TileMapEditorManager::playerArchiveAdd(const std::string &param)
{
	const std::vector<int> numbers = Global::SplitToIntArray(param, '#');
	if (!instance || !IsMainGame() || numbers.empty())
		return;
	GSProto::CMD_IMESSAGELAYER_CS progress{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerArchiveAdd,
		.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
		.iParamType = numbers[0],
		.iParamValue = 1};
	for (std::size_t i = 1; i < numbers.size(); i++)
		progress.lstMessgeProperty.emplace_back(GSProto::stPlayerProperty{.key = numbers[i], .value = 1});
	BoardSession::GetInstance().Report(progress);
}
