#include "engine/Description.h"

#include "engine/Component.h"
#include "engine/Object.h"

#include <cstdlib>
#include <unordered_map>

namespace {
using Getter = const Description &(*)();

// Made on first use, since the entries are static objects of many files.
std::unordered_map<std::string_view, Getter> &Entries()
{
	static std::unordered_map<std::string_view, Getter> entries;
	return entries;
}
}

DescriptionEntry::DescriptionEntry(const char *name, Getter get)
{
	if (!Entries().emplace(name, get).second) {
		std::fprintf(stderr, "two component classes are called %s\n", name);
		std::abort();
	}
}

const Description *Description::Find(std::string_view className)
{
	auto entry = Entries().find(className);
	return entry == Entries().end() ? nullptr : &entry->second();
}

Description::Description(const char *name, const Description *base, std::unique_ptr<Component> (*make)(),
	Callbacks callbacks, std::span<const Member> members)
	: mName(name), mBase(base), mMake(make), mCallbacks(callbacks)
{
	for (const Member &member : members) {
		if (member.field.name)
			mFields.push_back(member.field);
		else
			mOperations.push_back(member.operation);
	}
	for (const Description *kind = base; kind; kind = kind->mBase)
		kind->mDerived.push_back(this);
}

const Field *Description::FindField(std::string_view name) const
{
	for (const Description *kind = this; kind; kind = kind->mBase)
		for (const Field &field : kind->mFields)
			if (name == field.name)
				return &field;
	return nullptr;
}

const Operation *Description::FindOperation(std::string_view name) const
{
	for (const Description *kind = this; kind; kind = kind->mBase)
		for (const Operation &operation : kind->mOperations)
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
