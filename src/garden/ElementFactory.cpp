#include "garden/ElementFactory.h"

#include "config/AwardList.h"
#include "config/TableOwnerMaking.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "garden/rules/ElementId.h"

#include <algorithm>
#include <functional>
#include <map>

template class TableOwner<ElementFactory>;

using namespace QVGame;

namespace {
// The rows that pass a test, in the order of the table.
template <class Row, class Test>
std::vector<Row> Select(const std::vector<Row> &rows, Test test)
{
	std::vector<Row> selected;
	for (const Row &row : rows)
		if (test(*row))
			selected.push_back(row);
	return selected;
}
}

void ElementFactory::Initlize()
{
	LoadTables(mElementDic, mNoticeBoxDic, mElementProduceDic, mParkRewardsDic, mPetRewardsDic);
}

const ElementItem &ElementFactory::KindItem(int id) const
{
	static const QVGame::ElementItem unknown;
	const auto &row = ElementItem(elementId::KindOf(id));
	return row ? *row : unknown;
}

bool ElementFactory::IsCanCombine(int id) const
{
	const auto &row = ElementItem(id);
	return row && (row->mNextId > 0 || !row->mTuvoEggNextId.empty());
}

std::vector<GSProto::AwardUnit> ElementFactory::ElementsWith(int item, int count) const
{
	std::map<int, int, std::greater<>> kinds; // by amount: the element with the lowest id, the usual one
	for (const auto &row : mElementDic.Rows())
		if (const std::vector<Award> gains = ReadAwardList(row->mClickEffect);
			gains.size() == 1 && gains[0].type == GSProto::enAwardType_Item && gains[0].id == item &&
			gains[0].value > 0)
			if (int &kind = kinds[gains[0].value]; kind == 0 || row->mBlockID < kind)
				kind = row->mBlockID;
	std::vector<GSProto::AwardUnit> elements;
	for (auto kind = kinds.begin(); kind != kinds.end() && count > 0; kind++) {
		const auto &[each, element] = *kind;
		const bool isSmallest = std::next(kind) == kinds.end();
		const int needed = count / each + (isSmallest && count % each > 0);
		if (needed > 0)
			elements.push_back({.iType = GSProto::enAwardType_Element, .iId = element, .iVal = needed});
		count -= needed * each;
	}
	return elements;
}

bool ElementFactory::IsCollectable(int id) const
{
	const auto &row = ElementItem(id);
	return row && row->mNeedActionPoint > 0 && !row->mCollectId.empty();
}

bool ElementFactory::IsBuildable(int id) const
{
	const auto &row = ElementItem(id);
	return row && row->mNeedActionPoint > 0 && row->mBuildBlockId != 0;
}

std::string ElementFactory::GetBeActionTargetSFX(int id, int skinId) const
{
	const std::vector<std::string> sounds = Split(KindItem(id).mSFX_BeActionTarget, '#');
	return sounds[skinId >= 0 && skinId < int(sounds.size()) ? skinId : 0];
}

std::vector<RecordRef<ElementItem>> ElementFactory::GetElementItemListByType(int type) const
{
	return Select(mElementDic.Rows(), [=](const QVGame::ElementItem &row) { return row.mTypeId == type; });
}

// Relies on the table, in which the rows of a type stand together.
std::vector<std::vector<RecordRef<ElementItem>>> ElementFactory::GetElementItemListBySeriesType(int series) const
{
	std::vector<std::vector<RecordRef<QVGame::ElementItem>>> types;
	for (const auto &row : mElementDic.Rows()) {
		if (row->mSeriesTypeId != series)
			continue;
		if (types.empty() || types.back().front()->mTypeId != row->mTypeId)
			types.emplace_back();
		types.back().push_back(row);
	}
	return types;
}

int ElementFactory::ElementShopProducer(int id) const
{
	const auto &row = mElementProduceDic.FindFirst([id](const QVGame::ElementProduceItem &row) {
		return row.mElementProducer == id || row.mCookingElement == id || row.mFinishElement == id;
	});
	return row ? row->mElementProducer : 0;
}

