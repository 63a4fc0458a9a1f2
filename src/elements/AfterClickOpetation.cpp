#include "elements/AfterClickOpetation.h"

#include "board/BoardEffects.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "core/Effects.h"
#include "core/GlobalEventManager.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "garden/TaskReports.h"
#include "tilemap/OrientedBlock.h"

DESCRIBE(AfterClickOpetation)

namespace {
constexpr float VanishTime = 0.33f;

// The block's picture shrinks away, while its cell is free already.
void ShrinkAway(const Object &block)
{
	Ref<BlockSet> look = block.Get<OrientedBlock>()->Centre_Alone;
	Ref<Object> shown = look ? std::exchange(look->currentObject, nullptr) : nullptr;
	if (!shown)
		return;
	shown->SetParent(block.Parent(), true);
	const Vec3 size = shown->LocalScale();
	ScaleLook(*shown, size, size * 0.1f, VanishTime, {{0, 0}, {0.3f, -0.2f}, {1, 1}}); // it swells a little first
	DestroyLater(shown, VanishTime);
}
}

void AfterClickOpetation::SetElementAfterClick(int elementAfterClick, bool changeOnClickInstantly)
{
	m_ElementAfterClick = elementAfterClick;
	m_ChangeOnClickInstantly = changeOnClickInstantly;
	const Area &area = Self().area;
	if (changeOnClickInstantly && area.width == 1 && area.height == 1)
		CreateHint(elementAfterClick, eHT_Normal);
}

void AfterClickOpetation::OnTriggerAfterClick()
{
	if (m_ElementAfterClick <= 0)
		return Vanish();
	if (m_ElementAfterClick == ElementId())
		return;
	if (Row().mMoveable != 0 && ElementFactory::GetInstance().KindItem(m_ElementAfterClick).mMoveable == 0)
		GlobalEventManager::GetInstance().SetEvent(EVENT_BLOCK_CHANGE_TO_MOVABLE, GetObject());
	if (const Ref<Object> changed = FinishBlock(m_ElementAfterClick))
		TileMapEdit::PopOut(*changed);
}

void AfterClickOpetation::PlayClickDisappearEffect() const
{
	Effects::PlayParticle(Row().mClickDisappearEffect, GetObject().Parent(), boardView::MiddleOf(GetObject()), 1);
}

void AfterClickOpetation::Vanish()
{
	PlayClickDisappearEffect();
	TaskReports::playerArchiveAdd(Row().mClickDisappearArchiveType);
	ShrinkAway(GetObject());
	ReplaceBlock(0);
}
