#include "garden/BoardCounters.h"

#include "config/AwardList.h"
#include "engine/PerRun.h"
#include "garden/OpenMap.h"
#include "garden/TaskReports.h"

#include <algorithm>
#include <limits>

namespace {
enum Trait {
	IsUploaded = 1,
	StartsUpload = 2, // others only go along
	IsOfSession = 4,  // told anew at each login
	IsServers = 8,
};

// In the order in which they stand in the upload.
constexpr struct {
	ePropId id;
	int traits;
} kinds[] = {
	{eP_Gold, IsUploaded | StartsUpload | IsOfSession},
	{eP_Energy, IsUploaded | StartsUpload | IsOfSession},
	{eP_Exp, IsUploaded | StartsUpload | IsOfSession},
	{eP_MagicStick, IsUploaded | StartsUpload | IsOfSession},
	{eP_BuildActivityExp, IsUploaded | StartsUpload | IsOfSession},
	{eP_ChestActivityExp, IsUploaded | StartsUpload | IsOfSession},
	{eP_InstanceExp, IsUploaded | StartsUpload | IsOfSession},
	{eP_InstanceTask, IsUploaded | StartsUpload | IsOfSession},
	{eP_FenrodCount, IsUploaded | StartsUpload},
	{eP_MagicStickCount, IsUploaded | StartsUpload},
	{eP_OrderMadeCount, IsUploaded | StartsUpload},
	{eP_MissionCompletedCount, IsUploaded | StartsUpload},
	{eP_TotalTimeInApp, IsUploaded},
	{eP_DDNAEventSequenceId, IsUploaded},
	{eP_ActivityInstanceExp, IsUploaded | StartsUpload | IsOfSession},
	{eP_ActivityInstanceEnergy, IsUploaded | StartsUpload | IsOfSession},
	{eP_GoldLifeEarned, IsUploaded},
	{eP_DiamondLifeEarned, IsUploaded},
	{eP_Conch, IsUploaded | StartsUpload | IsOfSession},
	{eP_Clover, IsUploaded | StartsUpload | IsOfSession},
	{eP_Flower, IsUploaded | StartsUpload | IsOfSession},
	{eP_Diamond, IsOfSession | IsServers},
};

bool Has(ePropId id, Trait trait)
{
	auto kind = std::ranges::find(kinds, id, [](const auto &kind) { return kind.id; });
	return kind != std::end(kinds) && kind->traits & trait;
}

// Spending counts for the tasks of the day.
int SpendingTask(ePropId id)
{
	return id == eP_Gold ? 152 : id == eP_Diamond ? 158 : 0;
}
}

BoardCounters &BoardCounters::GetInstance()
{
	static PerRun<BoardCounters> counters;
	return *counters;
}

int BoardCounters::Get(ePropId id) const
{
	return int(mCounters.at(id).value);
}

void BoardCounters::Add(ePropId id, int change)
{
	Counter &counter = mCounters.at(id);
	if (IsKnown(id))
		Store(id, counter.value + change);
	else
		counter.aside += change;
}

void BoardCounters::Set(ePropId id, int value)
{
	Store(id, value);
}

void BoardCounters::AddEnergy(int addValue)
{
	if (OpenMap::IsMainGame())
		GetInstance().Add(eP_Energy, addValue);
	else if (OpenMap::IsActivityMap())
		GetInstance().Add(eP_ActivityInstanceEnergy, addValue);
}

void BoardCounters::PassTime(double seconds)
{
	Counter &time = mCounters[eP_TotalTimeInApp];
	(IsKnown(eP_TotalTimeInApp) ? time.value : time.aside) += seconds;
}

void BoardCounters::Store(ePropId id, double value)
{
	Counter &counter = mCounters.at(id);
	const bool wasKnown = IsKnown(id);
	const int before = Get(id);
	if (!wasKnown)
		value += std::exchange(counter.aside, 0);
	counter.value = std::clamp<double>(value, 0, std::numeric_limits<int>::max());
	const int now = Get(id);
	if (now != before && Has(id, StartsUpload))
		mIsChanged = true;
	if (wasKnown && now < before && SpendingTask(id))
		TaskReports::playerDayTaskAdd(SpendingTask(id), before - now);
}

void BoardCounters::SetFromServer(ePropId id, int value)
{
	if (!IsKnown(id) || Has(id, IsServers))
		Store(id, value);
	else if (id == eP_TotalTimeInApp && value > Get(id))
		Store(id, value);
}

void BoardCounters::ResetProps()
{
	if (mIsUploading)
		EndUpload(false); // its answer went with the old connection
	if (mIsChanged)
		return;
	for (const auto &kind : kinds)
		if (kind.traits & IsOfSession)
			mCounters[kind.id].value = -1;
}

void BoardCounters::ForgetAll()
{
	*this = {};
}

bool BoardCounters::IsComplete() const
{
	return std::ranges::all_of(
		kinds, [this](const auto &kind) { return !(kind.traits & IsUploaded) || IsKnown(kind.id); });
}

std::string BoardCounters::BeginUpload()
{
	mIsChanged = false;
	mIsUploading = true;
	return ToText();
}

std::string BoardCounters::ToText() const
{
	std::string text;
	for (const auto &kind : kinds)
		if (kind.traits & IsUploaded)
			text += (text.empty() ? "1#" : "#1#") + std::to_string(kind.id) + "#" + std::to_string(Get(kind.id));
	return text;
}

void BoardCounters::Restore(const std::string &text)
{
	for (const Award &counter : ReadAwardList(text))
		if (counter.value >= 0 && Has(ePropId(counter.id), IsUploaded))
			mCounters[counter.id].value = counter.value;
	mIsChanged = true;
}

void BoardCounters::EndUpload(bool isSaved)
{
	mIsUploading = false;
	mIsChanged |= !isSaved;
}
