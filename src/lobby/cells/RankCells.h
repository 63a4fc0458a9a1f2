#pragma once

#include "engine/Math.h"
#include "records/gs_shared.h"
#include "ui/QVBaseCellScript.h"

#include <string>

class Label;
class LabelAmbilightScript;
class Sprite;
class UITextureInfo;
class VornSeasonLevelScript;

// Rows of the battles' rankings. The player's own row looks different from the others.

enum PlayerRankingMode { GradingRankingMode, CupRankingMode, ActivityMode };

// One player by the season's points, by cups or by what an activity counts.
class VornPlayerItemScript : public QVBaseCellScript {
public:
	// With `bLongBG` there is room for `upNum`, the ranks that the player has gone up or, below 0, down.
	void SetDisPlay(int index, const RecordRef<GSProto::RankPlayerInfo> &data, bool bIsActivity, PlayerRankingMode Mode,
		bool bLongBG, bool bIsShowUp, int upNum);

protected:
	void OnCreated() override;

private:
	void ShowChange(bool isShown, int upNum);
	void ShowName(const std::string &name, bool isGlowing);
	void ShowValue(PlayerRankingMode mode);

	// Filled in by the template.
	Ref<UITextureInfo> mTexturePlayer;
	Ref<Label> mLabelPlayerName, mLabelTeamName, mLabelCapNum, mLabelRankNum;
	Ref<Sprite> mSpriteRankBg;
	Ref<VornSeasonLevelScript> mSeasonLevelScript;
	Ref<Sprite> mSpriteCup;
	Ref<LabelAmbilightScript> labelLeftAmbilight; // of the name, for those who have the monthly card
	Ref<Label> mLabelRankUp, mLabelRankDown;
	Ref<Object> mEqualObj;
	Ref<Object> mHeadObj;
	Ref<Sprite> mSpriteBg;

	RecordRef<GSProto::RankPlayerInfo> mData;
	// The template's own values.
	Vec3 mHeadPlace{0};
	float mWidthOfBg = 0;
	Color mNameColor;
	std::string mNoRank;

	DESCRIBED(VornPlayerItemScript, QVBaseCellScript)
};

// One player by what they have won with one hero.
class VornHeroRankItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const RecordRef<GSProto::RankPlayerInfo> &data, int iHeroID);

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTexturePlayer;
	Ref<Label> mLabelPlayerName, mLabelCapNum, mLabelRankNum;
	Ref<Sprite> mSpriteBg;

	RecordRef<GSProto::RankPlayerInfo> mData;

	DESCRIBED(VornHeroRankItemScript, QVBaseCellScript)
};
