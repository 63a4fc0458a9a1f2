#include "sandbox/effects/MaterialDivide.h"

DESCRIBE(MaterialDivide, iCount, material1, material2, material3, material4)
