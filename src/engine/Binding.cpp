#include "engine/Binding.h"

#include "engine/Object.h"

namespace {
// Returns a handle to the copy of the target if the target is being copied too, else `ref` itself.
AnyRef TwinOf(const AnyRef &ref)
{
	const Referable *target = ref.Find();
	return target && target->twin ? AnyRef(target->twin) : ref;
}

Value ReadArgument(std::string_view text, FieldReader &reader)
{
	if (text.front() == '"')
		return Unquote(text);
	if (text.find_first_not_of("0123456789.-") == std::string_view::npos && text != ".")
		return ReadNumber(text);
	return reader.FindTarget(text, "");
}
}

void Binding::Call() const
{
	if (*this)
		mOperation->call(mTarget.Get(), std::span(&mArgument, mArgument.IsNone() ? 0 : 1));
}

void FieldText<Binding>::Read(Binding &field, std::string_view text, FieldReader &reader)
{
	field = Binding();
	text = Trim(text);
	if (text.empty() || text == "none")
		return;

	std::string_view argument;
	if (std::size_t open = text.find('('); open != std::string_view::npos && text.back() == ')') {
		argument = Trim(text.substr(open + 1, text.size() - open - 2));
		text = Trim(text.substr(0, open));
	}
	std::size_t dot = text.rfind('.');
	if (dot == std::string_view::npos)
		throw FieldError("\"" + std::string(text) + "\" is no operation like Class.Operation");
	std::string_view operation = text.substr(dot + 1);
	std::string_view className = text.substr(0, dot);
	std::size_t colon = className.find(':');
	Referable &target = colon == std::string_view::npos
							? reader.FindAbove(className)
							: reader.FindTarget(className.substr(0, colon), className.substr(colon + 1));

	field.mTarget = static_cast<Component &>(target);
	field.mOperation = field.mTarget->GetDescription().FindOperation(operation);
	if (!field.mOperation)
		throw FieldError(std::string(className) + " has no operation " + std::string(operation));
	if (!argument.empty())
		field.mArgument = ReadArgument(argument, reader);
	if (field.mOperation->argumentCount != int(!argument.empty()))
		throw FieldError(
			std::string(operation) + " takes " + std::to_string(field.mOperation->argumentCount) + " arguments");
}

void FieldText<Binding>::Copy(Binding &to, const Binding &from)
{
	to = from;
	if (Referable *target = TwinOf(from.mTarget).Find())
		to.mTarget = static_cast<Component *>(target);
	if (const AnyRef *argument = from.mArgument.As<AnyRef>())
		to.mArgument = TwinOf(*argument);
}
