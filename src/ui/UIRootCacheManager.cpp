#include "ui/UIRootCacheManager.h"

DESCRIBE(UIRootCacheManager)
