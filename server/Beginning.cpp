#include "server/Beginning.h"

#include "engine/FormatError.h"
#include "records/gs_shared.h"
#include "server/Board.h"
#include "server/MainTasks.h"

namespace {
// The features that tutorials open: the bit of each in the guide step, and the level of its tutorial. A player who
// begins on a later level has them already.
constexpr struct {
	int bit, level;
} featuresOfGuides[] = {{0, 4}, {1, 4}, {2, 2}, {4, 5}, {13, 6}};

// The element of which the first tutorial builds the shop, and the shop itself, which brings the first tasks.
constexpr int PartOfShop = 201, Shop = 216;
// The element of the bees that wait under the first clouds to introduce themselves.
constexpr int Bee = 2999;

int ExperienceBefore(const GameData &data, int level)
{
	int sum = 0;
	for (const auto &row : data.levels.mSzDataList)
		if (row->mID < level)
			sum += row->mPlayerExp;
	return sum;
}
}

void CheckBeginning(const GameData &data)
{
	const int level = data.settings.level;
	const std::string &garden = data.settings.garden;
	const int highest = int(data.levels.mSzDataList.size());
	if (level < 1 || level > highest)
		throw FormatError("levels go from 1 to " + std::to_string(highest));
	if (garden.empty() || data.gardens.contains(garden))
		return;
	std::string known;
	for (const auto &[name, map] : data.gardens)
		known += " " + name;
	throw FormatError("there is no garden " + garden + " of the home's size, only" + known);
}

void BeginLater(Request &request)
{
	const int level = request.data.settings.level;
	const std::string &garden = request.data.settings.garden;
	if (!garden.empty())
		ChooseGarden(request, garden);
	if (level <= 1)
		return;
	auto assets = request.Load<GSProto::AccountAssets>();
	assets.iArenaMoney = ExperienceBefore(request.data, level);
	request.Save(assets);
	auto progress = request.Load<GSProto::AccountSegment>();
	for (const auto &feature : featuresOfGuides)
		if (feature.level < level)
			progress.iGuideStep |= 1 << feature.bit;
	request.Save(progress);
	PutTogether(request, PartOfShop, Shop);
	const QVGame::ElementItem *shop = FindRow(request.data.elements, &QVGame::ElementItem::mBlockID, Shop);
	const SkippedTasks skipped = SkipMainTasks(request, assets.iArenaMoney, shop ? shop->mTaskId : "");
	OpenAreas(request, skipped.areas);
	TakeFromOpenLand(request, Bee);
	if (garden.empty())
		PutOnOpenLand(request, skipped.elements);
}
