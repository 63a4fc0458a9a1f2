#include "tutorial/GuideActions.h"

#include "board/AreaProgress.h"
#include "board/BoardHints.h"
#include "board/BoardTouch.h"
#include "board/BoardView.h"
#include "board/OnScreens.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Object.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/rules/CombineHint.h"
#include "garden/rules/Search.h"
#include "model/OpenFunctions.h"
#include "model/PlayInfoData.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/HomeScreen.h"

#include <algorithm>
#include <limits>

namespace {
void LetView(bool isFree)
{
	if (const Ref<CameraHandler> view = boardView::View())
		view->SetTapwellAction(isFree);
}

// The first of these elements that lies in the open.
Ref<Object> FirstOf(const std::vector<int> &elements)
{
	for (int element : elements)
		if (const PieceId piece = FindOpenOrIsotope(*TheBoard(), element))
			return TileMapEditorManager::instance->Elements()->BlockOf(piece);
	return nullptr;
}

void PointAt(const Ref<Object> &block)
{
	if (block)
		BoardHints::GetInstance().ShowArrowHint(boardView::MiddleOf(*block), -1, block);
}

void TurnTo(const Ref<Object> &block)
{
	if (block)
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block);
}

// Whether a block can be seen between the counters and buttons of the home screen, with room for an arrow
// above it.
bool IsInView(const Ref<Object> &block)
{
	constexpr Rect seen{0.1f, 0.1f, 0.9f, 0.72f};
	const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	return block && seen.Contains(Vec2(camera->WorldToViewport(boardView::MiddleOf(*block))));
}

bool IsAnyInView(const std::vector<int> &elements)
{
	return std::ranges::any_of(elements, [](int element) { return IsInView(FirstOf({element})); });
}

// Whether the middle of the view to which a tutorial glides can be seen already.
bool IsNear(Vec3 placeOfView)
{
	const Object &view = boardView::View()->GetObject();
	const Vec3 way = view.Parent()->DirectionToWorld({Vec2(placeOfView - view.LocalPosition()), 0});
	const Vec3 middle = boardView::Middle() + way;
	return GuidePanelScript::IsInView(middle, middle);
}

// Returns the place at which the finger points to open land: on the button that is nearest to the middle of the view,
// below its price, so that this can be read.
Vec3 PlaceOfLand()
{
	constexpr Vec3 belowThePrice{0, -0.2f, 0};
	Vec3 nearest(0);
	float least = std::numeric_limits<float>::max();
	for (const Ref<AreaProgress> &land : TileMapEditorManager::instance->UnlockRoot()->GetAllBelow<AreaProgress>()) {
		const Ref<Object> button = land->OpenButton();
		if (!button)
			continue;
		const Vec3 place = button->ToWorld(belowThePrice);
		const Vec2 point(TileMapEditorManager::instance->EditCamera()->WorldToViewport(place));
		const float distance = glm::distance(point, Vec2(0.5f));
		if (distance < least) {
			least = distance;
			nearest = OnScreens(place);
		}
	}
	return nearest;
}

bool IsOnLand(int target)
{
	return target == GuideTarget_Chest || target == GuideTarget_Land;
}

// Returns how the finger points at a target. The places for the market's door and a land's button are chosen so that it
// covers neither: there it points exactly at the place.
GuidePanelScript::Target KindOf(int target)
{
	if (target == GuideTarget_Market || target == GuideTarget_Land)
		return GuidePanelScript::AtPlace;
	return target == GuideTarget_Chest ? GuidePanelScript::AtThing : GuidePanelScript::AtButton;
}

Vec3 PlaceOf(int target)
{
	if (target == GuideTarget_Land)
		return PlaceOfLand();
	if (target != GuideTarget_Chest)
		return homeScreen::PlaceOf(target);
	const Ref<Object> chest = FirstOf({1800});
	return chest ? OnScreens(boardView::MiddleOf(*chest)) : Vec3(0);
}

void ShowFinger(int finger, Vec3 place, bool isOnLand, GuidePanelScript::Target target = GuidePanelScript::AtButton)
{
	const Ref<GuidePanelScript> panel = GuidePanelSgl::Open();
	if (!panel)
		return;
	if (finger == 1)
		panel->PlayFingerClick(place, target);
	else if (finger == 2)
		panel->PlayFingerClick2(place, target);
	else
		panel->PlayFingerClick3(place, target);
	if (isOnLand)
		panel->HoldOnLand();
}

