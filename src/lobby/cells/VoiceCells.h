#pragma once

#include "engine/Object.h"

#include <string>
#include <vector>

class AlphaTween;
class Label;
class Sprite;

// Those who talk to each other in a battle.

// One of them, whom the player can mute and follow.
class UIAudioNote : public Component {
public:
	void SetDisplay(int iHandleID, const std::string &strUUID, const std::string &strName);
	void OnAduioEvent();   // mute, or hear again
	void OnGuanzhuEvent(); // follow, or no longer

private:
	void ShowVoice();
	void ShowFollowed();

	// Filled in by the template.
	Ref<Label> mName, mGuanzhuTitle;
	Ref<Sprite> mAudioIcon1, mAudioIcon2, mAudioIcon3; // a loudspeaker, and the two buttons
	Ref<AlphaTween> mTweenAlpha;                       // beats while they can be heard

	bool mOpen = true;
	int mHandleID = 0;
	std::string mUUID;
	bool mHadGuanzhu = false;

	DESCRIBED(UIAudioNote, Component)
};

// Shows that somebody talks, how long and how loud.
class UIAudioPerform : public Component {
public:
	void SetDisplay(bool bShow) { GetObject().SetActive(bShow); }
	void UpdateAudio(int iTime, int iLouder);

private:
	// Filled in by the template.
	std::vector<Ref<Object>> mLounderArray; // from soft to loud
	Ref<Label> mTime;

	DESCRIBED(UIAudioPerform, Component)
};
