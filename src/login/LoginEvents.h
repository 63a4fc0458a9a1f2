#pragma once

#include "engine/Record.h"

namespace GSProto {
struct CMD_QUERY_SEGMENT_SC;
}

// The arguments of events of the sign-in and the connection.

struct EventArgs_UserPingInfo { // EVENT_GLOBAL_USER_PING
	int mPingTime = 0;          // milliseconds
};

struct EventArgs_AchievementInfo { // EVENT_GLOBAL_SEGMENT_EVENT: the player's progress has been received
	RecordRef<GSProto::CMD_QUERY_SEGMENT_SC> mSeGmentRes;
};

struct EventArgs_ZoneChange { // EVENT_GLOBAL_ZONE_CHANGE: the player has chosen another zone
	int mZoneID = -1;
};

struct EventArgs_HomeInfo {}; // EVENT_GLOBAL_REFRESH_HOMEUI
