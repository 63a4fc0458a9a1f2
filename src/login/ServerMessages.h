#pragma once

namespace GSProto {
struct SCMessage;
}

// Handles the server's messages that belong neither to the sign-in nor to a system of the player's data: errors, mail,
// tasks of the day, awards, linked accounts. Most are raised as events, see ServerEvents.h. Other messages are ignored.
void HearServer(const GSProto::SCMessage &message);
