#pragma once

#include "core/SpeedString.h"
#include "engine/Component.h"
#include "engine/physics/RigidBody.h"

#include <map>
#include <string>
#include <vector>

// Small loads that developers put on an object of a scene, to see in the profiler what such things cost in each frame.

// Walks through a list and a map in every way that the language has.
class TestForeach : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	std::vector<int> list;
	std::map<int, int> dictionary;
	int sum = 0; // of all that it passed, so that no walk is optimized away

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

// Looks something up by its name.
class TestString : public Component {
public:
	// Writes a number without a new piece of memory.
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
