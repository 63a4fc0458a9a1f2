#pragma once

#include "model/Entity.h"

// The daily tasks as a part of the player's data. It has no content: the server keeps the tasks, and DailyTaskState the
// gifts.
class DailyTaskSystem : public EntitySubSystem {};
