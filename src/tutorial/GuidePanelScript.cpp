#include "tutorial/GuidePanelScript.h"

#include "board/BoardView.h"
#include "board/OnScreens.h"
#include "config/TextOf.h"
#include "engine/Camera.h"
#include "engine/draw/Window.h"
#include "engine/input/Touches.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UIRoot.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/RoleDialogScript.h"
#include "tutorial/enGuide.h"
#include "ui/UIRichText.h"
#include "ui/UITextureInfo.h"
#include "windows/HomeScreen.h"

#include <algorithm>
#include <array>
#include <optional>
#include <utility>

DESCRIBE(GuidePanelScript, mRoleDialog, OnCloseClick)
DESCRIBE(GuidePanelSgl)

namespace {
constexpr float HandWaits = 0.5f, HandDrags = 1;
// The ways in which the hand may lie around the place that it points at. The first is used that fits onto the screen.
constexpr struct {
	float turn;
	Rect area;
} hands[] = {
	{0, {-12, -105, 68, 0}},
	{180, {-68, 0, 12, 105}},
	{-90, {-105, -68, 0, 12}},
	{90, {0, -12, 105, 68}},
};

// Returns the distance from the middle of the target to the tip of the hand, in units of the screens.
float WayToTip(GuidePanelScript::Target target)
{
	constexpr float onButton = 18;
	if (target == GuidePanelScript::AtPlace)
		return 0;
	const Ref<Camera> board = target == GuidePanelScript::AtThing ? boardView::Eye() : nullptr;
	return board ? 0.35f * Window::DesignSize.y / (2 * board->orthographicSize) : onButton;
}

// Moves the view if needed, so that both places are seen.
bool LookAtWay(const Camera &board, Vec3 from, Vec3 to)
{
	const Ref<CameraHandler> view = boardView::View();
	if (!view || GuidePanelScript::IsInView(from, to))
		return false;
	view->Show((Vec2(board.WorldToViewport(from)) + Vec2(board.WorldToViewport(to))) / 2.f - 0.5f);
	return true;
}

// An element may have a bubble over it, so the hand comes from above only if nothing else fits.
float TurnOfHand(const UIRoot &screens, Vec3 place, GuidePanelScript::Target target)
{
	constexpr float fromAbove = 180;
	std::optional<float> turn;
	for (const auto &hand : hands)
		if (glm::distance(screens.KeepOnScreen(place, hand.area), place) < 0.001f &&
			(!turn || (target == GuidePanelScript::AtThing && *turn == fromAbove)))
			turn = hand.turn;
	return turn.value_or(0);
}

// The camera that shows the screens.
const Camera *ScreenCamera()
{
	for (const Camera *camera : Camera::All())
		if (camera->layers.mask & MaskOf({"UI"}))
			return camera;
	return nullptr;
}
}

void GuidePanelScript::Show(std::string_view name, bool restsUnderWindows)
{
	OnClearCurrentGuideObj();
	CancelAllCalls();
	mCurrentGuideObj = GetObject().Find("Root/" + std::string(name));
	mRestsUnderWindows = restsUnderWindows;
	if (mCurrentGuideObj)
		mCurrentGuideObj->SetActive(!restsUnderWindows || !IsWindowOpen());
}

void GuidePanelScript::PlayMask()
{
	Show("Mask", true);
}

void GuidePanelScript::EndMask()
{
	End("Mask");
}

void GuidePanelScript::EndHand()
{
	End("Finger13");
	End("Finger");
}

bool GuidePanelScript::IsInView(Vec3 from, Vec3 to)
{
	constexpr Rect seen{0.07f, 0.07f, 0.93f, 0.85f};
	const Ref<Camera> board = boardView::Eye();
	return board && std::ranges::all_of(std::array{from, to}, [&](Vec3 place) {
		return seen.Contains(Vec2(board->WorldToViewport(place))) &&
			   !homeScreen::IsCovered(Vec2(board->WorldToScreen(place)));
	});
}

bool GuidePanelScript::LookAtHand()
{
	const Ref<Camera> board = boardView::Eye();
	if (board && mDrag)
		return LookAtWay(*board, mDrag->from, mDrag->to);
	return board && mLand && LookAtWay(*board, *mLand, *mLand);
}

void GuidePanelScript::End(std::string_view name)
{
	if (mCurrentGuideObj && mCurrentGuideObj == GetObject().Find("Root/" + std::string(name)))
		OnClearCurrentGuideObj();
}

Object &GuidePanelScript::Pointer() const
{
	return *mCurrentGuideObj->Find("SpriteClick");
}

