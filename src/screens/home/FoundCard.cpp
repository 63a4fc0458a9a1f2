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
constexpr float CardPause = 0.5f; // seconds from one card to the next
constexpr float MostWaiting = 2;  // seconds; nobody could read more cards
constexpr float ReadFor = 1.3f;
constexpr float CardFlightTime = 0.7f;
PerRun<double> nextAt;

Ref<Object> OnBoard(int element)
{
	const Board *board = TheBoard();
	const PieceId piece = board ? FindOpenOrIsotope(*board, element) : 0;
	return piece ? TileMapEditorManager::instance->Elements()->GetBlock(board->Find(piece)->area.anchor) : nullptr;
}

Rect AreaOn(const UIRoot &screens, const Object &thing)
{
	return screens.GetObject().ToLocal(thing, Widget::AreaOfAll(thing));
}

// The lower edge of the counters, which stand along the upper edge of the screen, on a narrow one in two rows.
float Ceiling(const UIRoot &screens)
{
	const Ref<Object> counters = FindObject("/UILoginRoot/Panel/Container/TopRight/CurrencyProperty");
	return counters ? AreaOn(screens, *counters).bottom : screens.ScreenArea().top;
}
}

void FoundCard::Rise(int element, const Ref<Object> &book)
{
	const Ref<Object> thing = OnBoard(element), root = FindObject("/UILoginRoot/TipRoot");
	const double begin = std::max(*nextAt, Time::Real());
	if (!thing || !root || !book || !book->IsActiveInHierarchy() || begin > Time::Real() + MostWaiting)
		return;
	nextAt = begin + CardPause;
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
	const UIRoot &screens = *GetObject().GetAbove<UIRoot>();
	const float room = Ceiling(screens) - AreaOn(screens, GetObject()).top;
	const Vec3 above = screens.GetObject().ToWorld({0, room, 0}) - screens.GetObject().ToWorld({0, 0, 0});
	TraMoveTween::GenerateCurveMoveTask(GetObject(), {start, start + above, end + above, end}, CardFlightTime,
		departure, Bind<&FoundCard::OnLanded>(this));
	auto &shrink = GetObject().GetOrAdd<ScaleTween>();
	shrink.from = GetObject().LocalScale();
	shrink.to = shrink.from * 0.4f;
	shrink.delay = departure;
	shrink.duration = CardFlightTime;
	shrink.Restart();
}

// Places the card over the found element, or as near to it as there is room on the screen.
void FoundCard::FindRoom()
{
	constexpr Vec2 steps[] = {
		{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {1, 1}, {-1, 1}, {2, 0}, {-2, 0}, {0, -1}, {1, -1}, {-1, -1}};
	constexpr float Margin = 6;
	const UIRoot &screens = *GetObject().GetAbove<UIRoot>();
	const Object &root = screens.GetObject();
	const std::vector<Ref<FoundCard>> others = GetObject().Parent()->GetAllBelow<FoundCard>();
	const auto placeAt = [&](Vec3 place) {
		GetObject().SetPosition(root.ToWorld(place));
		screens.KeepOnScreen(GetObject());
		const Rect area = AreaOn(screens, GetObject());
		const Vec3 down(0, std::max(area.top - Ceiling(screens), 0.f), 0);
		GetObject().SetPosition(root.ToWorld(root.ToLocal(GetObject().Position()) - down));
		return AreaOn(screens, GetObject());
	};
	const Rect first = placeAt(root.ToLocal(GetObject().Position()));
	const Vec3 wanted = root.ToLocal(GetObject().Position());
	const Vec2 size = Vec2(first.Width(), first.Height()) + Vec2(Margin);
	for (const Vec2 step : steps) {
		const Rect area = placeAt(wanted + Vec3(step * size, 0));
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
