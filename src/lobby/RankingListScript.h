#pragma once

#include "records/gs_social.h"
#include "ui/QVBaseCellScript.h"
#include "windows/UIWindowSgl.h"

class Label;
class PersonCard;
class QVGridScript;
class Sprite;
class UITabList;
class UITextureInfo;

// What players and teams are ranked by.
enum enRankingTab {
	enRankingTab_NULL = -1,
	enRankingTab_Sentiment, // followers
	enRankingTab_Segment,
	enRankingTab_TeamSegment,
	enRankingTab_FightTeam,
};

// One row of a ranking: a player or a team, with the score.
class RankingListItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(int enType, const GSProto::RankPlayerInfo &data);
	void TouchPressed(bool isPressed) override;

private:
	void SetRankIcon(int iIndex);
	void SetSelect(bool isSelected);

	// Filled in by the template.
	Ref<Sprite> mSpriteBg;
	Ref<Sprite> mSpriteRankingIcon; // a medal for the first three, a plain panel for the others
	Ref<Label> mLabelRankingNum;
	Ref<PersonCard> mPlayerObj;
	Ref<Object> mSentimentRankingObj;
	Ref<Label> mLabelSentimentNum;
	Ref<Object> mXuanZhang; // a medal with the player's cups
	Ref<Label> mLabelCapNum;
	Ref<Object> mFightTeamObj;
	Ref<UITextureInfo> mFightTeamFlag;
	Ref<Label> mLabelFightTeamName, mLabelFightTeamMember, mLabelCup;

	DESCRIBED(RankingListItemScript, QVBaseCellScript)
};

// The window with the rankings: the best players or teams, and the player's own place among them.
class RankingListScript : public Component {
public:
	void Open();

protected:
	void OnCreated() override;

private:
	void SetRankingList(int type);
	void SetDisplay();
	void ShowOwnPlace(const GSProto::CMD_RANK_SC &answer);
	void SendRankRequest();
	void HandleSetCell(QVBaseCellScript &cell);
	void HandleCellClick(QVBaseCellScript &cell);
	void HandleTabEvent(int index);
	void HandleFocusRefreshEvent() { SendRankRequest(); }
	void OnCloseClick();

	// Filled in by the template.
	Ref<QVGridScript> mGrid;
	Ref<UITabList> mTabList;
	Ref<Label> mLabelTitleRankDes, mLabelNameDes, mLabelTitleItemDes; // the titles of the columns
	Ref<Label> mLabelMyRankDes;
	Ref<Label> mLabelNoInfo;

	int enType = enRankingTab_Sentiment;
	std::vector<RecordRef<GSProto::RankPlayerInfo>> mPlayerInfoList;

	DESCRIBED(RankingListScript, Component)
};

class RankingListSgl : public UIWindowSgl<RankingListSgl, RankingListScript> {
public:
	static void Open();

	DESCRIBED(RankingListSgl, WindowOpener)
};
