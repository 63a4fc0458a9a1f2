#include "login/LoginManager.h"

DESCRIBE(LoginManager)
