#pragma once

#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

// Something to call: an operation of an object, a free function, or a function with data of its own. Two handlers are
// equal when object and operation are. Made by Bind<&Class::Operation>(this), Bind<&Function>(), or from a lambda,
// which equals only copies of itself. A handler of an object that is gone does nothing when it is called.
template <class... Args>
class Handler {
public:
	using Call = void (*)(void *, Args...);
	using Plain = Handler; // as which a Value keeps it, also when Bind made it

	Handler() = default;
	Handler(std::nullptr_t) {}
	Handler(const Referable *owner, void *object, Call call)
		: mOwner(owner), mObject(object), mCall(call), mHasOwner(owner != nullptr)
	{
	}
	template <class Function>
	requires(std::invocable<Function &, Args...> && !std::derived_from<Function, Handler>) Handler(Function function)
	{
		auto closure = std::make_shared<Function>(std::move(function));
		mObject = closure.get();
		mCall = [](void *object, Args... args) { (*static_cast<Function *>(object))(args...); };
		mClosure = std::move(closure);
	}

	explicit operator bool() const { return mCall != nullptr; }
	bool operator==(const Handler &other) const { return mObject == other.mObject && mCall == other.mCall; }

	// Safe also when the call destroys or moves this handler.
	void operator()(Args... args) const
	{
		if (!mCall || !IsCallable())
			return;
		std::shared_ptr<void> keep = mClosure;
		mCall(mObject, args...);
	}

	// False once the memory of the owner is gone. An owner that was destroyed in this frame still hears.
	bool IsCallable() const { return !mHasOwner || mOwner.IsInMemory(); }
	bool HasLostOwner() const { return mHasOwner && !mOwner; }
	AnyRef Owner() const { return mOwner; }
	std::size_t Hash() const
	{
		return std::hash<void *>()(mObject) * 31 + std::hash<void *>()(reinterpret_cast<void *>(mCall));
	}

private:
	AnyRef mOwner;
	void *mObject = nullptr;
	Call mCall = nullptr;
	std::shared_ptr<void> mClosure;
	bool mHasOwner = false;
};

// What Bind makes: a handler whose operation the compiler still knows, so that it can be asked what that one takes.
template <auto Operation>
struct Bound;
template <class Class, class... Args, void (Class::*Operation)(Args...)>
struct Bound<Operation> : Handler<Args...> {
	explicit Bound(Class *owner) : Handler<Args...>(owner, owner, &Call), owner(owner) {}
	Bound(std::nullptr_t) {}
	static void Call(void *object, Args... args) { (static_cast<Class *>(object)->*Operation)(args...); }

	Class *owner = nullptr;
};
template <class... Args, void (*Function)(Args...)>
struct Bound<Function> : Handler<Args...> {
	Bound() : Handler<Args...>(nullptr, nullptr, &Call) {}
	static void Call(void *, Args... args) { Function(args...); }

	static constexpr Referable *owner = nullptr;
};

template <auto Operation, class Class>
Bound<Operation> Bind(Class *owner)
{
	return Bound<Operation>(owner);
}
template <auto Function>
Bound<Function> Bind()
{
	return {};
}

// A list of handlers that are called in the order of adding. A raise calls the list as it stood when the raise began:
// handlers removed meanwhile are still called, added ones are not. It catches nothing: a handler that fails ends the
// raise. Adding and removing cost the same however long the list is.
template <class... Args>
class Multicast {
public:
	// Adds at the end, also when the handler is there already.
	void Add(Handler<Args...> handler)
	{
		if (!handler)
			return;
		Compact();
		int position = mEntries.size();
		int previous = -1;
		if (!mLast.empty() || position >= SearchLimit) {
			if (mLast.empty())
				IndexAll();
			auto [place, isNew] = mLast.try_emplace(handler, position);
			if (!isNew) {
				previous = place->second;
				place->second = position;
			}
		}
		mEntries.push_back({std::move(handler), 0, previous});
		mCount++;
	}

	// Removes the last equal handler; one that is not there is no error.
	void Remove(const Handler<Args...> &handler)
	{
		int position = FindLast(handler);
		if (position < 0)
			return;
		if (!mLast.empty()) {
			if (mEntries[position].previousEqual < 0)
				mLast.erase(handler);
			else
				mLast[handler] = mEntries[position].previousEqual;
		}
		MarkRemoved(position);
		Compact();
	}

	// Only this handler, or none.
	void Set(Handler<Args...> handler)
	{
		Clear();
		Add(std::move(handler));
	}
	void Clear()
	{
		for (std::size_t i = 0; i < mEntries.size(); i++)
			if (!mEntries[i].removed)
				MarkRemoved(i);
		mLast.clear();
		Compact();
	}

	bool Empty() const { return mCount == 0; }
	int Count() const { return mCount; }

	void Raise(Args... args)
	{
		ForEach([&](const Handler<Args...> &handler) { handler(args...); });
	}
	// Lets somebody else call them, who may catch what fails.
	template <class Caller>
	void ForEach(Caller call)
	{
		struct Depth {
			int &depth;
			explicit Depth(int &depth) : depth(depth) { depth++; }
			~Depth() { depth--; }
		} depth(mDepth);

		const std::uint32_t begun = ++mClock;
		const std::size_t count = mEntries.size();
		for (std::size_t i = 0; i < count; i++) {
			const Entry &entry = mEntries[i];
			if (entry.removed && entry.removed < begun)
				continue;
			if (!entry.handler.IsCallable()) {
				mHasDead = true;
				continue;
			}
			call(entry.handler);
		}
	}

private:
	static constexpr int SearchLimit = 16;
	struct Entry {
		Handler<Args...> handler;
		std::uint32_t removed; // the moment of removal, 0 while it is in the list
		int previousEqual;
	};
	struct HashItself {
		std::size_t operator()(const Handler<Args...> &handler) const { return handler.Hash(); }
	};

	int FindLast(const Handler<Args...> &handler) const
	{
		if (!mLast.empty()) {
			auto place = mLast.find(handler);
			return place == mLast.end() ? -1 : place->second;
		}
		for (int i = int(mEntries.size()) - 1; i >= 0; i--)
			if (!mEntries[i].removed && mEntries[i].handler == handler)
				return i;
		return -1;
	}

	void MarkRemoved(int position)
	{
		mEntries[position].removed = ++mClock;
		mCount--;
	}

	void IndexAll()
	{
		mLast.clear();
		for (int i = 0; i < int(mEntries.size()); i++) {
			if (mEntries[i].removed)
				continue;
			auto [place, isNew] = mLast.try_emplace(mEntries[i].handler, i);
			mEntries[i].previousEqual = isNew ? -1 : place->second;
			place->second = i;
		}
	}

	// Closes the holes once they are as many as the handlers, and drops those whose owner has gone without a word.
	void Compact()
	{
		if (mDepth > 0)
			return;
		int holes = int(mEntries.size()) - mCount;
		if (!mHasDead && (holes < SearchLimit || holes < mCount))
			return;
		mHasDead = false;
		std::erase_if(mEntries, [](const Entry &entry) { return entry.removed || !entry.handler.IsCallable(); });
		mCount = mEntries.size();
		if (mCount >= SearchLimit)
			IndexAll();
		else
			mLast.clear();
	}

	std::vector<Entry> mEntries;
	std::unordered_map<Handler<Args...>, int, HashItself> mLast; // kept for long lists only
	std::uint32_t mClock = 0;
	int mCount = 0;
	int mDepth = 0;
	bool mHasDead = false;
};
