#include "config/LocManager.h"
#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "model/GameManager.h"
#include "platform/AdManager.h"
#include "screens/home/ConsentScripts.h"
#include "screens/home/FenroSetUpScript.h"
#include "support/HomeGame.h"
#include "support/ScreenTest.h"
#include "support/ScriptedServices.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>

// The windows about the player's data and about deleting his account, with the home server.
class Privacy : public HomeGame {
protected:
	Privacy()
	{
		seesWindows = true;
		player.Pass(0.5f);
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
	}
	~Privacy() override { SetService<Ads>(nullptr); }

	// Waits as long as a player who reads the question, then taps the button.
	void Answer(const std::string &button)
	{
		player.Pass(0.6f);
		player.Click("FenroCommonPrivacyPolicyMessageBox/Root/" + button);
	}
};

static const std::string privacy = "FenroCommonPrivacyPolicyMessageBox/Root/";

TEST_F(Privacy, DataAreNoLongerSoldAfterTwoQuestions)
{
	AdManager &ads = AdManager::GetInstance();
	FenroCommonPrivacyPolicyMessageBoxScript::Open("normal");
	player.Pass(0.7f);
	player.Click(privacy + "Page1/SaleInfo");
	Answer("YesNoPage3/Back");
	Answer("Page1/SaleInfo");
	Answer("YesNoPage3/Ok2");
	Answer("YesNoPage3/Cancel");
	EXPECT_TRUE(ads.GetPersonalInformation());
	Answer("Page1/SaleInfo");
	Answer("YesNoPage3/Ok2");
	Answer("YesNoPage3/Ok");
	EXPECT_FALSE(ads.GetPersonalInformation());
	Answer("Page1/SaleInfo");
	EXPECT_TRUE(ads.GetPersonalInformation()) << "allowing it takes no question";
}

TEST_F(Privacy, TheFirstAnswerOpensTheGarden)
{
	for (const auto &[button, isAllowed] : {std::pair("Forbid", false), {"Begin", true}}) {
		const Ref<TileMapEditorManager> before = TileMapEditorManager::instance;
		FenroSetUpScript::Open();
		FenroCommonPrivacyPolicyMessageBoxScript::Open("init");
		Answer(std::string("InitPage4/") + button);
		EXPECT_TRUE(player.PassUntil([&] {
			return TileMapEditorManager::instance && TileMapEditorManager::instance != before && BoardStands();
		}));
		EXPECT_EQ(AdManager::GetInstance().GetPersonalInformation(), isAllowed);
		EXPECT_FALSE(player.Sees("FenroSetUp"));
	}
}

TEST_F(Privacy, AnAccountEndsWhenTheServerSaysSo)
{
	const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
	ASSERT_FALSE(account.empty());
	FenroCommonPrivacyPolicyMessageBoxScript::Open("normal");
	player.Pass(0.7f);
	player.Click(privacy + "Page1/Delete");
	Answer("YesNoPage2/Ok");
	Answer("LastQuestion/Cancel");
	server->RefuseNext(GSProto::CMD_RS_DELACCOUNT);
	for (int attempt = 0; attempt < 2; attempt++) {
		EXPECT_EQ(Preferences::GetText(LocalConstKey::UserUUID), account) << "the server has refused";
		Answer("Page1/Delete");
		Answer("YesNoPage2/Ok");
		Answer("LastQuestion/Ok");
		player.Pass(1);
	}
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees(privacy + "YesNoPage2/Ok2"); }));
	EXPECT_EQ(Preferences::GetText(LocalConstKey::UserUUID), "");
	UIRootCacheManager::GoBack();
	player.Pass(0.6f);
	EXPECT_TRUE(World::HasQuit()) << "nobody plays on in a garden without an account";

	Kill();
	Start();
	EXPECT_NE(Preferences::GetText(LocalConstKey::UserUUID), account);
}

TEST_F(Privacy, WhoeverPressesTheBackKeyBeforeTheServerAnswersIsToldThatHisAccountHasEnded)
{
	FenroCommonPrivacyPolicyMessageBoxScript::Open("normal");
	Answer("Page1/Delete");
	Answer("YesNoPage2/Ok");
	server->HoldAnswers(GSProto::CMD_RS_DELACCOUNT);
	Answer("LastQuestion/Ok");
	player.Pass(0.5f);
	UIRootCacheManager::GoBack();
	player.Pass(1);
	server->ReleaseAnswers();
	player.Pass(1);
	EXPECT_EQ(Preferences::GetText(LocalConstKey::UserUUID), "");
	EXPECT_TRUE(player.Sees(privacy + "YesNoPage2/Ok2"));
}

