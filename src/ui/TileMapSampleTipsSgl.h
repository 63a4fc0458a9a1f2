#pragma once

#include "ui/TileSampleTipsScript.h"
#include "windows/UIWindowSgl.h"

// A line of text over the board that disappears by itself; it may hold pictures, see UIRichText.
//
//     TileMapSampleTipsSgl::Open("<603> needs more room");
class TileMapSampleTipsSgl : public UIWindowSgl<TileMapSampleTipsSgl, TileSampleTipsScript> {
public:
	static void Open(const std::string &text, float seconds = 3, const std::string &subtitle = {},
		const Ref<Object> &gameRoot = nullptr);

	static void OpenGoodNews(const std::string &text) { Open(text); } // it looks like any other text here

	DESCRIBED(TileMapSampleTipsSgl, WindowOpener)
};
