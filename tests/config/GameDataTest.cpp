#include "core/GameData.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "config/PreRunManager.h"
#include "config/QVAudioSgl.h"
#include "config/SoundManager.h"
#include "core/AssetBundleMgr.h"
#include "core/NumberLists.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "garden/WeightedGroups.h"
#include "login/GameRes.h"
#include "support/BuildFolder.h"

#include <gmock/gmock.h>

// The game can read all that the packer has made of content/.
TEST(GameData, LoadsWithoutAComplaint)
{
	std::vector<std::string> log;
	const LogListener listener([&log](LogLevel level, std::string_view text) {
		if (level != LogLevel::Info)
			log.emplace_back(text);
	});
	SetShippedFolder(BuildFolder() + "/data");
	PreRunManager::GetInstance().Init();
	ConnectGameData();
	std::string outcome;
	AssetBundleMgr::InitlizeAssetBundle(
		[&outcome](bool isGood, const std::string &file) { outcome = isGood ? "good" : file; }, {});
	for (int frame = 0; frame < 20; frame++)
		World::Frame(0.03f);
	GameRes::Init();

	EXPECT_EQ(outcome, "good");
	EXPECT_EQ(PreRunManager::GetInstance().GetText(368), LocManager::GetInstance().GetText(368));
	EXPECT_NE(LocManager::GetInstance().GetText(368), "");
	EXPECT_TRUE(ItemFactory::GetInstance().GetItemOfCounter(1));
	EXPECT_TRUE(ElementFactory::GetInstance().ElementItem(601));
	const PlayerFactory &prices = PlayerFactory::GetInstance();
	EXPECT_GT(prices.TimeToDiamond(3600), 0);
	for (int wait = 60; wait < 3 * 86400; wait += 60) {
		EXPECT_LE(prices.TimeToDiamond(wait), prices.TimeToDiamond(wait + 60)) << wait << ": waiting makes it dearer";
		EXPECT_LE(prices.TimeToGold(wait), prices.TimeToGold(wait + 60)) << wait;
	}
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto isLetGo = [](const auto &row) { return row && row->mBlockCost == 0 && row->mBlockCostTip == 0; };
	for (int id = 0; id < 20000; id++) {
		const auto &row = elements.ElementItem(id);
		if (!row)
			continue;
		const auto &next = elements.ElementItem(row->mNextId);
		if (row->mBlockCostTip != 0) {
			EXPECT_FALSE(isLetGo(next)) << "the bin asks for " << id << ", but not for what three of them become";
		}
		// The book's first page has the shops, of which there is one each; the pages from the eleventh on are for other
		// maps.
		if (next && row->mSeriesTypeId > 1 && row->mSeriesTypeId < 11) {
			EXPECT_NE(next->mCombine2ArchiveType, "") << "five of " << id << " do not count for the tasks";
		}
		if (next && row->mTuvoActionSpeed == 0) {
			EXPECT_NE(row->mSFX_Combine, "") << "three of " << id << " come together in silence";
		}
		const bool givesByTap =
			row->mElementClickGetMax > 0 || row->mChangeOnClickInstantly > 0 || row->mLoveHeartParam > 0;
		if (givesByTap && row->mAutoClick == 0) {
			EXPECT_NE(row->mSFX_Click + row->mSFX_Output, "") << id << " gives in silence what a tap brings";
		}
		for (const WeightedGroup &gathered : ReadWeightedGroups(row->mCollectId)) {
			EXPECT_NE(elements.KindItem(gathered.elements.at(0)).mSFX_DropCollected, "")
				<< "a worker puts down what it has from " << id << " in silence";
		}
		if (!row->mElementShowLeftTime.empty() && row->mHumanCost == 0) {
			EXPECT_NE(row->mActionLockDes, "") << "the button over " << id << " says nothing while its time runs";
		}
		const std::vector<int> work = Global::SplitToIntArray(row->mElementLeftTime, '#');
		const auto &made = elements.ElementItem(work.size() == 2 ? work[1] : 0);
		if (made && row->mHumanCost > 0) {
			EXPECT_NE(row->mSFX_TimeEnd, "") << "the bees end their work at " << id << " in silence";
		}
		if (made && row->mHumanCost > 0 && !made->mCombineArchiveType.empty()) {
			EXPECT_NE(made->mElementTimeEndArchiveType, "") << "what the bees make of " << id << " counts for no task";
		}
	}
	EXPECT_TRUE(QVAudioSgl::GetInstance().GetAudioClip(enSound::KEY_UI_CLICK));
	EXPECT_THAT(log, testing::IsEmpty());
	World::End();
	SetShippedFolder("");
}
