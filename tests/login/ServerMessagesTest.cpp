#include "login/ServerMessages.h"

#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "login/LoginManager.h"
#include "model/ServerEvents.h"
#include "model/SignedIn.h"
#include "records/gs_battle_skill.h"
#include "records/gs_login.h"
#include "records/gs_progress.h"

using namespace GSProto;

class ServerMessages : public SignedIn {};

TEST_F(ServerMessages, TasksThatAreDoneMarkTheirTabs)
{
	const int stock = 31;
	Add<QVGame::DayTask>({.mID = 1, .mType = 0});
	Add<QVGame::DayTask>({.mID = 2, .mType = 0, .mIsPassTitan = 1});
	Add<QVGame::DayTask>({.mID = 3, .mType = 3});
	Add<QVGame::VitalityReward>({.mID = 1, .mNeed = 20, .mAward = "1#1#" + std::to_string(stock)});
	Load();
	struct Case {
		std::vector<DayTaskData> tasks;
		int activity;
		bool isTaken;
		RedTipType day, activityTab;
	};
	const DayTaskData done1{.iTaskID = 1, .iGetRewardStatus = 1}, done2{.iTaskID = 2, .iGetRewardStatus = 1},
		done3{.iTaskID = 3, .iGetRewardStatus = 1}, taken1{.iTaskID = 1, .iGetRewardStatus = 2},
		unknown{.iTaskID = 9, .iGetRewardStatus = 1};
	const Case cases[] = {
		{{taken1, unknown}, 0, false, RedTipType::None, RedTipType::None},
		{{done2}, 0, false, RedTipType::Warning, RedTipType::None},
		{{done1, done2}, 0, false, RedTipType::Normal, RedTipType::None},
		{{done3}, 19, false, RedTipType::None, RedTipType::Normal},
		{{}, 20, false, RedTipType::Normal, RedTipType::None},
		{{}, 20, true, RedTipType::None, RedTipType::None},
	};
	auto &marks = Hear<EventArgs_DayTaskRedPoint>(EVENT_DAYTASK_REDPOINT);
	for (const Case &entry : cases) {
		marks.clear();
		OwnProfile()->mTaskActivity = entry.activity;
		OwnProfile()->mShopItemList = {ShopItem{.iProductID = stock, .iAlreadyBuyCount = entry.isTaken}};
		SCMessage message{.iCmd = CMD_DAY_TASK_REQ};
		message.scDayTaskReq.Make().stTaskDataList.assign(entry.tasks.begin(), entry.tasks.end());
		HearServer(message);
		ASSERT_EQ(marks.size(), 2u);
		EXPECT_EQ(marks[0].mType, entry.day);
		EXPECT_EQ(marks[1].mType, entry.activityTab);
	}
}

TEST_F(ServerMessages, NoticesWaitForTheirTurn)
{
	LoginManager &login = LoginManager::GetInstance();
	SCMessage message{.iCmd = CMD_NOTIFY};
	HearServer(message);
	EXPECT_EQ(login.GetBannerContent(), "");
	for (const char *text : {"first", "second"}) {
		message.scNotify = CMD_NOTIFY_SC{.strMessage = text};
		HearServer(message);
	}
	EXPECT_EQ(login.GetBannerContent(), "first");
	login.RemoveBannerContent();
	EXPECT_EQ(login.GetBannerContent(), "second");
	login.RemoveBannerContent();
	login.RemoveBannerContent();
	EXPECT_EQ(login.GetBannerContent(), "");
}

TEST_F(ServerMessages, NewTimesOfSkillsAreToldAlsoWhereNoneIsNamed)
{
	auto &told = Hear<EventArgs_SkillCDChg>(EVENT_SKILLCDCHG);
	HearServer({.iCmd = CMD_SKILL_CD_CHG});
	HearServer({.iCmd = CMD_SKILL_CD_CHG,
		.scSkillCDChg = CMD_SKILL_CD_CHG_SC{.szChgSkillCDList = {SKillCDInfo{.iSkillID = 3, .iCDTime = 5}}}});
	ASSERT_EQ(told.size(), 2u);
	EXPECT_FALSE(told[0].data);
	EXPECT_EQ(told[1].data->szChgSkillCDList.at(0)->iCDTime, 5);
}
