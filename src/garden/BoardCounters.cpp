#include "garden/BoardCounters.h"

#include "config/AwardList.h"
#include "core/GlobalEventManager.h"
#include "engine/PerRun.h"
#include "garden/CounterGains.h"
#include "garden/OpenMap.h"
#include "garden/TaskReports.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace {
bool Has(ePropId id, Currency::Trait trait)
{
	const Currency *currency = Currency::Of(id);
	return currency && currency->Has(trait);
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

void BoardCounters::Add(ePropId id, int change, Vec3 from)
{
	if (!Currency::Of(id))
		throw std::logic_error("the counter " + std::to_string(id) + " has no row in Currencies.cpp, and is not saved");
	Counter &counter = mCounters.at(id);
	if (IsKnown(id))
		Store(id, counter.value + change);
	else
		counter.aside += change;
	counter.gains += std::max(change, 0);
	Tell(id, change, from);
}

void BoardCounters::Set(ePropId id, int value)
{
	Store(id, value);
	Tell(id);
}

void BoardCounters::AddEnergy(int addValue)
{
	GetInstance().Add(OpenMap::IsActivityMap() ? eP_ActivityInstanceEnergy : eP_Energy, addValue);
}

void BoardCounters::PassTime(double seconds)
{
	Counter &time = mCounters[eP_TotalTimeInApp];
	double &sum = IsKnown(eP_TotalTimeInApp) ? time.value : time.aside;
	sum = std::min<double>(sum + seconds, std::numeric_limits<int>::max());
	time.told = Get(eP_TotalTimeInApp); // seconds are not announced
}

void BoardCounters::Store(ePropId id, double value)
{
	Counter &counter = mCounters.at(id);
	const bool wasKnown = IsKnown(id);
	const int before = Get(id);
	const auto asCount = [](double count) { return std::clamp<double>(count, 0, std::numeric_limits<int>::max()); };
	const int known = wasKnown ? before : int(asCount(value));
	if (!wasKnown)
		value += std::exchange(counter.aside, 0);
	counter.value = asCount(value);
	const int now = Get(id);
	if (now != before && Has(id, Currency::StartsUpload))
		mIsChanged = true;
	const Currency *currency = Currency::Of(id);
	if (wasKnown && now < before && currency && currency->spendingTask)
		TaskReports::playerDayTaskAdd(currency->spendingTask, before - now);
	if (now > known && onCounterGain)
		onCounterGain(id, known, now);
}

void BoardCounters::Tell(ePropId id, int gain, Vec3 from)
{
	const int before = mCounters[id].told, now = Get(id);
	if (now == before && from == Vec3(0))
		return;
	mCounters[id].told = now; // first, as a listener may change the counter again
	if (const Ref<GlobalEventManager> events = GlobalEventManager::GetInstanceWithoutCreate())
		events->SetEvent(EVENT_UI_PROPERTY_REFRESH,
			EventArgs_UIPropertyRefresh{id, from, now, gain > 0 ? gain : std::min(now - before, 0), false});
}

void BoardCounters::SetFromServer(ePropId id, int value)
{
	if (!IsKnown(id) || Has(id, Currency::IsServers) || (id == eP_TotalTimeInApp && value > Get(id)))
		Set(id, value);
}

void BoardCounters::ResetProps()
{
	if (mIsUploading)
		EndUpload(false); // its answer was lost with the old connection
	if (mIsChanged)
		return;
	for (const Currency &currency : Currency::All())
		if (currency.Has(Currency::IsOfSession))
			mCounters[currency.counter].value = -1;
}

void BoardCounters::ForgetAll()
{
	for (Counter &counter : mCounters)
		counter = {.told = counter.told};
	mIsChanged = mIsUploading = false;
}

bool BoardCounters::IsComplete() const
{
	return std::ranges::all_of(Currency::All(),
		[this](const Currency &currency) { return !currency.Has(Currency::IsUploaded) || IsKnown(currency.counter); });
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
	for (const Currency &currency : Currency::All())
		if (currency.Has(Currency::IsUploaded))
			text += (text.empty() ? "1#" : "#1#") + std::to_string(currency.counter) + "#" +
					std::to_string(Get(currency.counter));
	return text;
}

void BoardCounters::Restore(const std::string &text)
{
	for (const Award &counter : ReadAwardList(text))
		if (counter.value >= 0 && Has(ePropId(counter.id), Currency::IsUploaded)) {
			mCounters[counter.id].value = counter.value;
			Tell(ePropId(counter.id));
		}
	mIsChanged = true;
}

void BoardCounters::EndUpload(bool isSaved)
{
	mIsUploading = false;
	mIsChanged |= !isSaved;
}
