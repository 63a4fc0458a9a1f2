#pragma once

#include "engine/Component.h"

#include <string_view>

// The operation that a control calls, as its template names it, such as `FenroMarketScript.OnBuyClick`. An argument may
// follow in parentheses: a number, a "text", the path of an object, or "." for the control's own object. The component
// is the nearest of its class from the control upwards, unless the path of its object and a colon stand before the
// class.
class Binding {
public:
	explicit operator bool() const { return mOperation && mTarget; }
	// Calls the operation, unless none is bound or the target is gone. Exceptions reach the caller.
	void Call() const;

private:
	friend struct FieldText<Binding>;

	Ref<Component> mTarget;
	const Operation *mOperation = nullptr;
	Value mArgument;
};

template <>
struct FieldText<Binding> {
	static void Read(Binding &field, std::string_view text, FieldReader &reader);
	static void Copy(Binding &to, const Binding &from);
};
