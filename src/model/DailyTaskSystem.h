#pragma once

#include "model/Entity.h"

// The tasks of the day as an area of the player's data. It has nothing to keep: the server has the tasks themselves,
// and DailyTaskState the row of gifts.
class DailyTaskSystem : public EntitySubSystem {};
