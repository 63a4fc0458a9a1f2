#include "board/MapEditing.h"

#include "board/BlockDragging.h"
#include "board/BoardEffects.h"
#include "board/BoardTouch.h"
#include "board/BoardView.h"
#include "board/Reached.h"
#include "board/TileMap.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "core/AnalyticsManager.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Preferences.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/rules/Board.h"
#include "model/BuildingLvUpFactory.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "windows/SampleTipsSgl.h"

#include <optional>
#include <string>
#include <string_view>

DESCRIBE(MapEditing)

namespace {
// The index is the direction that EVENT_MAP_EDIT_MOVEALL carries.
constexpr struct {
	Cell way;
	int flag;
} directions[] = {
	{{-1, 0}, MapEditing::Left}, {{1, 0}, MapEditing::Right}, {{0, -1}, MapEditing::Up}, {{0, 1}, MapEditing::Down}};

constexpr int DoesNotFitHere = 1262;
constexpr int TypeThatStays = 7; // the type of buildings that cannot be taken away
constexpr std::string_view mapNames[eMM_Num] = {"eMM_MainGame", "eMM_Instancing1", "eMM_ActivityMap"};

TileMapEditorManager &Manager()
{
	return *TileMapEditorManager::instance;
}

const Piece *SelectedPiece()
{
	const Ref<Object> block = BoardTouch::GetInstance().SelectedBlock();
	return block ? Manager().GetBoard()->Find(TileMapEdit::PieceOf(*block)) : nullptr;
}

bool IsCarrying()
{
	return Manager().GetObject().Get<BlockDragging>()->IsDragBlock();
}
}

void MapEditing::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_MAP_EDIT_MOVEALL_ON_OFF, Bind<&MapEditing::HandleMapEditMoveAllOnOffEvent>(this))
		.SubscribeEvent(EVENT_MAP_EDIT_MOVEALL, Bind<&MapEditing::HandleMapEditMoveAll>(this))
		.SubscribeEvent(EVENT_MAP_EDIT_REMOVE_ONE_BLOCK, Bind<&MapEditing::HandleMapEditRemvoOneBlockgEvent>(this))
		.SubscribeEvent(EVENT_BUILD_BLOCK, Bind<&MapEditing::HandleMapEditBuildBlock>(this))
		.SubscribeEvent(EVENT_BUILD_BLOCK_CONFIRM, Bind<&MapEditing::HandleMapEditBuildBlockConfirm>(this))
		.SubscribeEvent(EVENT_BUILD_BLOCK_CANCEL, Bind<&MapEditing::HandleMapEditBuildBlockCancel>(this));
}

void MapEditing::OnStart()
{
	SetEraseState(false);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_CHANGE_MODEL_END);
}

int MapEditing::MovesOf(const Board &board)
{
	int flags = 0;
	for (const auto &direction : directions)
		if (board.Count() > 0 && board.CanMoveAll(direction.way))
			flags |= direction.flag;
	return flags;
}

void MapEditing::UpdateBtnRemoveAll()
{
	const bool isEmpty = Manager().GetBoard()->Count() == 0;
	if (isEmpty != m_IsMapEmpty)
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_REMOVEALL_BTN_STATE, isEmpty);
	m_IsMapEmpty = isEmpty;
}

void MapEditing::UpdateMoveAllBtnState()
{
	const int flags = MovesOf(*Manager().GetBoard());
	if (flags != m_MoveAllStateFlags)
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_MOVEALL_BTN_STATE, flags);
	m_MoveAllStateFlags = flags;
}

void MapEditing::UpdateBtnSave()
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_SAVE_BTN_STATE, !IsCarrying());
}

void MapEditing::SetEraseState(bool isOn)
{
	if (isOn)
		GetObject().Get<BlockDragging>()->QuitDragState();
	m_bEraseState = isOn;
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_ERASE_ON_OFF, isOn);
}

bool MapEditing::TryMoveSelectedBlockTo(PieceId piece, Cell cell)
{
	const Board &board = *Manager().GetBoard();
	const Piece *self = board.CanPickUp(piece) ? board.Find(piece) : nullptr;
	if (!self || !board.IsFree({cell, self->area.width, self->area.height}))
		return false;
	Manager().Elements()->Drop(piece, cell);
	return true;
}

Ref<Object> MapEditing::PathCreateElementBlock(Cell cell)
{
	const int element = Manager().GetMap()->DesignedAt(cell);
	if (element > 0 && !Manager().GetBoard()->GetLand().IsOpen(cell))
		Manager().Elements()->RemoveBlockAt(cell);
	return Manager().Elements()->CreateBlockAt(cell, element);
}

