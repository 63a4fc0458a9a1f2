#include "core/StartUp.h"

DESCRIBE(StartUp)
