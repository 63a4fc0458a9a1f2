#include "screens/home/FenroStaytunedScript.h"

DESCRIBE(FenroStaytunedScript, Open)
