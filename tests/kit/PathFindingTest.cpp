#include "kit/PathFinding.h"
#include "engine/Log.h"
#include "engine/Text.h"

#include <gmock/gmock.h>

namespace {
// A board as a drawing: s and g are the start and the goal, # stands in the way.
struct Board : IPathMap {
	explicit Board(std::string_view drawing) : rows(Split(drawing, '/')) {}

	int GetMapWidth() const override { return rows[0].size(); }
	int GetMapHeight() const override { return rows.size(); }
	bool IsWalkable(int x, int y, int, bool pathOverAllBlocks) const override
	{
		return pathOverAllBlocks || rows[y][x] != '#';
	}
	MapCell Find(char sign) const
	{
		for (int y = 0; y < GetMapHeight(); y++)
			for (int x = 0; x < GetMapWidth(); x++)
				if (rows[y][x] == sign)
					return {x, y};
		return {-1, 0};
	}

	std::vector<std::string> rows;
};

// Returns the drawing with the path in digits, or "none".
std::string Walk(std::string_view drawing, const PathFinding::Manner &manner = {})
{
	Board board(drawing);
	const auto way = PathFinding::GetPath(board.Find('s'), board.Find('g'), board, manner);
	if (!way)
		return "none";
	char step = '1';
	for (const MapCell &cell : *way)
		board.rows[cell.y][cell.x] = step++;
	std::string text;
	for (const std::string &row : board.rows)
		text += (text.empty() ? "" : "/") + row;
	return text;
}
}

TEST(PathFinding, GoesAroundWhatStandsInTheWay)
{
	const struct {
		const char *board, *way;
		PathFinding::Manner manner;
	} cases[] = {
		{"s..g", "s12g"}, {"sg", "sg"}, {"s./.g", "s./1g"}, {"s../.../..g", "s../.1./..g", {.allowDiagonals = true}},
		{"s#g/.../...", "s#g/123/..."}, {"s#g", "s1g", {.pathOverAllBlocks = true}}, {"s#g", "none"},
		{"s..#./....g/...#.", "s12#./..34g/...#."}, {"s...", "none"}, // the goal lies outside
	};
	for (const auto &entry : cases)
		EXPECT_EQ(Walk(entry.board, entry.manner), entry.way) << entry.board;
}

TEST(PathFinding, SaysHowFarItCameWhenTimeIsUp)
{
	std::string line;
	const LogListener listener([&line](LogLevel, std::string_view text) { line = text; });
	EXPECT_EQ(Walk("s...g", {.acceptablePathingTime = {}}), "s1..g");
	EXPECT_THAT(line, testing::MatchesRegex("Pathing from: 0,0 to 4,0 took [0-9]+ms\\.\n"
											"Total open: 1 Total closed: 1 exceeded acceptable pathing time\\."));
}
