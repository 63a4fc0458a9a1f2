#pragma once

#include "engine/Object.h"

// Keeps its object, with all its children, from the first scene to the end of the run.
class StartUp : public Component {
protected:
	void OnStart() override { GetObject().SetPersistent(); }

	DESCRIBED(StartUp, Component)
};