// This holds however fast the taps are, wherever on the button, from whichever window, and even after one "OK".
TEST_F(Privacy, NobodyDeletesAnAccountByTappingOnOneSpot)
{
	const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
	const auto openForAll = [] { FenroCommonPrivacyPolicyMessageBoxScript::Open("normal"); };
	const auto openWithConsent = [this] {
		FenroGDPRTipScript::Open(false);
		player.Pass(0.7f);
		player.Click("FenroGDPRTip/Root/Frame/Page1/Other");
		player.Pass(0.6f);
		player.Click("FenroGDPRTip/Root/Frame/Page2/Main");
	};
	const std::string ofAll = privacy + "Page1/Delete", withConsent = "FenroGDPRTip/Root/Frame/Page3/Delete";
	const auto after = [this](const std::string &button, const std::function<void()> &open) {
		return [=, this] {
			open();
			player.Pass(0.7f);
			player.Click(button);
		};
	};
	const std::pair<std::string, std::function<void()>> buttons[] = {{withConsent, openWithConsent},
		{"MessageBox/Root/Frame/Right", after(withConsent, openWithConsent)}, {ofAll, openForAll},
		{privacy + "YesNoPage2/Ok", after(ofAll, openForAll)}};
	for (const auto &[button, open] : buttons)
		for (const float aside : {-0.45f, 0.f, 0.45f})
			for (const auto &[pause, taps] : {std::pair(0.1f, 40), {0.7f, 6}}) {
				SCOPED_TRACE(testing::Message() << button << " at " << aside << ", each " << pause << " s");
				UIMessageBoxSgl::DestroyInstance();
				UIRootCacheManager::DoClear();
				open();
				player.Pass(0.7f);
				const Vec2 place =
					player.PlaceOf(button) + Vec2(aside * player.Find(button).Get<Widget>()->LocalArea().Width(), 0);
				for (int i = 0; i < taps; i++) {
					player.Click(place);
					player.Pass(pause);
				}
				ASSERT_EQ(Preferences::GetText(LocalConstKey::UserUUID), account);
				ASSERT_FALSE(player.Sees("NetTips")) << "the server is asked";
			}
	EXPECT_EQ(player.Read(privacy + "LastQuestion/LabelTitle"), "Are you absolutely sure?") << "he is still asked";
}

// On an upright screen the button that leaves the game lies below the answers.
TEST_F(Privacy, WhoeverGoesOnTappingStaysInTheGame)
{
	ThisDevice().SetScreenSize({640, 1136});
	FenroSetUpScript::Open();
	FenroGDPRTipScript::Open(false);
	player.Pass(0.7f);
	player.Click("FenroGDPRTip/Root/Frame/Page1/Other");
	player.Pass(0.7f);
	player.Click("FenroGDPRTip/Root/Frame/Page2/Main");
	player.Pass(0.7f);
	player.Click("FenroGDPRTip/Root/Frame/Page3/Delete");
	player.Pass(0.7f);
	const Vec2 spot = player.PlaceOf("MessageBox/Root/Frame/Right");
	for (int taps = 0; taps < 20; taps++) {
		player.Click(spot);
		player.Pass(0.2f);
	}
	EXPECT_FALSE(player.Sees("FenroGDPRTip"));
	EXPECT_FALSE(World::HasQuit());
	EXPECT_TRUE(player.Sees("FenroSetUp"));
}

// When no answer has come, the game does not claim anything: the next sign-in shows whether the account still exists.
TEST_F(Privacy, WhetherAnAccountHasEndedIsToldByTheServer)
{
	for (const bool isHeard : {false, true}) {
		SCOPED_TRACE(isHeard);
		const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
		FenroCommonPrivacyPolicyMessageBoxScript::Open("normal");
		Answer("Page1/Delete");
		Answer("YesNoPage2/Ok");
		player.Pass(0.6f);
		if (isHeard)
			server->HoldAnswers(GSProto::CMD_RS_DELACCOUNT);
		else
			server->BreakLine(0, Line::Unnoticed);
		player.Click(privacy + "LastQuestion/Ok");
		EXPECT_TRUE(player.PassUntil([this] { return player.Sees("MessageBox/Root/Frame"); }, 60));
		player.Pass(0.5f);
		std::string told;
		for (const Ref<Label> &line : player.Find("MessageBox/Root/Frame/ShowContext1").GetAllBelow<Label>())
			told += line->Text() + " ";
		EXPECT_THAT(told,
			testing::StartsWith(isHeard ? "Your account is deleted, as you asked." : "Your account is still there"));
		EXPECT_EQ(Preferences::GetText(LocalConstKey::UserUUID), isHeard ? "" : account);
		player.Click(isHeard ? "MessageBox/Root/Frame/Right" : "MessageBox/Root/Frame/Middle");
		EXPECT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
		player.Pass(3);
		EXPECT_FALSE(player.Sees("MessageBox/Root/Frame"));
	}
}

