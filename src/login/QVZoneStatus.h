#pragma once

#include "engine/Component.h"

class Label;
class QVWifi;
struct EventArgs_UserPingInfo;

// Shows the player's zone, and how good the connection to it is.
class QVZoneStatus : public Component {
public:
	// Starts to show the server's response times.
	void Setdisplay();

private:
	void HandleUserPingEvent(const EventArgs_UserPingInfo &ping);

	// Filled in by the template.
	Ref<QVWifi> mWifi;
	Ref<Label> mZoneName;

	DESCRIBED(QVZoneStatus, Component)
};
