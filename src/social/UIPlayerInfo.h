#pragma once

#include "model/PlayInfoData.h"
#include "records/gs_shared.h"
#include "windows/UIWindowSgl.h"

class FollowButton;
class InputField;
class Label;
class PersonCard;
class QVBaseCellScript;
class QVGridScript;
class Sprite;
class StarRow;
class UITabList;
struct EventArgs_AchievementeReceive;
struct EventArgs_AchievementeRed;
struct EventArgs_FightTeamQUEUEUUID;
struct EventArgs_PlayerAchievemnetQueue;
struct EventArgs_PlayerInfoRefreshInfo;

// The window about a player: his profile, and on a second page his achievements. In his own profile, the player can
// write a line; other players can be followed.
class UIPlayerInfo : public Component {
public:
	void Open(const std::string &strUUID, bool IsFightTeam);

protected:
	void OnCreated() override;

private:
	enum enPlayerInfoTab { enPlayerInfoTab_NULL = -1, enPlayerInfoTab_Info, enPlayerInfoTab_Achievement };

	void HandleTabEvent(int index);
	void HandlePlayerInfoRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event);
	void HandleFightTeamEvent(const EventArgs_FightTeamQUEUEUUID &event);
	void HandleAchievementEvent(const EventArgs_PlayerAchievemnetQueue &event);
	void HandleAchievementRedEvent(const EventArgs_AchievementeRed &event);
	void HandleAchievementReceiveEvent(const EventArgs_AchievementeReceive &event);
	void SendAchievementQuery();

	void SetDisplay();
	void NameTabs();
	void ShowPerson();
	void ShowSignature();
	void ShowTeam();
	void ShowCounters();
	void HandleSetCell(QVBaseCellScript &cell);

	bool IsOwn() const;

	void OnCloseEvent();
	void OnSaveSign();
	void JoinFightClick();
	void OnFightTeamClick();

	// Filled in by the template.
	Ref<UITabList> mTabList;
	Ref<Object> mAchievementRedObj;
	Ref<Object> mRoot; // the profile
	Ref<PersonCard> mPerson;
	Ref<Label> mLabelDes; // the title
	Ref<Label> mLabelAge, mLabelLevel, mLabelUUID, mTime;
	Ref<StarRow> mDanStars, mRankStars; // the player's rank, and his team's
	Ref<Label> mLabelTeamSegmentPoint;
	Ref<Sprite> mSpriteFightTeamBtn;
	Ref<Label> mLabelFightTeam;
	Ref<Label> mLabelCapNum, mLabelKD, mLabelFocus, mLabelFan, mLabelTeamGood, mLabelGood;
	Ref<Label> mLabelSignature;
	Ref<InputField> mSignInput;
	Ref<Object> mSpriteXiu;    // shows that the player can write his own line
	Ref<Object> mActionWidget; // the buttons for other players
	Ref<FollowButton> mFollow;
	Ref<Object> mAchievementObj;
	Ref<QVGridScript> mGrid;

	std::string mStrUUID;
	bool bIsFightTeam = false;
	int mTabIndex = enPlayerInfoTab_Info;
	RecordRef<PlayInfoData> mPlayer; // null until the server has answered
	std::vector<RecordRef<GSProto::AchievementItem>> mAchievementList;

	DESCRIBED(UIPlayerInfo, Component)
};

class UIPlayerInfoSgl : public UIWindowSgl<UIPlayerInfoSgl, UIPlayerInfo> {
public:
	static void Open(const std::string &uuid, bool isFightTeam);

	DESCRIBED(UIPlayerInfoSgl, WindowOpener)
};
