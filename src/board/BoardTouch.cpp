#include "board/BoardTouch.h"

#include "board/ActorAI.h"
#include "board/BlockDescription.h"
#include "board/BlockDragging.h"
#include "board/BlockPanel.h"
#include "board/BoardEffects.h"
#include "board/BoardHit.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/CreatureHand.h"
#include "board/RecyclingUI.h"
#include "board/TileClouds.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/input/Gestures.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "garden/rules/Search.h"
#include "records/gs_board.h"
#include "tilemap/CameraHandler.h"
#include "windows/BackKey.h"
#include "windows/UIRootCacheManager.h"

DESCRIBE(BoardTouch)

namespace {
bool CanPickUp(const BoardHit &hit)
{
	return hit.kind == BoardHit::Block && hit.object && TheBoard()->CanPickUp(hit.piece);
}

// Whether the player reaches for a block that is still on its way to this place.
bool IsEarly(const BoardHit &hit)
{
	return hit.kind == BoardHit::Ground && TileMapEditorManager::instance->Elements()->IsComing(hit.cell);
}

Ref<ActorAI> CreatureAt(const BoardHit &hit)
{
	return hit.kind == BoardHit::Creature ? hit.object->GetAbove<ActorAI>() : nullptr;
}
}

void BoardTouch::OnCreated()
{
	Gestures::doubleTapTime = 0.45f; // as long as desktops allow for a double click
	TileMapEditorManager::onGuestState.Add(Bind<&BoardTouch::HandleGuestState>(this));
	Gestures::onTouchStart.Add(Bind<&BoardTouch::OnTouchStart>(this));
	Gestures::onSimpleTap.Add(Bind<&BoardTouch::OnClick>(this));
	Gestures::onDoubleTap.Add(Bind<&BoardTouch::OnDoubleClick>(this));
	Gestures::onSwipeStart.Add(Bind<&BoardTouch::OnDragStart>(this));
	Gestures::onSwipe.Add(Bind<&BoardTouch::OnDrag>(this));
	Gestures::onSwipeEnd.Add(Bind<&BoardTouch::OnDragEnd>(this));
	Gestures::onTouchOverUI.Add(Bind<&BoardTouch::OnTouchOverUI>(this));
	onBackWithoutWindow.Add(Bind<&BoardTouch::OnBack>(this));
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_UI_STACK_CHANGE, Bind<&BoardTouch::HandleWindows>(this));
}

void BoardTouch::OnStart()
{
	if (const Ref<CameraHandler> view = boardView::View()) {
		view->onLeaves = [] { Tell(EVENT_MAP_TOUCH_BLOCK, nullptr); };
		view->isTaken = [this](Vec2 pixel) {
			const BoardHit hit = HitBoard(pixel);
			return !TileMapEditorManager::instance->IsGuest() &&
				   (mTouched || hit.kind == BoardHit::Widget || CanPickUp(hit) || IsEarly(hit));
		};
	}
}

Ref<BlockDragging> BoardTouch::Hand() const
{
	return TheBoard() ? GetObject().Get<BlockDragging>() : nullptr;
}

void BoardTouch::SetTapwellAction(bool isOn)
{
	if (!isOn)
		LetGo();
	mIsOn = mIsTapOn = mIsStartOn = isOn;
}

Ref<Object> BoardTouch::SelectedBlock() const
{
	const Ref<BlockDragging> hand = Hand();
	return hand ? TileMapEditorManager::instance->Elements()->BlockOf(hand->Selected()) : nullptr;
}

void BoardTouch::ExitSelectBlockState()
{
	if (Ref<BlockDragging> hand = Hand())
		hand->Select(0);
	Tell(EVENT_MAP_EDIT_PICKUP_BLOCK, nullptr);
}

void BoardTouch::UseCurentBlock()
{
	if (const Ref<Object> block = SelectedBlock())
		Tell(EVENT_MAP_CLICK_BLOCK, block);
}

void BoardTouch::RemoveCurrentSelectedBlock()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	if (const Ref<Object> block = SelectedBlock()) {
		PlaySellEffect(*block);
		manager->Elements()->RemoveBlockImmediate(*block);
		return ExitSelectBlockState();
	}
	if (!mTouched)
		return;
	PlaySellEffect(mTouched->GetObject());
	const int number = mTouched->m_UID;
	auto &lists = manager->GetMap()->Change(SaveMapFlags::Bubble | SaveMapFlags::Tuvo);
	std::erase_if(lists.lstBubble, [=](const auto &bubble) { return bubble->iUID == number; });
	std::erase_if(lists.lstTuvo, [=](const auto &tuvo) { return tuvo->iUID == number; });
}

// Selects the block under the finger, or the creature there. A second touch on the selected block clears the selection.
void BoardTouch::OnTouchStart(const Gesture &gesture)
{
	const Ref<BlockDragging> hand = Hand();
	mTouched = nullptr;
	mIsOnWidget = false;
	const Ref<CameraHandler> view = boardView::View();
	mIsTooLate = view && view->HasSlippedAway();
	if (!mIsStartOn || !hand || mIsTooLate)
		return;
	UIRootCacheManager::GetInstance().HandlePlay();
	if (gesture.fingerIndex != 0)
		return LetGo();
	const BoardHit hit = HitBoard(gesture.position);
	mTouched = CreatureAt(hit);
	if (mTouched) {
		mTouched->Touch();
		return ExitSelectBlockState();
	}
	mIsOnWidget = hit.kind == BoardHit::Widget;
	if (mIsOnWidget)
		return;
	const bool isNew = CanPickUp(hit) && hit.piece != hand->Selected();
	ExitSelectBlockState();
	if (isNew)
		hand->Select(hit.piece);
	Tell(EVENT_MAP_TOUCH_BLOCK, SelectedBlock());
}

