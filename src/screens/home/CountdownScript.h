#pragma once

#include "windows/FenroUI.h"

#include <string>

class Label;

// A window that tells how long something still lasts. What counts down elsewhere says so by LeftNow.
class CountdownScript : public FenroUI {
public:
	void CountDownFrom(int seconds);

protected:
	// What is left, once a second; 0 when it is over.
	virtual int LeftNow();
	virtual std::string TimeText(int seconds) const;

	Ref<Label> mLabelTime; // filled in by the template

private:
	void UpdateTime();

	int mLeftTime = 0;

	DESCRIBED(CountdownScript, FenroUI)
};
