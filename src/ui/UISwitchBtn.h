#pragma once

#include "engine/Component.h"

#include <string>

class Label;
class Sprite;

// A switch for a private room. Switched on, it makes up a password of three digits.
class UISwitchBtn : public Component {
public:
	void SetDesplay(bool bOpen, const std::string &strDes);
	void OnOpenEvent();
	bool IsOpen() const { return mIsOpen; }
	int GetPasswd() const; // 0: none

private:
	void Show(bool isOpen);

	// Filled in by the template.
	Ref<Sprite> mSprite;
	Ref<Label> mDes;
	Ref<Sprite> mSpriteLeft, mSpriteRight;
	Ref<Label> mPasswd;

	bool mIsOpen = false;

	DESCRIBED(UISwitchBtn, Component)
};
