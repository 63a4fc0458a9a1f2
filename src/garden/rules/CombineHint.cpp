#include "garden/rules/CombineHint.h"

#include "garden/rules/Search.h"

#include <algorithm>
#include <ranges>

namespace {
constexpr std::size_t LeastToCombine = 3;

std::optional<Cell> Nearest(const std::vector<Cell> &cells, Cell from)
{
	const auto nearest = std::ranges::min_element(cells, {}, [from](Cell cell) { return SquareOfWay(cell, from); });
	return nearest == cells.end() ? std::nullopt : std::optional(*nearest);
}

// The nearest cell that will do. The test is slow on a full board, so no farther cell is tested.
template <class WillDo>
std::optional<Cell> Nearest(std::vector<Cell> cells, Cell from, WillDo willDo)
{
	std::ranges::stable_sort(cells, {}, [from](Cell cell) { return SquareOfWay(cell, from); });
	const auto nearest = std::ranges::find_if(cells, willDo);
	return nearest == cells.end() ? std::nullopt : std::optional(*nearest);
}

// The nearest of these cells on which the piece would combine at once if it was dropped there.
std::optional<Cell> NearestCombining(const Board &board, PieceId piece, std::vector<Cell> cells)
{
	const Cell home = board.Find(piece)->area.anchor;
	return Nearest(std::move(cells), home,
		[&](Cell cell) { return cell != home && board.PlanDrop(piece, cell).kind == Board::Drop::Combines; });
}

constexpr int MostLevels = 12;

bool LeadsTo(const Board &board, int element, int wanted)
{
	for (int level = 0; level < MostLevels; level++) {
		const ElementRule *rule = board.RuleOf(element);
		if (!rule || !rule->canCombine || rule->next < 1)
			return false;
		element = rule->next;
		if (wanted == 0 || element == wanted)
			return true;
	}
	return false;
}

constexpr int Reach = 6 * 6; // six cells, squared: both ends are in view

// The cells of all pieces that lead to the wanted element by combining, the nearest first. Large ones do not combine.
std::vector<Cell> CellsTowards(const Board &board, int wanted, Cell place)
{
	std::vector<Cell> useful;
	for (PieceId piece : board.Pieces())
		if (board.CanPickUp(piece) && board.Find(piece)->area.width == 1 &&
			LeadsTo(board, elementId::KindOf(board.Find(piece)->element), wanted))
			useful.push_back(board.Find(piece)->area.anchor);
	std::ranges::stable_sort(useful, {}, [place](Cell cell) { return SquareOfWay(cell, place); });
	return useful;
}

// Returns the cells within reach of `to` that hold the same element as `to`.
std::vector<Cell> EqualInReach(const Board &board, std::vector<Cell> cells, Cell to)
{
	std::erase_if(cells, [&](Cell cell) {
		return cell == to || SquareOfWay(cell, to) > Reach ||
			   board.Find(board.AnchoredAt(cell))->element != board.Find(board.AnchoredAt(to))->element;
	});
	return cells;
}

int NearBlockIDCount(const Board &board, Cell cell, int element)
{
	return std::ranges::count_if(std::initializer_list<Cell>{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}, [&](Cell way) {
		const Piece *beside = board.GetLand().Contains(cell + way) ? board.Find(board.At(cell + way)) : nullptr;
		return beside && beside->element == element;
	});
}
}

// Prefers to move an element that lies alone to a group of elements that touch. Without a group, two single ones are
// brought together first; without a single one, the element with the fewest neighbours is taken from its group.
std::optional<CombineHint> FindCombineHint(const Board &board, int element)
{
	std::vector<Cell> singles, grouped;
	for (Cell cell : CellsOf(board, element)) {
		const PieceId piece = board.AnchoredAt(cell);
		const std::size_t size = board.CanPickUp(piece) ? board.GroupOf(piece, cell).members.size() : 0;
		if (size > 0)
			(size == 1 ? singles : grouped).push_back(cell);
	}
	if (singles.size() + grouped.size() < LeastToCombine)
		return std::nullopt;
	if (singles.empty())
		std::ranges::stable_sort(grouped, {}, [&](Cell cell) { return NearBlockIDCount(board, cell, element); });
	for (Cell from : singles.empty() ? grouped : singles)
		if (const std::optional<Cell> to = NearestCombining(board, board.AnchoredAt(from), grouped))
			return CombineHint{from, *to};
	if (singles.size() < LeastToCombine)
		return std::nullopt;
	std::vector<Cell> beside;
	for (Cell other : singles | std::views::drop(1))
		std::ranges::copy(FreeCellsAround(board, other), std::back_inserter(beside));
	const std::optional<Cell> to = Nearest(beside, singles[0]);
	return to ? std::optional(CombineHint{singles[0], *to}) : std::nullopt;
}

std::optional<CombineHint> FindUniversalHint(const Board &board, int universal, int partner)
{
	for (Cell from : CellsOf(board, universal)) {
		const PieceId piece = board.AnchoredAt(from);
		if (!board.CanPickUp(piece))
			continue;
		if (const std::optional<Cell> to = NearestCombining(board, piece, CellsOf(board, partner)))
			return CombineHint{from, *to};
	}
	return std::nullopt;
}

std::optional<CombineHint> FindMoveTowards(const Board &board, int wanted, Cell place)
{
	const std::vector<Cell> useful = CellsTowards(board, wanted, place);
	for (Cell to : useful) {
		if (board.GroupOf(board.AnchoredAt(to), to).members.size() < 2)
			continue;
		const std::optional<Cell> from = Nearest(EqualInReach(board, useful, to), to,
			[&](Cell cell) { return board.PlanDrop(board.AnchoredAt(cell), to).kind == Board::Drop::Combines; });
		if (from)
			return CombineHint{*from, to};
	}
	return std::nullopt;
}

std::optional<CombineHint> FindGathering(const Board &board, int count, Cell place, int wanted)
{
	const std::vector<Cell> useful = CellsTowards(board, wanted, place);
	std::optional<CombineHint> best;
	std::size_t most = 0;
	for (Cell to : useful) {
		const std::vector<PieceId> together = board.GroupOf(board.AnchoredAt(to), to).members;
		std::vector<Cell> others = EqualInReach(board, useful, to);
		if (together.size() <= most || int(others.size()) + 1 < count)
			continue;
		std::vector<Cell> goals{to};
		if (int(together.size()) + 1 < count) {
			std::erase_if(others, [&](Cell cell) { return std::ranges::count(together, board.AnchoredAt(cell)) > 0; });
			goals.clear();
			for (PieceId member : together)
				std::ranges::copy(FreeCellsAround(board, board.Find(member)->area.anchor), std::back_inserter(goals));
		} else {
			std::erase_if(others, [&](Cell cell) {
				return int(board.PlanDrop(board.AnchoredAt(cell), to).group.members.size()) < count;
			});
		}
		const std::optional<Cell> from = Nearest(others, to), goal = from ? Nearest(goals, *from) : std::nullopt;
		if (!goal)
			continue;
		best = CombineHint{*from, *goal};
		most = together.size();
	}
	return best;
}
