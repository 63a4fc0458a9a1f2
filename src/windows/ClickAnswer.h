#pragma once

#include "engine/Handler.h"

// What the player has pressed in a window that asks something, and who hears of it.
enum class enClickType { enType_NO, enType_YES, enType_CANCEL, enType_Reduce };
using OnEventCallBack = Handler<enClickType>;
