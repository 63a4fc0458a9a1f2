#include "tilemap/BlockSurroundings.h"

DESCRIBE(BlockSurroundings)
