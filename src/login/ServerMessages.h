#pragma once

namespace GSProto {
struct SCMessage;
}

// Hears what the server says beside the sign-in and for no system of the player's data: errors, mail, tasks of the day,
// awards, bound accounts. Most of it goes on as an event; ServerEvents.h says what those carry. The rest is for others.
void HearServer(const GSProto::SCMessage &message);
