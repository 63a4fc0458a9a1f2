#include "engine/Camera.h"
#include "engine/Description.h"
#include "engine/Services.h"
#include "engine/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/TouchCamera.h"
#include "engine/ui/Widget.h"
#include "garden/OpenMap.h"
#include "model/TankSystem.h"
#include "platform/HomeTill.h"
#include "platform/IAPTools.h"
#include "records/gs_economy.h"
#include "server/Request.h"
#include "support/HomeGame.h"
#include "windows/FenroUI.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <deque>
#include <map>
#include <set>

// Five quick taps on a button take no more from the player than one does. The test finds every window that opens by its
// number, the home screen, and the windows that open by a tap there, and presses all their buttons.
class HastyTaps : public HomeGame, public testing::WithParamInterface<int> {
public:
	static constexpr int Parts = 4; // the windows are divided into parts that can be tested at the same time

protected:
	static constexpr int SeenOfARow = 3; // how many buttons with one path are tested; all cells of a list do the same

	// The number of a window, or 0 for the home screen, and what is tapped from there on.
	struct Way {
		int window = 0;
		std::vector<std::string> taps = {};
	};
	using Owned = std::map<std::string, int>;

	struct CountingTill : HomeTill {
		void Confirm(const std::string &id) override
		{
			sold++;
			HomeTill::Confirm(id);
		}
		int sold = 0;
	};

	HastyTaps() : HomeGame(false, false, 12) { BeRich(); }
	~HastyTaps() override { SetService<Purchases>(nullptr); }

	void BeRich()
	{
		seesWindows = true;
		auto newTill = std::make_unique<CountingTill>();
		till = newTill.get();
		SetService<Purchases>(std::move(newTill));
		IAPTools::GetInstance().Init();
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [](Request &request) {
			auto assets = request.Load<GSProto::AccountAssets>();
			assets.iDiamond = 100'000;
			request.Save(assets);
		});
		TankSystem::SendQueryAssetsRequest();
		Rest(1);
	}
	void StartAnew()
	{
		Kill();
		Start();
		BeRich();
	}

	static void Rest(float seconds)
	{
		for (float passed = 0; passed < seconds; passed += 0.1f)
			World::Frame(0.1f);
	}
	// Whether the player is on his home map, and not on the way to another one.
	static bool IsAtHome()
	{
		return TileMapEditorManager::instance && BoardStands() && OpenMap::IsMainGame() && FindObject("UILoginRoot");
	}

	// The window on top, or else the home screen.
	static Object &Top()
	{
		const std::vector<Ref<Object>> windows = FindObject("UIRootCache")->Children();
		for (auto window = windows.rbegin(); window != windows.rend(); ++window)
			if ((*window)->IsActive() && !(*window)->IsMarked() && (*window)->GetBelow<Button>())
				return **window;
		return *FindObject("UILoginRoot");
	}

	// The buttons that a finger can reach now, by their path and their number among all of that path.
	static std::map<std::string, Vec2> Buttons()
	{
		const Object &top = Top();
		std::map<std::string, Vec2> buttons;
		std::map<std::string, int> count;
		for (const Ref<Button> &button : top.GetAllBelow<Button>()) {
			const Object &object = button->GetObject();
			std::string path = object.Name();
			for (Ref<Object> above = object.Parent(); above && above != top; above = above->Parent())
				path = above->Name() + "/" + path;
			const int number = count[path]++;
			const auto sees = [&](const Camera *camera) { return camera->layers.mask >> object.GetLayer() & 1; };
			const auto camera = std::ranges::find_if(Camera::All(), sees);
			if (number >= SeenOfARow || camera == Camera::All().end())
				continue;
			const Vec2 place((*camera)->WorldToScreen(object.ToWorld(Vec3(Widget::AreaOfAll(object).Centre(), 0))));
			if (TouchCamera::Find(place).object == object)
				buttons.emplace(path + " " + ToText(number), place);
		}
		return buttons;
	}

	// Closes all windows. A question is answered with no.
	void CloseAll()
	{
		for (int i = 0; i < 8 && Top().Name() != "UILoginRoot"; i++) {
			const Ref<Object> no = Top().Find("Root/Frame/Left");
			if (no && no->IsActive())
				no->Get<Button>()->TouchClicked();
			else
				UIRootCacheManager::GoBack();
			Rest(0.4f);
		}
		UIRootCacheManager::ForgetTasks();
		UIRootCacheManager::DoClear();
		Rest(0.5f);
	}

	// Taps on a button. Returns false when the button is not there any more.
	bool Tap(const std::string &button, int times)
	{
		const std::map<std::string, Vec2> buttons = Buttons();
		const auto found = buttons.find(button);
		for (int i = 0; i < times && found != buttons.end(); i++) {
			player.Click(found->second);
			player.Pass(0.1f);
		}
		return found != buttons.end();
	}

	static Value AboutOf(int window)
	{
		switch (window) {
		case enFuncName_FenroBuyMouthCard:
			return "com.kestrolan.fenro.pack8";
		case enFuncName_FenroTaskInfo:
			return 26;
		case enFuncName_FenroElementSeries:
			return 601;
		default:
			return 1;
		}
	}

	// Opens the window and taps on the buttons of the way. Returns false when it leads nowhere: some windows are about
	// things that only the game itself can name.
	bool Go(const Way &way)
	{
		if (!IsAtHome())
			StartAnew();
		CloseAll();
		for (const ePropId counter : {eP_Gold, eP_Energy, eP_Conch, eP_MagicStick})
			BoardCounters::GetInstance().Set(counter, 10'000);
		try {
			if (way.window != 0)
				OpenWindow(enFuncName(way.window), {AboutOf(way.window)});
		} catch (const std::exception &) {
			return false;
		}
		Rest(0.8f);
		return std::ranges::all_of(way.taps, [this](const std::string &button) {
			const bool isThere = Tap(button, 1);
			Rest(0.8f);
			return isThere && IsAtHome();
		});
	}

	Owned Count()
	{
		Owned owned{{"real money", -till->sold}};
		for (const Currency &currency : Currency::All())
			owned["counter " + ToText(int(currency.counter))] = BoardCounters::GetInstance().Get(currency.counter);
		for (const PieceId piece : board().Pieces())
			owned["element " + ToText(board().Find(piece)->element)]++;
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			for (const int element : bubble->iBlockIDs)
				owned["element " + ToText(element)]++;
		return owned;
	}

	// Returns what these taps take from the player.
	Owned LossBy(const Way &way, const std::string &button, int taps)
	{
		Owned lost;
		if (!Go(way))
			return lost;
		const Owned before = Count();
		Tap(button, taps);
		Rest(1);
		if (!IsAtHome())
			return lost;
		Owned after = Count();
		for (const auto &[what, count] : before)
			if (after[what] < count)
				lost[what] = count - after[what];
		return lost;
	}

	static bool IsWithin(const Owned &lost, const Owned &allowed)
	{
		return std::ranges::all_of(lost, [&](const auto &one) {
			const auto found = allowed.find(one.first);
			return found != allowed.end() && one.second <= found->second;
		});
	}

	// Fails if five taps take more than one. What is sold only once costs nothing the second time, so a suspicious
	// button is measured again, each time in a new game.
	void Compare(const Way &way, const std::string &button, const Owned &lost)
	{
		if (IsWithin(lost, LossBy(way, button, 1)))
			return;
		StartAnew();
		const Owned byOne = LossBy(way, button, 1);
		StartAnew();
		const Owned byMany = LossBy(way, button, 5);
		EXPECT_TRUE(IsWithin(byMany, byOne))
			<< "window " << way.window << ", " << testing::PrintToString(way.taps) << ", " << button << " takes "
			<< testing::PrintToString(byMany) << " in place of " << testing::PrintToString(byOne);
	}

	CountingTill *till = nullptr;
};

