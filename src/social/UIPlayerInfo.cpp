#include "social/UIPlayerInfo.h"

#include "config/CommonTexts.h"
#include "config/GameTool.h"
#include "config/PlayerFactory.h"
#include "config/SegmentManager.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/TankSystem.h"
#include "model/TeamEvents.h"
#include "records/gs_progress.h"
#include "social/FollowButton.h"
#include "social/PeopleTexts.h"
#include "social/PublicId.h"
#include "social/UIAchievementItemScript.h"
#include "ui/ButtonColor.h"
#include "ui/PersonCard.h"
#include "ui/QVGridScript.h"
#include "ui/TypedText.h"
#include "ui/UITabList.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(UIPlayerInfo, mTabList, mAchievementRedObj, mRoot, mPerson, mLabelDes, mLabelAge, mLabelLevel, mLabelUUID,
	mTime, mDanStars, mRankStars, mLabelTeamSegmentPoint, mSpriteFightTeamBtn, mLabelFightTeam, mLabelCapNum, mLabelKD,
	mLabelFocus, mLabelFan, mLabelTeamGood, mLabelGood, mLabelSignature, mSignInput, mSpriteXiu, mActionWidget, mFollow,
	mAchievementObj, mGrid, OnCloseEvent, OnSaveSign, JoinFightClick, OnFightTeamClick)
DESCRIBE(UIPlayerInfoSgl, Open)

using GSProto::AchievementItem;

namespace {
constexpr int MainTasks = 0, OtherTasks = 1; // GSProto::enAchievementItemType

std::string LevelText(int level)
{
	const bool isLast = level == TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_PLAYERMAXLEVEL));
	const std::string text =
		isLast ? TextOf(CommonText::HighestLevel) : Format(TextOf(CommonText::LevelNumber), std::max(level, 1));
	return GameTool::GetColorStr(isLast ? enGameColor_9 : enGameColor_10) + text + GameTool::GetColorStrEnd();
}

// Returns what to show for a signature. The local server's simulated neighbours have the number of a text as their
// signature, so that each player reads it in his language.
std::string Readable(const std::string &signature)
{
	if (signature.empty())
		return TextOf(peopleText::KEY_PLAYERINFO_SIGNATURE);
	const int text = TryReadInt(signature).value_or(0), first = peopleText::NeighbourLine;
	return text >= first && text < first + 4 ? TextOf(text) : signature;
}

// The order of the list: rewards that can be taken now, achievements in progress, rewards that were taken.
enum class Progress { Ready, Begun, Taken };
Progress StageOf(const RecordRef<AchievementItem> &item)
{
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(item->iAchievementID);
	if (item->iCurProgress < row->mMaxProgress)
		return Progress::Begun;
	return item->bGetReward ? Progress::Taken : Progress::Ready;
}
}

void UIPlayerInfoSgl::Open(const std::string &uuid, bool isFightTeam)
{
	if (Ref<UIPlayerInfo> window = UIWindowSgl::Open())
		window->Open(uuid, isFightTeam);
}

void UIPlayerInfo::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_GLOBAL_CMD_PLAYERINFOREFRESH, Bind<&UIPlayerInfo::HandlePlayerInfoRefreshEvent>(this))
		.SubscribeEvent(EVENT_UI_FIGHTTEAM_UUID_QUEUE, Bind<&UIPlayerInfo::HandleFightTeamEvent>(this))
		.SubscribeEvent(EVENT_PLAYERINFO_REFRESHACHIEVEMENT, Bind<&UIPlayerInfo::HandleAchievementEvent>(this))
		.SubscribeEvent(EVENT_PLAYERINFO_ACHIEVEMENTRED, Bind<&UIPlayerInfo::HandleAchievementRedEvent>(this))
		.SubscribeEvent(EVENT_PLAYERINFO_ACHIEVEMENT_RECEIVE, Bind<&UIPlayerInfo::HandleAchievementReceiveEvent>(this));
	mTabList->onTabDelegate.Add(Bind<&UIPlayerInfo::HandleTabEvent>(this));
	mGrid->onSetCell.Set(Bind<&UIPlayerInfo::HandleSetCell>(this));
	mGrid->FadeInOnce();
}

void UIPlayerInfo::Open(const std::string &strUUID, bool IsFightTeam)
{
	bIsFightTeam = IsFightTeam;
	mStrUUID = strUUID;
	mPlayer = {};
	mAchievementList.clear();
	mAchievementRedObj->SetActive(false);
	mRoot->SetActive(false);
	mAchievementObj->SetActive(false);
	mTabList->OnTapClick(enPlayerInfoTab_Info);
	PlayerSystem::SendAchievementRedRequest(MainTasks);
	PlayerSystem::SendAchievementRedRequest(OtherTasks);
}