bool ShowDrag(const std::optional<CombineHint> &hint)
{
	GuideManager &guides = GuideManager::GetInstance();
	if (!hint)
		return false;
	const Vec3 from = boardView::PlaceOf(TheBoard()->GetLand(), hint->from);
	const Vec3 to = boardView::PlaceOf(TheBoard()->GetLand(), hint->to);
	// The view stays with a player who is busy elsewhere.
	if (!GuidePanelScript::IsInView(from, to) && guides.WaitWhileBusy()) {
		guideActions::FreeHands();
		return true;
	}
	const Ref<GuidePanelScript> panel = GuidePanelSgl::Open();
	if (!panel)
		return false;
	const PieceId carried = TheBoard()->AnchoredAt(hint->from);
	panel->PlayFingerClick10(TheBoard()->Find(carried)->element, from, to);
	guides.WaitForCombine(carried);
	return true;
}

bool CompoundGuide(const std::vector<int> &elements)
{
	TileMapEditorManager::instance->Elements()->Settle(); // blocks on their way count as well
	return std::ranges::any_of(elements, [](int element) { return ShowDrag(FindCombineHint(*TheBoard(), element)); });
}

bool ShowGathering(const std::vector<int> &results, int count)
{
	TileMapEditorManager::instance->Elements()->Settle();
	const Cell middle = boardView::CellAt(TheBoard()->GetLand(), boardView::Middle());
	return std::ranges::any_of(
		results, [=](int result) { return ShowDrag(FindGathering(*TheBoard(), count, middle, result)); });
}

bool PointAtEater(Cell cell, int finger)
{
	const Ref<Object> eater = TileMapEditorManager::instance->Elements()->GetBlock(cell);
	if (!eater || ElementFactory::GetInstance().KindItem(TileMapEdit::GetBlockId(*eater)).mIsDevourer <= 0)
		return false;
	ShowFinger(finger, OnScreens(boardView::MiddleOf(*eater)), true, GuidePanelScript::AtThing);
	return true;
}

bool PointAtAll(int element, int least)
{
	const std::vector<Cell> cells = CellsOf(*TheBoard(), element);
	if (int(cells.size()) < least)
		return false;
	int seen = 0;
	for (Cell cell : cells) {
		const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(cell);
		seen += IsInView(block);
		PointAt(block);
	}
	if (seen < least)
		TurnTo(FirstOf({element}));
	return true;
}

void LetPeopleTalk(int dialogue)
{
	GuideManager &guides = GuideManager::GetInstance();
	const Handler<int> finish = Bind<&GuideManager::HandleRoleDialogFinish>(&guides);
	if (const Ref<GuidePanelScript> panel = GuidePanelSgl::OpenForTalk())
		panel->PlayRoleDialog(guides.mCurrentGuide, dialogue, finish);
	else
		finish(guides.mCurrentGuide);
}

bool IsPossible(int sticks, int level)
{
	return BoardCounters::GetInstance().Get(eP_MagicStick) >= sticks && PlayInfoData::iCurrentLevel() >= level;
}
}