void GuidePanelScript::ShowFinger(std::string_view name, Vec3 position, Target target)
{
	Show(name, false);
	if (!mCurrentGuideObj)
		return;
	mTarget = target;
	PlaceFinger(position);
	if (Ref<ScaleTween> arrival = Pointer().Get<ScaleTween>())
		arrival->Restart();
	if (Ref<AlphaTween> appearance = Pointer().Get<AlphaTween>())
		appearance->Restart();
}

// Places the hand so that it points at a place of the screens. The distance is measured in the parent, as the hand
// itself may be growing just now.
void GuidePanelScript::PlaceFinger(Vec3 position)
{
	mPointedAt = position;
	const Ref<UIRoot> screens = GetObject().GetAbove<UIRoot>();
	const float turn = screens ? TurnOfHand(*screens, position, mTarget) : 0;
	const Vec3 way = glm::angleAxis(glm::radians(turn), Vec3(0, 0, 1)) * Vec3(0, -WayToTip(mTarget), 0);
	Object &around = *Pointer().Parent();
	Pointer().SetLocalAngles({0, 0, turn});
	Pointer().SetPosition(around.ToWorld(around.ToLocal(position) + way));
}

void GuidePanelScript::PlayFingerClick4(const Ref<Object> &door, float fTime)
{
	ShowFinger("Finger4", door->Position(), AtButton);
	RestUnderWindows();
	mDoor = door;
	CallLater<&GuidePanelScript::HiddenGuideClick>(fTime);
}

void GuidePanelScript::EndFingerAtDoor()
{
	End("Finger4");
}

void GuidePanelScript::HiddenGuideClick()
{
	if (mCurrentGuideObj)
		mCurrentGuideObj->SetActive(false);
	mCurrentGuideObj = nullptr;
}

void GuidePanelScript::HoldOnLand()
{
	const Ref<Camera> board = boardView::Eye();
	const Camera *screens = ScreenCamera();
	if (!mCurrentGuideObj || !board || !screens)
		return;
	mLand = board->ScreenToRay(Vec2(screens->WorldToScreen(mPointedAt))).OnGround();
	RestUnderWindows();
}

void GuidePanelScript::RestUnderWindows()
{
	mRestsUnderWindows = true;
}

void GuidePanelScript::PlayFingerClick10(int element, Vec3 from, Vec3 to)
{
	Show("Finger13", true);
	const Ref<Camera> board = boardView::Eye();
	if (!mCurrentGuideObj || !board)
		return;
	mDrag = {from, to};
	LookAtWay(*board, from, to);
	Pointer().GetBelow<UITextureInfo>(true)->SetDisplay(element);
	Finger13End();
}

void GuidePanelScript::PlayFingerOnBoard(Vec3 place, Target target)
{
	PlayFingerClick(OnScreens(place), target);
	HoldOnLand();
}

// Puts the hand back to the beginning of its way, where it waits, open.
void GuidePanelScript::Finger13End()
{
	if (!mCurrentGuideObj)
		return;
	PlaceDrag();
	Object &hand = *Pointer().Find("Hand");
	hand.Find("Sprite")->Get<Sprite>()->SetSprite("icon1");
	hand.Find("Sprite")->Get<Animator>()->Play("GuideFingerClick2");
	hand.Get<PositionTween>()->ResetToStart();
	hand.Get<PositionTween>()->SetEnabled(false);
	hand.Get<AlphaTween>()->Restart();
	CallLater<&GuidePanelScript::Finger13Start>(HandWaits);
}

void GuidePanelScript::Finger13Start()
{
	if (!mCurrentGuideObj)
		return;
	PlaceDrag();
	Object &hand = *Pointer().Find("Hand");
	hand.Find("Sprite")->Get<Sprite>()->SetSprite("icon2");
	hand.Get<PositionTween>()->Restart();
	CallLater<&GuidePanelScript::Finger13End>(HandDrags);
}

// Places both ends of the way over their cells, and gives the element the size that it has on the board.
void GuidePanelScript::PlaceDrag()
{
	const Ref<Camera> board = boardView::Eye();
	const Ref<UIRoot> screens = GetObject().GetAbove<UIRoot>();
	if (!mDrag || !board || !screens)
		return;
	auto local = [&](Vec3 place) { return Pointer().ToLocal({Vec2(OnScreens(place)), Pointer().Position().z}); };
	const Ref<PositionTween> way = Pointer().Find("Hand")->Get<PositionTween>();
	way->from = local(mDrag->from);
	way->to = local(mDrag->to);
	const float cell = screens->ManualHeight() / (2 * board->orthographicSize);
	Pointer().GetBelow<UITextureInfo>(true)->SetSizeByRatio(cell, cell);
}

bool GuidePanelScript::IsWindowOpen()
{
	return UIRootCacheManager::GetInstance().IsWindowOpen();
}