Ref<Object> MapEditing::CreateBlock(int blockId)
{
	const Board &board = *Manager().GetBoard();
	const Vec3 middle = boardView::Eye()->ViewportToWorld({0.5f, 0.5f, 0});
	const Area area = board.AreaOf(blockId, boardView::CellAt(board.GetLand(), middle));
	const std::optional<Cell> cell = board.NearestFreeSpot(area.anchor, area.width, area.height);
	const Ref<Object> block = cell ? Manager().Elements()->CreateBlockAt(*cell, blockId) : nullptr;
	if (!block)
		return nullptr;
	AddBornEffect(*block);
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block);
	reached::Find(blockId);
	return block;
}

// Reports to the statistics which building is upgraded, and saves the last one of each map on this device.
void MapEditing::CountUpgrade(int blockId)
{
	const auto &level = BuildingLvUpFactory::GetInstance().BuildingLvUpItem(blockId);
	const auto &building = TankFactory::GetInstance().GetTankItem(blockId);
	if (!level || !building)
		return;
	const std::string map(mapNames[OpenMap::m_MapMode]);
	AnalyticsManager::GetInstance().Event("buildup_start",
		{{"level", std::to_string(level->mBuildingLevel)}, {"map", map}, {"BuildName", TextOf(building->mNameLocID)}});
	Preferences::SetInt("buildup" + map, blockId);
}

void MapEditing::SendUpgradeMsg(Upgrade what, int blockId, Cell cell)
{
	if (what == Upgrade::Begin)
		CountUpgrade(blockId);
	GSProto::CMD_UPGRADE_PLAYER_DIY_MAP_CS body{
		.iComand = int(what), .iBlockID = blockId, .iGameRule = GameRuleOf(OpenMap::m_MapMode)};
	if (what != Upgrade::Build) {
		body.posX = cell.x;
		body.posY = cell.y;
	}
	if (what == Upgrade::Begin || what == Upgrade::Move)
		body.strMap = Manager().GetMap()->GetCurDiyMapString();
	SendRequest(GSProto::CMD_UPGRADE_PLAYER_DIY_MAP, &GSProto::CSMessage::csUpgradePlayerDiyMap, std::move(body));
}

void MapEditing::SendUpgradeFinishMsg(int blockId, Cell cell, bool isImmediate)
{
	SendRequest(GSProto::CMD_NOTIFY_UNGRADINGITEM_PLAYER_DIY_MAP,
		&GSProto::CSMessage::csNotifyUngradingitemPlayerDiyMap,
		{.iBlockID = blockId,
			.iGameRule = GameRuleOf(OpenMap::m_MapMode),
			.posX = cell.x,
			.posY = cell.y,
			.iFinishType = int(isImmediate),
			.strMap = Manager().GetMap()->GetCurDiyMapString()});
}

void MapEditing::HandleMapEditMoveAllOnOffEvent(bool isOn)
{
	m_bMovingAll = isOn;
}

void MapEditing::HandleMapEditMoveAll(int direction)
{
	const auto number = std::size_t(direction);
	if (number >= std::size(directions) || !Manager().Elements()->MoveAllBlocks(directions[number].way))
		return;
	if (const Piece *building =
			m_UpgradingBlock ? Manager().GetBoard()->Find(TileMapEdit::PieceOf(*m_UpgradingBlock)) : nullptr)
		SendUpgradeMsg(Upgrade::Cancel, building->element, building->area.anchor);
}

void MapEditing::HandleMapEditRemvoOneBlockgEvent(const Ref<Object> &block)
{
	if (block)
		Manager().Elements()->RemoveBlockImmediate(*block);
}

void MapEditing::HandleMapEditBuildBlock(int blockId)
{
	CreateBlock(blockId);
}

void MapEditing::HandleMapEditBuildBlockConfirm()
{
	const Piece *piece = SelectedPiece();
	if (!piece)
		return;
	if (IsCarrying())
		SampleTipsSgl::Open(TextOf(DoesNotFitHere), TipsType::Warn);
	else
		SendUpgradeMsg(Upgrade::Build, piece->element);
}

void MapEditing::HandleMapEditBuildBlockCancel()
{
	const Piece *piece = SelectedPiece();
	const bool isUpgrading = piece && BoardTouch::GetInstance().SelectedBlock() == m_UpgradingBlock;
	if (piece && !isUpgrading && TileMap::GetBlockType(piece->element) != TypeThatStays)
		BoardTouch::GetInstance().RemoveCurrentSelectedBlock();
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_BUILDING_CHOOSE_POS_SYNC, -1);
}
