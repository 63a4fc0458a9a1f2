#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/input/Touches.h"
#include "engine/ui/Button.h"
#include "model/Actor.h"
#include "model/Ledger.h"
#include "screens/home/FenroStaytunedScript.h"
#include "support/HomeGame.h"
#include "tutorial/ShownMove.h"
#include "windows/enFuncName.h"

#include <cstdlib>
#include <random>

// Somebody in a hurry: double taps, the wheel over lists, swipes while things fly, the back key in the middle. Whatever
// these hands do, nothing fails, every window closes afterwards, the next one comes, and all that lies on the board can
// be picked up. FENRO_HANDS sets how many times they play, FENRO_SEED the random seed.
class HastyHands : public HomeGame, public testing::WithParamInterface<int> {
protected:
	HastyHands() : HomeGame(true, false, GetParam())
	{
		const char *seed = std::getenv("FENRO_SEED");
		chance.seed(seed ? std::atoi(seed) : 1);
		seesWindows = true;
		player.Pass(1);
		BoardCounters::GetInstance().Add(eP_Gold, 5000);
		BoardCounters::GetInstance().Add(eP_MagicStick, 50);
	}

	// The buttons of the topmost window.
	static std::vector<Ref<Button>> Buttons()
	{
		const Ref<Object> windows = FindObject("UIRootCache");
		for (int i = windows->ChildCount(); i-- > 0;)
			if (Object &window = windows->Child(i); window.IsActive() && !window.IsMarked())
				if (const auto buttons = window.GetAllBelow<Button>(); !buttons.empty())
					return buttons;
		return {};
	}
	static Vec2 PlaceOf(const Ref<Button> &button)
	{
		const Object &object = button->GetObject();
		for (const Camera *camera : Camera::All())
			if (camera->layers.mask >> object.GetLayer() & 1)
				return Vec2(camera->WorldToScreen(object.Position()));
		return {};
	}

	Vec2 Somewhere()
	{
		std::vector<Ref<Button>> buttons = Buttons();
		if (buttons.empty())
			buttons = FindObject("UILoginRoot")->GetAllBelow<Button>();
		if (!buttons.empty() && chance() % 3 > 0)
			return PlaceOf(buttons[chance() % buttons.size()]);
		return {chance() % 1136, chance() % 640};
	}

	void DoSomething()
	{
		const Vec2 place = Somewhere();
		switch (chance() % 6) {
		case 0:
		case 1:
			did += Format("tap {0} {1}, ", int(place.x), int(place.y));
			player.Click(place);
			break;
		case 2:
			did += Format("taps {0} {1}, ", int(place.x), int(place.y));
			player.Click(place);
			player.Click(place);
			break;
		case 3: {
			const Vec2 to(chance() % 1136, chance() % 640);
			did += Format("swipe {0} {1} to {2} {3}, ", int(place.x), int(place.y), int(to.x), int(to.y));
			player.Drag(place, to);
			break;
		}
		case 4:
			did += Format("wheel {0} {1}, ", int(place.x), int(place.y));
			Input::Pointer(place);
			Input::Wheel(chance() % 2 ? 1 : -1);
			break;
		case 5:
			if (Buttons().empty()) // the back key would ask whether to leave the game
				break;
			did += "back, ";
			UIRootCacheManager::GoBack();
		}
		player.Pass(float(chance() % 4) * 0.1f);
		// These windows lead out of this garden.
		for (enFuncName out : {enFuncName_FenroSetUp, enFuncName_FenroMapSelect})
			if (UIRootCacheManager::GetInstance().isUIExist(out))
				UIRootCacheManager::DoPopUntil(out);
	}

	// Closes all windows; a question has to be answered. Returns false when a window stays open.
	bool AllCloses()
	{
		for (int i = 0; i < 30; i++) {
			player.Pass(1);
			const std::vector<Ref<Button>> before = Buttons();
			if (before.empty())
				return true;
			UIRootCacheManager::GoBack();
			player.Pass(1);
			if (const std::vector<Ref<Button>> after = Buttons(); !after.empty() && after[0] == before[0])
				player.Click(PlaceOf(after[chance() % after.size()]));
		}
		return false;
	}

	// Returns an element that is on its way, or 0 when all lie still.
	int Moving()
	{
		for (const PieceId piece : board().Pieces())
			if (const Piece &one = *board().Find(piece); one.isSliding || one.isJoining || one.isAway)
				return one.element;
		return 0;
	}

	std::mt19937 chance;
	std::string did;
	const LogListener listener{[this](LogLevel level, std::string_view text) {
		if (level == LogLevel::Error)
			ADD_FAILURE() << did << "\n" << text;
	}};
};

TEST_P(HastyHands, LeaveNothingStuck)
{
	const char *wanted = std::getenv("FENRO_HANDS");
	const int times = wanted ? std::atoi(wanted) : 3;
	for (int time = 0; time < times && !HasFailure(); time++) {
		did = Format("time {0}: ", time);
		for (int i = 0; i < 30; i++)
			DoSomething();
		ASSERT_TRUE(AllCloses()) << did << "\nstays: " << Buttons().at(0)->GetObject().Name() << " of "
								 << UIRootCacheManager::GetInstance().Peek()->mFunc;
		EXPECT_TRUE(player.PassUntil([this] { return Moving() == 0; }, 15)) << did << "\nstuck: " << Moving();
		EXPECT_TRUE(player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); }, 10)) << did;
		ShownMove::ClearTheView(); // a panel over a block holds back windows
		UIRootCacheManager::OpenTask(enFuncName_FenroStaytuned, FenroStaytunedScript::Open);
		EXPECT_TRUE(player.PassUntil(
			[] { return UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroStaytuned) || !Buttons().empty(); },
			10))
			<< did << "\nno window comes any more";
		EXPECT_TRUE(AllCloses()) << did;
	}
}

INSTANTIATE_TEST_SUITE_P(AtLevel, HastyHands, testing::Values(1, 6, 9, 12), testing::PrintToStringParamName());