void GuidePanelScript::OnLate()
{
	for (const auto &[name, isShown] : {std::pair("Tips", mHasTips), std::pair("SampleTip", mHasSampleTip)})
		if (const Ref<Object> tip = GetObject().Find(name))
			tip->SetActive(isShown && !IsWindowOpen());
	if (!mCurrentGuideObj || !mRestsUnderWindows)
		return;
	mCurrentGuideObj->SetActive(!IsWindowOpen());
	if (mLand && boardView::Eye())
		PlaceFinger({Vec2(OnScreens(*mLand)), mPointedAt.z});
	if (mDoor)
		PlaceFinger(mDoor->Position());
	PlaceDrag();
}

void GuidePanelScript::OnClearCurrentGuideObj()
{
	HiddenGuideClick();
	mRestsUnderWindows = false;
	mLand.reset();
	mDoor = nullptr;
	mDrag.reset();
	mIsAnswer = false;
}

void GuidePanelScript::ShowTips(const std::string &text)
{
	if (const Ref<Object> tips = GetObject().Find("Tips")) {
		mHasTips = true;
		tips->SetActive(true);
		tips->GetBelow<UIRichText>()->Set(text, {1, 1, 1, 1});
	}
}

void GuidePanelScript::HiddenTips()
{
	mHasTips = false;
}

void GuidePanelScript::PlaySampleTip(Vec3 position, int dialogId)
{
	const std::vector<DialogData> lines = GuideFactory::GetInstance().GetGuideDialogSentenceList(dialogId);
	if (!lines.empty())
		PlaySampleTip(position, TextOf(lines[0].dialogSentenceItem->mContextID), lines[0].dialogSentenceItem->mTexture);
}

void GuidePanelScript::PlaySampleTip(Vec3 position, const std::string &text, const std::string &picture)
{
	const Ref<Object> tip = GetObject().Find("SampleTip");
	if (!tip)
		return;
	mHasSampleTip = true;
	tip->SetActive(true);
	tip->Find("Texture")->Get<UITextureInfo>()->SetDisplay(picture);
	tip->Find("RichText")->Get<UIRichText>()->Set(text);
	// The place is meant for a wide screen, and may lie outside a narrower one.
	tip->SetPosition(position);
	if (const Ref<UIRoot> screens = GetObject().GetAbove<UIRoot>())
		screens->KeepOnScreen(*tip);
}

void GuidePanelScript::OnClearSampleTip()
{
	mHasSampleTip = false;
}

bool GuidePanelScript::IsTalking() const
{
	return mRoleDialog->GetObject().IsActive();
}

bool GuidePanelScript::HasTalked() const
{
	return mCurrentGuideObj && mCurrentGuideObj == Ref<Object>(mRoleDialog->GetObject()) && !IsTalking();
}

void GuidePanelScript::EndTalk()
{
	mRoleDialog->FinishRoleDialog();
}

void GuidePanelScript::PlayRoleDialog(int guide, int dialogId, const Handler<int> &finish, float fWaitTime)
{
	Show("RoleDialog", false);
	mRoleDialog->Open(guide, dialogId, finish, fWaitTime);
}

void GuidePanelScript::PlayRoleDialog(int guide, const std::string &text, const Handler<int> &finish, float fWaitTime)
{
	Show("RoleDialog", false);
	mRoleDialog->Open(guide, text, finish, fWaitTime);
}

void GuidePanelScript::OnCloseClick()
{
	GuidePanelSgl::Hidden();
}

Ref<GuidePanelScript> GuidePanelSgl::OpenForTalk()
{
	if (const Ref<GuidePanelScript> panel = GetOpen())
		panel->EndTalk();
	return Open();
}

void GuidePanelSgl::PlayRoleDialog(int iDialogID, const Handler<> &finishEvent)
{
	if (const Ref<GuidePanelScript> panel = OpenForTalk())
		panel->PlayRoleDialog(enGuide_GuideMax, iDialogID, [finishEvent](int) {
			if (const Ref<GuidePanelScript> overlay = GetOpen(); overlay && overlay->HasTalked())
				Hidden();
			finishEvent();
		});
	else
		finishEvent();
}

bool GuidePanelSgl::IsTalking()
{
	const Ref<GuidePanelScript> panel = GetOpen();
	return panel && panel->IsTalking();
}

bool GuidePanelSgl::MayTalk()
{
	return !IsTalking() && !UIRootCacheManager::GetInstance().IsWindowOpen() && Input::IsHandAtRest();
}

void GuidePanelSgl::ClearCurrentGuideObj()
{
	if (const Ref<GuidePanelScript> panel = GetOpen())
		panel->OnClearCurrentGuideObj();
}
