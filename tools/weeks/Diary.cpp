#include "Diary.h"

#include "config/AwardList.h"
#include "garden/ElementFactory.h"
#include "records/gs_shared.h"

#include <algorithm>
#include <iomanip>
#include <iostream>

namespace {
template <class... Cells>
void PrintRow(const Cells &...cells)
{
	((std::cout << std::setw(8) << cells), ...);
	std::cout << std::endl;
}

template <class Items>
void PrintList(const char *title, const Items &items)
{
	std::cout << title << ":";
	for (const auto &item : items)
		std::cout << (&item == &*items.begin() ? " " : ", ") << item;
	std::cout << (items.empty() ? " none\n" : "\n");
}
}

Diary::Diary(const GameData &tables) : mElements(tables.elements), mTasks(tables.mainTasks)
{
	for (const auto &day : tables.signIns.mSzDataList)
		for (const Award &award : ReadAwardList(day->mAward))
			if (award.type == GSProto::enAwardType_Element)
				mOfCalendar.insert(award.id);
	PrintRow(
		"day", "level", "lands", "tasks", "finds", "new", "gold", "wands", "gems", "energy", "free", "cells", "moves");
}

void Diary::Note(Kind kind, int number)
{
	if (!mNoted.emplace(kind, number).second)
		return;
	mCounts[kind]++;
	if (!IsNewInItself(kind, number))
		return;
	mNew++;
	mNewOfCalendar += kind == Find && mOfCalendar.contains(number);
}

void Diary::NoteTask(int task, bool isDone)
{
	if (!isDone) {
		mOpenTasks.emplace(task, mDay);
		return;
	}
	mOpenTasks.erase(task);
	Note(Task, task);
}

// Whether something is new by itself. A level counts only if it brings a new order, a task only if its kind is new.
bool Diary::IsNewInItself(Kind kind, int number)
{
	if (kind == Level)
		return std::ranges::any_of(ElementFactory::GetInstance().ElementProduceItemList(),
			[&](const auto &order) { return order->mUnLockLevel == number; });
	if (kind != Task)
		return true;
	const QVGame::AchievementItem *task = FindRow(mTasks, &QVGame::AchievementItem::mAchievementID, number);
	return task && mCounted.insert(task->mProgressConditions).second;
}

void Diary::EndDay(const Evening &evening)
{
	PrintRow(mDay, mCounts[Level], mCounts[Land], mCounts[Task], mCounts[Find], mNew, evening.gold, evening.wands,
		evening.diamonds, evening.leastEnergy, evening.freeCells, evening.cells, evening.moves);
	if (!evening.savings.empty())
		std::cout << "        " << evening.savings << std::endl;
	if (mNew == 0)
		mEmptyDays.push_back(mDay);
	else if (mNew == mNewOfCalendar)
		mDaysOfCalendar.push_back(mDay);
	mWaits = evening.waits;
	mNew = mNewOfCalendar = 0;
	mDay++;
}

void Diary::End() const
{
	std::cout << "\nNew: lands, finds, levels with an order, and tasks that count what none has counted before.\n"
				 "Energy: the least of the day. Free: of so many cells of open land.\n\n";
	std::vector<std::string> open;
	for (const auto &[task, day] : mOpenTasks)
		open.push_back(std::to_string(task) + " since day " + std::to_string(day));
	PrintList("Days without anything new", mEmptyDays);
	PrintList("Days on which only the calendar brings something new", mDaysOfCalendar);
	PrintList("Open tasks", open);
	std::vector<int> unseen;
	for (const auto &row : mElements.mSzDataList)
		if (row->mbNewFound && !mNoted.contains({Find, row->mBlockID}))
			unseen.push_back(row->mBlockID);
	PrintList("Still to be found", unseen);
	PrintList("What could be done with more of it", mWaits);
}
