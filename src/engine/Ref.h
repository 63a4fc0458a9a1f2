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

// An entry of the table in which handles look up their target. The generation changes when the target's memory is
// freed, so that no old handle takes the slot's next target for its own.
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

	// Returns the target, or null once it has been destroyed.
	Referable *Find() const
	{
		const RefSlot &slot = refSlots[mSlot];
		return slot.generation == mGeneration && !slot.isExpired ? slot.target : nullptr;
	}
	explicit operator bool() const { return Find() != nullptr; }

	// Returns a number that stays the same for the handle's whole life, so that it can serve as a key even after the
	// target is gone.
	std::uint64_t Identity() const { return std::uint64_t(mGeneration) << 32 | mSlot; }
	// Whether the target's memory is still there. It is kept until the end of the frame in which the target is
	// destroyed, so that running code can finish.
	bool IsInMemory() const { return refSlots[mSlot].generation == mGeneration; }

	friend bool operator==(const AnyRef &one, const AnyRef &other) { return one.Find() == other.Find(); }

private:
	std::uint32_t mSlot = 0;
	std::uint32_t mGeneration = 0;
};

// The base class of everything that handles can point to: scene objects, components, and data objects that listen to
// events.
class Referable {
public:
	Referable() noexcept;
	virtual ~Referable();
	Referable(const Referable &) = delete;
	Referable &operator=(const Referable &) = delete;

	// Makes every handle to this object null.
	void Expire();
	bool IsExpired() const;

	// The copy of this object while its tree is being copied, so that handles within the copied tree can point to it.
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

	// Makes a handle without checking the target's type, for callers that know it by other means.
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

struct RefHash {
	std::size_t operator()(const AnyRef &ref) const { return std::hash<std::uint64_t>()(ref.Identity()); }
};
struct RefSame {
	bool operator()(const AnyRef &one, const AnyRef &other) const { return one.Identity() == other.Identity(); }
};
// A map whose keys are handles. A key stays in the map when its target is destroyed; test the handle to see whether the
// entry still counts.
template <class T, class Entry>
using RefMap = std::unordered_map<Ref<T>, Entry, RefHash, RefSame>;

// Destroys something that handles may point to: they are null at once, the memory is freed at the end of the frame.
void Retire(std::unique_ptr<Referable> thing);
// Frees what has been retired. Called by the frame loop when no code of the retired things can be running.
void FreeRetired();

struct RetireDelete {
	void operator()(Referable *thing) const { Retire(std::unique_ptr<Referable>(thing)); }
};
// Owns a data object to which others hold handles, or which listens to events. The object is retired, not deleted.
template <class T>
using Owned = std::unique_ptr<T, RetireDelete>;
template <class T, class... Args>
Owned<T> MakeOwned(Args &&...args)
{
	return Owned<T>(new T(std::forward<Args>(args)...));
}
