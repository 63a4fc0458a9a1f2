#include "config/TextOf.h"
#include "core/CommonConfig.h"
#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Ping.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "login/LoginManager.h"
#include "net/PBNetworkWrapper.h"

#include <algorithm>

// The part of LoginManager for zones: which there are, which one answers fastest, and which one is chosen.

namespace {
constexpr double LongestPing = 1;  // seconds
constexpr int SlowestDelay = 1000; // in milliseconds, for a zone that does not answer

int ChosenZone()
{
	return Preferences::GetInt(LocalConstKey::ZoneId, -1);
}

void ChooseZone(int id)
{
	Preferences::SetInt(LocalConstKey::ZoneId, id);
}

std::optional<NetZone> ReadZone(const LoginData &row, bool isNamedByItself)
{
	const std::optional<int> id = TryReadInt(row.zoneId), port = ReadPort(row.port), name = TryReadInt(row.locId);
	if (!id || !port || (!name && !isNamedByItself)) {
		LogWarning("a zone cannot be read: " + row.ip + ", " + row.port + ", " + row.zoneId + ", " + row.locId);
		return std::nullopt;
	}
	return NetZone{*id, isNamedByItself ? row.locId : TextOf(*name), row.ip, *port};
}

// Not std::sort: equally fast zones must end in the order that these swaps give.
void SortByDelay(std::vector<NetZone> &zones)
{
	for (std::size_t i = 0; i < zones.size(); i++)
		for (std::size_t j = i + 1; j < zones.size(); j++)
			if (zones[j].mDelay >= 0 && zones[j].mDelay < zones[i].mDelay)
				std::swap(zones[i], zones[j]);
}
}

// Returns whether a zone is for this build. Builds newer than the live one use the zones for builds under review.
bool LoginManager::IsZoneForUs(const LoginData &row) const
{
	return row.arraignment == (mExperienceService ? "1" : "0");
}

void LoginManager::InitZone()
{
	LogInfo("InitZone");
	mZones.clear();
	if (!mLoginJosnData)
		return;
	const bool isDebug = mLoginJosnData->IsDebug();
	for (const LoginData &row : mLoginJosnData->ip_data) {
		if (!isDebug && !IsZoneForUs(row))
			continue;
		if (std::optional<NetZone> zone = ReadZone(row, isDebug))
			mZones.push_back(*zone);
	}
}

void LoginManager::TestHosts(Handler<> onFastestTested)
{
	// A caller that waits for a running measurement is called at the end of the new one, unless the new caller waits,
	// too.
	if (onFastestTested || !mHostTest.IsRunning())
		OnFastestHostTested = std::move(onFastestTested);
	mHostTest.Stop();
	mHostTest = OrvanePingAll();
}

Routine LoginManager::OrvanePingAll()
{
	struct Test {
		std::string address;
		int port;
		Ping ping;
	};
	std::vector<Test> tests;
	for (NetZone &zone : mZones) {
		zone.mDelay = -1;
		tests.push_back({zone.mServerIP, zone.mPort, Ping(zone.mServerIP, zone.mPort)});
	}
	const int chosen = ChosenZone();
	const double start = Time::Real();
	while (!tests.empty()) {
		std::erase_if(tests, [&](const Test &test) {
			if (!test.ping.IsDone() && Time::Real() - start <= LongestPing)
				return false;
			const int delay = test.ping.Milliseconds() < 0 ? SlowestDelay : test.ping.Milliseconds();
			LogInfo("ping: " + test.address + ": " + std::to_string(delay) + " ms");
			for (NetZone &zone : mZones)
				if (zone.mServerIP == test.address && zone.mPort == test.port)
					zone.mDelay = delay;
			return true;
		});
		if (!tests.empty())
			co_await NextFrame();
	}
	if (mZones.empty())
		co_return;
	SortByDelay(mZones);
	LogInfo("fastest: " + mZones[0].mServerIP + ": " + std::to_string(mZones[0].mDelay) + " ms");
	if (ChosenZone() == chosen) // otherwise the player has chosen one meanwhile
		ChooseZone(mZones[0].mId);
	std::exchange(OnFastestHostTested, {})();
}

Routine LoginManager::OrvanePing(NetZone zone)
{
	const Ping ping(zone.mServerIP, zone.mPort);
	co_await Until([&ping] { return ping.IsDone(); });
	OnHostTestCallback(zone.mServerIP, zone.mPort, ping.Milliseconds());
}

void LoginManager::OnHostTestCallback(const std::string &host, int port, int delay)
{
	LogInfo("tested: " + host + ":" + std::to_string(port) + ", " + std::to_string(delay) + "ms");
	auto zone =
		std::ranges::find_if(mZones, [&](const NetZone &zone) { return zone.mServerIP == host && zone.mPort == port; });
	if (zone == mZones.end())
		return;
	zone->mDelay = delay;
	if (Preferences::Has(LocalConstKey::ZoneId))
		return;
	ChooseZone(zone->mId);
	OnFastestHostTested();
}

const NetZone *LoginManager::GetNetZone(int id) const
{
	auto zone = std::ranges::find(mZones, id, &NetZone::mId);
	return zone == mZones.end() ? nullptr : &*zone;
}

// Chooses the first zone if the chosen one does not exist any more.
void LoginManager::SetZoneID()
{
	if (!GetNetZone(ChosenZone()) && !mZones.empty())
		ChooseZone(mZones[0].mId);
}

void LoginManager::ConnectedFailReSetZoneID()
{
	auto zone = std::ranges::find(mZones, ChosenZone(), &NetZone::mId);
	if (zone == mZones.end())
		return;
	strConnectFailIP = zone->mServerIP;
	zone++;
	ChooseZone(zone == mZones.end() ? mZones[0].mId : zone->mId);
}

int LoginManager::GetRSPort(const NetZone *zone) const
{
	if (zone)
		return zone->mPort;
	if (!mLoginJosnData)
		return CommonConfig::ROUTER_DEFAULT_PORT;
	const std::string chosen = std::to_string(ChosenZone());
	for (const LoginData &row : mLoginJosnData->ip_data) {
		const bool isForOthers = row.arraignment == (mExperienceService ? "0" : "1");
		if (isForOthers || row.zoneId != chosen)
			continue;
		LogInfo("ZoneID| " + row.zoneId + "|Find Port|" + row.port);
		return ReadPort(row.port).value_or(CommonConfig::ROUTER_DEFAULT_PORT);
	}
	return CommonConfig::ROUTER_DEFAULT_PORT;
}

void LoginManager::Connect()
{
	SetZoneID();
	const NetZone *zone = GetNetZone(ChosenZone());
	if (!zone) {
		LogError("ZoneId : " + std::to_string(ChosenZone()) + "is error!!");
		return TestHosts();
	}
	mStrRouterServer = zone->mServerIP;
	mRsList.clear();
	mLoginState = enLoginState_ConnectingRs;
	ThisDevice().SetServer(mStrRouterServer);
	PBNetworkWrapper::Connect(mStrRouterServer, GetRSPort(zone));
}
