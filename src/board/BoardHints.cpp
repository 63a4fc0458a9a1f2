#include "board/BoardHints.h"

#include "board/BlockDragging.h"
#include "board/BoardLife.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "engine/Camera.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "garden/rules/Search.h"
#include "tilemap/OrientedBlock.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

DESCRIBE(BoardHints)

namespace {
constexpr float PointingTime = 2;
constexpr float AngleBesideBubble = 45;

// Returns the place of an arrow over a block: higher up for blocks of several rows.
Vec3 PlaceOver(const Object &block)
{
	const Ref<OrientedBlock> self = block.Get<OrientedBlock>();
	return boardView::MiddleOf(block) + Vec3(0, 0, self ? (self->m_blockSizeY - 1) * 0.75f : 0);
}

// Whether the player sees a block and an arrow over it, even while a notice says something about it.
bool IsSeenBelowNotices(const Ref<Object> &block)
{
	constexpr float LowestNotice = 0.5f;
	return boardView::IsInView(block) &&
		   boardView::Eye()->WorldToViewport(boardView::MiddleOf(*block)).y < LowestNotice;
}

// Reads the list that FindBlockTarget gets: elements, and how many of each must lie on the board.
std::vector<std::pair<int, int>> ReadWanted(const std::string &elements)
{
	std::vector<std::pair<int, int>> wanted;
	if (elements.find('|') == std::string::npos) {
		for (int element : Global::SplitToIntArray(elements, '#'))
			wanted.emplace_back(element, 1);
		return wanted;
	}
	for (const std::string &entry : Split(elements, '|'))
		if (const std::vector<int> pair = Global::SplitToIntArray(entry, '#'); pair.size() == 2)
			wanted.emplace_back(pair[0], pair[1]);
	return wanted;
}

// Moves an arrow along with its block. Where a bubble or hearts are above the block, the arrow comes from the side.
void Follow(Object &arrow, const Object &block)
{
	const bool isFreeAbove = !boardLife::IsBusyAbove(block);
	arrow.SetPosition(PlaceOver(block));
	arrow.SetLocalAngles({0, isFreeAbove ? 0 : AngleBesideBubble, 0});
}
}

void BoardHints::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_DRAG_BLOCK, Bind<&BoardHints::HandleDragBlocktEvent>(this));
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_JUMP_TO_BUILDING, Bind<&BoardHints::HandleJumpToBuilding>(this));
}

// Selects the first building of this kind in the open. No screen asks for that yet.
void BoardHints::HandleJumpToBuilding(int element)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const PieceId piece = manager->GetBoard() ? FindOpen(*manager->GetBoard(), element) : 0;
	if (piece)
		manager->GetObject().Get<BlockDragging>()->Select(piece);
}

Ref<Object> BoardHints::ShowArrowHint(Vec3 position, float duration, Ref<Object> block)
{
	if (block)
		RemoveArrowHint(block);
	Ref<Object> arrow = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "ArrowObj");
	if (!arrow)
		return nullptr;
	arrow->SetPosition(position);
	const double end = duration > 0 ? Time::Game() + duration : std::numeric_limits<double>::infinity();
	m_ArrowHints.push_back({arrow, block, bool(block), end});
	return arrow;
}

Ref<Object> BoardHints::ShowArrowHint(Cell cell, float duration, Ref<Object> block)
{
	const Board *board = TileMapEditorManager::instance->GetBoard();
	return board ? ShowArrowHint(boardView::PlaceOf(board->GetLand(), cell), duration, block) : nullptr;
}

void BoardHints::RemoveArrowHint(Ref<Object> block)
{
	std::erase_if(m_ArrowHints, [&](const Hint &hint) {
		if (hint.block != block)
			return false;
		Destroy(hint.arrow);
		return true;
	});
}

void BoardHints::DestroyArrowHints()
{
	for (const Hint &hint : std::exchange(m_ArrowHints, {}))
		Destroy(hint.arrow);
}

std::vector<Ref<Object>> BoardHints::PointedAt() const
{
	std::vector<Ref<Object>> blocks;
	for (const Hint &hint : m_ArrowHints)
		if (hint.block && std::isinf(hint.end))
			blocks.push_back(hint.block);
	return blocks;
}

void BoardHints::PointAt(Object &block)
{
	const Ref<Object> target(block);
	if (!IsSeenBelowNotices(target))
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, target);
	// A tutorial's arrow may point there already. It must not be replaced by one that disappears after a moment.
	if (std::ranges::count(PointedAt(), target) == 0)
		ShowArrowHint(boardView::MiddleOf(block), PointingTime, block);
}

Ref<Object> BoardHints::FindBlockTarget(const std::string &elements)
{
	const Board *board = TheBoard();
	if (!board)
		return nullptr;
	for (const auto &[element, count] : ReadWanted(elements)) {
		const Ref<Object> block = TileMapEditorManager::instance->Elements()->BlockOf(FindOpen(*board, element));
		if (!block || (count > 1 && int(CellsOf(*board, element).size()) < count))
			continue;
		PointAt(*block);
		return block;
	}
	return nullptr;
}

// While the player carries a block, marks all blocks that he can give it to: with an arrow and a pulse.
void BoardHints::HandleDragBlocktEvent(const EventArgs_Drag_Block &drag)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board *board = manager->GetBoard();
	if (!board)
		return;
	for (int target : drag.mTargetIds)
		for (Cell cell : CellsOf(*board, target)) {
			Ref<Object> block = manager->Elements()->GetBlock(cell);
			if (!block)
				continue;
			if (drag.mState == eDBS_End) {
				RemoveArrowHint(block);
				Destroy(block->Get<ScaleTween>());
				block->SetLocalScale(Vec3(1));
				continue;
			}
			ShowArrowHint(boardView::MiddleOf(*block), -1, block);
			auto &pulse = block->GetOrAdd<ScaleTween>();
			pulse.to = Vec3(1.075f);
			pulse.duration = 0.5f;
			pulse.style = TweenStyle::BackAndForth;
			pulse.curve = {};
			pulse.Restart();
		}
}

void BoardHints::OnLate()
{
	std::erase_if(m_ArrowHints, [](const Hint &hint) {
		const bool isOver = Time::Game() >= hint.end || (hint.isBound && !hint.block);
		if (isOver)
			Destroy(hint.arrow);
		else if (hint.block && hint.arrow)
			Follow(*hint.arrow, *hint.block);
		return isOver;
	});
}
