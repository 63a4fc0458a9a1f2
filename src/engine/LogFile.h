#pragma once

#include <string>

// For whoever looks into what went wrong for a player. From now on each line of the log also stands in this file, with
// its time, and if the program crashes, so do the addresses of its calls. Each run adds to the file. When it has become
// long, the next run renames it to end in ".last" and begins a new one. Where nothing can be written, nothing else
// changes.
void KeepLog(const std::string &file);