void BoardTouch::OnClick(const Gesture &gesture)
{
	if (mIsOnWidget || mIsTooLate || gesture.fingerIndex != 0)
		return;
	if (!mIsTapOn)
		return onBoardMoment.Raise(BoardMoment::Refused);
	DescribeAnew([&] { Tap(gesture); });
}

void BoardTouch::Tap(const Gesture &gesture)
{
	if (mTouched)
		return mTouched->Click();
	const BoardHit hit = HitBoard(gesture.position);
	if (const Piece *piece = TheBoard() ? TheBoard()->Find(hit.piece) : nullptr; piece && piece->isJoining)
		return;
	if (hit.kind == BoardHit::Ground || hit.kind == BoardHit::Block)
		DescribeLand(hit.cell, hit.place);
	if (hit.kind != BoardHit::Block || !hit.object)
		return;
	if (TheBoard()->IsOpen(hit.piece))
		QVAudioSgl::GetInstance().PlayUISoundEffect(
			ElementFactory::GetInstance().KindItem(TheBoard()->Find(hit.piece)->element).mSFX_Click);
	DescribeBlock(*hit.object);
	Tell(EVENT_MAP_CLICK_BLOCK, hit.object);
}

// A double tap calls a worker. Where a worker can do nothing, it counts as two taps.
void BoardTouch::OnDoubleClick(const Gesture &gesture)
{
	const BoardHit hit = HitBoard(gesture.position);
	if (!mIsOn || mIsOnWidget || mIsTooLate || gesture.fingerIndex != 0 || !CanPickUp(hit))
		return OnClick(gesture);
	const Piece &piece = *TheBoard()->Find(hit.piece);
	if (!ElementFactory::GetInstance().IsTuvoCanDoActionBuildOrCollect(piece.element))
		return OnClick(gesture);
	const Cell cell = piece.area.anchor;
	ExitSelectBlockState(); // workers stay away from a selected block
	HideDescription();      // it may tell him to do what he has just done
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_MAP_DOUBLE_CLICK_BLOCK, EventArgs_DoubleClickBlock{hit.object, piece.element, cell.x, cell.y});
}

void BoardTouch::OnDragStart(const Gesture &gesture)
{
	if (mIsTooLate || gesture.fingerIndex != 0)
		return;
	if (!mIsOn)
		return onBoardMoment.Raise(BoardMoment::Refused);
	if (mTouched) {
		HideDescription();
		return CreatureHand::GetInstance().PickUp(*mTouched, gesture.position);
	}
	BoardHit hit = HitBoard(gesture.startPosition);
	if (IsEarly(hit)) {
		TileMapEditorManager::instance->Elements()->Settle();
		hit = HitBoard(gesture.startPosition);
	}
	if (!CanPickUp(hit))
		return;
	HideDescription();
	ExitSelectBlockState();
	TileMapEditorManager::instance->Clouds()->LetRest();
	Hand()->PickUp(hit.piece, gesture.position);
}

void BoardTouch::OnDrag(const Gesture &gesture)
{
	const Ref<BlockDragging> hand = gesture.fingerIndex == 0 ? Hand() : nullptr;
	if (!hand)
		return;
	// The mouse may leave the window while its button is down. What it carries stays visible.
	const Vec2 seen = glm::clamp(gesture.position, Vec2(0), ThisDevice().ScreenSize());
	hand->MoveTo(seen);
	CreatureHand::GetInstance().MoveTo(seen);
}

void BoardTouch::OnDragEnd(const Gesture &gesture)
{
	OnDrag(gesture);
	if (gesture.fingerIndex == 0)
		LetGo(gesture.isLifted);
}

// Hides the notice of the last tap when a window opens, as it would lie over that window.
void BoardTouch::HandleWindows()
{
	if (UIRootCacheManager::GetInstance().IsWindowOpen())
		HideDescription();
}

// Called for the back key while no window is open. Works like a tap on empty ground: panels over blocks close, and
// nothing is selected any more.
void BoardTouch::OnBack(bool &hasClosed)
{
	if (!Hand())
		return;
	const Object &blocks = TileMapEditorManager::instance->Elements()->GetObject();
	hasClosed |= SelectedBlock() || blocks.GetBelow<BlockPanel>() || blocks.GetBelow<RecyclingUI>();
	LetGo();
	ExitSelectBlockState();
	Tell(EVENT_MAP_TOUCH_BLOCK, nullptr);
}

// Drops what the player carries. Called when the swipe ends, or when another finger, a window or a tutorial interrupts
// it.
void BoardTouch::LetGo(bool isByPlayer)
{
	if (Ref<BlockDragging> hand = Hand())
		hand->QuitDragState(isByPlayer);
	CreatureHand::GetInstance().Drop();
	Tell(EVENT_MAP_EDIT_PICKUP_BLOCK, nullptr);
}
