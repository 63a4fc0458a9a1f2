#include "screens/home/UILogin.h"

DESCRIBE(UILogin)
