#include "board/BoardCounters.h"
#include "config/GameRes.h"
#include "core/GlobalEventManager.h"
#include "model/Actor.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "support/PackedGame.h"

#include <gmock/gmock.h>

// The screen over the home map with the real data, for a player who has signed in.
class HomeScreen : public PackedGame {
protected:
	HomeScreen() : PackedGame("UILogo")
	{
		GameRes::Init();
		GameManager::GetInstance().CreateActorFromNet();
		for (int id = eP_Gold; id <= eP_Flower; id++)
			BoardCounters::GetInstance().SetFromServer(ePropId(id), 20);
		OwnProfile()->mPlayerLevel = 1;
		LoadScene("UILogin");
		player.Pass(0.1f);
	}

	static inline const std::string bar = "UILoginRoot/Panel/Container/TopRight/CurrencyProperty/Grid/";
	std::string Counter(const std::string &name) { return player.Read(bar + name); }
};

TEST_F(HomeScreen, GoldFliesIntoItsCounterShareByShare)
{
	BoardCounters::GetInstance().Add(eP_Gold, 25);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{eP_Gold, {-0.5f, -0.3f, 0}, 25, 0, true});
	EXPECT_EQ(Counter("D"), "[9d4114]20[-]");
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/flight.png");
	player.Pass(0.5f);
	EXPECT_EQ(Counter("D"), "[9d4114]26[-]") << "some have landed, each with its share";
	player.SavePicture(testing::TempDir() + "/landing.png");
	player.Pass(1.5f);
	EXPECT_EQ(Counter("D"), "[9d4114]45[-]");
	EXPECT_FALSE(player.Sees("UIRootCache/GoldAnimation"));
}
