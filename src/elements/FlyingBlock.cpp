#include "elements/FlyingBlock.h"

#include "board/BlockDragging.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "elements/ElementOperation.h"
#include "elements/FreeLayer.h"
#include "engine/World.h"

#include <algorithm>

DESCRIBE(FlyingBlock, FindFlyTarget, ReachTagertHandle)

bool FlyingBlock::Create(eAIType kind, int element, Object &block, Object &target, float seconds)
{
	const Ref<FlyingBlock> flying = FreeLayer::GetInstance().Create<FlyingBlock>(kind, block.LocalPosition(), element);
	if (!flying)
		return false;
	flying->m_OriginalBlock = block;
	flying->m_ActionTarget = target;
	flying->m_Duration = seconds;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const PieceId piece = TileMapEdit::PieceOf(block);
	if (Ref<BlockDragging> hand = manager->GetObject().Get<BlockDragging>(); hand->Selected() == piece)
		hand->Select(0);
	manager->GetBoard()->SetAway(piece, true);
	block.SetActive(false);
	return true;
}

bool FlyingBlock::CreateFlyBlock(Object &block, Object &target, float seconds)
{
	return Create(eAI_FlyBlock, TileMapEdit::GetBlockId(block), block, target, seconds);
}

bool FlyingBlock::FindFlyTarget()
{
	if (m_ActionTarget)
		FlyTo(boardView::MiddleOf(*m_ActionTarget), m_Duration);
	return bool(m_ActionTarget);
}

// Does nothing if a new map has come meanwhile: there the block still is where it was.
void FlyingBlock::ReachTagertHandle()
{
	if (!m_OriginalBlock)
		return;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Cell cell = boardView::CellAt(manager->GetBoard()->GetLand(), GetObject().LocalPosition());
	const Ref<Object> under = manager->Elements()->GetBlockEx(cell);
	const auto takers = under ? under->GetAllBelow<ElementOperation>() : std::vector<Ref<ElementOperation>>();
	const int element = TileMapEdit::GetBlockId(*m_OriginalBlock);
	LeaveBoard();
	if (!std::ranges::any_of(takers, [=](const auto &taker) { return taker->OnDevourBlock(element); }))
		PutBack();
}

void FlyingBlock::LeaveBoard()
{
	TileMapEditorManager::instance->Elements()->RemoveBlockImmediate(*m_OriginalBlock);
}

void FlyingBlock::PutBack()
{
	const Ref<TileMapEdit> elements = TileMapEditorManager::instance->Elements();
	const Vec3 here = GetObject().LocalPosition();
	const Cell cell = boardView::CellAt(TileMapEditorManager::instance->GetBoard()->GetLand(), here);
	const Ref<Object> under = elements->GetBlockEx(cell);
	if (!elements->CreateBlocksAround({m_BlockId}, cell, {.source = under ? under : Ref<Object>(GetObject())}))
		FreeLayer::GetInstance().Keep(m_BlockId, here);
}

// Whatever has ended the flight, a block that is still on the board can be seen and touched again.
void FlyingBlock::Disappear()
{
	if (m_OriginalBlock) {
		TileMapEditorManager::instance->GetBoard()->SetAway(TileMapEdit::PieceOf(*m_OriginalBlock), false);
		m_OriginalBlock->SetActive(true);
	}
	PauseAI();
	Destroy(GetObject());
}
