#pragma once

#include "windows/SampleTipsScript.h"
#include "windows/UIWindowSgl.h"

// A line of text over the screens that goes away by itself. There is one at a time.
//
//     SampleTipsSgl::Open(text);                   white: something to know
//     SampleTipsSgl::Open(text, TipsType::Warn);   red: it did not work
//     SampleTipsSgl::OpenGoodNews(text);           green: bought
class SampleTipsSgl : public UIWindowSgl<SampleTipsSgl, SampleTipsScript> {
public:
	// With gameRoot a new line is put below that object. Lines that replace it before it disappears stay there, too.
	static void Open(const std::string &text, TipsType type = TipsType::Normal, float seconds = 3,
		const std::string &subtitle = {}, const Ref<Object> &gameRoot = nullptr);
	static void OpenGoodNews(const std::string &text) { Open(text, TipsType::Good); }
	// There is one place for such lines. Whoever shows another kind of line there calls this, and says how it is hidden
	// when the next one comes.
	static void TakePlace(void (*hide)());

	DESCRIBED(SampleTipsSgl, WindowOpener)
};
