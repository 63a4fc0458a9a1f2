#include "engine/Description.h"

#include "engine/Component.h"
#include "engine/Object.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>

namespace {
// Made on first use, since the entries are static objects of many files, constructed in any order.
std::unordered_map<std::string_view, const Description *> &Entries()
{
	static std::unordered_map<std::string_view, const Description *> entries;
	return entries;
}
}

DescriptionEntry::DescriptionEntry(const Description &kind)
{
	if (!Entries().emplace(kind.mName, &kind).second) {
		std::fprintf(stderr, "two component classes are called %s\n", kind.mName);
		std::abort();
	}
	if (kind.mGetBase)
		kind.mBase = &kind.mGetBase();
	kind.GetParts(); // any thread may read them later
	// The entries of the base classes may be made later, so mBase may not be set yet.
	for (auto base = kind.mGetBase; base; base = base().mGetBase) {
		auto &derived = base().GetParts().derived;
		const auto isBefore = [](const Description *one, const Description *other) {
			return std::string_view(one->mName) < other->mName;
		};
		derived.insert(std::ranges::upper_bound(derived, &kind, isBefore), &kind);
	}
}

const Description *Description::Find(std::string_view className)
{
	auto entry = Entries().find(className);
	return entry == Entries().end() ? nullptr : entry->second;
}

// The parts are never destroyed, as some components live until after main.
Description::Parts &Description::MakeParts() const
{
	mParts = new Parts();
	for (const Member &member : mMembers) {
		if (member.field.name)
			mParts->fields.push_back(member.field);
		else
			mParts->operations.push_back(member.operation);
	}
	return *mParts;
}

const Field *Description::FindField(std::string_view name) const
{
	for (const Description *kind = this; kind; kind = kind->mBase)
		for (const Field &field : kind->GetParts().fields)
			if (name == field.name)
				return &field;
	return nullptr;
}

const Operation *Description::FindOperation(std::string_view name) const
{
	for (const Description *kind = this; kind; kind = kind->mBase)
		for (const Operation &operation : kind->GetParts().operations)
			if (name == operation.name)
				return &operation;
	return nullptr;
}

Referable *describe::PartOf(const Value &target, const Description &kind)
{
	Component *component = target.AsRef<Component>().Get();
	if (component && component->GetDescription().IsA(kind))
		return component;
	Object *object = component ? &component->GetObject() : target.AsRef<Object>().Get();
	return object ? object->FindComponent(kind) : nullptr;
}

const Value &describe::ArgumentAt(std::span<const Value> arguments, std::size_t index)
{
	static const Value none;
	return index < arguments.size() ? arguments[index] : none;
}
