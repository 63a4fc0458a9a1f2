#pragma once

// While somebody talks, no window opens by itself. Those that wait for their turn come afterwards.
void HoldWindowTasks(bool isHeld);
