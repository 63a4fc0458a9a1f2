#include "support/Shapes.h"

#include "support/HomeGame.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

// The windows of the board, for a player who has signed in.
class BoardShapes : public HomeGame {
protected:
	BoardShapes() { seesWindows = true; }
};

TEST_F(BoardShapes, EveryWindowLiesOnTheScreen)
{
	const std::pair<enFuncName, Value> windows[] = {{enFuncName_FenroMarket, 0}, {enFuncName_FenroOrderShop, 0},
		{enFuncName_FenroDailyTask, 0}, {enFuncName_FenroSetUp, 0}, {enFuncName_FenroStore, 0},
		{enFuncName_FenroMapSelect, 0}, {enFuncName_FenroTaskInfo, 26}, {enFuncName_FenroElementSeries, 601},
		{enFuncName_Language, 0}, {enFuncName_FenroBuyMouthCard, "com.kestrolan.fenro.pack8"},
		{enFuncName_FenroBuyDiamond, 0}, {enFuncName_FenroRedWorker, 3600}, {enFuncName_FenroStaytuned, 0},
		{enFuncName_FenroGDPRTip, 0}, {enFuncName_FenroCornAdTip, 0}};
	Shapes shapes(player, "/UILoginRoot");
	shapes.OnEach([&] {
		for (const auto &[window, about] : windows) {
			OpenWindow(window, {about});
			shapes.Check("window " + std::to_string(window));
		}
	});
}