void UIPlayerInfo::NameTabs()
{
	const int profile = IsOwn() ? peopleText::KEY_PLAYERINFO_MYDES : peopleText::KEY_PLAYERINFO_OTHERDES;
	mLabelDes->SetText(TextOf(profile));
	mTabList->SetTabListAndName(
		{enPlayerInfoTab_Info, enPlayerInfoTab_Achievement}, {profile, peopleText::KEY_PLAYERINFO_ACHIEVEMENT});
	mTabList->SetDisplay(mTabIndex);
}

bool UIPlayerInfo::IsOwn() const
{
	return mPlayer && mPlayer->mUUID == OwnProfile()->mUUID;
}

void UIPlayerInfo::HandleTabEvent(int index)
{
	mTabIndex = index;
	if (index == enPlayerInfoTab_Achievement)
		SendAchievementQuery();
	else
		PlayerSystem::SendQueryPlayerInfoRequest(mStrUUID);
	SetDisplay();
}

void UIPlayerInfo::SendAchievementQuery()
{
	PlayerSystem::SendQueryAchievementRequest(mStrUUID, MainTasks);
}

void UIPlayerInfo::HandlePlayerInfoRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event)
{
	if (!event.IsAbout(mStrUUID))
		return;
	if (event.isSuccess != 0) {
		SampleTipsSgl::Open(TextOf(peopleText::PlayerIsGone), TipsType::Warn);
		return CallLater<&UIPlayerInfo::OnCloseEvent>(0); // after the other answers of this frame
	}
	mPlayer = event.mPlayerInfo;
	OwnSystem<TankSystem>()->mPlayInfoData = mPlayer;
	SetDisplay();
}

// The team comes in a separate answer, which not every server sends.
void UIPlayerInfo::HandleFightTeamEvent(const EventArgs_FightTeamQUEUEUUID &event)
{
	if (!event.data || !mPlayer || event.data->strReqUUID != mPlayer->mUUID)
		return;
	const bool hasTeam = event.data->iResult == 0;
	mPlayer->mFightTeamUUID = hasTeam ? event.data->strFightTeamUUID : "";
	mPlayer->mFightTeam = hasTeam ? event.data->strFightTeamName : "";
	SetDisplay();
}

void UIPlayerInfo::HandleAchievementEvent(const EventArgs_PlayerAchievemnetQueue &event)
{
	if (!event.data || event.isUpdate || event.strPlayerUUID != mStrUUID)
		return;
	mAchievementList = event.data->szAchievementList;
	std::erase_if(mAchievementList,
		[](const auto &item) { return !PlayerFactory::GetInstance().GetAchievementItem(item->iAchievementID); });
	std::ranges::stable_sort(mAchievementList, {}, StageOf);
	const bool canTake = !mAchievementList.empty() && StageOf(mAchievementList[0]) == Progress::Ready;
	mAchievementRedObj->SetActive(canTake && IsOwn());
	SetDisplay();
}

// The red dot is only for the player's own achievements, and only for main tasks, as the page lists no others.
void UIPlayerInfo::HandleAchievementRedEvent(const EventArgs_AchievementeRed &event)
{
	if (event.data && event.data->iAchievementItemType == MainTasks)
		mAchievementRedObj->SetActive(event.data->bIsRed && mStrUUID == OwnProfile()->mUUID);
}

// The task's own window shows the reward. This one only requests the list again.
void UIPlayerInfo::HandleAchievementReceiveEvent(const EventArgs_AchievementeReceive &event)
{
	if (event.data && mTabIndex == enPlayerInfoTab_Achievement)
		CallLater<&UIPlayerInfo::SendAchievementQuery>(0.3f);
}

void UIPlayerInfo::SetDisplay()
{
	const bool isProfile = mTabIndex == enPlayerInfoTab_Info;
	mRoot->SetActive(isProfile && mPlayer);
	mAchievementObj->SetActive(!isProfile);
	NameTabs();
	if (!isProfile)
		return mGrid->SetCount(int(mAchievementList.size()));
	if (!mPlayer)
		return;
	ShowPerson();
	ShowSignature();
	ShowTeam();
	ShowCounters();
}

