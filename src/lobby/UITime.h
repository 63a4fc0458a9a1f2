#pragma once

#include "engine/Component.h"

#include <string>

class Label;

// The clock of a battle. It counts down, or up in a fight with a boss.
class UITime : public Component {
public:
	void StartTime(int iTime, bool bOverTimeGame);
	void StopTime();
	int FixTime() const { return mFixTime; }
	// "2:05"
	static std::string TextOf(int seconds);

private:
	void UpdateTime();

	// Filled in by the template. If the label has tweens of colour and size, they play in each of the last 14 seconds.
	Ref<Label> mTime;
	Ref<Object> mOvertimeObj;

	int mFixTime = 0; // seconds shown
	bool mAdd = false;

	DESCRIBED(UITime, Component)
};
