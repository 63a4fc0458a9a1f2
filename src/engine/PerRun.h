#pragma once

#include <functional>
#include <utility>

// State of a class, not of an object, that outlives scenes: `inline static PerRun<int> sMode = 1;`. It begins anew with
// every run of the program, also where tests make several runs one after another.
void OnRunEnd(std::function<void()> reset);

template <class T>
class PerRun {
public:
	PerRun()
	{
		OnRunEnd([this] { mValue = T(); });
	}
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
	T mValue = T();
};
