#pragma once

#include "engine/ClassName.h"

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <unordered_map>

class Referable;

// Where handles look up their target. The generation changes when the target's memory is freed, so that no old handle
// takes the slot's next target for its own.
struct RefSlot {
	Referable *target = nullptr;
	std::uint32_t generation = 1;
	bool isExpired = false;
};
extern constinit RefSlot *refSlots;

// Thrown when something is read or called through a null handle. The frame loop catches it around each callback, so a
// missing object ends that callback and nothing else.
class NoneError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};
[[noreturn]] void FailAsNone(std::string_view className);

// A handle without its type. A handle is null when nothing was assigned, and as soon as its target is destroyed. Two
// handles are equal when they point to the same thing, or when both are null.
class AnyRef {
public:
	AnyRef() = default;
	AnyRef(const Referable *target);
	AnyRef(const Referable &target) : AnyRef(&target) {}

	// The thing itself, or null once it has been destroyed.
	Referable *Find() const
	{
		const RefSlot &slot = refSlots[mSlot];
		return slot.generation == mGeneration && !slot.isExpired ? slot.target : nullptr;
	}
	explicit operator bool() const { return Find() != nullptr; }

	// The same for a handle's whole life, so that it can serve as a key even after the thing is gone.
	std::uint64_t Identity() const { return std::uint64_t(mGeneration) << 32 | mSlot; }
	// Whether the memory is still there. It outlives the thing to the end of the frame, so that running code can
	// finish.
	bool IsInMemory() const { return refSlots[mSlot].generation == mGeneration; }

	friend bool operator==(const AnyRef &one, const AnyRef &other) { return one.Find() == other.Find(); }

private:
	std::uint32_t mSlot = 0;
	std::uint32_t mGeneration = 0;
};

// What handles can point to: scene objects, components, and data objects that listen to events.
class Referable {
public:
	Referable() noexcept;
	virtual ~Referable();
	Referable(const Referable &) = delete;
	Referable &operator=(const Referable &) = delete;

	// From here on every handle to this is null.
	void Expire();
	bool IsExpired() const;

	// While a tree is being copied: the copy of this, so that handles within the tree can follow.
	Referable *twin = nullptr;

private:
	friend class AnyRef;
	std::uint32_t mSlot;
};

// A handle to an object or component. It never dangles: it is null as soon as its target is destroyed.
template <class T>
class Ref : public AnyRef {
public:
	using Target = T;

	Ref() = default;
	Ref(std::nullptr_t) {}
	Ref(T *target) : AnyRef(target) {}
	Ref(T &target) : AnyRef(&target) {}
	template <class Derived>
		requires(!std::same_as<Derived, T> && std::convertible_to<Derived *, T *>)
	Ref(const Ref<Derived> &other) : AnyRef(other)
	{
	}

	// For callers that know by other means that the target is of this kind.
	static Ref Unchecked(const Referable &target)
	{
		Ref ref;
		static_cast<AnyRef &>(ref) = AnyRef(&target);
		return ref;
	}

	T *Get() const { return static_cast<T *>(Find()); }
	T *operator->() const { return &Checked(); }
	T &operator*() const { return Checked(); }

private:
	T &Checked() const
	{
		T *target = Get();
		if (!target)
			FailAsNone(ClassName<T>());
		return *target;
	}
};

// Maps by handle. A key whose target is gone stays where it is; look at the handle to see whether it still counts.
struct RefHash {
	std::size_t operator()(const AnyRef &ref) const { return std::hash<std::uint64_t>()(ref.Identity()); }
};
struct RefSame {
	bool operator()(const AnyRef &one, const AnyRef &other) const { return one.Identity() == other.Identity(); }
};
template <class T, class Entry>
using RefMap = std::unordered_map<Ref<T>, Entry, RefHash, RefSame>;

// Destroys something that handles may point to: they are null at once, the memory is freed at the end of the frame.
void Retire(std::unique_ptr<Referable> thing);
// Frees what has been retired. Called by the frame loop when no code of the retired things can be running.
void FreeRetired();

// Ownership of a data object that others may hold handles to or that listens to events.
struct RetireDelete {
	void operator()(Referable *thing) const { Retire(std::unique_ptr<Referable>(thing)); }
};
template <class T>
using Owned = std::unique_ptr<T, RetireDelete>;
template <class T, class... Args>
Owned<T> MakeOwned(Args &&...args)
{
	return Owned<T>(new T(std::forward<Args>(args)...));
}
