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
	const float way = (time - last.time) / (next->time - last.time);
	return glm::mix(last.value, next->value, isStraight ? way : way * way * (3 - 2 * way));
}

void ReadCurves(std::string_view text, Curve *curves, int count)
{
	constexpr std::string_view straight = "straight ";
	text = Trim(text);
	const bool isStraight = text.starts_with(straight);
	if (isStraight)
		text.remove_prefix(straight.size());
	std::fill_n(curves, count, Curve());
	for (int i = 0; i < count; i++)
		curves[i].isStraight = isStraight;

	for (text = Trim(text); !text.empty(); text = Trim(text)) {
		const std::string_view key = text.substr(0, text.find(' '));
		text.remove_prefix(key.size());
		const std::size_t colon = key.find(':');
		if (colon == std::string_view::npos)
			throw FieldError("\"" + std::string(key) + "\" is no moment and value like 0.5:1");
		const float time = ReadNumber(key.substr(0, colon));
		if (!curves->Empty() && time < curves->keys.back().time)
			throw FieldError("\"" + std::string(key) + "\" comes before the key in front of it");
		const std::vector<std::string_view> values = SplitList(key.substr(colon + 1));
		if (int(values.size()) != count)
			throw FieldError("\"" + std::string(key) + "\" does not have " + std::to_string(count) + " values");
		for (int i = 0; i < count; i++)
			curves[i].keys.push_back({time, float(ReadNumber(values[i]))});
	}
}
