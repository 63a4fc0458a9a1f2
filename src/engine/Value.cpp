#include "engine/Value.h"

#include <optional>

namespace {
template <class... Kinds>
std::optional<double> NumberOf(const Value &value)
{
	std::optional<double> number;
	((value.As<Kinds>() && (number = double(*value.As<Kinds>()), true)) || ...);
	return number;
}

std::optional<double> AnyNumber(const Value &value)
{
	return NumberOf<int, float, bool, double, long, long long, unsigned, unsigned long, unsigned long long>(value);
}
}

double Value::Number() const
{
	return AnyNumber(*this).value_or(0);
}

bool Value::IsNumber() const
{
	return AnyNumber(*this).has_value();
}

const std::string &Value::Text() const
{
	static const std::string none;
	const std::string *text = As<std::string>();
	return text ? *text : none;
}
