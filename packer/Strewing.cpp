#include "packer/Strewing.h"

#include "packer/Shape.h"

#include <algorithm>
#include <cmath>

namespace packer {

namespace {
bool IsPlace(const std::string &word)
{
	return word == "over" || word == "around" || word == "along";
}

// Points that divide an oval's border into equal parts.
std::vector<float> PointsAround(int count, const std::vector<float> &oval)
{
	std::vector<float> points;
	for (int i = 0; i < count; i++) {
		const float angle = circle * i / count;
		points.insert(points.end(), {oval[0] + std::cos(angle) * oval[2], oval[1] + std::sin(angle) * oval[3]});
	}
	return points;
}

// Equally distant points of a line, from its first to its last.
std::vector<float> PointsAlong(int count, const std::vector<float> &line)
{
	const std::vector<float> curve = Smooth(line, false);
	std::vector<float> ways = {0};
	for (std::size_t i = 2; i < curve.size(); i += 2)
		ways.push_back(ways.back() + Length(curve[i] - curve[i - 2], curve[i + 1] - curve[i - 1]));
	std::vector<float> points;
	for (int i = 0; i < count; i++) {
		const float way = ways.back() * i / std::max(1, count - 1);
		const std::size_t end =
			std::clamp<std::size_t>(std::ranges::lower_bound(ways, way) - ways.begin(), 1, ways.size() - 1);
		const float part = (way - ways[end - 1]) / std::max(0.001f, ways[end] - ways[end - 1]);
		for (const std::size_t axis : {0, 1})
			points.push_back(curve[end * 2 - 2 + axis] * (1 - part) + curve[end * 2 + axis] * part);
	}
	return points;
}
}

std::vector<std::string> Strewing::ReadNames(Line &line)
{
	std::vector<std::string> names;
	while (!line.IsDone() && !IsPlace(line.Peek()))
		names.push_back(line.Word());
	if (line.IsDone() || names.empty())
		line.Fail("strew names pictures and says over, around or along what");
	return names;
}

Strewing::Strewing(Line &line, Dice &dice)
{
	const int count = line.Whole();
	const std::vector<std::string> names = ReadNames(line);
	const std::string kind = line.Word();
	std::vector<float> place;
	while (line.IsNumber())
		place.push_back(line.Number());
	if (kind == "along" ? place.size() < 4 || place.size() % 2 : place.size() != 4)
		line.Fail(
			kind == "along" ? "points are pairs of numbers, at least two" : "an oval is its middle and its radii");
	float size = 0, apart = 0, turn = 0;
	while (!line.IsDone()) {
		const std::string word = line.Word();
		float *number = word == "size" ? &size : word == "apart" ? &apart : word == "turn" ? &turn : nullptr;
		if (!number)
			line.Fail("\"" + word + "\" is none of size, apart, turn");
		*number = line.Number();
	}
	if (size <= 0)
		line.Fail("strew needs a size");

	if (kind == "over")
		Scatter(count, names, place, apart, dice);
	else
		LayInTurn(count, names, kind == "around" ? PointsAround(count, place) : PointsAlong(count, place));
	for (Copy &copy : mCopies) {
		copy.size = kind == "along" ? size : size * dice.Between(0.85f, 1.12f);
		copy.turn = dice.Between(-turn, turn);
		copy.isMirrored = kind != "along" && dice.Happens(0.5f);
	}
	std::ranges::stable_sort(mCopies, {}, &Copy::y);
}

// Places as many copies as there is room for, up to `count`.
void Strewing::Scatter(
	int count, const std::vector<std::string> &names, const std::vector<float> &oval, float apart, Dice &dice)
{
	for (int tries = 0; tries < count * 60 && int(mCopies.size()) < count; tries++) {
		const float angle = circle * dice.Part(), out = std::sqrt(dice.Part());
		const float x = oval[0] + std::cos(angle) * out * oval[2], y = oval[1] + std::sin(angle) * out * oval[3];
		if (std::ranges::none_of(mCopies, [&](const Copy &copy) { return Length(x - copy.x, y - copy.y) < apart; }))
			mCopies.push_back({dice.OneOf(names), x, y});
	}
}

void Strewing::LayInTurn(int count, const std::vector<std::string> &names, const std::vector<float> &points)
{
	for (int i = 0; i < count; i++)
		mCopies.push_back({names[i % names.size()], points[i * 2], points[i * 2 + 1]});
}

}
