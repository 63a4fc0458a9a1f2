#include "board/AreaClouds.h"

DESCRIBE(AreaClouds, clouds, sights, tint, mist, sign)