std::vector<RecordRef<ElementProduceItem>> ElementFactory::ElementProduceItemList(int id) const
{
	return Select(mElementProduceDic.Rows(), [=](const QVGame::ElementProduceItem &row) {
		return row.mElementProducer == id || row.mCookingElement == id || row.mFinishElement == id;
	});
}

int ElementFactory::ElementProduceIByShopItem(int id) const
{
	const auto orders = ElementProduceItemList(id);
	return orders.empty() ? 0 : orders[0]->mID;
}

std::vector<RecordRef<ElementProduceItem>> ElementFactory::GetUnLockElementProduceListByLevel(int level) const
{
	return Select(
		mElementProduceDic.Rows(), [=](const QVGame::ElementProduceItem &row) { return row.mUnLockLevel == level; });
}

// A landscape keeps its element, and its points lead through all levels. A habitat has an element for each level: the
// most points of that element tell which level it is.
StepProgress ElementFactory::GetParkRewardsLevelExp(int id) const
{
	const auto &row = ParkRewardsItem(elementId::KindOf(id));
	if (!row)
		return {.max = 100};
	const std::vector<Step> steps = ReadStepList(row->mParkReward);
	const int points = elementId::CountOf(id);
	if (!isHabitat(id))
		return ProgressOf(steps, points);
	const int size = KindItem(id).mMaxPoint;
	const auto level = std::ranges::find(steps, size, &Step::end);
	return {.completed = level == steps.end() ? 0 : int(level - steps.begin()), .value = points, .max = size};
}

std::vector<GSProto::AwardUnit> ElementFactory::GetParkRewardsByExp(int beforeId, int afterId) const
{
	const auto &row = ParkRewardsItem(elementId::KindOf(afterId));
	std::string awards;
	for (const Step &step : ReadStepList(row ? row->mParkReward : ""))
		if (elementId::CountOf(beforeId) < step.end && elementId::CountOf(afterId) >= step.end)
			awards += (awards.empty() ? "" : "#") + step.awards;
	return ReadAwardUnits(awards);
}

bool ElementFactory::isHabitat(int id) const
{
	const auto &row = ParkRewardsItem(elementId::KindOf(id));
	return row && row->mType == 1;
}

// The first level that is not complete, or the last one.
ElementFactory::PetLevel ElementFactory::GetPetLevel(int petId, int exp) const
{
	PetLevel pet;
	for (const auto &row : mPetRewardsDic.Rows()) {
		if (row->mPetID != petId)
			continue;
		pet = {.level = pet.level + 1, .exp = exp, .need = row->mExp, .row = row};
		exp -= row->mExp;
		if (exp < 0)
			break;
	}
	return pet;
}

RecordRef<PetRewardsItem> ElementFactory::PetRewardsItem(int petId, int level) const
{
	const auto levels =
		Select(mPetRewardsDic.Rows(), [=](const QVGame::PetRewardsItem &row) { return row.mPetID == petId; });
	return level > 0 && level <= int(levels.size()) ? levels[level - 1] : RecordRef<QVGame::PetRewardsItem>();
}

int ElementFactory::PetNoticeID(int petId) const
{
	const auto first = PetRewardsItem(petId, 1);
	return first ? first->mTipsID : 0;
}

std::vector<int> ElementFactory::PetIDList() const
{
	std::vector<int> pets;
	for (const auto &row : mPetRewardsDic.Rows())
		if (pets.empty() || pets.back() != row->mPetID)
			pets.push_back(row->mPetID);
	return pets;
}

std::vector<int> ElementFactory::ShopOrderIDs() const
{
	std::vector<int> shops;
	for (const auto &order : mElementProduceDic.Rows())
		if (!std::ranges::count(shops, order->mElementProducer))
			shops.push_back(order->mElementProducer);
	return shops;
}

void ElementFactory::SendElementToMap(int id, Vec3 worldPosition)
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_TUVO_UITOMAP_ELEMENT, {id, worldPosition});
}
