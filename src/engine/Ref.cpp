#include "engine/Ref.h"

#include <string>
#include <utility>
#include <vector>

namespace {
// Slot 0 has no target, so that a null handle needs no test of its own.
constinit RefSlot nobody;

struct Table {
	std::vector<RefSlot> slots{1};
	std::vector<std::uint32_t> free;
	std::vector<std::unique_ptr<Referable>> retired;
};

// Made on first use and never destroyed, since static objects need it before main begins and after it ends.
Table &GetTable()
{
	static Table &table = *new Table();
	return table;
}
}

constinit RefSlot *refSlots = &nobody;

AnyRef::AnyRef(const Referable *target)
{
	if (target && !target->IsExpired()) {
		mSlot = target->mSlot;
		mGeneration = refSlots[mSlot].generation;
	}
}

Referable::Referable() noexcept
{
	Table &table = GetTable();
	if (table.free.empty()) {
		mSlot = table.slots.size();
		table.slots.emplace_back();
		refSlots = table.slots.data();
	} else {
		mSlot = table.free.back();
		table.free.pop_back();
	}
	refSlots[mSlot].target = this;
	refSlots[mSlot].isExpired = false;
}

Referable::~Referable()
{
	refSlots[mSlot].target = nullptr;
	refSlots[mSlot].generation++;
	GetTable().free.push_back(mSlot);
}

void Referable::Expire()
{
	refSlots[mSlot].isExpired = true;
}

bool Referable::IsExpired() const
{
	return refSlots[mSlot].isExpired;
}

void Retire(std::unique_ptr<Referable> thing)
{
	if (!thing)
		return;
	thing->Expire();
	GetTable().retired.push_back(std::move(thing));
}

void FreeRetired()
{
	// A destructor may retire more.
	while (!GetTable().retired.empty()) {
		auto batch = std::exchange(GetTable().retired, {});
		batch.clear();
	}
}

void FailAsNone(std::string_view className)
{
	throw NoneError("read through a Ref<" + std::string(className) + "> that is none");
}
