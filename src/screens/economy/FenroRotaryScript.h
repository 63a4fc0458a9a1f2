#pragma once

#include "windows/FenroUI.h"

#include <vector>

class AlphaTween;
class RotationTween;
class Sprite;

// The lucky wheel, with energy in ten slots. After one turn the window closes by itself.
class FenroRotaryScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroRotaryScript>(); }
	static void Close() { UIRootCacheManager::Close<FenroRotaryScript>(); }

	// Does nothing while the wheel turns.
	void CloseUI() override;

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	void OnLuckyDrawClick();
	void Turn(int slot);
	static void PlayLights(const std::vector<Ref<AlphaTween>> &lights);
	void OnTweenRotaryFinish();
	void End() { CloseUI(); }
	bool IsTurning() const { return IsCallPending<&FenroRotaryScript::End>(); }

	// Filled in by the template.
	Ref<Sprite> mSprite;               // the picture of the button
	Ref<RotationTween> mTweenRotation; // turns the wheel
	Ref<Object> mGlow;                 // behind the wheel
	Ref<Object> mLight;                // all lights around the wheel
	std::vector<Ref<AlphaTween>> mTweenAlphaLights;
	std::vector<Ref<AlphaTween>> mTweenAlphaSmallLights;
	Ref<Object> mArrow;
	Ref<Object> mAmounts; // the parent of the labels, one for each slot
	Ref<Object> mAmount;

	int mSlot = 0;
	int mPassed = 0; // the slots that have passed in this turn

	DESCRIBED(FenroRotaryScript, FenroUI)
};

// Keeps its object at a point of the wheel, but does not let it turn.
class FenroRotaryPosScript : public Component {
public:
	void Follow(Object &target) { mBindTarget = target; }

protected:
	void OnLate() override;

private:
	Ref<Object> mBindTarget;

	DESCRIBED(FenroRotaryPosScript, Component)
};