TEST_P(HastyTaps, TakeNoMoreThanOne)
{
	std::deque<Way> ways;
	std::set<std::string> withTurn, tapped, foreseen; // windows that are tested by themselves, and buttons
	for (int window = 0; window < enFuncName_Max; window++) {
		const WindowRow *row = FindWindow(enFuncName(window));
		const Description *screen = row ? Description::Find(row->className) : nullptr;
		const bool opens = screen && screen->IsA(FenroUI::StaticDescription()) && screen->FindOperation("Open");
		if ((window == 0 || opens) && Go({window})) {
			withTurn.insert(Top().Name());
			if (window % Parts == GetParam())
				ways.push_back({window});
		}
	}
	for (; !ways.empty(); ways.pop_front()) {
		const Way way = ways.front();
		if (!Go(way))
			continue;
		const std::string window = Top().Name();
		const std::map<std::string, Vec2> buttons = Buttons();
		for (const auto &[button, place] : buttons)
			foreseen.insert(window + "/" + button);
		for (const auto &[button, place] : buttons) {
			if (!tapped.insert(window + "/" + button).second)
				continue;
			const Owned lost = LossBy(way, button, 5);
			if (!IsAtHome())
				continue;
			// New buttons that the taps have brought are tested later.
			bool isNew = false;
			if (const std::string next = Top().Name(); next == window || !withTurn.contains(next))
				for (const auto &[other, there] : Buttons())
					isNew |= foreseen.insert(next + "/" + other).second;
			if (isNew) {
				ways.push_back(way);
				ways.back().taps.push_back(button);
			}
			if (!lost.empty())
				Compare(way, button, lost);
		}
	}
	EXPECT_GT(tapped.size(), 10u) << "it finds no buttons";
}

INSTANTIATE_TEST_SUITE_P(Part, HastyTaps, testing::Range(0, HastyTaps::Parts), testing::PrintToStringParamName());
