#include "sandbox/touch/InputManager.h"

DESCRIBE(InputManager, OnFire)
