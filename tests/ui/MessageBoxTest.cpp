#include "engine/Preferences.h"
#include "engine/ui/Widget.h"
#include "support/ScreenTest.h"
#include "ui/UIMessageBoxSgl.h"

// Questions and notices, as the player meets them.
class MessageBoxTest : public ScreenTest {
protected:
	OnEventCallBack Note()
	{
		return [this](enClickType type) { answers.push_back(type); };
	}

	std::vector<enClickType> answers;
	const MessageBoxData question{
		.mTitle = "Leave", .mContent = "Do you want to leave the game?", .mLeftBtnDes = "No", .mRightBtnDes = "Yes"};
};

TEST_F(MessageBoxTest, AQuestionStaysUntilItsCallerClosesIt)
{
	UIMessageBoxSgl::Open(question, Note());
	Save("question");
	player.Click("MessageBox/Root/Frame/Left");
	player.Click("MessageBox/Root/Frame/Right");
	EXPECT_EQ(answers, std::vector({enClickType::enType_NO, enClickType::enType_YES}));
	UIMessageBoxSgl::PopHidden();
	EXPECT_TRUE(player.Sees("MessageBox"));
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("MessageBox"));
}

TEST_F(MessageBoxTest, LongTextsStayInTheFrame)
{
	const std::pair<const char *, const char *> texts[] = {
		{"long_en",
			"<[url=player#42]Mia[/url]> has brought you <603>, <604> and even <642>. Put equal ones side by side: "
			"three become one better thing, and five become two of them. What is left over stays on the board."},
		{"long_zh", "<[url=player#42]米娅[/url]>给你带来了<603>、<604>，还有<642>。把相同的东西放在一起："
					"三个会变成一个更好的，五个会变成两个。剩下的会留在花园里，等你下次再用。"}};
	for (const auto &[name, text] : texts) {
		UIMessageBoxSgl::Open(
			{.mMessageBoxType = enMessageBoxType::enType_OK, .mTitle = "Mia", .mContent = text, .mMidBtnDes = "OK"});
		Save(name);
		const Object &body = player.Find("MessageBox/Root/Frame/ShowContext1");
		const Rect covered = Widget::AreaOfAll(body);
		EXPECT_LT(covered.Width(), 510) << name;
		EXPECT_LT(covered.Height(), 200) << name;
	}
}

TEST_F(MessageBoxTest, TheNextQuestionShowsNothingOfTheLast)
{
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_COST_CANCEL,
							  .mTitle = "Wake up",
							  .mContent = "Wake the bee <601> now?",
							  .mLeftBtnDes = "Later",
							  .mRightBtnDes = "Wake",
							  .mShowClose = false,
							  .mCost = 50},
		Note());
	Save("price");
	UIMessageBoxSgl::PopHidden();
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK, .mMidBtnDes = "Fine"}, nullptr);
	player.Pass(0.2f);
	ASSERT_TRUE(player.Sees("MessageBox")) << "it was about to close";
	EXPECT_TRUE(player.Sees("MessageBox/Root/Frame/Close"));
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/Left"));
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/Price"));
	EXPECT_EQ(player.Find("MessageBox/Root/Frame/ShowContext1/Content/Rows").ChildCount(), 0);
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("MessageBox")) << "nobody waits for the answer";
}

TEST_F(MessageBoxTest, ShowsCostsAPlayerAndWhereToGetMore)
{
	UIMessageBoxSgl::Open({.mContent = "This takes:",
							  .mLeftBtnDes = "No",
							  .mRightBtnDes = "Yes",
							  .mMessageBoxShowType = enMessageBoxShowType::enType_Cost,
							  .strCostXml = "1#1#500#1#2#30"},
		Note());
	Save("costs");
	EXPECT_EQ(player.Read("MessageBox/Root/Frame/ShowContext3/Grid/Cost1"), "30");
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/ShowContext3/Grid/Cost2"));

	UIMessageBoxSgl::Open({.mTitle = "A friend who has come from far away",
							  .mContent = "Would like to see your garden, and has brought a tulip.",
							  .mLeftBtnDes = "No",
							  .mRightBtnDes = "Yes",
							  .mMessageBoxShowType = enMessageBoxShowType::enType_Player,
							  .mPlayerName = "Mia",
							  .mIsMan = false,
							  .mHeadID = 1},
		Note());
	Save("player");
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/ShowContext3"));

	Preferences::SetInt("LanguageType", 1);
	UIMessageBoxSgl::Open(enMessageGetMoreType::enType_Gold);
	Save("gold");
	player.Click("MessageBox/Root/Frame/GetMore/JumpRight");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("MessageBox"));
	EXPECT_TRUE(answers.empty());
}
