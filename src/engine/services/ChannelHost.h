#pragma once

#include "engine/Services.h"

#include <stdexcept>
#include <string>
#include <vector>

// The app around the game where a distribution channel sells it. It has the channel's own sign-in and payment.
class ChannelHost : public ServiceBase {
public:
	// Call a method of the host. Both throw when the host has no such method, or is not there.
	virtual void Call(const std::string &method, const std::vector<std::string> &texts) { CallForText(method, texts); }
	virtual std::string CallForText(const std::string &method, const std::vector<std::string> &texts)
	{
		(void)texts;
		throw std::runtime_error("there is no host to call " + method);
	}

protected:
	// Passes an answer of the host on: one text, for an operation of an object of the scene.
	void Send(const std::string &object, const std::string &operation, const std::string &text);
};
