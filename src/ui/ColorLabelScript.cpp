#include "ui/ColorLabelScript.h"

DESCRIBE(ColorLabelScript, mColor_Tint, mColor_Effect)
