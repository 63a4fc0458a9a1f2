#pragma once

#include "engine/Component.h"

#include <string>

class Label;

enum class TipsType { Good, Normal, Warn };

// A line of text that disappears by itself. A new one takes the place of the old and stays for its own time.
class SampleTipsScript : public Component {
public:
	void SetDisplay(const std::string &text, float seconds, TipsType type, const std::string &subtitle);
	// Shows another text for the time that is left.
	void SetContext(const std::string &text);
	const std::string &Context() const;

private:
	void Finish();

	// Filled in by the template.
	Ref<Label> mContext;
	Ref<Label> mSubtitle;

	DESCRIBED(SampleTipsScript, Component)
};
