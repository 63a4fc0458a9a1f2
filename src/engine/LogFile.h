#pragma once

#include <string>

// From now on, also writes each line of the log to this file, with its time, and the stack trace if the program
// crashes. This helps to find out what went wrong for a player. Each run appends to the file. When it has become long,
// the next run renames it to end in ".last" and begins a new one. A file that cannot be written is ignored.
void KeepLog(const std::string &file);
