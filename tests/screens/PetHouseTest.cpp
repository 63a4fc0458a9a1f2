#include "elements/Tuvo.h"
#include "elements/TuvoLayer.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "records/gs_board.h"
#include "screens/board/PetScripts.h"
#include "support/LiveBoard.h"

namespace {
constexpr int Parcel = 1270, Bag = 4253, Blossom = 703, Egg = 561, Site = 857;
constexpr Cell place{20, 20}, site{22, 20};
}

// The small workers that learn by what they gather, and the house with their presents.
class PetHouse : public LiveBoard {
protected:
	PetHouse() { Begin({{place, Parcel}, {{24, 20}, Bag}, {site, Site}}); }

	static Ref<Tuvo> Pet()
	{
		for (const Ref<Tuvo> &tuvo : TuvoLayer::GetInstance().Tuvos())
			if (tuvo->m_BlockId == Blossom)
				return tuvo;
		return nullptr;
	}
	// Returns how many elements wait in bubbles over the board.
	static std::size_t CountPresents()
	{
		std::size_t count = 0;
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += bubble->iBlockIDs.size();
		return count;
	}
};

TEST_F(PetHouse, SomebodyComesOutOfAParcelAndBringsPresentsForWhatItLearns)
{
	Tap(place);
	ASSERT_TRUE(Pet());
	EXPECT_FALSE(board().At(place));
	EXPECT_FALSE(player.Sees("GuidePanel/Root/RoleDialog")) << "the player sees first who has come";
	Tap(site);
	player.Pass(3);
	EXPECT_FALSE(player.Sees("GuidePanel/Root/RoleDialog")) << "he reads the panel over a building site";
	FenroPetHouseScript::Open();
	player.Pass(3);
	EXPECT_FALSE(player.Sees("GuidePanel/Root/RoleDialog")) << "he reads a window";
	player.Click("FenroPetHouse/Root/Frame/Close");
	for (int i = 0; i < 5 && !player.Sees("GuidePanel/Root/RoleDialog"); i++) { // he plays on without a pause
		Tap({26, 20});
		player.Pass(0.8f);
	}
	ASSERT_TRUE(player.Sees("GuidePanel/Root/RoleDialog"));
	player.Click({400, 600});
	player.Pass(1);
	Tap({24, 20});
	EXPECT_EQ(board().Find(board().At({24, 20}))->element, Egg) << "it is here already";

	Pet()->GetRecord().Change().iExp = 45; // beyond its first two levels
	FenroPetHouseScript::Open();
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/pet_house.png");
	constexpr const char *gift = "FenroPetHouse/Root/Frame/Grid/703/Detail/Gift";
	for (int taken : {1, 2}) {
		const std::size_t before = CountPresents();
		player.Click(gift);
		player.Pass(0.5f);
		EXPECT_EQ(Pet()->LevelRewardNum(), taken);
		EXPECT_GT(CountPresents(), before) << "it is the player's at once";
	}
	EXPECT_FALSE(player.Sees(gift)) << "there is none for a level that is under way";
	player.Click("FenroPetHouse/Root/Frame/Close");
	player.Pass(0.5f);

	const Ref<Tuvo> second = TuvoLayer::GetInstance().CreateElementTuvo(Blossom, Vec3(0));
	second->GetRecord().Change().iExp = 45;
	FenroPetHouseScript::Open();
	player.Pass(0.5f);
	for (int taken : {1, 2}) {
		player.Click(gift);
		player.Pass(0.5f);
		EXPECT_EQ(second->LevelRewardNum(), taken) << "another one of its kind learns for itself";
	}
	EXPECT_FALSE(player.Sees(gift));
	player.Click("FenroPetHouse/Root/Frame/Close");
}

TEST_F(PetHouse, WhoeverHasLearntAllGetsEveryPresent)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	for (int kind : elements.PetIDList()) {
		int exp = 0, presents = 0;
		for (int level = 1; const auto row = elements.PetRewardsItem(kind, level); level++) {
			exp += row->mExp;
			presents += !row->mReward.empty();
		}
		const Ref<Tuvo> pet = TuvoLayer::GetInstance().CreateElementTuvo(kind, Vec3(0));
		pet->GetRecord().Change().iExp = exp;
		FenroPetHouseScript::Open();
		player.Pass(0.5f);
		const std::string gift = "FenroPetHouse/Root/Frame/Grid/" + std::to_string(kind) + "/Detail/Gift";
		for (int tries = 0; tries < 10 && player.Sees(gift); tries++) {
			player.Click(gift);
			player.Pass(0.5f);
		}
		EXPECT_EQ(pet->LevelRewardNum(), presents) << kind;
		player.Click("FenroPetHouse/Root/Frame/Close");
		player.Pass(0.5f);
	}
}
