#pragma once

#include <string>

enum class TipsType { Good, Normal, Warn };

// A line of text over the screens that goes away by itself.
class SampleTipsSgl {
public:
	static void Open(const std::string &text, TipsType kind = TipsType::Normal, float seconds = 3);
};