// A country whose law asks for the player's consent to ads. It must be set before the game starts.
struct LawfulCountry {
	LawfulCountry() { Script<ScriptedAds, Ads>().rules = Ads::ConsentRules::Apply; }
	~LawfulCountry() { SetService<Ads>(nullptr); }
};
class Consent : private LawfulCountry, public ScreenTest {};

TEST_F(Consent, WhoRefusesSomethingIsRemindedAndCanComeBack)
{
	GameManager::GetInstance().CreateActorFromNet();
	AdManager &ads = AdManager::GetInstance();
	ads.EnableAd(true);
	player.Pass(0.2f);
	ads.ShowConsentDialog();
	player.Pass(0.7f);
	EXPECT_TRUE(ads.IsConsentComplete()) << "the first time all is on";
	player.Click("FenroGDPRTip/Root/Frame/Page1/Other");
	player.Click("FenroGDPRTip/Root/Frame/Page2/Main");
	player.Click("FenroGDPRTip/Root/Frame/Page3/Clause2");
	EXPECT_FALSE(ads.GetIsAgeRestrictedUser());
	Save("consent_choice");
	player.Click("FenroGDPRTip/Root/Frame/Page3/Main");
	player.Pass(0.6f);
	player.Click("FenroGDPRTip/Root/Frame/Page4/Main");
	player.Pass(0.7f);
	EXPECT_FALSE(player.Sees("FenroGDPRTip"));
	Save("consent_reminder");
	player.Click("FenroNeedGDPRTip/Badge");
	player.Pass(0.7f);
	EXPECT_FALSE(ads.GetIsAgeRestrictedUser());
	player.Click("FenroGDPRTip/Root/Frame/Page1/Main");
	player.Pass(0.7f);
	EXPECT_TRUE(ads.IsConsentComplete());
	EXPECT_FALSE(player.Sees("FenroNeedGDPRTip"));
}

class SmallWindows : public ScreenTest {};

TEST_F(SmallWindows, FewerThanFiveStarsAskWhatIsMissing)
{
	OpenWindow(enFuncName_Evaluate);
	player.Pass(0.5f);
	player.Click("Feedback/Root/Frame/4");
	EXPECT_TRUE(player.Sees("Feedback/Root/Frame/Store"));
	Save("rating_best");
	player.Click("Feedback/Root/Frame/3");
	EXPECT_FALSE(player.Sees("Feedback/Root/Frame/Store"));
	Save("rating_comment");
	player.Click("Feedback/Root/Frame/Ok");
	player.Click("Feedback/Root/Frame/0");
	EXPECT_EQ(player.Read("Feedback/Root/Frame/Text"), "Thank you! We read everything.");
}

TEST_F(SmallWindows, AreTidyInEveryLanguage)
{
	const std::pair<enFuncName, std::vector<Value>> windows[] = {{enFuncName_FenroGDPRTip, {false}},
		{enFuncName_FenroCommonPrivacyPolicyMessageBox, {"normal"}},
		{enFuncName_FenroCommonPrivacyPolicyMessageBox, {"init"}}, {enFuncName_Evaluate, {0}},
		{enFuncName_UnLockFenroTip, {std::vector{601, 643, 664}}}, {enFuncName_FenroVideoGamesCityHelp, {800000}},
		{enFuncName_FenroUniversalCrystalHelp, {36}}, {enFuncName_NoticeSuperFenro, {0}}};
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		int number = 0;
		for (const auto &[id, about] : windows) {
			OpenWindow(id, {about[0]});
			const std::string name = "small_" + language->mLanguage + std::to_string(++number);
			player.Pass(0.5f);
			Save(name);
			const auto top = UIRootCacheManager::GetInstance().Peek();
			ASSERT_TRUE(top) << id;
			if (id != enFuncName_Evaluate)
				ExpectTidy(*top->mObj->Find("Root/Frame"), name);
			player.Click((id == enFuncName_Evaluate ? "Feedback" : top->mObj->Name()) + "/Root/Frame/Close");
			player.Pass(0.7f);
			EXPECT_FALSE(UIRootCacheManager::GetInstance().isUIExist(id)) << id;
		}
	}
}
