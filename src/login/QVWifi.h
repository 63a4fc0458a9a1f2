#pragma once

#include "engine/Component.h"

class Label;
class Sprite;
struct EventArgs_UserPingInfo;

// Shows how good the connection is: a symbol for the kind of network with up to four bars, and the time that the server
// takes to answer.
class QVWifi : public Component {
public:
	// Starts to show the server's response times.
	void Init();
	void SetDisplay(int ms);
	// Returns the strength of the connection, from 1 to 4.
	static int GetNetStrength(int ms);

private:
	void HandleUserPingEvent(const EventArgs_UserPingInfo &ping);

	// Filled in by the template.
	Ref<Sprite> mNetStatus;
	Ref<Label> mWifiValue;

	DESCRIBED(QVWifi, Component)
};