void UIPlayerInfo::ShowPerson()
{
	mPerson->Show(*mPlayer);
	mLabelAge->SetText(mPlayer->mAge > 0 ? Format(TextOf(peopleText::Age), mPlayer->mAge) : "");
	mLabelLevel->SetText(LevelText(mPlayer->mPlayerLevel));
	mLabelUUID->SetText(PublicIdOf(*mPlayer));
	mActionWidget->SetActive(!IsOwn());
	mTime->GetObject().SetActive(!IsOwn());
	if (IsOwn())
		return;
	mTime->SetText(mPlayer->mLastOnLineDsc > 0 ? timeTexts::LastHere(mPlayer->mLastOnLineDsc)
											   : TextOf(peopleText::KEY_FANSSTATE_ONLINE));
	mFollow->Show(mPlayer);
}

void UIPlayerInfo::ShowSignature()
{
	const std::string &line = mPlayer->mSignature;
	mSpriteXiu->SetActive(IsOwn());
	mSignInput->GetObject().SetActive(IsOwn());
	mLabelSignature->GetObject().SetActive(!IsOwn());
	mLabelSignature->SetText(Readable(line));
	if (!mSignInput->HasFocus())
		mSignInput->SetText(line);
}

void UIPlayerInfo::ShowTeam()
{
	const auto &rank = SegmentManager::GetInstance().GetSegmentItem(mPlayer->mSegmentID);
	const auto &teamRank = TeamSegmentManager::GetInstance().GetSegmentItem(mPlayer->mTeamSegmentID);
	mDanStars->Show(mPlayer->mSegmentStars, rank ? rank->mMaxStar : 0);
	mRankStars->Show(mPlayer->mTeamSegmentStars, teamRank ? teamRank->mMaxScore : 0);
	mLabelTeamSegmentPoint->SetText(
		teamRank ? Format(TextOf(peopleText::KEY_PLAYERINFO_TEAMSEGMENT_POINT), mPlayer->mTeamSegmentStars % 100) : "");
	const bool hasTeam = !mPlayer->mFightTeam.empty();
	SetButtonColor(*mSpriteFightTeamBtn, *mLabelFightTeam, hasTeam ? ButtonColor::Blue : ButtonColor::Grey);
	mLabelFightTeam->SetText(hasTeam ? mPlayer->mFightTeam : TextOf(peopleText::KEY_PLAYERINFO_NOTEAM));
}

void UIPlayerInfo::ShowCounters()
{
	mLabelCapNum->SetText(ToText(mPlayer->mCapNum));
	mLabelKD->SetText(mPlayer->mSurvival != 0 ? Format("{0:0.00}", mPlayer->mSurvival) : "0");
	mLabelFocus->SetText(ToText(mPlayer->mFocusNum));
	mLabelFan->SetText(ToText(mPlayer->mFanNum));
	mLabelTeamGood->SetText(ToText(mPlayer->mTeamGoodNum));
	mLabelGood->SetText(ToText(mPlayer->mGoodNum));
}

void UIPlayerInfo::HandleSetCell(QVBaseCellScript &cell)
{
	static_cast<UIAchievementItemScript &>(cell).SetDisPlay(
		mAchievementList.at(cell.Index()), mStrUUID == OwnProfile()->mUUID || IsOwn());
}

void UIPlayerInfo::OnCloseEvent()
{
	UIPlayerInfoSgl::PopHidden();
}

void UIPlayerInfo::OnSaveSign()
{
	const TypedText line =
		TypedText::Take(*mSignInput, {.places = 60, .whenReserved = peopleText::KEY_INPUT_RESERVED_WORLDS});
	if (line.complaint)
		return SampleTipsSgl::Open(TextOf(line.complaint));
	const RecordRef<PlayInfoData> own = OwnProfile();
	PlayerSystem::SendChangePlayerInfoRequest(own->mPortraitID, own->mName, own->mAge, SexOf(*own), line.text);
	Preferences::SetText(LocalConstKey::Signature, line.text);
	own->mSignature = line.text;
	OwnPlayer::Get()->SetPlayInfoData(own);
	SampleTipsSgl::Open(TextOf(peopleText::KEY_PLAYERINFO_SIGNCHANGE));
}

void UIPlayerInfo::JoinFightClick()
{
	SampleTipsSgl::Open(TextOf(peopleText::KEY_FUNC_NOOPEN));
}

void UIPlayerInfo::OnFightTeamClick()
{
	if (mPlayer->mFightTeamUUID.empty())
		return;
	OnCloseEvent();
	JoinFightClick(); // there is no window for teams
}
