#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "lobby/cells/RoomRecords.h"

#include <vector>

class Label;
class Sprite;
class UITextureInfo;

// The parts of the room in which players wait for a battle.

// One of the player's heroes, to be chosen.
class BattleTankSelectItemScript : public Component {
public:
	using DOnClick = Handler<int>; // receives the hero's number
	void SetDisplay(int tankId, DOnClick f);
	void SetHighlight(bool b);
	void OnClickE() { OnClickEvent(mTankId); }

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTank;
	Ref<Sprite> mHighLight;

	DOnClick OnClickEvent;
	int mTankId = 0;

	DESCRIBED(BattleTankSelectItemScript, Component)
};

// One place of a side: who has taken it, or that it is still free.
class UIOnBattleInfoItem : public Component {
public:
	void SetDisplay(const BattlePlayerItem &item);

private:
	void ShowRank(int rank);
	void ShowFree(int index);

	// Filled in by the template.
	Ref<Label> mBattleID;
	Ref<Sprite> mDuanwei; // the player's own rank, where everybody fights alone
	Ref<Label> mBattleName, mBattleScore;
	Ref<Sprite> mJunxian; // the rank of the team, where two sides fight
	Ref<Object> mScoreIcon, mBorderIcon, mNone;

	DESCRIBED(UIOnBattleInfoItem, Component)
};

// All places of a side.
class UIOnBattleInfo : public Component {
public:
	// Hides the places beyond the end of the list. An empty list leaves the places as they are.
	void SetDisplay(bool bVs, const std::vector<BattlePlayerItem> &data, bool bLeft);

private:
	// Filled in by the template.
	Ref<Label> mTitle;
	std::vector<Ref<UIOnBattleInfoItem>> mOnBattleInfoItemArray;

	DESCRIBED(UIOnBattleInfo, Component)
};

// Shows the line "Waiting for somebody to open a game".
class UICreateGameDisplayItem : public Component {
protected:
	void OnCreated() override;

private:
	Ref<Label> mLabel; // filled in by the template

	DESCRIBED(UICreateGameDisplayItem, Component)
};
