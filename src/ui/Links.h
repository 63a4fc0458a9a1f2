#pragma once

#include <string>

// Follows a link in a text. A link has a kind and its arguments, joined by "#":
//
//     player#<id>               shows that player
//     RoomID#<room>#<id>#<id>   accepts an invitation to a game
//     Join#<id>#<team>          lets somebody into the team, after a question
//     https://...               shows that page in the browser
//
// Any other kind, and a link that lacks a part, does nothing.
void FollowLink(const std::string &link);
