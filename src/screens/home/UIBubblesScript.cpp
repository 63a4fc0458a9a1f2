#include "screens/home/UIBubblesScript.h"

#include "board/ActorAI.h"
#include "board/TileMapEditorManager.h"
#include "elements/FreeLayer.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "garden/OpenMap.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "records/gs_board.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "ui/TraMoveTween.h"
#include "ui/UITextureInfo.h"
#include "windows/UIRootCacheManager.h"
#include "windows/WindowLook.h"
#include "windows/enFuncName.h"

DESCRIBE(UIBubblesScript, mBubbiesObj, mBubbiesWidgets, mTextureNormalBgObj, mTextureActivityBgObj,
	mParticleSystemAddBubble, DropMapAndClearUI)

namespace {
constexpr float FlightTime = 1;
constexpr float ToBoardTime = 0.5f;
constexpr float ToHomeTime = 1;
constexpr float FadeTime = 0.2f;
constexpr float UsualZoom = 4.5f; // the orthographicSize that the board's camera usually has

template <class Kind>
void EndTween(Object &object)
{
	if (Ref<Kind> tween = object.Get<Kind>())
		Destroy(tween);
}

void GrowIn(Object &object, float from, float seconds, const Curve &curve = {})
{
	auto &pop = object.GetOrAdd<ScaleTween>();
	pop.from = Vec3(from);
	pop.to = Vec3(1);
	pop.duration = seconds;
	pop.curve = curve;
	pop.Restart();
}

Ref<Object> HomeButton()
{
	return FindObject("UILoginRoot/Panel/Container/BottomLeft/BackMain");
}
}

Ref<UIBubblesScript> UIBubblesScript::Find()
{
	const Ref<Object> panel = FindObject("UILoginRoot/PanelBubbles");
	const Ref<Object> bubble = panel ? panel->Find("Bubbles") : nullptr;
	return bubble ? bubble->Get<UIBubblesScript>() : nullptr;
}

bool UIBubblesScript::IsReady()
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	return Find() && board && board->GetBoard();
}

// ShopFactory calls this for elements that it gives. Returns false while no window is open: then the board shows them
// itself.
static bool Bring(int element, int count, Vec3 from)
{
	if (!UIBubblesScript::IsReady() || !UIRootCacheManager::GetInstance().Peek())
		return false;
	UIBubblesScript::AddBubbles(element, count, from);
	return true;
}
static const bool isKnown = (ShopFactory::bringElements = Bring, true);

void UIBubblesScript::AddBubbles(int blockID, int num, Vec3 start, Vec3 end, float fDelay, bool isActivityBg)
{
	if (blockID <= 0 || num <= 0)
		return;
	if (!IsReady()) {
		ShopFactory::AddResource({{.iType = GSProto::enAwardType_Element, .iId = blockID, .iVal = num}}, start);
		return;
	}
	const Ref<UIBubblesScript> bubble = Find();
	bubble->Collect(blockID, num, end, isActivityBg);
	FreeLayer::UI2MapElementBubble(bubble->mBubble, blockID, num);
	bubble->Fly(blockID, start, fDelay);
}

void UIBubblesScript::AddBubbleItems(
	int iBlockID, int iShopID, int num, Vec3 start, Vec3 end, float fDelay, bool isActivityBg, bool isToServer)
{
	if (isToServer)
		ShopSystem::SendBuyShopItemRequest(iShopID);
	const Ref<UIBubblesScript> bubble = Find();
	if (!bubble || num <= 0)
		return;
	bubble->Collect(iBlockID, num, end, isActivityBg);
	bubble->Fly(iBlockID, start, fDelay);
}