bool guideActions::Do(const GuideAction &action)
{
	using Action = GuideAction;
	GuideManager &guides = GuideManager::GetInstance();
	const int guide = guides.mCurrentGuide;
	auto goOnIf = [&](bool holds) {
		if (holds && action.number > 0)
			guides.GuideJumpStep(guide, action.number);
		return !holds;
	};
	switch (action.kind) {
	case Action::View:
		LetView(action.number);
		break;
	case Action::Touches:
		BoardTouch::GetInstance().SetTapwellAction(action.number);
		break;
	case Action::Taps:
		BoardTouch::GetInstance().SetTapwellClickAction(action.number);
		break;
	case Action::Glide:
		if (const Ref<CameraHandler> view = boardView::View())
			view->GlideOnMap(action.place, action.size, action.seconds);
		break;
	case Action::LookAt:
		TurnTo(FirstOf(action.elements));
		break;
	case Action::Find:
		if (!IsAnyInView(action.elements))
			TurnTo(FirstOf(action.elements));
		break;
	case Action::Doors:
		homeScreen::ShowDoors(action.text);
		break;
	case Action::MapScreen:
		homeScreen::ShowMapScreen(action.number);
		break;
	case Action::Mask:
		if (const Ref<GuidePanelScript> panel = GuidePanelSgl::Open())
			panel->PlayMask();
		break;
	case Action::HideHint:
		GuidePanelSgl::ClearCurrentGuideObj();
		break;
	case Action::HideTip:
		if (const Ref<GuidePanelScript> panel = GuidePanelSgl::GetOpen())
			panel->OnClearSampleTip();
		break;
	case Action::EndOverlay:
		GuidePanelSgl::Hidden();
		break;
	case Action::Arrows:
		for (int element : action.elements)
			PointAt(FirstOf({element}));
		break;
	case Action::ArrowOne:
		PointAt(FirstOf(action.elements));
		break;
	case Action::NoArrows:
		if (const Ref<BoardHints> hints = BoardHints::GetInstanceWithoutCreate())
			hints->DestroyArrowHints();
		break;
	case Action::FingerAt:
		ShowFinger(
			action.number, PlaceOf(action.elements[0]), IsOnLand(action.elements[0]), KindOf(action.elements[0]));
		if (const Ref<GuidePanelScript> panel = GuidePanelSgl::GetOpen();
			panel && action.elements[0] == GuideTarget_Market)
			panel->RestUnderWindows();
		break;
	case Action::Tips:
		if (const Ref<GuidePanelScript> panel = GuidePanelSgl::Open())
			panel->ShowTips(TextOf(action.number));
		break;
	case Action::Talk:
		if (!action.elements.empty() && !FirstOf(action.elements))
			break;
		LetPeopleTalk(action.number);
		return false;
	case Action::SampleTip:
		if (const Ref<GuidePanelScript> panel = GuidePanelSgl::Open())
			panel->PlaySampleTip(action.place, action.number);
		break;
	case Action::DragHint:
		return !CompoundGuide(action.elements);
	case Action::Gather:
		return !ShowGathering(action.elements, action.number);
	case Action::DragOnto:
		return !ShowDrag(FindUniversalHint(*TheBoard(), action.elements[0], action.elements[1]));
	case Action::ArrowsOver:
		return !PointAtAll(action.elements[0], action.number);
	case Action::FingerOnEater:
		return !PointAtEater({int(action.place.x), int(action.place.y)}, action.number);
	case Action::IfNone:
		return goOnIf(!FirstOf(action.elements));
	case Action::IfAny:
		return goOnIf(bool(FirstOf(action.elements)));
	case Action::IfPanel:
		return goOnIf(guides.ShowsPanel());
	case Action::IfNoPanel:
		return goOnIf(!guides.ShowsPanel());
	case Action::IfLevel:
		return goOnIf(PlayInfoData::iCurrentLevel() == action.elements[0]);
	case Action::IfDone:
		return goOnIf(!homeScreen::HasTask(action.elements[0]));
	case Action::IfOpen:
		return goOnIf(OpenFunctions::isFunctionOpen(action.elements[0]));
	case Action::OnlyWith:
		return IsPossible(action.number, action.elements[0]) && !guides.WaitWhileBusy();
	case Action::Go:
		return goOnIf(true);
	case Action::Next:
		guides.StepLater(0, action.seconds);
		break;
	case Action::Again:
		guides.StepLater(action.number, action.seconds);
		break;
	case Action::Open:
		OpenFunctions::FinishFunctionOpen(GuideFunctionOpen(action.number));
		break;
	case Action::End:
	case Action::EndAndCheck:
		guides.ReMoveGuideClient(guide, action.kind == Action::EndAndCheck);
		break;
	}
	return true;
}

bool guideActions::LookAgain()
{
	const Ref<GuidePanelScript> panel = GuidePanelSgl::GetOpen();
	if (panel && panel->LookAtHand())
		return true;
	const std::vector<Ref<Object>> blocks = BoardHints::GetInstance().PointedAt();
	if (blocks.empty() || std::ranges::any_of(blocks, IsInView))
		return false;
	TurnTo(blocks.front());
	return true;
}

bool guideActions::BeginsInView(int guide, int step)
{
	using Action = GuideAction;
	for (const Action &action : *FindGuideStep(guide, step)) {
		if ((action.kind == Action::IfNone && !FirstOf(action.elements)) ||
			(action.kind == Action::IfDone && !homeScreen::HasTask(action.elements[0])))
			return BeginsInView(guide, action.number);
		if (action.kind == Action::LookAt || action.kind == Action::Find)
			return IsAnyInView(action.elements);
		if (action.kind == Action::Glide)
			return IsNear(action.place);
	}
	return true;
}

// The board may be gone: then there is nothing to free, and the next one begins with everything allowed.
void guideActions::FreeHands()
{
	LetView(true);
	if (const Ref<BoardTouch> hands = BoardTouch::GetInstanceWithoutCreate())
		hands->SetTapwellAction(true);
	if (const Ref<GuidePanelScript> panel = GuidePanelSgl::GetOpen())
		panel->EndMask();
}

void guideActions::GiveBack()
{
	FreeHands();
	if (const Ref<CameraHandler> view = boardView::View())
		view->ReturnToOwnSize([] {
			const Ref<GuideManager> guides = GuideManager::GetInstanceWithoutCreate();
			return guides && guides->IsNextNear();
		});
	homeScreen::ShowMapScreen(true);
	if (const Ref<BoardHints> hints = BoardHints::GetInstanceWithoutCreate())
		hints->DestroyArrowHints();
	GuidePanelSgl::Hidden();
}
