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
#include "engine/input/Touches.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/rules/CombineHint.h"
#include "garden/rules/Search.h"
#include "model/OpenFunctions.h"
#include "model/PlayInfoData.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/HeldTasks.h"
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

// Brings a block into view. While the player watches something, such as new land, the step comes again after that.
void TurnTo(const Ref<Object> &block)
{
	const bool isWatching = HeldTasks::Any(HeldTasks::All);
	if (block && !(isWatching && GuideManager::GetInstance().WaitWhileBusy(true)))
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block);
}

using boardView::IsInView;

// The first of these elements that is in view; if none is, the first that lies in the open.
Ref<Object> FirstSeenOf(const std::vector<int> &elements)
{
	for (int element : elements)
		if (const Ref<Object> block = FirstOf({element}); IsInView(block))
			return block;
	return FirstOf(elements);
}

void GlideTo(const GuideAction &action)
{
	if (const Ref<CameraHandler> view = boardView::View())
		view->GlideOnMap(action.place, action.size, action.seconds);
}

// Returns the place on the board at which the finger points to open land: on the button that is nearest to the middle
// of the view, below its price, so that this can be read.
Vec3 PlaceOfLand()
{
	constexpr Vec3 belowThePrice{0, -0.2f, 0};
	Vec3 nearest = boardView::Middle();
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
			nearest = place;
		}
	}
	return nearest;
}

// Returns the place of a target that lies on the board; nothing for a button.
std::optional<Vec3> PlaceOnBoard(int target)
{
	if (target == GuideTarget_Land)
		return PlaceOfLand();
	const Ref<Object> chest = target == GuideTarget_Chest ? FirstOf({1800}) : nullptr;
	return chest ? std::optional(boardView::MiddleOf(*chest)) : std::nullopt;
}

// Returns how the finger points at a target. The places for the market's door and a land's button are chosen so that it
// covers neither: there it points exactly at the place.
GuidePanelScript::Target KindOf(int target)
{
	if (target == GuideTarget_Market || target == GuideTarget_Land)
		return GuidePanelScript::AtPlace;
	return target == GuideTarget_Chest ? GuidePanelScript::AtThing : GuidePanelScript::AtButton;
}

void ShowFinger(int finger, Vec3 place, bool isOnLand, GuidePanelScript::Target target)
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

// Whether a hint must wait because the view would have to move for it, and the player is busy elsewhere.
bool MustWait(Vec3 from, Vec3 to)
{
	if (GuidePanelScript::IsInView(from, to) || !GuideManager::GetInstance().WaitWhileBusy(false))
		return false;
	guideActions::FreeHands();
	return true;
}

void PointAt(int finger, int target)
{
	const std::optional<Vec3> place = PlaceOnBoard(target);
	if (place && MustWait(*place, *place))
		return;
	ShowFinger(finger, place ? OnScreens(*place) : homeScreen::PlaceOf(target), bool(place), KindOf(target));
	if (const Ref<GuidePanelScript> panel = GuidePanelSgl::GetOpen()) {
		panel->LookAtHand();
		if (target == GuideTarget_Market)
			panel->RestUnderWindows();
	}
}

bool ShowDrag(const std::optional<CombineHint> &hint)
{
	if (!hint)
		return false;
	const Vec3 from = boardView::PlaceOf(TheBoard()->GetLand(), hint->from);
	const Vec3 to = boardView::PlaceOf(TheBoard()->GetLand(), hint->to);
	if (MustWait(from, to))
		return true;
	const Ref<GuidePanelScript> panel = GuidePanelSgl::Open();
	if (!panel)
		return false;
	const PieceId carried = TheBoard()->AnchoredAt(hint->from);
	panel->PlayFingerClick10(TheBoard()->Find(carried)->element, from, to);
	GuideManager::GetInstance().WaitForCombine(carried);
	return true;
}

