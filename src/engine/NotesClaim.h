#pragma once

// Two games may run over the same preferences, and the one that writes last is right. What must come about once, such
// as the first account, is left to one of them.
namespace notesClaim {
// False while another game does such a thing. When it answers true, the notes are as they stand on the disk now, and
// others wait until this one lets go or ends.
bool Take();
void LetGo();
}
