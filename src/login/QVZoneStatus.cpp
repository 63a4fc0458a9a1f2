#include "login/QVZoneStatus.h"

#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/ui/Label.h"
#include "login/LoginEvents.h"
#include "login/LoginManager.h"
#include "login/QVWifi.h"

DESCRIBE(QVZoneStatus, mWifi, mZoneName, Setdisplay)

void QVZoneStatus::Setdisplay()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_USER_PING, Bind<&QVZoneStatus::HandleUserPingEvent>(this));
}

void QVZoneStatus::HandleUserPingEvent(const EventArgs_UserPingInfo &ping)
{
	if (!mWifi)
		return;
	mWifi->SetDisplay(ping.mPingTime);
	const NetZone *zone = LoginManager::GetInstance().GetNetZone(Preferences::GetInt(LocalConstKey::ZoneId, -1));
	if (zone)
		mZoneName->SetText(zone->mName);
}