// Finds the drag that a step is to show.
std::optional<CombineHint> FindDrag(const GuideAction &action)
{
	const Board &board = *TheBoard();
	if (action.kind == GuideAction::DragOnto)
		return FindUniversalHint(board, action.elements[0], action.elements[1]);
	const Cell middle = boardView::CellAt(board.GetLand(), boardView::Middle());
	for (int element : action.elements)
		if (const auto hint = action.kind == GuideAction::Gather ? FindGathering(board, action.number, middle, element)
																 : FindCombineHint(board, element))
			return hint;
	return std::nullopt;
}

// Whether the view need not move for what an action shows on the board.
bool IsSeen(const GuideAction &action)
{
	using Action = GuideAction;
	switch (action.kind) {
	case Action::Glide:
		return false;
	case Action::LookAt:
	case Action::ArrowOne:
	case Action::Talk: {
		const Ref<Object> block = FirstSeenOf(action.elements);
		return !block || IsInView(block);
	}
	case Action::Arrows:
		return std::ranges::all_of(action.elements, [](int element) {
			const Ref<Object> block = FirstOf({element});
			return !block || IsInView(block);
		});
	case Action::FingerAt: {
		const std::optional<Vec3> place = PlaceOnBoard(action.elements[0]);
		return !place || GuidePanelScript::IsInView(*place, *place);
	}
	case Action::DragHint:
	case Action::DragOnto:
	case Action::Gather: {
		const std::optional<CombineHint> drag = FindDrag(action);
		const Land &land = TheBoard()->GetLand();
		return !drag ||
			   GuidePanelScript::IsInView(boardView::PlaceOf(land, drag->from), boardView::PlaceOf(land, drag->to));
	}
	default:
		return true;
	}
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

bool guideActions::Do(const GuideAction &action, int step)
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
		if (action.number || !Input::IsTouching()) // a step may be repeated while the player carries something
			BoardTouch::GetInstance().SetTapwellAction(action.number);
		break;
	case Action::Taps:
		BoardTouch::GetInstance().SetTapwellClickAction(action.number);
		if (action.number) // a tap also bursts bubbles and closes panels
			BoardTouch::GetInstance().SetTapwellStartAction(true);
		break;
	case Action::Glide:
		GlideTo(action);
		break;
	case Action::Frame:
		if (!StaysInView(guide, step + 1))
			GlideTo(action);
		break;
	case Action::LookAt:
		if (!IsSeen(action))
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
		PointAt(FirstSeenOf(action.elements));
		break;
	case Action::NoArrows:
		if (const Ref<BoardHints> hints = BoardHints::GetInstanceWithoutCreate())
			hints->DestroyArrowHints();
		break;
	case Action::FingerAt:
		PointAt(action.number, action.elements[0]);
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
	case Action::Gather:
	case Action::DragOnto:
		TileMapEditorManager::instance->Elements()->Settle(); // blocks on their way count as well
		return !ShowDrag(FindDrag(action));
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
		return IsPossible(action.number, action.elements[0]) && !guides.WaitWhileBusy(StaysInView(guide, step + 1));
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

void guideActions::ShowDoors(int guide)
{
	for (const GuideAction &action : *FindGuideStep(guide, 1))
		if (action.kind == GuideAction::Doors)
			homeScreen::ShowDoors(action.text);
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

bool guideActions::StaysInView(int guide, int step)
{
	using Action = GuideAction;
	for (const Action &action : *FindGuideStep(guide, step)) {
		if ((action.kind == Action::IfNone && !FirstOf(action.elements)) ||
			(action.kind == Action::IfDone && !homeScreen::HasTask(action.elements[0])))
			return StaysInView(guide, action.number);
		if (!IsSeen(action))
			return false;
		if (action.kind == Action::Next)
			return StaysInView(guide, step + 1);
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
			return guides && guides->KeepsViewNear();
		});
	homeScreen::ShowMapScreen(true);
	if (const Ref<BoardHints> hints = BoardHints::GetInstanceWithoutCreate())
		hints->DestroyArrowHints();
	GuidePanelSgl::Hidden();
}
