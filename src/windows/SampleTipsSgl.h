#pragma once

#include "windows/SampleTipsScript.h"
#include "windows/UIWindowSgl.h"

// A line of text over the screens that disappears by itself. There is one at a time.
//
//     SampleTipsSgl::Open(text); white: something to know
//     SampleTipsSgl::Open(text, TipsType::Warn); red: it did not work
//     SampleTipsSgl::OpenGoodNews(text); green: bought
class SampleTipsSgl : public UIWindowSgl<SampleTipsSgl, SampleTipsScript> {
public:
	// With gameRoot a new line is put below that object. Lines that replace it before it disappears stay there, too.
	static void Open(const std::string &text, TipsType type = TipsType::Normal, float seconds = 3,
		const std::string &subtitle = {}, const Ref<Object> &gameRoot = nullptr);
	static void OpenGoodNews(const std::string &text) { Open(text, TipsType::Good); }
	// To be called before another kind of line opens in the same place. Hides a line of a different kind that shows
	// there now; `hide` will hide the new one when the next line comes.
	static void TakePlace(void (*hide)());

	DESCRIBED(SampleTipsSgl, WindowOpener)
};
