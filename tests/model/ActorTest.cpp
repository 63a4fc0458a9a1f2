#include "model/SignedIn.h"

#include "core/TimeManager.h"
#include "engine/Preferences.h"
#include "model/Actor.h"
#include "model/TankSystem.h"
#include "net/PBNetworkWrapper.h"
#include "support/ScriptedServices.h"

class PlayersActor : public SignedIn {};

TEST_F(PlayersActor, HasNoMoreThanTheLastAccountSays)
{
	auto &events = GlobalEventManager::GetInstance();
	const Ref<Actor> player = GameManager::GetInstance().mActor;
	events.SetEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, EventArgs_RefreshProperty{OPER_PLUS, 5, 100, 7});
	events.SetEvent(EVENT_GLOBAL_MODIFY_PROPRERTY, EventArgs_RefreshProperty{OPER_PLUS, 1, 30, 2});
	EXPECT_EQ(player->GetDiamond(), 4);
	EXPECT_EQ(player->GetGold(), 70);
	EXPECT_EQ(player->GetCocoaBeans(), 5);
	player->Release();
	events.SetEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, EventArgs_RefreshProperty{OPER_ADD, 5, 100, 7});
	EXPECT_EQ(player->GetGold(), 0);
}

TEST_F(PlayersActor, OnlyTheNewestOneHearsTheServer)
{
	const int listeners = PBNetworkWrapper::mRecvEvent.Count();
	GameManager::GetInstance().CreateActorFromNet();
	EXPECT_EQ(PBNetworkWrapper::mRecvEvent.Count(), listeners);
	EXPECT_TRUE(OwnSystem<TankSystem>());
}

TEST_F(PlayersActor, NamesOfOthersAreKeptWhateverIsInThem)
{
	Preferences::SetText("StrNickNameDic", "a:x#b:y");
	EXPECT_EQ(Actor::GetStrNickName("b"), "y");
	Actor::SetStrNickName("b", "z");
	Actor::SetStrNickName("c", "w");
	EXPECT_EQ(Preferences::GetText("StrNickNameDic"), "a:x#b:z#c:w");
	Actor::SetStrNickName("b", "1:0 #b:% %23");
	EXPECT_EQ(Actor::GetStrNickName("b"), "1:0 #b:% %23");
	EXPECT_EQ(Actor::GetStrNickName("c"), "w");
	EXPECT_EQ(Actor::GetStrNickName("d"), "");
}

TEST_F(PlayersActor, BoundAccountsAreKnownByTheirKind)
{
	OwnProfile()->bindAccountIDList = {"Account_google*17", "Account_fbx", "other"};
	EXPECT_TRUE(Actor::IsSaveOnTheServer("google"));
	EXPECT_FALSE(Actor::IsSaveOnTheServer("fb"));
}

// A social network that never renews the token.
class Network : public ScriptedSocialNetwork {
public:
	int asked = 0;
	void RefreshToken(Handler<const Answer &> answer) override
	{
		asked++;
		Later([answer] { answer({}); });
	}
};

TEST_F(PlayersActor, ATokenThatIsNotRenewedIsAskedForLessAndLessOften)
{
	DateTime::SetClock(DateTime(2024, 1, 1));
	auto &network = Script<Network, SocialNetwork>();
	network.isSignedIn = true;
	network.expiry = DateTime(2024, 1, 3, 0, 0, 5);
	OwnProfile()->bindAccountIDList = {"Account_fb"};
	Actor::LoginSSO();
	const auto left = [] { return TimeManager::GetInstance().GetLeftTimeById("FBAccessTokenLeftTime"); };
	EXPECT_EQ(left(), 172'805);

	network.expiry = DateTime(2023, 12, 31);
	Actor::CheckFBAccessTokenTime();
	for (int wait : {60, 120, 240, 480, 960, 1920, 3600, 3600}) {
		World::Frame(0.02f);
		World::Frame(0.02f);
		EXPECT_EQ(left(), wait);
		const int asked = network.asked;
		for (int i = 0; i <= wait * 4 && network.asked == asked; i++)
			World::Frame(0.25f);
		EXPECT_EQ(network.asked, asked + 1);
	}
	SetService<SocialNetwork>(nullptr);
	DateTime::SetClock();
}
