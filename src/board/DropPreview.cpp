#include "board/DropPreview.h"

#include "board/BoardEffects.h"
#include "board/BoardView.h"
#include "core/AssetBundleMgr.h"
#include "engine/MeshRenderer.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "tilemap/BlockSet.h"

#include <algorithm>
#include <cmath>

DESCRIBE(DropPreview)

namespace {
constexpr float LeanWay = 0.45f;
constexpr float LeanTime = 0.6f;  // seconds each way
constexpr float RelaxTime = 0.3f; // seconds back to rest when the preview ends
constexpr float GroundHeight = -0.01f;

void ShowStars(const Object &plane, bool isShown)
{
	plane.Find("Stars")->SetActive(isShown);
}
}

void DropPreview::Put(Ref<Object> &plane, const Land &land, const Area &area, Color color)
{
	if (!plane) {
		plane = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "xuanzhong_2");
		if (!plane)
			return;
		plane->SetParent(GetObject());
	}
	Vec3 middle = boardView::PlaceOf(land, area.anchor);
	middle += Vec3(1 - area.width, 0, 1 - area.height) * 0.5f;
	middle.y = GroundHeight;
	plane->SetLocalPosition(middle);
	plane->SetLocalScale({area.width, 1, area.height});
	plane->GetBelow<MeshRenderer>(true)->SetColor(color);
	plane->SetActive(true);
}

void DropPreview::MarkPlace(const Land &land, const Area &area, Color color)
{
	Put(mPlace, land, area, color);
}

void DropPreview::ShowGroup(const Land &land, const std::vector<Member> &members, Cell centre)
{
	for (const Leaning &leaning : mLeaning)
		if (leaning.shown)
			MoveLook(*leaning.shown, Vec3(0), RelaxTime);
	mLeaning.clear();
	mTime = 0;
	std::size_t used = 0;
	for (const Member &member : members) {
		if (member.area.anchor == centre)
			continue;
		if (used == mPlanes.size())
			mPlanes.emplace_back();
		Put(mPlanes[used], land, member.area, {});
		if (const Ref<Object> &plane = mPlanes[used++])
			ShowStars(*plane, true);
		Ref<BlockSet> look = member.block ? member.block->Get<BlockSet>() : nullptr;
		if (!look || !look->currentObject)
			continue;
		Vec3 way = boardView::PlaceOf(land, centre) - member.block->LocalPosition();
		way.y = 0;
		Object &shown = *look->currentObject;
		if (const Ref<PositionTween> back = shown.Get<PositionTween>())
			back->SetEnabled(false);
		mLeaning.push_back({shown, shown.LocalPosition(), glm::normalize(way) * LeanWay});
	}
	if (mPlace)
		ShowStars(*mPlace, !members.empty());
	for (; used < mPlanes.size(); used++)
		if (mPlanes[used])
			mPlanes[used]->SetActive(false);
}

void DropPreview::Hide()
{
	HideGroup();
	if (mPlace)
		mPlace->SetActive(false);
}

void DropPreview::OnAnimate()
{
	if (mLeaning.empty())
		return;
	mTime += Time::Delta();
	const float part = (1 - std::cos(float(M_PI) * mTime / LeanTime)) / 2;
	const float before = std::max(0.0f, 1 - mTime / RelaxTime);
	for (const Leaning &leaning : mLeaning)
		if (leaning.shown)
			leaning.shown->SetLocalPosition(leaning.from * before + leaning.way * part);
}
