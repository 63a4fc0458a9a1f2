#pragma once

#include "engine/Component.h"

class Label;
class QVWifi;
struct EventArgs_UserPingInfo;

// The zone that the player is in, and how good the connection to it is.
class QVZoneStatus : public Component {
public:
	// Follows the answers of the server from here on.
	void Setdisplay();

private:
	void HandleUserPingEvent(const EventArgs_UserPingInfo &ping);

	Ref<QVWifi> mWifi; // filled in by the template
	Ref<Label> mZoneName;

	DESCRIBED(QVZoneStatus, Component)
};
