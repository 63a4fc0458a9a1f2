#pragma once

class Component;

// Components whose start callback is still to come. The frame loop empties the queue before the fixed steps of
// each frame.
void AddToStartQueue(Component &component);
