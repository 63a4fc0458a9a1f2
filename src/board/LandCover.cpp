#include "board/LandCover.h"

#include "board/AreaClouds.h"
#include "board/BoardView.h"
#include "board/GameElements.h"
#include "board/StirringPicture.h"
#include "core/AssetBundleMgr.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "garden/rules/CloudPattern.h"
#include "tilemap/OrientedBlock.h"

DESCRIBE(LandCover)

namespace {
constexpr float SightHeight = 0.0004f; // clouds with something peeping out lie above the others
constexpr float MistHeight = 0.0008f;

// Returns the look of an area's clouds: its own, or else a plain one.
const AreaClouds &CloudsOf(int area)
{
	static const AreaClouds plain;
	const Ref<OrientedBlock> rules = GameElements::Template(area);
	const Ref<AreaClouds> own = rules ? rules->GetObject().Get<AreaClouds>() : nullptr;
	return own ? *own : plain;
}

const std::string &OneOf(const std::vector<std::string> &clouds, unsigned choice)
{
	return clouds[choice % clouds.size()];
}
}

Ref<Object> LandCover::At(Cell cell) const
{
	return GetObject().Find(boardView::NameOf(cell));
}

void LandCover::Clear()
{
	for (const Ref<Object> &cover : GetObject().Children())
		DestroyNow(cover);
}

Ref<Object> LandCover::Put(const Land &land, Cell cell, std::string_view asset, float height)
{
	Ref<Object> cover = CopyInactive(AssetBundleMgr::GetAssetObject(BundleKind::Ui, asset).Template());
	if (!cover)
		return nullptr;
	cover->SetName(boardView::NameOf(cell));
	cover->SetParent(GetObject());
	cover->SetLocalPosition(boardView::PlaceOf(land, cell) + Vec3(0, height, 0));
	cover->SetLocalAngles({0, 180, 0});
	cover->SetActive(true);
	return cover;
}

Ref<Object> LandCover::PutCloud(const Land &land, Cell cell)
{
	const std::optional<CloudSpot> spot = CloudAt(land, cell);
	if (!spot)
		return nullptr;
	const AreaClouds &look = CloudsOf(land.At(cell).area);
	const bool isSight = spot->isSight && !look.sights.empty();
	const Ref<Object> cloud =
		Put(land, cell, OneOf(isSight ? look.sights : look.clouds, spot->choice), isSight ? SightHeight : 0);
	if (!cloud)
		return nullptr;
	cloud->SetLocalScale(Vec3(spot->size));
	cloud->SetLocalPosition(cloud->LocalPosition() + Vec3(spot->right, 0, spot->up));
	const float inside = std::max(0.f, (spot->depth - 1) / 4.f);
	const Color tint{1 + (look.tint.r - 1) * inside, 1 + (look.tint.g - 1) * inside, 1 + (look.tint.b - 1) * inside, 1};
	for (const Ref<MeshRenderer> &part : cloud->GetAllBelow<MeshRenderer>(true))
		part->material.SetColor("_TintColor", tint);
	// Clouds far inside do not stir: they overlap, so repainting them is expensive, and players look at the border.
	for (const Ref<StirringPicture> &part : cloud->GetAllBelow<StirringPicture>(true))
		part->isSheltered = spot->depth > 2 && !isSight;
	return cloud;
}

void LandCover::PutMist(const Land &land, Cell cell)
{
	if (const Ref<Object> mist = Put(land, cell, "fog", MistHeight))
		for (const Ref<MeshRenderer> &part : mist->GetAllBelow<MeshRenderer>(true))
			part->material.SetColor("_TintColor", CloudsOf(land.At(cell).area).mist);
}

void LandCover::Dissolve(Cell cell, float seconds)
{
	Ref<Object> cover = At(cell);
	if (!cover)
		return;
	cover->SetName("dissolving");
	if (Ref<Animator> animator = cover->Get<Animator>())
		animator->SetEnabled(true);
	DestroyLater(cover, seconds);
}
