#include "board/LandCover.h"

#include "board/TileMapEdit.h"
#include "core/AssetBundleMgr.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"

DESCRIBE(LandCover)

namespace {
std::string NameOf(Cell cell)
{
	return std::to_string(cell.x) + "_" + std::to_string(cell.y);
}
}

Ref<Object> LandCover::At(Cell cell) const
{
	return GetObject().Find(NameOf(cell));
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
	cover->SetName(NameOf(cell));
	cover->SetParent(GetObject());
	cover->SetLocalPosition(TileMapEdit::GetTilePos(land, cell) + Vec3(0, height, 0));
	cover->SetLocalAngles({0, 180, 0});
	cover->SetActive(true);
	return cover;
}

Ref<Object> LandCover::PutCloud(const Land &land, Cell cell)
{
	constexpr int Shapes = 4;
	return Put(land, cell, "yun_" + std::to_string(RandomInt(1, Shapes + 1)));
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
