#include "board/TileMapEditorManager.h"

#include "board/BlockDragging.h"
#include "board/BoardSession.h"
#include "board/FoundElements.h"
#include "board/GameElements.h"
#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/rules/ElementId.h"
#include "core/Global.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "elements/ElementFactory.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_shared.h"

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
	BoardSession::GetInstance().Enter(mode, activityId);
	m_MapMode = mode;
	m_ActivityId = activityId;
	LoadScene(mapKinds[mode].scene);
	LoadSceneOnTop("UILoading");
}

void TileMapEditorManager::OnCreated()
{
	instance = *this;
	m_tileMapEdit = NewObject("TileMapEdit").Add<TileMapEdit>();
	mDragging = GetObject().Add<BlockDragging>();
	if (!GameElements::GetInstance().Load())
		LogError("the blocks of the board are missing, the board cannot be shown");
	BoardSession::GetInstance().onMapCome = Bind<&TileMapEditorManager::ShowMap>(this);
	Time::SetScale(1);
}

void TileMapEditorManager::OnStart()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_MAP_EDIT_SAVE, Bind<&TileMapEditorManager::HandleMapEditSaveEvent>(this));
}

void TileMapEditorManager::OnDestroyed()
{
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate())
		events->UnSubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&TileMapEditorManager::HandleMapEditSaveEvent>(this));
	instance = nullptr;
}

Ref<Camera> TileMapEditorManager::EditCamera() const
{
	Ref<Object> camera = FindObject("Editor/Camera/EidtCamera");
	return camera ? camera->Get<Camera>() : nullptr;
}

Board *TileMapEditorManager::GetBoard() const
{
	return mMap ? &mMap->board : nullptr;
}

// The elements change over at once, so that nothing is played on a board that has been replaced. The rest follows step
// by step, and the loading screen keeps moving.
void TileMapEditorManager::ShowMap(const std::shared_ptr<PlayerMap> &map)
{
	mBuilding.Stop();
	const std::shared_ptr<PlayerMap> last = std::exchange(mMap, map);
	m_tileMapEdit->Show(mMap->board);
	mDragging->Begin(mMap->board, *m_tileMapEdit);
	mBuilding = InitUserMap();
}

Routine TileMapEditorManager::InitUserMap()
{
	co_await NextFrame();
	if (!IsSceneLoaded(mapKinds[m_MapMode].screens))
		LoadSceneOnTop(mapKinds[m_MapMode].screens);
	co_await NextFrame();
	if (IsSceneLoaded("UILoading"))
		UnloadScene("UILoading");
	BoardSession::GetInstance().EndBuilding(true);
}

void TileMapEditorManager::HandleMapEditSaveEvent(int, const Value &layer)
{
	if (layer.Int() == ElementLayer)
		SaveMap(SaveMapFlags::TileLayer1);
}

void TileMapEditorManager::SaveMap(int saveMapFlag)
{
	BoardSession::GetInstance().Save(mMap, saveMapFlag);
}

void TileMapEditorManager::OnFrame()
{
	BoardCounters::GetInstance().PassTime(Time::Delta());
	PlaceWaiting();
}

void TileMapEditorManager::KeepForLater(int element)
{
	if (!mMap)
		return LogError("there is no board yet for element " + std::to_string(element));
	mMap->KeepInBubble(element);
	SaveMap(SaveMapFlags::Bubble);
}

void TileMapEditorManager::UI2MapElementBubble(Ref<ActorAI> &, int blockId, int num)
{
	for (int i = 0; i < num; i++)
		KeepForLater(blockId);
}

// So far nobody can open a bubble, so its elements come by themselves.
void TileMapEditorManager::PlaceWaiting()
{
	const int element = mMap ? mMap->NextInBubble() : 0;
	const ElementRule *rule = GameElements::GetInstance().Find(elementId::KindOf(element));
	if (!rule)
		return;
	const int middle = mapKinds[mMap->mode].size / 2;
	if (std::optional<Cell> spot = mMap->board.NearestFreeSpot({middle, middle}, rule->width, rule->height)) {
		mMap->TakeFromBubble();
		m_tileMapEdit->CreateBlockAt(*spot, element);
		SaveMap(SaveMapFlags::TileLayer1 | SaveMapFlags::Bubble);
	}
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

void TileMapEditorManager::CheckFindNewElement(int blockId)
{
	if (!IsDiscovery(blockId) || !FoundElements::GetInstance().Find(blockId))
		return;
	BoardSession::GetInstance().Save(nullptr, SaveMapFlags::ElementFlag);
	SetElementAwardFlag(blockId);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, elementId::KindOf(blockId));
}

void TileMapEditorManager::ResetElementFlag()
{
	BoardSession::GetInstance().ForgetPlayer();
}

void TileMapEditorManager::InitMapLockLevel(const std::string &levels)
{
	LogInfo("no land asks for its level yet: " + levels);
}

void TileMapEditorManager::AddEnergy(int addValue)
{
	if (IsMainGame())
		BoardCounters::GetInstance().Add(eP_Energy, addValue);
	else if (IsActivityMap())
		BoardCounters::GetInstance().Add(eP_ActivityInstanceEnergy, addValue);
}

void TileMapEditorManager::NotifyUIPropChanged(ePropId type, int value, int iChangeValue, Vec3 position)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{type, position, value, iChangeValue, false});
}

void TileMapEditorManager::playerDayTaskAdd(int iArchiveType, int iAddCount)
{
	SendRequest(GSProto::CMD_IMESSAGELAYER, &GSProto::CSMessage::csImessageLayer,
		{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerDayTaskAdd,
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
	SendRequest(GSProto::CMD_IMESSAGELAYER, &GSProto::CSMessage::csImessageLayer, progress);
}
