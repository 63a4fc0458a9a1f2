#include "board/TileMapEditorManager.h"

#include "board/BlockDragging.h"
#include "board/BoardCounters.h"
#include "board/GameElements.h"
#include "board/TileMapEdit.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ZipHelper.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "model/ActivityManager.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"
#include "tilemap/OrientedBlock.h"

#include <algorithm>

DESCRIBE(TileMapEditorManager)

namespace {
constexpr struct {
	const char *scene;
	const char *screens;
	int size;
} maps[] = {{"campsite", "UILogin", 45}, {"campsite2", "UINewMap", 40}, {"activity", "UINewMap", 20}};

constexpr float PauseAfterBadBoard = 5;

// The layers of a board, as the server numbers them.
enum Layer { GroundLayer, ElementLayer, AreaLayer, FogByDesign, HealingLayer, FogLayer };
}

void TileMapEditorManager::LoadSceneSync(eMapMode mode, int activityId)
{
	if (instance)
		while (instance->mSaves.HasUnsaved()) {
			instance->mSaves.Lose();
			for (std::optional<int> kind; (kind = instance->mSaves.Begin(Time::Real()));
				 instance->mSaves.End(*kind, true, Time::Real()))
				instance->SendSave(*kind);
		}
	m_MapMode = mode;
	m_ActivityId = activityId;
	LoadScene(maps[mode].scene);
	LoadSceneOnTop("UILoading");
}

void TileMapEditorManager::OnCreated()
{
	instance = *this;
	Object &elements = NewObject("TileMapEdit");
	m_tileMapEdit = elements.Add<TileMapEdit>();
	mDragging = GetObject().Add<BlockDragging>();
	if (GameElements::GetInstance().Load())
		QueryMyDiyMap();
	else
		LogError("the blocks of the board are missing, the board cannot be shown");
	Time::SetScale(1);
}

void TileMapEditorManager::OnStart()
{
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&TileMapEditorManager::HandleMapEditSaveEvent>(this));
	events.SubscribeEvent(EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&TileMapEditorManager::HandleOnRsAuthOkEvent>(this));
	PBNetworkWrapper::mRecvEvent.Add(Bind<&TileMapEditorManager::OnReceivePlayerDiyMapMsg>(this));
}

void TileMapEditorManager::OnDestroyed()
{
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate()) {
		events->UnSubscribeEvent(EVENT_MAP_EDIT_SAVE, Bind<&TileMapEditorManager::HandleMapEditSaveEvent>(this));
		events->UnSubscribeEvent(EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&TileMapEditorManager::HandleOnRsAuthOkEvent>(this));
	}
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&TileMapEditorManager::OnReceivePlayerDiyMapMsg>(this));
	instance = nullptr;
}

Ref<Camera> TileMapEditorManager::EditCamera() const
{
	Ref<Object> camera = FindObject("Editor/Camera/EidtCamera");
	return camera ? camera->Get<Camera>() : nullptr;
}

void TileMapEditorManager::QueryMyDiyMap()
{
	SendRequest(GSProto::CMD_QUERY_PLAYER_DIY_MAP, &GSProto::CSMessage::csQueryPlayerDIYMap,
		{.iGameRule = GetFenroGameRule(m_MapMode),
			.strQueryUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iActivityID = m_ActivityId});
}

void TileMapEditorManager::OnReceivePlayerDiyMapMsg(const GSProto::SCMessage &message)
{
	switch (message.iCmd) {
	case GSProto::CMD_QUERY_PLAYER_DIY_MAP:
		if (message.scQueryPlayerDIYMap->iGameRule == GetFenroGameRule(m_MapMode)) {
			mBuilding.Stop();
			mBuilding = InitUserMap(message.scQueryPlayerDIYMap);
		}
		break;
	case GSProto::CMD_SAVE_PLAYER_DIY_MAP:
		mSaves.End(1 << message.scSavePlayerDIYMap->iIndex, message.scSavePlayerDIYMap->iResult == 0, Time::Real());
		break;
	case GSProto::CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO:
		if (message.scSavePlayerdiymapExterninfo->eSaveType == GSProto::enSaveMapExternInfoType_ActivityRecord)
			mSaves.End(SaveMapFlags::ActivityRecord, message.scSavePlayerdiymapExterninfo->iResult == 0, Time::Real());
		break;
	case GSProto::CMD_CHANGE_COREPROP:
		BoardCounters::GetInstance().EndUpload(message.scChangeCoreprop->iResult == 0);
		break;
	}
}

