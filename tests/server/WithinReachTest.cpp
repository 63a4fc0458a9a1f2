#include "config/AwardList.h"
#include "config/Levels.h"
#include "engine/Bundle.h"
#include "engine/Text.h"
#include "records/gs_shared.h"
#include "records/qv_board.h"
#include "server/Board.h"
#include "server/GameData.h"
#include "support/BuildFolder.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>
#include <vector>

// Checks that players can get every element that the tables ask for. Five hundred elements lead to each other, so
// nobody sees at a glance when one can no longer be made.
class WithinReach : public testing::Test {
protected:
	static constexpr int DropOfWater = 2951, FirstElement = 200, Counted = 100000, PlayerLevel = 2001;

	WithinReach()
	{
		const auto tables = Bundle::Open(folder + "/Android/bin");
		orders = Decode<QVGame::ElementProduce>(tables->Load("elementproduce")->bytes);
		Have(DropOfWater);
		// Most of the market waits until somebody has found its goods. Not so the first ones of each chain there, the
		// specials, the island's stall and the tools.
		constexpr int Chains = 3, Specials = 4, Island = 8, Tools = 9;
		for (const auto &stall : Decode<QVGame::FenroMaket>(tables->Load("fenromaket")->bytes).mSzDataList)
			if (const bool isAtHome = stall->mID == Chains || stall->mID == Specials;
				isAtHome || stall->mID == Island || stall->mID == Tools)
				for (const std::string *place : {&stall->mShopID1, &stall->mShopID2, &stall->mShopID3, &stall->mShopID4,
						 &stall->mShopID5, &stall->mShopID6, &stall->mShopID7})
					for (const std::string &row : Split(isAtHome ? FirstIfAlways(*place) : *place, '#'))
						if (const auto *goods = FindRow(data.shop, &QVGame::ShopItem::mID, TryReadInt(row).value_or(0)))
							Have(goods->mItemID);
		for (const auto &day : data.signIns.mSzDataList)
			for (const Award &award : ReadAwardList(day->mAward))
				if (award.type == GSProto::enAwardType_Element) {
					Have(award.id);
					mornings[day->mMonth].push_back(award.id);
				}
	}

	// Adds what lies on the maps, and what tasks bring. With `isTidy`, the home map has only what the bin does not
	// take.
	void HaveBoards(bool isTidy)
	{
		const auto have = [&](const std::string &number, bool isTidy) {
			const auto *element =
				FindRow(data.elements, &QVGame::ElementItem::mBlockID, TryReadInt(number).value_or(0));
			if (element && (!isTidy || element->mMoveable != 0 || element->mBlockCost != 0))
				Have(element->mBlockID);
		};
		for (const auto &[rule, map] : data.maps)
			for (const std::string &row : Split(map.elements, '\n'))
				for (const std::string &cell : Split(row, ','))
					have(cell, isTidy && rule == HomeMap);
		for (const auto &task : data.mainTasks.mSzDataList)
			for (const std::string &thing : Split(task->mOnStartCreateBlock, '|'))
				have(thing.substr(thing.rfind(',') + 1), isTidy);
	}

	// Returns the first goods of a place in the market, if they are always for sale: 521 for "521#0#0#0|522#0#0#1". A 1
	// at the end means that a player must have found them before.
	static std::string FirstIfAlways(const std::string &place)
	{
		const std::vector<std::string> first = Split(place.substr(0, place.find('|')), '#');
		return first.size() == 4 && first[3] == "0" ? first[0] : "";
	}

	void Have(int element)
	{
		if (element > Counted)
			element -= element % Counted;
		if (element <= FirstElement || !had.insert(element).second)
			return;
		const auto *row = FindRow(data.elements, &QVGame::ElementItem::mBlockID, element);
		if (!row)
			return;
		Have(row->mNextId);
		if (row->mBoxCost > 0)
			return; // what is inside is for sale
		for (int next : {row->mElementAfterClick, row->mAfterCollectId, row->mChangeBlockId})
			Have(next);
		for (const std::string *later : {&row->mElementLeftTime, &row->mOnNewFoundChangeId})
			Have(TryReadInt(later->substr(later->find('#') + 1)).value_or(0));
		for (const std::string *groups :
			{&row->mElementClickGet, &row->mElementAutoOutput, &row->mCollectId, &row->mTuvoEggNextId})
			HaveGroups(*groups);
		for (const std::string &meal : Split(row->mDevourList, '#'))
			Have(TryReadInt(meal.substr(meal.find('|') + 1)).value_or(0));
		for (const auto &order : orders.mSzDataList)
			if (order->mElementProducer == element)
				for (int next : {order->mID, order->mCookingElement, order->mFinishElement})
					Have(next);
	}

