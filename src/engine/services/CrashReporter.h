#pragma once

#include "engine/Services.h"

#include <string>

// Sends the traces of crashes to the makers of the game.
class CrashReporter : public ServiceBase {
public:
	virtual void Start(const std::string &id) { (void)id; }
	virtual void EnableHandler() {}
};
