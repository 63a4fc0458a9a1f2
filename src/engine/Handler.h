#pragma once

#include "engine/Ref.h"

#include <atomic>
#include <memory>
#include <utility>
#include <vector>

// A function object, shared by all copies of the handler that was made from it. Not a std::shared_ptr: handlers are
// copied in hundreds of places, and it would take ten times as much code in each.
class SharedFunction {
public:
	struct Body {
		virtual ~Body() = default;
		std::atomic<int> holders = 1;
	};

	SharedFunction() = default;
	explicit SharedFunction(Body *body) : mBody(body) {}
	SharedFunction(const SharedFunction &other) : mBody(other.mBody)
	{
		if (mBody)
			mBody->holders++;
	}
	SharedFunction(SharedFunction &&other) noexcept : mBody(std::exchange(other.mBody, nullptr)) {}
	SharedFunction &operator=(SharedFunction other) noexcept
	{
		std::swap(mBody, other.mBody);
		return *this;
	}
	~SharedFunction()
	{
		if (mBody)
			LetGo();
	}

private:
	void LetGo() noexcept;

	Body *mBody = nullptr;
};

// The part of a handler that does not depend on its arguments: whom it calls, and how handlers are compared.
class AnyHandler {
public:
	explicit operator bool() const { return mCall != nullptr; }
	bool operator==(const AnyHandler &other) const { return mObject == other.mObject && mCall == other.mCall; }

	// Returns false once the owner's memory is gone. An owner that was destroyed in this frame is still called.
	bool IsCallable() const { return !mHasOwner || mOwner.IsInMemory(); }
	bool HasLostOwner() const { return mHasOwner && !mOwner; }
	AnyRef Owner() const { return mOwner; }

protected:
	friend class AnyMulticast;
	using AnyCall = void (*)();

	AnyHandler() = default;
	AnyHandler(const Referable *owner, void *object, AnyCall call)
		: mOwner(owner), mObject(object), mCall(call), mHasOwner(owner != nullptr)
	{
	}
	AnyHandler(SharedFunction::Body *function, AnyCall call) : mObject(function), mCall(call), mFunction(function) {}

	AnyRef mOwner;
	void *mObject = nullptr;
	AnyCall mCall = nullptr;
	SharedFunction mFunction;
	bool mHasOwner = false;
};

// Something to call: an operation of an object, a free function, or a function with data of its own. Two handlers are
// equal when object and operation are. Made by Bind<&Class::Operation>(this), Bind<&Function>(), or from a lambda,
// which equals only copies of itself. A handler of an object that is gone does nothing when it is called.
template <class... Args>
class Handler : public AnyHandler {
public:
	using Call = void (*)(void *, Args...);
	using Plain = Handler; // the type that a Value stores, also for handlers made by Bind

	Handler() = default;
	Handler(std::nullptr_t) {}
	Handler(const Referable *owner, void *object, Call call)
		: AnyHandler(owner, object, reinterpret_cast<AnyCall>(call))
	{
	}
	template <class Function>
		requires(
			!std::is_base_of_v<Handler, Function> && requires(Function function, Args... args) { function(args...); })
	Handler(Function function)
		: AnyHandler(new Body<Function>(std::move(function)), reinterpret_cast<AnyCall>(&Body<Function>::Call))
	{
	}

	bool operator==(const Handler &other) const { return AnyHandler::operator==(other); }

	// Calls the handler. This is safe even when the call destroys or moves the handler.
	void operator()(Args... args) const
	{
		if (!mCall || !IsCallable())
			return;
		const SharedFunction keep = mFunction;
		reinterpret_cast<Call>(mCall)(mObject, args...);
	}

private:
	template <class Function>
	struct Body : SharedFunction::Body {
		explicit Body(Function &&function) : function(std::move(function)) {}
		static void Call(void *body, Args... args)
		{
			static_cast<Body *>(static_cast<SharedFunction::Body *>(body))->function(args...);
		}

		Function function;
	};
};

// The result of Bind: a handler whose operation is part of its type, so that the compiler can tell the arguments it
// takes.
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

// The part of a list of handlers that does not depend on their arguments.
class AnyMulticast {
public:
	AnyMulticast() noexcept;
	AnyMulticast(const AnyMulticast &other);
	AnyMulticast &operator=(const AnyMulticast &other);
	~AnyMulticast();

	void Clear();
	bool Empty() const { return mCount == 0; }
	int Count() const { return mCount; }

protected:
	struct Entry {
		AnyHandler handler;
		std::uint32_t removed; // mClock at the removal, 0 while the handler is in the list
		int previousEqual;
	};

	void Add(AnyHandler &&handler);
	void Remove(const AnyHandler &handler);

	// Iterates over the list as it was when the iteration began.
	class Round {
	public:
		explicit Round(AnyMulticast &list) : mList(list), mBegun(++list.mClock), mCount(list.mEntries.size())
		{
			list.mDepth++;
		}
		Round(const Round &) = delete;
		~Round() { mList.mDepth--; }
		// Returns the next handler, which is valid until the list changes, or null at the end.
		const AnyHandler *Next()
		{
			while (mNext < mCount) {
				const Entry &entry = mList.mEntries[mNext++];
				if (entry.removed && entry.removed < mBegun)
					continue;
				if (entry.handler.IsCallable())
					return &entry.handler;
				mList.mHasDead = true;
			}
			return nullptr;
		}

	private:
		AnyMulticast &mList;
		const std::uint32_t mBegun;
		const std::size_t mCount;
		std::size_t mNext = 0;
	};

private:
	struct Places;

	int FindLast(const AnyHandler &handler) const;
	void MarkRemoved(int position);
	void IndexAll();
	void Compact();

	std::vector<Entry> mEntries;
	std::unique_ptr<Places> mLast; // an index of the last place of each handler, for long lists only
	std::uint32_t mClock = 0;
	int mCount = 0;
	int mDepth = 0;
	bool mHasDead = false;
};

// A list of handlers that are called in the order of adding. A raise calls the list as it stood when the raise began:
// handlers removed meanwhile are still called, added ones are not. It catches nothing: an exception in a handler ends
// the raise. Adding and removing take the same time however long the list is. A handler made by Bind(owner) is removed
// with its owner, at the end of that frame; remove only those that must be silent earlier, and those without an owner.
template <class... Args>
class Multicast : public AnyMulticast {
public:
	// Adds a handler at the end, even when an equal one is in the list.
	void Add(Handler<Args...> handler) { AnyMulticast::Add(std::move(handler)); }
	// Removes the last equal handler; one that is not there is no error.
	void Remove(const Handler<Args...> &handler) { AnyMulticast::Remove(handler); }
	// Replaces all handlers by this one, or by none if it is empty.
	void Set(Handler<Args...> handler)
	{
		Clear();
		Add(std::move(handler));
	}

	void Raise(Args... args)
	{
		ForEach([&](const Handler<Args...> &handler) { handler(args...); });
	}
	// Passes each handler to `call`, which calls it and may catch its exceptions.
	template <class Caller>
	void ForEach(Caller call)
	{
		Round round(*this);
		while (const AnyHandler *handler = round.Next())
			call(static_cast<const Handler<Args...> &>(*handler));
	}
};
