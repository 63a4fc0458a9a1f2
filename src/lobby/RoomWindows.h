#pragma once

#include "windows/UIWindowSgl.h"

#include <optional>
#include <string>

class Label;
class ProgressBar;
class Sprite;
class UITextureInfo;

// Two windows: the room before a battle of heroes, and the news of the battles. So far they only open and close:
// nothing fills them.

struct VornRoomHeroData {
	std::string mUUID;
	std::string mPlayerName;
	bool bIsReady = false;
};

// A player's place in the room.
class VornRoomHeroItemScript : public Component {
public:
	// Without data the place shows as free. With data nothing changes yet.
	void SetDisplay(const std::optional<VornRoomHeroData> &data);

private:
	// Filled in by the template.
	Ref<Object> mOwnObj, mUnLockObj, mReadyLabelObj, mReadyObj;
	Ref<Sprite> mQuityBorder;
	Ref<Label> mLabelHeroName, mPropertyUpNum, mLabelCapNum, mLabelLevelNum;
	Ref<ProgressBar> mProgressBar;
	Ref<Label> mPlayerName;
	Ref<UITextureInfo> mTextureInfo;
	Ref<Object> mRoomLeaderObj;

	DESCRIBED(VornRoomHeroItemScript, Component)
};

class VornRoomScript : public Component {
public:
	void OnCloseEvent();

	DESCRIBED(VornRoomScript, Component)
};
class VornRoomSgl : public UIWindowSgl<VornRoomSgl, VornRoomScript> {
	DESCRIBED(VornRoomSgl, WindowOpener)
};

class VornNewsScript : public Component {
public:
	void OnCloseEvent();

	DESCRIBED(VornNewsScript, Component)
};
class VornNewsSgl : public UIWindowSgl<VornNewsSgl, VornNewsScript> {
	DESCRIBED(VornNewsSgl, WindowOpener)
};
