#include "ui/TileMapSampleTipsSgl.h"

#include "ui/SampleTipsSgl.h"

DESCRIBE(TileMapSampleTipsSgl)

void TileMapSampleTipsSgl::Open(const std::string &text, float seconds, const std::string &subtitle)
{
	SampleTipsSgl::Hidden(); // it has the same place
	if (Ref<TileSampleTipsScript> toast = UIWindowSgl::Open())
		toast->SetDisplay(text, seconds, subtitle);
}
