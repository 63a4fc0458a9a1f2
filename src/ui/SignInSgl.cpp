#include "ui/SignInSgl.h"

DESCRIBE(SignInSgl)

void SignInSgl::Open(const GSProto::CMD_QUERY_SIGNIN_SC &data)
{
	if (Ref<SignInScript> window = UIWindowSgl::Open())
		window->RefreshUI(data);
}
