#pragma once

namespace GSProto {
struct SCMessage;
}

// Handles the server's messages that belong neither to the sign-in nor to a system of the player's data: errors, mail,
// tasks of the day, awards, bound accounts. Most go on as events; ServerEvents.h says what those carry. All other
// messages are ignored here.
void HearServer(const GSProto::SCMessage &message);
