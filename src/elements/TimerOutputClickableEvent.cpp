#include "elements/TimerOutputClickableEvent.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "elements/DevourBlock.h"
#include "engine/Object.h"
#include "engine/input/Collider.h"
#include "garden/rules/Board.h"
#include "tilemap/OrientedBlock.h"

DESCRIBE(TimerOutputClickableEvent, Trigger)

namespace {
// How far the bubble draws back. Over a block of one cell it also shrinks, so that the block stays in sight.
constexpr Vec3 BackOnSmall{0.25f, 0, -0.8f}, BackOnLarge{0, 0, -0.92f};
constexpr float ScaleOnSmall = 0.7f;

bool IsTakenAbove(const Object &block)
{
	const Board *board = TileMapEditorManager::instance->GetBoard();
	const Piece *piece = board ? board->Find(TileMapEdit::PieceOf(block)) : nullptr;
	if (!piece)
		return false;
	for (int x = 0; x < piece->area.width; x++)
		if (board->At(piece->area.anchor + Cell{x, -1}))
			return true;
	return false;
}
}

void TimerOutputClickableEvent::OnStart()
{
	if (const Ref<OrientedBlock> block = GetObject().GetAbove<OrientedBlock>())
		mBlock = block->GetObject();
	OnLate();
}

void TimerOutputClickableEvent::OnLate()
{
	if (mBlock && IsTakenAbove(*mBlock) != mIsBack)
		DrawBack(!mIsBack);
}

void TimerOutputClickableEvent::DrawBack(bool isBack)
{
	mIsBack = isBack;
	const bool isSmall = mBlock->Get<OrientedBlock>()->m_blockSizeX == 1;
	const Vec3 way = isSmall ? BackOnSmall : BackOnLarge;
	GetObject().SetLocalPosition(GetObject().LocalPosition() + (isBack ? way : -way));
	GetObject().SetLocalScale(Vec3(isBack && isSmall ? ScaleOnSmall : 1));
	GetObject().Get<Collider>()->SetEnabled(!isBack || mBlock->Get<DevourBlock>());
}

void TimerOutputClickableEvent::Trigger()
{
	if (!mBlock)
		return;
	if (const Ref<DevourBlock> eater = mBlock->Get<DevourBlock>())
		return eater->CallFood();
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, mBlock);
}
