#include "engine/Component.h"

#include "engine/CallbackList.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/StartQueue.h"

#include <string>
#include <utility>

namespace {
std::vector<Component *> lists[CallbackList::Kinds];

constexpr const char *KindNames[] = {"its frame", "its fixed step", "its animation", "its late callback"};
}

Component::Component() noexcept = default;
Component::~Component() = default;

void Component::SetEnabled(bool isEnabled)
{
	mIsEnabled = isEnabled;
	if (mIsCreated && !mIsDestroyed && !mObject->mIsDying)
		SetRunning(isEnabled && mObject->IsActiveInHierarchy());
}

void Component::SetRunning(bool isRunning)
{
	if (mIsRunning == isRunning || (isRunning && mIsLeaving))
		return;
	mIsRunning = isRunning;
	if (isRunning) {
		if (mIsStarted)
			CallbackList::Add(*this);
		else
			AddToStartQueue(*this);
		Guard(this, "being enabled", [&] { OnEnabled(); });
	} else {
		CallbackList::Remove(*this);
		Guard(this, "being disabled", [&] { OnDisabled(); });
	}
}

void Component::Register()
{
	if (std::exchange(mIsRegistered, true))
		return;
	Description::Living &living = GetDescription().living;
	mPreviousLiving = living.last;
	(living.last ? living.last->mNextLiving : living.first) = this;
	living.last = this;
}

void Component::Unregister()
{
	if (!std::exchange(mIsRegistered, false))
		return;
	Description::Living &living = GetDescription().living;
	(mPreviousLiving ? mPreviousLiving->mNextLiving : living.first) = mNextLiving;
	(mNextLiving ? mNextLiving->mPreviousLiving : living.last) = mPreviousLiving;
}

void CallLater(Component &component, std::string_view operation, float seconds)
{
	const Operation *found = component.GetDescription().FindOperation(operation);
	if (!found || !found->plain)
		throw std::invalid_argument(std::string(component.GetDescription().Name()) + " has no operation " +
									std::string(operation) + " without arguments");
	timedCalls::Add(component, found->plain, seconds, 0);
}

Value CallByName(Component &component, std::string_view operation, std::span<const Value> arguments)
{
	const Operation *found = component.GetDescription().FindOperation(operation);
	if (!found)
		throw std::invalid_argument(
			std::string(component.GetDescription().Name()) + " has no operation " + std::string(operation));
	return found->call(&component, arguments);
}

void CallbackList::Add(Component &component)
{
	const Description::Callbacks &has = component.GetDescription().GetCallbacks();
	const bool wants[Kinds] = {has.frame, has.fixedStep, has.animate, has.late};
	for (int kind = 0; kind < Kinds; kind++) {
		// The component is in the list already if its OnStart has switched it off and on.
		if (!wants[kind] || component.mPlace[kind] >= 0)
			continue;
		component.mPlace[kind] = lists[kind].size();
		lists[kind].push_back(&component);
	}
}

void CallbackList::Remove(Component &component)
{
	for (int kind = 0; kind < Kinds; kind++)
		if (component.mPlace[kind] >= 0)
			lists[kind][std::exchange(component.mPlace[kind], -1)] = nullptr;
}

void CallbackList::Call(Kind kind)
{
	std::vector<Component *> &list = lists[kind];
	const std::size_t count = list.size();
	bool hasHoles = false;
	for (std::size_t i = 0; i < count; i++) {
		Component *component = list[i];
		if (!component) {
			hasHoles = true;
			continue;
		}
		Guard(component, KindNames[kind], [&] {
			switch (kind) {
			case Frame:
				return component->OnFrame();
			case FixedStep:
				return component->OnFixedStep();
			case Animate:
				return component->OnAnimate();
			default:
				return component->OnLate();
			}
		});
	}
	if (!hasHoles)
		return;
	std::erase(list, nullptr);
	for (std::size_t i = 0; i < list.size(); i++)
		list[i]->mPlace[kind] = i;
}

void CallbackList::Clear()
{
	for (auto &list : lists)
		list.clear();
}

void LogFailure(const Component *component, const char *doing, const std::exception *error)
{
	std::string text = component ? component->GetDescription().Name() : "code without a component";
	text += std::string(" failed in ") + doing + ": " + (error ? error->what() : "unknown failure");
	LogError(text);
}
