#pragma once

#include "engine/Component.h"
#include "engine/trees/BehaviourTree.h"

#include <memory>
#include <string_view>

// Something that acts by a behaviour tree, whose lines name its operations. It does nothing by itself: a creature calls
// Tick once a frame while it is free to act.
class BehaviourAgent : public Component {
public:
	// Reads a tree for this kind of creature, for SetTree. Returns false when there is none, or it is wrong.
	bool LoadTree(std::string_view name);
	// Makes this tree the current one, from its beginning. Without a tree, Tick does nothing.
	void SetTree(std::string_view name);
	void ResetTree();
	// Carries out the tree's lines until one of them takes more time than this frame, or the tree has ended. It also
	// stops as soon as a line has paused, reset or destroyed this creature.
	void Tick();

protected:
	virtual bool IsPaused() const { return false; }

private:
	BehaviourStatus Run(const BehaviourTree::Step &step);
	BehaviourStatus Wait(float seconds);
	bool IsFree() const;

	std::shared_ptr<const BehaviourTree> mTree;
	int mStep = BehaviourTree::End; // the step to go on with; End: restart
	int mResets = 0;
	double mWaitEnd = -1; // the game time at which a wait ends; below 0 when there is none

	DESCRIBED(BehaviourAgent, Component)
};
