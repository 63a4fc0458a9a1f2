#include "server/LastReward.h"

#include "engine/Text.h"
#include "garden/Visits.h"
#include "server/Account.h"

namespace {
// 0 for games that do not say who they are.
int VisitOf(const Request &request)
{
	return request.Load<GSProto::AccountAssets>().iDDNAEventSequenceId;
}

// Each device has a few places of its own.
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
