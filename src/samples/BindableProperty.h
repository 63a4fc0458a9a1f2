#pragma once

#include "engine/Handler.h"
#include "engine/Text.h"

#include <string>
#include <type_traits>
#include <utility>

// A value that raises an event when it changes, so that a view can follow it.
template <class T>
class BindableProperty {
public:
	Multicast<const T &, const T &> OnValueChanged; // receives the old value and the new one

	const T &Value() const { return mValue; }
	// Setting the same value again does not count as a change.
	void SetValue(T value)
	{
		if (value == mValue)
			return;
		const T old = std::exchange(mValue, std::move(value));
		ValueChanged(old, mValue);
	}
	void ValueChanged(const T &old, const T &now) { OnValueChanged.Raise(old, now); }

	std::string ToString() const
	{
		if constexpr (std::is_same_v<T, std::string>)
			return mValue;
		else if constexpr (std::is_enum_v<T>)
			return std::string(EnumNames<T>::names[int(mValue)]);
		else if constexpr (std::is_arithmetic_v<T>)
			return ToText(mValue);
		else
			return mValue ? "something" : "null";
	}

private:
	T mValue{};
};
