#include "ui/TileMapSampleTipsSgl.h"

#include "windows/SampleTipsSgl.h"

DESCRIBE(TileMapSampleTipsSgl)

void TileMapSampleTipsSgl::Open(
	const std::string &text, float seconds, const std::string &subtitle, const Ref<Object> &gameRoot)
{
	SampleTipsSgl::TakePlace(&TileMapSampleTipsSgl::Hidden);
	if (Ref<TileSampleTipsScript> toast = UIWindowSgl::Open(gameRoot))
		toast->SetDisplay(text, seconds, subtitle);
}
