#include "engine/motion/Curve.h"

#include <algorithm>

float Curve::At(float time) const
{
	if (keys.empty())
		return 0;
	const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
	if (next == keys.begin())
		return next->value;
	const Key &last = next[-1];
	if (next == keys.end())
		return last.value;
	if (between == InSteps)
		return last.value;
	const float way = (time - last.time) / (next->time - last.time);
	return glm::mix(last.value, next->value, between == Straightly ? way : way * way * (3 - 2 * way));
}

namespace {
std::vector<float> ReadValues(std::string_view text)
{
	if (text.starts_with('#')) {
		const Color color = ReadHexColor(text);
		return {color.r, color.g, color.b, color.a};
	}
	if (text == "yes" || text == "no")
		return {float(text == "yes")};
	std::vector<float> values;
	for (std::string_view part : SplitList(text))
		values.push_back(ReadNumber(part));
	return values;
}
}

std::vector<Curve> ReadCurves(std::string_view text)
{
	Curve empty;
	auto begins = [&text](std::string_view word) {
		const bool isThere = text.starts_with(word);
		text.remove_prefix(isThere ? word.size() : 0);
		return isThere;
	};
	text = Trim(text);
	empty.between = begins("straight ") ? Curve::Straightly : begins("steps ") ? Curve::InSteps : Curve::Smoothly;

	std::vector<Curve> curves;
	for (text = Trim(text); !text.empty(); text = Trim(text)) {
		const std::string_view key = text.substr(0, text.find(' '));
		text.remove_prefix(key.size());
		auto fail = [&key](const char *what) { throw FieldError("\"" + std::string(key) + "\" " + what); };
		const std::size_t colon = key.find(':');
		if (colon == std::string_view::npos)
			fail("is no moment with its value, like 0.5:1");
		const float time = ReadNumber(key.substr(0, colon));
		const std::vector<float> values = ReadValues(key.substr(colon + 1));
		if (curves.empty())
			curves.assign(values.size(), empty);
		if (values.empty() || values.size() != curves.size())
			fail("has another count of values than the first key");
		if (!curves[0].Empty() && time < curves[0].keys.back().time)
			fail("comes before the key in front of it");
		for (std::size_t i = 0; i < values.size(); i++)
			curves[i].keys.push_back({time, values[i]});
	}
	return curves;
}

void FieldText<Curve>::Read(Curve &field, std::string_view text, FieldReader &)
{
	const std::vector<Curve> curves = ReadCurves(text);
	if (curves.size() > 1)
		throw FieldError("a curve has one value at each moment");
	field = curves.empty() ? Curve() : curves[0];
}
