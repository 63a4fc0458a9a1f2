#pragma once

#include <stdexcept>

// Thrown when data from outside does not have the form that its reader expects: a number with letters in it, damaged
// Base64, a cut-off archive. The message says what is wrong with the data.
class FormatError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};
