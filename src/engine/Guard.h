#pragma once

#include <exception>

class Component;

// Logs a callback that failed, with the class of the component and what it was doing.
void LogFailure(const Component *component, const char *doing, const std::exception *error);

// Calls a function for the frame loop. An exception is logged, and ends only the callback in which it was thrown.
template <class Function>
void Guard(const Component *component, const char *doing, Function function)
{
	try {
		function();
	} catch (const std::exception &error) {
		LogFailure(component, doing, &error);
	} catch (...) {
		LogFailure(component, doing, nullptr);
	}
}
