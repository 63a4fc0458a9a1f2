#include "engine/trees/BehaviourAgent.h"

#include "engine/Object.h"
#include "engine/Time.h"

#include <utility>

DESCRIBE(BehaviourAgent)

bool BehaviourAgent::LoadTree(std::string_view name)
{
	return BehaviourTree::Find(name, GetDescription()) != nullptr;
}

void BehaviourAgent::SetTree(std::string_view name)
{
	mTree = BehaviourTree::Find(name, GetDescription());
	ResetTree();
}

void BehaviourAgent::ResetTree()
{
	mResets++;
	mStep = BehaviourTree::End;
	mWaitEnd = -1;
}

void BehaviourAgent::Tick()
{
	if (!mTree || !IsFree())
		return;
	const std::shared_ptr<const BehaviourTree> tree = mTree;
	const int resets = mResets;
	int next = mStep == BehaviourTree::End ? tree->First() : mStep;
	while (next != BehaviourTree::End) {
		// If the operation throws, the tree restarts.
		mStep = BehaviourTree::End;
		const BehaviourTree::Step &step = tree->At(next);
		const BehaviourStatus status = Run(step);
		if (mResets != resets)
			return;
		if (status == BehaviourStatus::Running) {
			mStep = step.isOnce ? BehaviourTree::End : next;
			return;
		}
		mWaitEnd = -1;
		mStep = next = status == BehaviourStatus::Success ? step.onSuccess : step.onFailure;
		if (!IsFree())
			return;
	}
}

bool BehaviourAgent::IsFree() const
{
	return !IsExpired() && !GetObject().IsMarked() && IsEnabled() && !IsPaused();
}

BehaviourStatus BehaviourAgent::Run(const BehaviourTree::Step &step)
{
	if (!step.operation)
		return Wait(step.seconds);
	const Value answer = step.operation->call(this, std::span(&step.argument, step.operation->argumentCount));
	if (const bool *isTrue = answer.As<bool>())
		return *isTrue ? BehaviourStatus::Success : BehaviourStatus::Failure;
	const BehaviourStatus *status = answer.As<BehaviourStatus>();
	return status ? *status : BehaviourStatus::Success;
}

BehaviourStatus BehaviourAgent::Wait(float seconds)
{
	if (seconds < 0)
		return BehaviourStatus::Running;
	if (mWaitEnd < 0)
		mWaitEnd = Time::Game() + seconds;
	return Time::Game() >= mWaitEnd ? BehaviourStatus::Success : BehaviourStatus::Running;
}
