#include "core/MeshCombine.h"

DESCRIBE(MeshCombine, combineObjects, resultObject, meshName)