// Returns the bubble's place: beside the top window, or over its left corner if the window is too wide.
Vec3 UIBubblesScript::PlaceAtWindow() const
{
	constexpr float radius = 64;
	const std::optional<Rect> window = windowLook::AreaOfTop(*mBubbiesObj->Parent());
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	if (!window || !root)
		return BesideWindow;
	const Rect screen = root->ScreenArea();
	const float outermost = screen.left + radius, beside = std::min(BesideWindow.x, window->left - radius);
	if (beside >= outermost)
		return {beside, BesideWindow.y, 0};
	return {outermost, std::min(window->top, screen.top - 2 * radius) + radius, 0};
}

// Adds elements to the bubble. All that comes before the bubble drops is collected in it, wherever it is from.
void UIBubblesScript::Collect(int element, int count, Vec3 end, bool isActivityBg)
{
	CancelCalls<&UIBubblesScript::DropFinish>();
	mTextureActivityBgObj->SetActive(isActivityBg);
	mTextureNormalBgObj->SetActive(!isActivityBg);
	if (Ref<Object> ground = GetObject().Find("TextureBg"); ground && !ground->Get<ScaleTween>())
		GrowIn(*ground, 0, 0.3f);

	EndTween<PositionTween>(*mBubbiesObj);
	EndTween<AlphaTween>(*mBubbiesObj);
	EndTween<ScaleTween>(*mBubbiesObj);
	mBubbiesObj->Get<Widget>()->SetAlpha(1);
	mBubbiesObj->SetLocalPosition(end == BesideWindow ? PlaceAtWindow() : end);
	mBubbiesObj->SetLocalScale(Vec3(1));
	if (!mBubbiesObj->IsActive()) {
		mBlockIDList.clear();
		mBubbiesObj->SetActive(true);
		for (const Ref<UITextureInfo> &slot : mBubbiesWidgets)
			slot->GetObject().SetActive(false);
	}
	mBlockIDList.insert(mBlockIDList.end(), count, element);
}

void UIBubblesScript::Fly(int element, Vec3 start, float delay)
{
	Object &first = mBubbiesWidgets.at(0)->GetObject();
	Ref<Object> icon = AddChild(*GetObject().Parent(), first);
	icon->Get<UITextureInfo>()->SetDisplay(element);
	icon->SetActive(false);
	mFlying++;
	TraMoveTween::GenerateCurveMoveTask(*icon, Bind<&UIBubblesScript::HandleBuyTraMoveFinish>(this), true, start,
		FlightTime, delay, first.Position(), 0);
}

void UIBubblesScript::HandleBuyTraMoveFinish(Object &icon)
{
	Destroy(icon);
	mFlying--;
	// The bubble may have dropped meanwhile, with all its content.
	if (!mBubbiesObj->IsActive())
		return;
	isAnimationFinish = true;
	ShowNewest();
}

void UIBubblesScript::ShowNewest()
{
	auto element = mBlockIDList.rbegin();
	for (const Ref<UITextureInfo> &slot : mBubbiesWidgets) {
		if (element == mBlockIDList.rend())
			break;
		slot->GetObject().SetActive(true);
		slot->SetDisplay(*element++);
	}
	mParticleSystemAddBubble->GetObject().SetActive(true);
	mParticleSystemAddBubble->Play();
}

void UIBubblesScript::OnFrame()
{
	if (mFlying == 0 && !IsCallPending<&UIBubblesScript::DropFinish>() && !mBubbiesObj->Get<AlphaTween>() &&
		!UIRootCacheManager::GetInstance().IsWindowOpen())
		OpenMap::IsActivityMap() && !mBubble ? DropToHome() : DropToBoard();
}

void UIBubblesScript::DropMap()
{
	if (Ref<UIBubblesScript> bubble = Find(); bubble && bubble->mBubbiesObj->IsActive())
		bubble->DropToBoard();
}

void UIBubblesScript::DropMainMap()
{
	if (Ref<UIBubblesScript> bubble = Find(); bubble && bubble->mBubbiesObj->IsActive())
		bubble->DropToHome();
}

