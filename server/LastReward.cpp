#include "server/LastReward.h"

#include "engine/Text.h"
#include "garden/Visits.h"
#include "server/Account.h"

namespace {
// Returns the number that the client's last sign-in has left in the account (see garden/Visits.h); 0 for games that
// leave none.
int VisitOf(const Request &request)
{
	return request.Load<GSProto::AccountAssets>().iDDNAEventSequenceId;
}

// Returns the place in the store for one part of a device's last reward.
std::string RewardPlace(int visit, std::string_view what)
{
	return Format("last reward of {0}: {1}", Visits::DeviceOf(visit), what);
}
}

void KeepReward(Request &request)
{
	const int visit = VisitOf(request);
	if (Visits::DeviceOf(visit) == 0)
		return;
	request.store.Write(request.account, RewardPlace(visit, "visit"), ToText(visit));
	request.store.Write(request.account, RewardPlace(visit, "day"), ToText(request.Today()));
	request.store.Write(request.account, RewardPlace(visit, "request"), Encode(request.message));
	request.store.Write(request.account, RewardPlace(visit, "answer"), Encode(request.answers.front()));
}

bool RepeatReward(Request &request, bool isTakenToday)
{
	const int visit = VisitOf(request);
	auto kept = [&](std::string_view what) {
		return request.store.Read(request.account, RewardPlace(visit, what)).value_or("");
	};
	if (kept("request") != Encode(request.message) || kept("visit") == ToText(visit))
		return false;
	if (isTakenToday && kept("day") != ToText(request.Today()))
		return false;
	request.answers = {Decode<GSProto::SCMessage>(kept("answer"))};
	request.bodies.clear();
	KeepReward(request);
	PushAssets(request, CurrentAssets(request));
	return true;
}
