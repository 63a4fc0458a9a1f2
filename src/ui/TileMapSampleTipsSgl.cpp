#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(TileMapSampleTipsSgl)

void TileMapSampleTipsSgl::Open(const std::string &text, float seconds, const std::string &subtitle)
{
	if (Ref<TileSampleTipsScript> toast = UIWindowSgl::Open())
		toast->SetDisplay(text, seconds, subtitle);
}
