#include "server/Account.h"

#include "records/gs_login.h"

#include <ctime>

namespace {
// Hours, as the protocol has it.
int TimeZone(std::time_t now)
{
	std::tm local{};
	localtime_r(&now, &local);
	return int(local.tm_gmtoff / 3600);
}
}

void MakeAccount(Request &request)
{
	GSProto::AccountProfile profile;
	profile.strName = "PLAYER1";
	profile.iHeadId = 1;
	request.Save("profile", profile);

	GSProto::AccountSegment progress;
	progress.iSegment = 1;
	request.Save("progress", progress);

	GSProto::AccountAssets assets;
	assets.iGold = 500;
	assets.iDiamond = 20;
	assets.iCostIron = 100;  // energy
	assets.iCostSource = 10; // magic sticks
	assets.iMaxSprite = 5;   // room for workers
	assets.playerAction.Make();
	request.Save("assets", assets);
}

GSProto::AccountAssets CurrentAssets(const Request &request)
{
	auto assets = request.Load<GSProto::AccountAssets>("assets");
	std::time_t now = request.now / 1000;
	assets.iNow = std::uint32_t(now);
	assets.iTimeZone = TimeZone(now);
	return assets;
}
