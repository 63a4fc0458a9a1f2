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

// A row about one player, ranked by the season's points, by cups or by the score of an activity.
class VornPlayerItemScript : public QVBaseCellScript {
public:
	// `bIsShowUp` shows `upNum`, the ranks that the player has gone up or, below 0, down. `bLongBG` makes room for it.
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
	Ref<LabelAmbilightScript> labelLeftAmbilight; // makes the name glow for owners of the monthly card
	Ref<Label> mLabelRankUp, mLabelRankDown;
	Ref<Object> mEqualObj;
	Ref<Object> mHeadObj;
	Ref<Sprite> mSpriteBg;

	RecordRef<GSProto::RankPlayerInfo> mData;
	// The values of the template, which the row returns to.
	Vec3 mHeadPlace{0};
	float mWidthOfBg = 0;
	Color mNameColor;
	std::string mNoRank;

	DESCRIBED(VornPlayerItemScript, QVBaseCellScript)
};

// A row about one player, ranked by what he has won with one hero.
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
