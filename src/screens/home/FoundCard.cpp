#include "screens/home/FoundCard.h"

#include "board/OnScreens.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "garden/ElementFactory.h"
#include "garden/rules/Search.h"
#include "model/ElementNames.h"
#include "ui/PopIn.h"
#include "ui/TraMoveTween.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(FoundCard, mPicture, mName)

namespace {
constexpr float Gap = 0.5f;      // seconds from one card to the next
constexpr float MostWaiting = 2; // seconds; more at once cannot be taken in
constexpr float ReadFor = 1.3f;
constexpr float FlightTime = 0.7f;
PerRun<double> nextAt;

Ref<Object> OnBoard(int element)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board *board = manager ? manager->GetBoard() : nullptr;
	const PieceId piece = board ? FindOpenOrIsotope(*board, element) : 0;
	return piece ? manager->Elements()->GetBlock(board->Find(piece)->area.anchor) : nullptr;
}
}

void FoundCard::Rise(int element, const Ref<Object> &book)
{
	const Ref<Object> thing = OnBoard(element), root = FindObject("/UILoginRoot/TipRoot");
	const double begin = std::max(*nextAt, Time::Real());
	if (!thing || !root || !book || !book->IsActiveInHierarchy() || begin > Time::Real() + MostWaiting)
		return;
	nextAt = begin + Gap;
	const Ref<Object> card = AddChild(*root, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "FoundCard").Template());
	card->SetPosition(OnScreens(thing->Position()));
	card->Get<FoundCard>()->Show(element, book, float(begin - Time::Real()));
}

void FoundCard::Show(int element, const Ref<Object> &book, float delay)
{
	mBook = book;
	mPicture->SetDisplay(element);
	mName->SetText(TextOf(ElementNameLocID(ElementFactory::GetInstance().KindItem(element).mBlockName)));
	FindRoom();
	PopIn(*GetObject().Find("Card"), delay);

	const Vec3 start = GetObject().Position(), end = book->Position();
	const float departure = delay + ReadFor;
	const Object &root = GetObject().GetAbove<UIRoot>()->GetObject();
	const float room = GetObject().GetAbove<UIRoot>()->ScreenArea().top -
					   root.ToLocal(GetObject(), Widget::AreaOfAll(GetObject())).top;
	const Vec3 above = root.ToWorld({0, std::max(room, 0.f), 0}) - root.ToWorld({0, 0, 0});
	TraMoveTween::GenerateCurveMoveTask(
		GetObject(), {start, start + above, end + above, end}, FlightTime, departure, Bind<&FoundCard::OnLanded>(this));
	auto &shrink = GetObject().GetOrAdd<ScaleTween>();
	shrink.to = Vec3(0.4f);
	shrink.delay = departure;
	shrink.duration = FlightTime;
	shrink.Restart();
}

// Over the thing itself, or as near as there is room on the screen.
void FoundCard::FindRoom()
{
	constexpr Vec2 steps[] = {
		{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {1, 1}, {-1, 1}, {2, 0}, {-2, 0}, {0, -1}, {1, -1}, {-1, -1}};
	constexpr float Margin = 6, Counters = 92; // they stand along the upper edge
	const Ref<UIRoot> screens = GetObject().GetAbove<UIRoot>();
	const Object &root = screens->GetObject();
	const std::vector<Ref<FoundCard>> others = GetObject().Parent()->GetAllBelow<FoundCard>();
	const auto areaHere = [&] { return root.ToLocal(GetObject(), Widget::AreaOfAll(GetObject())); };
	const auto keepFree = [&] {
		screens->KeepOnScreen(GetObject());
		const float over = std::max(0.f, areaHere().top - (screens->ScreenArea().top - Counters));
		GetObject().SetPosition(root.ToWorld(root.ToLocal(GetObject().Position()) - Vec3(0, over, 0)));
	};
	keepFree();
	const Vec3 wanted = root.ToLocal(GetObject().Position());
	const Vec2 size = Vec2(areaHere().Width(), areaHere().Height()) + Vec2(Margin);
	for (const Vec2 step : steps) {
		GetObject().SetPosition(root.ToWorld(wanted + Vec3(step * size, 0)));
		keepFree();
		const Rect area = areaHere();
		if (std::ranges::all_of(
				others, [&](const Ref<FoundCard> &card) { return Common(card->mArea, area).Empty(); })) {
			mArea = area;
			return;
		}
	}
}

void FoundCard::OnLanded(Object &)
{
	if (const Ref<Animator> hop = mBook ? mBook->GetBelow<Animator>(true) : nullptr) {
		hop->SetEnabled(true);
		hop->Play("JumpTip");
	}
	Destroy(GetObject());
}
