#pragma once

#include "core/SpeedString.h"
#include "engine/Component.h"
#include "engine/physics/RigidBody.h"

#include <map>
#include <string>
#include <vector>

// Test components that developers add to an object, to see in the profiler what such code costs in each frame.

// Iterates over a list and a map with every kind of loop.
class TestForeach : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	std::vector<int> list;
	std::map<int, int> dictionary;
	int sum = 0; // the sum of all visited numbers, so that no loop is optimized away

	DESCRIBED(TestForeach, Component)
};

// Pushes the body of its object along x, a little faster in each step.
class TestMoveScript : public Component {
protected:
	void OnStart() override;
	void OnFixedStep() override;

private:
	Ref<RigidBody> body;

	DESCRIBED(TestMoveScript, Component)
};

// Looks up a value by its name in each frame.
class TestString : public Component {
public:
	// Writes a random number without allocating memory.
	void SpeedStringToString();
	const std::string &Written() const { return text.Text(); }

protected:
	void OnStart() override { dictionary = {{"one", 1}, {"two", 2}}; }
	void OnFrame() override { found = dictionary.find("two")->second; }

private:
	std::map<std::string, int, std::less<>> dictionary;
	int found = 0;
	SpeedString text{10};

	DESCRIBED(TestString, Component)
};