// A step a frame, so that the loading screen keeps moving. Nothing is saved until all of it stands.
Routine TileMapEditorManager::InitUserMap(RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> answer)
{
	mIsBuilt = false;
	if (!ReadAnswer(*answer)) {
		co_await Seconds(PauseAfterBadBoard);
		QueryMyDiyMap();
		co_return;
	}
	co_await NextFrame();
	m_tileMapEdit->Show(*mBoard);
	mDragging->Begin(*mBoard, *m_tileMapEdit);
	co_await NextFrame();
	mIsBuilt = true;
	if (!IsSceneLoaded(maps[m_MapMode].screens))
		LoadSceneOnTop(maps[m_MapMode].screens);
	co_await NextFrame();
	if (IsSceneLoaded("UILoading"))
		UnloadScene("UILoading");
}

bool TileMapEditorManager::ReadAnswer(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	try {
		ReadExtraState(answer.byCompressedExternInfo);
		ReadBoard(answer);
		return true;
	} catch (const std::exception &error) {
		LogError(std::string("the board cannot be read and is asked for again: ") + error.what());
		return false;
	}
}

void TileMapEditorManager::ReadExtraState(const std::string &bytes)
{
	const auto state = Decode<GSProto::stExternInfo>(bytes);
	s_UnlockFlag = state.lstUnlockFlag;
	if (IsMainGame())
		ActivityManager::GetInstance().InitActivityRecords(state.lstActivityRecord);
}

void TileMapEditorManager::ReadBoard(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	const int size = maps[m_MapMode].size;
	std::vector<LayerGrid> layers;
	for (const auto &layer : answer.lstPlayerMap)
		layers.push_back(UnpackLayer(layer->strMap, size, size));
	const LayerGrid design = UnpackLayer(answer.strMapElement, size, size);
	if (layers.size() < 3 || layers[GroundLayer].cells.empty() || layers[AreaLayer].cells.empty())
		throw FormatError("layers are missing");
	const bool hasFog = layers.size() > FogLayer;
	const LayerGrid none{size, size, std::vector<int>(size * size)};
	auto orNone = [&](const LayerGrid &layer) -> const LayerGrid & { return layer.cells.empty() ? none : layer; };
	const LayerGrid &fog =
		!hasFog ? none : orNone(layers[FogLayer].cells.empty() ? layers[FogByDesign] : layers[FogLayer]);
	const LayerGrid &healing = hasFog ? orNone(layers[HealingLayer]) : none;

	auto board = std::make_unique<Board>(size, size, GameElements::GetInstance());
	Land &land = board->GetLand();
	for (int y = 0; y < size; y++) {
		for (int x = 0; x < size; x++) {
			const int ground = layers[GroundLayer].At(x, y), area = layers[AreaLayer].At(x, y);
			Ref<OrientedBlock> kind = GameElements::Template(ground);
			land.At({x, y}) = {.area = area,
				.requiredHealth = ground == 0 ? 0
								  : kind      ? kind->m_RequireTreatPoint
											  : -1,
				.health = healing.At(x, y),
				.fog = fog.At(x, y)};
			if (area > 0 && !IsBlockUnlocked(area))
				land.LockArea(area);
		}
	}
	// On closed ground the elements are those of the design, whatever was saved there.
	const LayerGrid &saved = orNone(layers[ElementLayer]);
	for (int y = 0; y < size; y++) {
		for (int x = 0; x < size; x++) {
			const bool isDesigned = !design.cells.empty() && !land.IsOpen(Cell{x, y});
			if (const int element = isDesigned ? design.At(x, y) : saved.At(x, y))
				board->Place(element, {x, y});
		}
	}
	mMapAddtion = answer.lstPlayerMap[ElementLayer]->mapAddtion;
	mBoard = std::move(board);
}

