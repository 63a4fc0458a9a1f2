#pragma once

class Component;

// Queues a component for its OnStart. The frame loop empties the queue right before the fixed steps.
void AddToStartQueue(Component &component);
