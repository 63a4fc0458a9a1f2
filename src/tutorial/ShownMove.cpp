#include "tutorial/ShownMove.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "garden/rules/CombineHint.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"

DESCRIBE(ShownMove)

void ShownMove::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_MAP_TOUCH_BLOCK, Bind<&ShownMove::HandleTouch>(this));
}

bool ShownMove::Show(int wanted)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board *board = manager ? manager->GetBoard() : nullptr;
	const Ref<Camera> camera = board ? manager->EditCamera() : nullptr;
	if (!camera || GuideManager::GetInstance().mCurrentGuide != enGuide_GuideMax)
		return false;
	const Vec3 middle = camera->ScreenToRay(ThisDevice().ScreenSize() / 2.f).OnGround().value_or(Vec3(0));
	const auto move = FindMoveTowards(*board, wanted, TileMapEdit::GetTileByPos(board->GetLand(), middle));
	const Ref<GuidePanelScript> overlay = move ? GuidePanelSgl::Open() : nullptr;
	if (!overlay)
		return false;
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, manager->Elements()->GetBlock(move->to));
	overlay->PlayFingerClick10(board->Find(board->AnchoredAt(move->from))->element,
		TileMapEdit::GetTilePos(board->GetLand(), move->from), TileMapEdit::GetTilePos(board->GetLand(), move->to));
	GetInstance().mIsShown = true;
	return true;
}

// Moving the view is no answer yet.
void ShownMove::HandleTouch(const Ref<Object> &block)
{
	if (!block || !std::exchange(mIsShown, false))
		return;
	if (const Ref<GuidePanelScript> overlay = GuidePanelSgl::GetOpen())
		overlay->EndDrag();
}
