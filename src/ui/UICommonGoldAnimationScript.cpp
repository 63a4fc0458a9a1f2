#include "ui/UICommonGoldAnimationScript.h"

#include "config/ItemFactory.h"
#include "core/AssetBundleMgr.h"
#include "engine/Guard.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "engine/ui/Picture.h"
#include "ui/ElementPicture.h"
#include "ui/TraMoveTween.h"
#include "ui/UICommonGoldAnimationSgl.h"

#include <algorithm>
#include <cmath>

DESCRIBE(UICommonGoldAnimationItemScript)
DESCRIBE(UICommonGoldAnimationScript, mPrefabObj, OnCloseClick)

namespace {
constexpr int MostIcons = 10;
constexpr float FlightTime = 1.2f;
constexpr float Gap = 0.1f; // seconds from one icon to the next
constexpr float LargestPicture = 80;
constexpr float ElementScale = 55; // units of the screens to a cell of the board

// Returns the counter whose picture a kind of flight shows; 0 when its picture comes from elsewhere.
int CounterOf(enTypeCommonGoldAnimation kind)
{
	switch (kind) {
	case enTypeCommonGoldAnimation_Diamond:
		return GSProto::enPropId_Diamond;
	case enTypeCommonGoldAnimation_Chip:
		return GSProto::enPropId_Chip;
	case enTypeCommonGoldAnimation_Stone:
		return GSProto::enPropId_CostSource;
	case enTypeCommonGoldAnimation_Wood:
		return GSProto::enPropId_CostIron;
	default:
		return 0;
	}
}
}

void UICommonGoldAnimationScript::Open(const GoldFlight &flight)
{
	mOnCommonGoldFinish = flight.finishEvent;
	mUntilAllLanded.emplace(HeldTasks::Windows);
	const int count = std::min(flight.iGoldNum, MostIcons);
	for (int i = 0; i < count; i++) {
		Ref<Object> icon = CopyInactive(mPrefabObj);
		icon->SetParent(GetObject());
		SetPicture(*icon, flight);
		auto &item = icon->GetOrAdd<UICommonGoldAnimationItemScript>();
		item.mTargetTra = flight.tra;
		item.oneGoldFinish = flight.oneGoldFinish;
		const int share = flight.iGoldNum / count;
		item.iOnceChangeValue = i < count - 1 ? share : flight.iGoldNum - share * (count - 1);
		mGoldGameObjList.push_back(icon);
		TraMoveTween::GenerateCurveMoveTask(*icon, Bind<&UICommonGoldAnimationScript::GoldAnimationFinish>(this), false,
			flight.start, FlightTime, Gap * i, flight.target, 1);
	}
}

void UICommonGoldAnimationScript::Animation1Play(Object &icon, int index, Vec3 start, float fMinR, float fMaxR)
{
	constexpr float seconds = 0.3f;
	const float angle = RandomFloat(0, 2 * glm::pi<float>()), radius = RandomFloat(fMinR, fMaxR);
	icon.SetLocalScale(Vec3(0.8f));
	icon.SetActive(true);
	PositionTween &way = TraMoveTween::GenerateTweenPosTask(
		icon, start, start + Vec3(std::cos(angle), std::sin(angle), 0) * radius, TweenStyle::Once, {}, seconds);
	way.delay = seconds * index;
	way.method = TweenMethod::EaseInOut;
}

void UICommonGoldAnimationScript::SetPicture(Object &icon, const GoldFlight &flight) const
{
	Ref<Picture> picture = icon.GetBelow<Picture>(true);
	if (flight.enType == enTypeCommonGoldAnimation_Gold) {
		AddChild(icon, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "Gold").Template());
	} else if (flight.enType == enTypeCommonGoldAnimation_Activity) {
		AddChild(icon, AssetBundleMgr::GetAssetObject(BundleKind::TankEffect, "ui_star").Template());
	} else if (flight.enType == enTypeCommonGoldAnimation_Element) {
		picture->SetTexture(elementPicture::GetElementTexture(flight.iElementID, icon, ElementScale, 0, false).texture);
	} else {
		RecordRef<QVGame::ItemItem> row;
		if (const int counter = CounterOf(flight.enType))
			row = ItemFactory::GetInstance().GetItem(counter, GSProto::enAwardType_Prop, 0);
		const std::string &name = row ? row->mSmallArtID : flight.strItemArt;
		picture->SetTexture(AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, name).Picture());
	}
	if (picture->Width() > LargestPicture && picture->Height() > LargestPicture)
		picture->SetSize(Vec2(LargestPicture));
}

void UICommonGoldAnimationScript::GoldAnimationFinish(Object &icon)
{
	Ref<UICommonGoldAnimationItemScript> item = icon.Get<UICommonGoldAnimationItemScript>();
	item->mIsFinish = true;
	icon.SetActive(false);
	Guard(item.Get(), "landing", [&] { item->oneGoldFinish(icon); });
	const bool isOver = std::ranges::all_of(mGoldGameObjList,
		[](const Ref<Object> &other) { return !other || other->Get<UICommonGoldAnimationItemScript>()->mIsFinish; });
	if (!isOver)
		return;
	const Handler<> finish = mOnCommonGoldFinish;
	UICommonGoldAnimationSgl::Hidden();
	finish();
}

void UICommonGoldAnimationScript::OnCloseClick()
{
	UICommonGoldAnimationSgl::Hidden();
}
