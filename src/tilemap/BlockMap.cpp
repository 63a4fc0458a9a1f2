#include "tilemap/BlockMap.h"

DESCRIBE(BlockMap)
