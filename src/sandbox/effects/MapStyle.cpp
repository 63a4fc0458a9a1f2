#include "sandbox/effects/MapStyle.h"

#include "config/PVEFactory.h"
#include "core/AssetBundleMgr.h"
#include "engine/Renderer.h"
#include "login/CurrentBattle.h"

DESCRIBE(MapStyle, mMap2D, m2DMapObj, InitMap)

void MapStyle::InitMap()
{
	int style = 1;
	if (const int level = currentBattle->level; level > 0)
		if (const auto &row = PVEFactory::GetInstance().PvELevelItem(level))
			style = row->mMapStyle;
	if (const Texture picture =
			AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, "Map" + std::to_string(style)).Picture())
		mMap2D->material.texture = picture;
	m2DMapObj->SetActive(true);
}
