#pragma once

#include "engine/Object.h"

#include <string>
#include <vector>

class AlphaTween;
class Label;
class Sprite;

// Parts of the voice chat in a battle.

// A player in the voice chat, with buttons to mute and to follow him.
class UIAudioNote : public Component {
public:
	void SetDisplay(int iHandleID, const std::string &strUUID, const std::string &strName);
	void OnAduioEvent();   // mutes the player, or lets him be heard again
	void OnGuanzhuEvent(); // follows the player, or stops following him

private:
	void ShowVoice();
	void ShowFollowed();

	// Filled in by the template.
	Ref<Label> mName, mGuanzhuTitle;
	Ref<Sprite> mAudioIcon1, mAudioIcon2, mAudioIcon3; // a loudspeaker, and the two buttons
	Ref<AlphaTween> mTweenAlpha;                       // pulses while the player is not muted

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
