#pragma once

#include "engine/Ref.h"

#include <any>
#include <string>

// Anything that an event, a button or a call by name may carry: a number, a text, a record, a list, a handle, or
// nothing. Whoever receives one tests its kind: `if (const auto *award = value.As<Award>())`.
class Value {
	template <class T>
	struct Kept {
		using Type = T;
	};
	template <class T>
		requires requires { typename T::Plain; }
	struct Kept<T> {
		using Type = typename T::Plain;
	};
	template <class T>
		requires requires(void take(AnyRef), T &target) { take(target); }
	struct Kept<T> {
		using Type = AnyRef;
	};

public:
	Value() = default;
	Value(std::nullptr_t) {}
	Value(const char *text) : mContent(std::string(text)) {}
	template <class T>
		requires(!std::is_same_v<std::decay_t<T>, Value>)
	Value(T &&content) : mContent(std::in_place_type<typename Kept<std::decay_t<T>>::Type>, std::forward<T>(content))
	{
	}

	// Returns true for a value that was never set, and for a null handle.
	bool IsNone() const
	{
		const AnyRef *target = std::any_cast<AnyRef>(&mContent);
		return target ? !*target : !mContent.has_value();
	}

	// Returns the content when it is exactly of this type, else null.
	template <class T>
	const T *As() const
	{
		return std::any_cast<T>(&mContent);
	}

	// Returns the content when it is a handle to a T, else a null handle.
	template <class T>
	Ref<T> AsRef() const
	{
		const AnyRef *target = std::any_cast<AnyRef>(&mContent);
		return target ? Ref<T>(dynamic_cast<T *>(target->Find())) : Ref<T>();
	}

	// Returns an int, long, unsigned number, float, double or bool as a number, and 0 for everything else, including
	// enumerations.
	double Number() const;
	bool IsNumber() const;
	int Int() const { return int(Number()); }
	// Returns a text as it is, and "" for everything else.
	const std::string &Text() const;

private:
	std::any mContent;
};
