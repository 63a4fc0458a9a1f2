#pragma once

#include "ui/SignInScript.h"
#include "windows/UIWindowSgl.h"

// Opens the sign-in calendar with what the server says of it.
class SignInSgl : public UIWindowSgl<SignInSgl, SignInScript> {
public:
	static void Open(const GSProto::CMD_QUERY_SIGNIN_SC &data);

	DESCRIBED(SignInSgl, WindowOpener)
};
