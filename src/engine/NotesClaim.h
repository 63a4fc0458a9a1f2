#pragma once

// Two games may share the same preferences, where the last write counts. What must happen only once, such as making the
// first account, is done by the game that holds this claim.
namespace notesClaim {
// False while another game holds the claim. When true, the preferences have been read anew from the disk, and no other
// game gets the claim until this one calls LetGo or ends.
bool Take();
void LetGo();
}