void UIBubblesScript::DropBubbles(int blockID, int num, Vec3 start)
{
	if (!IsReady() || blockID <= 0 || num <= 0)
		return AddBubbles(blockID, num, start);
	const Ref<UIBubblesScript> bubble = Find();
	bubble->Collect(blockID, num, {}, false);
	bubble->mBubbiesObj->SetPosition(start);
	FreeLayer::UI2MapElementBubble(bubble->mBubble, blockID, num);
	bubble->isAnimationFinish = true;
	bubble->ShowNewest();
	bubble->DropToBoard();
}

void UIBubblesScript::DropMapAndClearUI()
{
	if (!std::exchange(isAnimationFinish, false))
		return;
	if (OpenMap::IsActivityMap() && UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroActivity))
		DropMainMap();
	else
		DropMap();
	UIRootCacheManager::ClearBoard();
}

// Makes the bubble fly to the one that waits in the middle of the board, and take its size, which depends on the zoom.
void UIBubblesScript::DropToBoard()
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	const Ref<Camera> eye = board ? board->EditCamera() : nullptr;
	const float zoom = eye ? eye->orthographicSize : UsualZoom;
	BeginDrop(Vec3(-52, 52, 0) / zoom, UsualZoom / zoom * 0.8f, ToBoardTime, {{0, 0}, {0.9f, 0.5f}, {1, 1}});
}

void UIBubblesScript::DropToHome()
{
	mBubbiesObj->Get<Widget>()->SetAlpha(1);
	mBlockIDList.clear();
	const Ref<Object> button = HomeButton();
	BeginDrop(button ? mBubbiesObj->Parent()->ToLocal(button->Position()) : Vec3(0), 0.2f, ToHomeTime, {});
}

void UIBubblesScript::BeginDrop(Vec3 place, float scale, float seconds, const Curve &growth)
{
	mParticleSystemAddBubble->Stop();
	EndTween<AlphaTween>(*mBubbiesObj);
	auto &way = mBubbiesObj->GetOrAdd<PositionTween>();
	way.from = mBubbiesObj->LocalPosition();
	way.to = place;
	way.duration = seconds;
	way.Restart();
	auto &size = mBubbiesObj->GetOrAdd<ScaleTween>();
	size.from = Vec3(1);
	size.to = Vec3(scale);
	size.duration = seconds;
	size.curve = growth;
	size.Restart();
	CancelCalls<&UIBubblesScript::DropFinish>();
	CallLater<&UIBubblesScript::DropFinish>(seconds);
}

void UIBubblesScript::DropFinish()
{
	if (Ref<Object> ground = GetObject().Find("TextureBg"))
		EndTween<ScaleTween>(*ground);
	if (const Ref<ActorAI> bubble = std::exchange(mBubble, nullptr)) {
		Object &onBoard = bubble->GetObject();
		GrowIn(onBoard, 0.8f, 1.3f, {{0, 0}, {0.5f, 1.1f}, {1, 1}});
		onBoard.SetActive(true);
		if (Ref<Object> sparks = onBoard.Find("shangpin_qipao")) {
			sparks->SetActive(true);
			sparks->Get<ParticleSystem>()->Play();
		}
	}
	for (const Ref<UITextureInfo> &slot : mBubbiesWidgets)
		slot->GetObject().SetActive(false);
	mBlockIDList.clear();

	auto &fading = mBubbiesObj->GetOrAdd<AlphaTween>();
	fading.from = 1;
	fading.to = 0;
	fading.duration = FadeTime;
	fading.SetFinishHandler(Bind<&UIBubblesScript::OnDropScaleFinish>(this));
	fading.Restart();

	const Ref<Object> home = HomeButton();
	const Ref<Object> arrow = home ? home->Find("Back") : nullptr;
	if (const Ref<Animator> jump = arrow ? arrow->Get<Animator>() : nullptr) {
		jump->SetEnabled(true);
		jump->Play("JumpTip");
	}
}

void UIBubblesScript::OnDropScaleFinish()
{
	EndTween<AlphaTween>(*mBubbiesObj);
	mBubbiesObj->SetActive(false);
}
