#pragma once

#include "windows/FenroUI.h"

#include <string>

class Label;

// A window that shows how much time is left.
class CountdownScript : public FenroUI {
public:
	void CountDownFrom(int seconds);

protected:
	virtual std::string TimeText(int seconds) const;

	Ref<Label> mLabelTime; // filled in by the template

private:
	void ShowTime(int left);

	DESCRIBED(CountdownScript, FenroUI)
};
