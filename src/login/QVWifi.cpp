#include "login/QVWifi.h"

#include "config/PlayerFactory.h"
#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "login/LoginEvents.h"

DESCRIBE(QVWifi, mNetStatus, mWifiValue, Init)

namespace {
// The colours by strength, the weakest first.
constexpr Color colors[] = {{115 / 255.f, 158 / 255.f, 193 / 255.f, 1}, {1, 88 / 255.f, 85 / 255.f, 1},
	{246 / 255.f, 213 / 255.f, 48 / 255.f, 1}, {129 / 255.f, 217 / 255.f, 71 / 255.f, 1}};
}

void QVWifi::Init()
{
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_GLOBAL_USER_PING, Bind<&QVWifi::HandleUserPingEvent>(this));
}

void QVWifi::HandleUserPingEvent(const EventArgs_UserPingInfo &ping)
{
	SetDisplay(ping.mPingTime);
}

int QVWifi::GetNetStrength(int ms)
{
	int strength = 4;
	for (int key : {enGlobal::KEY_WIFI_0, enGlobal::KEY_WIFI_1, enGlobal::KEY_WIFI_2}) {
		if (ms <= TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(key)).value_or(0))
			return strength;
		strength--;
	}
	return strength;
}

void QVWifi::SetDisplay(int ms)
{
	const int strength = GetNetStrength(ms);
	const NetworkKind network = ThisDevice().Network();
	mNetStatus->SetSprite(network == NetworkKind::None
							  ? "wifi_0"
							  : (network == NetworkKind::MobileData ? "4g_" : "wifi_") + std::to_string(strength));
	if (!mWifiValue)
		return;
	mWifiValue->SetText(std::to_string(ms) + "ms");
	mWifiValue->SetColor(colors[strength - 1]);
}