	void HaveGroups(const std::string &groups)
	{
		for (const std::string &group : Split(groups, '|'))
			for (const std::string &one : Split(group.substr(0, group.find('#')), ','))
				Have(TryReadInt(one).value_or(0));
	}

	void ExpectAll()
	{
		std::set<int> materials;
		std::set<std::string> reports{std::to_string(PlayerLevel)};
		for (const auto &row : data.elements.mSzDataList) {
			const bool isHad = row->mBlockID < FirstElement || had.contains(row->mBlockID);
			EXPECT_TRUE(isHad || row->mbNewFound == 0) << "in the book, but not to be had: " << row->mBlockID;
			if (!isHad)
				continue;
			for (const Award &gain : ReadAwardList(row->mClickEffect))
				if (gain.type == 2)
					materials.insert(gain.id);
			for (const std::string *report : {&row->mCombineArchiveType, &row->mCombine2ArchiveType,
					 &row->mClickPickupArchiveType, &row->mClickGetArchiveType, &row->mActionArchiveType,
					 &row->mElementTimeEndArchiveType, &row->mClickDisappearArchiveType})
				reports.insert(*report);
		}
		for (const auto &order : orders.mSzDataList)
			for (const Award &needed : ReadAwardList(order->mNeedMaterial))
				EXPECT_TRUE(materials.contains(needed.id)) << "order " << order->mID << " wants " << needed.id;
		for (const auto &task : data.mainTasks.mSzDataList)
			EXPECT_TRUE(reports.contains(std::to_string(task->mProgressConditions))) << "task " << task->mAchievementID;
	}

	const std::string folder = BuildFolder() + "/data";
	const GameData data = GameData::Load(folder);
	QVGame::ElementProduce orders;
	std::set<int> had;
	std::map<int, std::vector<int>> mornings; // what the calendar brings, by month
};

TEST_F(WithinReach, WhatTheBookShowsAndWhatCustomersAndTasksAskFor)
{
	HaveBoards(false);
	ExpectAll();
}

TEST_F(WithinReach, NothingOfThatIsLostInTheBin)
{
	HaveBoards(true);
	ExpectAll();
}

// An eater gives back less food than it takes, and three eggs hatch one helper. So food and eggs must come from
// elements that give for ever.
TEST_F(WithinReach, NeitherFoodNorEggsRunOut)
{
	constexpr int Egg = 561;
	std::map<int, int> eaters; // what each asks for, by its type
	for (const auto &row : data.elements.mSzDataList)
		if (row->mDevourHint > 0)
			eaters[row->mTypeId] = row->mDevourHint;
	for (const auto &row : data.elements.mSzDataList)
		if (row->mElementAfterClick >= 0 && !eaters.contains(row->mTypeId))
			for (const std::string *groups : {&row->mElementClickGet, &row->mElementAutoOutput})
				HaveGroups(*groups);
	EXPECT_TRUE(had.contains(Egg));
	for (const auto &[eater, food] : eaters)
		EXPECT_TRUE(had.contains(food)) << eater << " waits for " << food;
}

// The experience that once led to a level must always lead there, as players know their level.
TEST_F(WithinReach, NoLevelThatWasReachedIsLost)
{
	constexpr int reached[] = {0, 15, 45, 95, 175, 295, 465, 695, 995, 1395, 1915, 2595, 3475, 4575, 5975};
	int level = 0;
	for (int experience : reached)
		EXPECT_GE(LevelOf(data.levels.mSzDataList, experience, &QVGame::ExpItem::mPlayerExp), ++level) << experience;
}

// This holds on whichever day a player begins: the calendar goes on from one morning to the next, and begins anew with
// each month.
TEST_F(WithinReach, EachMorningOfFourWeeksBringsSomethingNew)
{
	constexpr int Weeks = 28, Months = 12;
	for (const auto &[month, finds] : mornings)
		for (int first = 0; first < int(finds.size()); first++) {
			const int here = std::min(int(finds.size()) - first, Weeks);
			std::set<int> found(finds.begin(), finds.begin() + here);
			const std::vector<int> &next = mornings.at(month % Months + 1);
			found.insert(next.begin(), next.begin() + (Weeks - here));
			EXPECT_EQ(found.size(), Weeks) << "from " << month << "/" << first + 1;
		}
	EXPECT_EQ(mornings.size(), Months);
}

// Parts of the first shop are sold as those of the next one, by their number (src/board/ShopElements.cpp).
TEST_F(WithinReach, NobodyGetsPartsOfAShopThatDoesNotExist)
{
	constexpr int FirstPart = 201, FirstShop = 216, Step = 30, Shops = 10;
	const auto is = [&](int element) { return bool(FindRow(data.elements, &QVGame::ElementItem::mBlockID, element)); };
	for (int place = 0; place < Shops * Step; place += Step)
		EXPECT_EQ(is(FirstPart + place), is(FirstShop + place)) << FirstPart + place;
}