bool TileMapEditorManager::IsBlockUnlocked(int area) const
{
	if (std::ranges::find(*s_UnlockFlag, area) != s_UnlockFlag->end())
		return true;
	Ref<OrientedBlock> rule = GameElements::Template(area);
	return rule && rule->m_UnlockRequireMagicStick == 0 && rule->m_UnlockLevel <= 1 && rule->m_UnlockBlockId.empty();
}

void TileMapEditorManager::HandleMapEditSaveEvent(int, const Value &layer)
{
	if (layer.Int() == ElementLayer)
		SaveMap(SaveMapFlags::TileLayer1);
}

void TileMapEditorManager::OnFrame()
{
	BoardCounters::GetInstance().PassTime(Time::Delta());
	PlaceWaiting();
}

void TileMapEditorManager::PlaceWaiting()
{
	if (!GetBoard() || mWaiting.empty())
		return;
	const int element = mWaiting.front();
	const ElementRule *rule = GameElements::GetInstance().Find(element);
	if (!rule) {
		mWaiting.erase(mWaiting.begin());
		return;
	}
	if (std::optional<Cell> spot =
			mBoard->NearestFreeSpot({maps[m_MapMode].size / 2, maps[m_MapMode].size / 2}, rule->width, rule->height)) {
		m_tileMapEdit->CreateBlockAt(*spot, element);
		mWaiting.erase(mWaiting.begin());
		SaveMap(SaveMapFlags::TileLayer1);
	}
}

void TileMapEditorManager::OnLate()
{
	if (!GetBoard())
		return;
	if (std::optional<int> kind = mSaves.Begin(Time::Real()))
		SendSave(*kind);
	SendChangeCoreProp();
}

void TileMapEditorManager::SendSave(int kind)
{
	const int size = maps[m_MapMode].size;
	LayerGrid layer{size, size, std::vector<int>(size * size)};
	if (kind == SaveMapFlags::TileLayer1) {
		for (PieceId piece : mBoard->Pieces()) {
			const Piece &self = *mBoard->Find(piece);
			layer.At(self.area.anchor.x, self.area.anchor.y) = self.element;
		}
		return SendLayer(ElementLayer, layer);
	}
	if (kind == SaveMapFlags::ActivityRecord)
		return ActivityManager::GetInstance().SaveActivityRecordsImplement();
	LogWarning("saving of kind " + std::to_string(kind) + " is not built yet");
	mSaves.End(kind, true, Time::Real());
}

void TileMapEditorManager::SendLayer(int index, const LayerGrid &layer)
{
	GSProto::stPlayerDIYMap map{.strMap = PackLayer(layer), .iGameRule = GetFenroGameRule(m_MapMode)};
	if (index == ElementLayer)
		map.mapAddtion = mMapAddtion;
	SendRequest(GSProto::CMD_SAVE_PLAYER_DIY_MAP, &GSProto::CSMessage::csSavePlayerDIYMap,
		{.iIndex = index, .stPlayerMap = std::move(map)});
}

void TileMapEditorManager::SendChangeCoreProp()
{
	BoardCounters &counters = BoardCounters::GetInstance();
	if (counters.IsUploadDue())
		SendRequest(
			GSProto::CMD_CHANGE_COREPROP, &GSProto::CSMessage::csChangeCoreprop, {.strProp = counters.BeginUpload()});
}

void TileMapEditorManager::playerDayTaskAdd(int iArchiveType, int iAddCount)
{
	SendRequest(GSProto::CMD_IMESSAGELAYER, &GSProto::CSMessage::csImessageLayer,
		{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerDayTaskAdd,
			.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iParamType = iArchiveType,
			.iParamValue = iAddCount});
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

void TileMapEditorManager::UI2MapElementBubble(Ref<ActorAI> &, int blockId, int num)
{
	mWaiting.insert(mWaiting.end(), num, blockId);
}
