#pragma once

// A lock between games that run at once and share the same preferences, where the last write counts. What must happen
// only once, such as making the first account, is done by the game that holds the lock.
namespace notesClaim {
// Takes the lock. Returns false while another game holds it. After it has returned true, the preferences have been
// reloaded from the disk, and no other game gets the lock until this one calls LetGo or ends.
bool Take();
void LetGo();
}
