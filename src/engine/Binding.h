#pragma once

#include "engine/Component.h"

#include <string_view>

// What a control does, as its template says: an operation of a component, with an argument or without. Written as
// `FenroMarketScript.OnBuyClick`, with the argument in parentheses: a number, a "text", the path of an object, or "."
// for the object that the control sits on. A path before a colon names the object that has the component; without one
// it is the nearest from the control upwards.
class Binding {
public:
	explicit operator bool() const { return mOperation && mTarget; }
	// Does nothing when it is not bound or its target is gone. Failures reach the caller.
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
