#pragma once

#include <functional>
#include <memory>
#include <utility>

// Calls `reset`, with `what` if that is given, at the end of every run of the program. Tests make several runs one
// after another.
void OnRunEnd(std::function<void()> reset);
void OnRunEnd(void (*reset)(void *), void *what);

// A value of a class, not of an object, that outlives scenes: `inline static PerRun<int> sMode = 1;`. It is reset at
// the end of every run of the program.
template <class T>
class PerRun {
public:
	PerRun() { OnRunEnd(&BeginAnew, &mValue); }
	PerRun(T initial) : mValue(initial)
	{
		OnRunEnd([this, initial] { mValue = initial; });
	}
	PerRun(const PerRun &) = delete;

	T &operator*() { return mValue; }
	T *operator->() { return &mValue; }
	operator const T &() const { return mValue; }
	PerRun &operator=(T value)
	{
		mValue = std::move(value);
		return *this;
	}

private:
	static void BeginAnew(void *value)
	{
		std::destroy_at(static_cast<T *>(value));
		new (value) T();
	}

	T mValue = T();
};
