#include "garden/Visits.h"

#include "engine/Device.h"
#include "engine/Gzip.h"
#include "engine/Random.h"
#include "records/gs_shared.h"
#include "records/kept_unsaved.h"

#include <algorithm>
#include <utility>

void Visits::Load(const Kept::Unsaved &page)
{
	mNumbers = page.visits;
	mSecondsInApp = page.secondsInApp;
}

void Visits::Note(Kept::Unsaved &page) const
{
	page.visits = mNumbers;
	page.secondsInApp = std::max(page.secondsInApp, mSecondsInApp);
}

void Visits::SignIn(int secondsInApp, bool hasUnsaved)
{
	mSecondsInApp = std::max(mSecondsInApp, secondsInApp);
	mIsWaiting = hasUnsaved || !mNumbers.empty();
	mIsNew = true;
}

Visits::Last Visits::HearAccount(const GSProto::AccountAssets &account)
{
	if (!std::exchange(mIsNew, false))
		return NotNew;
	const int number = account.iDDNAEventSequenceId;
	const bool hasMoreTime = mSecondsInApp >= 0 && account.iTotalTimeInApp > mSecondsInApp;
	const bool hasOtherNumber = !mNumbers.empty() && !std::ranges::count(mNumbers, number);
	const bool wasWaiting = std::exchange(mIsWaiting, false);
	mNumbers = {number, NewNumber()}; // both, as the new one may get lost on its way to the server
	return wasWaiting && (hasMoreTime || hasOtherNumber) ? Elsewhere : Here;
}

int Visits::NewNumber()
{
	constexpr int devices = 99'999;
	const int device = 1 + int(Checksum(ThisDevice().Id()) % devices);
	return device * NumbersOfDevice + RandomInt(0, NumbersOfDevice);
}
