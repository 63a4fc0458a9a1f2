#include "config/LocManager.h"
#include "support/HomeGame.h"
#include "ui/Windows.h"
#include "ui/enFuncName.h"

// The windows of the days, the book, the activities and the other maps, over a new garden.
class Days : public HomeGame {
protected:
	Days()
	{
		seesWindows = true;
		player.Pass(0.5f);
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
	}
};

TEST_F(Days, TheirWindowsOpenAndClose)
{
	constexpr int None = 0, Hour = 3600, Building = 1;
	const std::pair<enFuncName, int> windows[] = {{enFuncName_FenroDailyTask, None},
		{enFuncName_FenroElementSeries, None}, {enFuncName_FenroMapSelect, None}, {enFuncName_FenroActivity, Building},
		{enFuncName_FenroCornAdTip, None}, {enFuncName_FenroEnergyActivity, Hour},
		{enFuncName_FenroBuildSpeedActivity, Hour}, {enFuncName_FenroGoldSpeedUpActivity, Hour},
		{enFuncName_FenroPearlMerchantsActivity, Hour}};
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		for (const auto &[id, about] : windows) {
			if (about == None)
				OpenWindow(id);
			else
				OpenWindow(id, {about});
			player.Pass(1);
			player.SavePicture(testing::TempDir() + "/days_" + language->mLanguage + "_" + std::to_string(id) + ".png");
			const auto top = UIRootCacheManager::GetInstance().Peek();
			ASSERT_TRUE(top && UIRootCacheManager::GetInstance().isUIExist(id)) << id;
			player.Click(top->mObj->Name() + "/Root/Frame/Close");
			player.Pass(0.7f);
			EXPECT_FALSE(UIRootCacheManager::GetInstance().isUIExist(id)) << id;
			UIRootCacheManager::DoClear();
			player.Pass(0.2f);
		}
	}
}
