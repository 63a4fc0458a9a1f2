#pragma once

class Component;

// Components whose start callback is still to come. The frame loop empties the queue before anything else runs.
void AddToStartQueue(Component &component);
