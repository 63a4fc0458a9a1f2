#pragma once

#include "windows/UIWindowSgl.h"

#include <vector>

class BattleTankSelectItemScript;
class UIAudioNote;
class UIAudioPerform;
class UIDeploy;
class UIOnBattleInfo;
class VornBattleDemageNumScript;
class VornHeroRankItemScript;
class VornNumAnimationScript;
class VornPlayerItemScript;

// Shows all parts of battle windows that no window uses now, each with sample data, for developers of the next window.
class BattlePieces : public Component {
public:
	void OnCloseClick();
	void OnCountClick(); // raises the counter
	void OnHeroClick();

protected:
	void OnStart() override;

private:
	void ShowRanks();
	void ShowSide();
	void NextNumber();
	void NextLanding();
	void NextVoice();

	// Filled in by the template.
	std::vector<Ref<VornPlayerItemScript>> mRows;
	Ref<VornHeroRankItemScript> mHeroRow;
	Ref<UIOnBattleInfo> mSide;
	Ref<VornNumAnimationScript> mCounter;
	Ref<VornBattleDemageNumScript> mNumber;
	Ref<UIDeploy> mClock;
	Ref<UIAudioNote> mVoice;
	Ref<UIAudioPerform> mLoudness;
	Ref<BattleTankSelectItemScript> mHero;

	int mCount = 0;
	int mStep = 0;    // the sample number that comes next
	int mSeconds = 0; // how long the voice has talked

	DESCRIBED(BattlePieces, Component)
};

class BattlePiecesSgl : public UIWindowSgl<BattlePiecesSgl, BattlePieces> {
	DESCRIBED(BattlePiecesSgl, WindowOpener)
};
