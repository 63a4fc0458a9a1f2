#pragma once

#include "engine/Component.h"
#include "engine/trees/BehaviourTree.h"

#include <memory>
#include <string_view>

// Something that acts by a behaviour tree, whose lines name its operations. It does nothing by itself: a creature calls
// Tick once a frame while it is free to act.
class BehaviourAgent : public Component {
public:
	// Whether there is such a tree for this kind of creature.
	bool LoadTree(std::string_view name);
	// Makes this tree the current one, from its beginning. Without a tree, Tick does nothing.
	void SetTree(std::string_view name);
	void ResetTree();
	// Goes on until something takes its time or the tree has ended. It also stops as soon as a line has paused, reset
	// or destroyed this creature.
	void Tick();

protected:
	virtual bool IsPaused() const { return false; }

private:
	BehaviourStatus Run(const BehaviourTree::Step &step);
	BehaviourStatus Wait(float seconds);
	bool IsFree() const;

	std::shared_ptr<const BehaviourTree> mTree;
	int mStep = BehaviourTree::End; // the one that takes its time
	int mResets = 0;
	double mWaitEnd = -1; // in game time; below 0 when it does not wait

	DESCRIBED(BehaviourAgent, Component)
};
