#include "garden/rules/Board.h"

#include <algorithm>
#include <charconv>

namespace {
constexpr int GroupToCombine = 3;

// For elements that the book does not know: they keep their cell and do nothing.
const ElementRule unknownElement{.isMovable = false};

// The cells at one distance, in the order in which a search for room tries them: the straight ones, then outwards to
// the corners.
std::vector<Cell> Ring(int distance)
{
	const int i = distance;
	if (i == 0)
		return {{0, 0}};
	std::vector<Cell> ring{{-i, 0}, {i, 0}, {0, -i}, {0, i}};
	for (int j = 1; j < i; j++)
		for (Cell offset : {Cell{-i, -j}, {-i, j}, {i, -j}, {i, j}, {-j, -i}, {j, -i}, {-j, i}, {j, i}})
			ring.push_back(offset);
	for (Cell corner : {Cell{-i, -i}, {-i, i}, {i, -i}, {i, i}})
		ring.push_back(corner);
	return ring;
}
}

Board::Board(int width, int height, const ElementBook &book)
	: mLand(width, height), mBook(book), mPieces(1), mCells(width * height)
{
}

const Piece *Board::Find(PieceId piece) const
{
	return piece > 0 && piece < int(mPieces.size()) && mPieces[piece].id ? &mPieces[piece] : nullptr;
}

PieceId Board::At(Cell cell) const
{
	return mLand.Contains(cell) ? mCells[cell.y * mLand.Width() + cell.x] : 0;
}

PieceId Board::AnchoredAt(Cell cell) const
{
	PieceId piece = At(cell);
	return piece && mPieces[piece].area.anchor == cell ? piece : 0;
}

std::vector<PieceId> Board::Pieces() const
{
	std::vector<PieceId> pieces;
	pieces.reserve(mCount);
	for (int y = 0; y < mLand.Height(); y++)
		for (int x = 0; x < mLand.Width(); x++)
			if (PieceId piece = AnchoredAt({x, y}))
				pieces.push_back(piece);
	return pieces;
}

bool Board::IsCombining() const
{
	return std::ranges::any_of(mPieces, &Piece::isJoining);
}

void Board::Cover(const Area &area, PieceId piece)
{
	for (int y = 0; y < area.height; y++)
		for (int x = 0; x < area.width; x++)
			mCells[(area.anchor.y + y) * mLand.Width() + area.anchor.x + x] = piece;
	onChange();
}

std::vector<PieceId> Board::Under(const Area &area, PieceId except) const
{
	std::vector<PieceId> under;
	for (int y = 0; y < area.height; y++)
		for (int x = 0; x < area.width; x++)
			if (PieceId piece = At(area.anchor + Cell{x, y}); piece && piece != except)
				if (std::ranges::find(under, piece) == under.end())
					under.push_back(piece);
	return under;
}

PieceId Board::Place(int element, Cell cell)
{
	const ElementRule *rule = RuleOf(element);
	if (!rule)
		rule = &unknownElement;
	Area area{cell, rule->width, rule->height};
	if (!mLand.Contains(area) || !Under(area, 0).empty())
		return 0;
	PieceId id = mPieces.size();
	mPieces.push_back({id, element, area, rule});
	Cover(area, id);
	mCount++;
	return id;
}

void Board::Remove(PieceId piece)
{
	if (!Find(piece))
		return;
	Cover(mPieces[piece].area, 0);
	mPieces[piece] = Piece();
	mCount--;
}

void Board::Change(PieceId piece, int element)
{
	const ElementRule *rule = RuleOf(element);
	if (!Find(piece) || !rule)
		return;
	mPieces[piece].element = element;
	mPieces[piece].rule = rule;
	onChange();
}

bool Board::MoveTo(PieceId piece, Cell cell)
{
	if (!Find(piece))
		return false;
	Area target = mPieces[piece].area;
	target.anchor = cell;
	if (!mLand.Contains(target) || !Under(target, piece).empty())
		return false;
	Cover(mPieces[piece].area, 0);
	Cover(target, piece);
	mPieces[piece].area = target;
	return true;
}

bool Board::CanMoveAll(Cell way) const
{
	return std::ranges::all_of(mPieces, [&](const Piece &piece) {
		return !piece.id || mLand.CanBear({piece.area.anchor + way, piece.area.width, piece.area.height});
	});
}

bool Board::MoveAll(Cell way)
{
	if (!CanMoveAll(way))
		return false;
	std::ranges::fill(mCells, 0);
	for (Piece &piece : mPieces) {
		if (!piece.id)
			continue;
		piece.area.anchor = piece.area.anchor + way;
		Cover(piece.area, piece.id);
	}
	return true;
}

void Board::SetSliding(PieceId piece, bool isSliding)
{
	if (Find(piece))
		mPieces[piece].isSliding = isSliding;
}

void Board::SetAway(PieceId piece, bool isAway)
{
	if (Find(piece))
		mPieces[piece].isAway = isAway;
}

Area Board::AreaOf(int element, Cell cell) const
{
	const ElementRule *rule = RuleOf(element);
	return rule ? Area{cell, rule->width, rule->height} : Area{cell};
}

bool Board::CanPickUp(PieceId piece) const
{
	const Piece *found = Find(piece);
	return found && found->rule->isMovable && !found->isSliding && !found->isJoining && !found->isAway && IsOpen(piece);
}

bool Board::IsFree(const Area &area, const Room &room) const
{
	auto isTaken = [&](const Area &taken) { return taken.Overlaps(area); };
	if (!mLand.Contains(area) || !mLand.IsOpen(area) || std::ranges::any_of(room.taken, isTaken))
		return false;
	for (PieceId piece : Under(area, 0))
		if (std::ranges::find(room.absent, piece) == room.absent.end())
			return false;
	return true;
}

std::optional<Cell> Board::NearestFreeSpot(Cell start, int width, int height, const Room &room) const
{
	start.x = std::clamp(start.x, 0, mLand.Width() - 1);
	start.y = std::clamp(start.y, 0, mLand.Height() - 1);
	for (int distance = 0; distance < std::max(mLand.Width(), mLand.Height()); distance++)
		for (Cell offset : Ring(distance))
			if (IsFree({start + offset, width, height}, room))
				return start + offset;
	return std::nullopt;
}

bool Board::IsUniversal(const Piece &piece) const
{
	return elementId::IsUniversal(piece.element);
}

bool Board::AreEqual(const Piece &one, const Piece &other) const
{
	return elementId::KindOf(one.element) == elementId::KindOf(other.element) ||
		   (one.rule->isotope > 0 && one.rule->isotope == other.rule->isotope);
}

Board::Group Board::GroupOf(PieceId piece, Cell cell) const
{
	Group group;
	const Piece *first = Find(piece);
	if (!first)
		return group;
	std::vector<bool> isIn(mPieces.size());
	AddToGroup(piece, {cell, first->area.width, first->area.height}, isIn, group);
	return group;
}

// Depth first, row by row around each member; the order decides which member counts as the first.
void Board::AddToGroup(PieceId piece, const Area &area, std::vector<bool> &isIn, Group &group) const
{
	const Piece &self = mPieces[piece];
	const bool isUniversal = IsUniversal(self);
	// Elements with a count never combine.
	const bool canCombine = self.rule->canCombine && elementId::CountOf(self.element) == 0;
	if (self.isJoining || self.isAway || (!canCombine && !isUniversal))
		return;
	isIn[piece] = true;
	group.members.push_back(piece);
	if (group.members.size() == 1)
		group.element = self.element;

	const PieceId partner = At(area.anchor);
	for (int y = area.anchor.y - area.height; y <= area.anchor.y + area.height; y++) {
		for (int x = area.anchor.x - area.width; x <= area.anchor.x + area.width; x++) {
			const PieceId other = AnchoredAt({x, y});
			if (!other || isIn[other])
				continue;
			const Piece &neighbour = mPieces[other];
			if (isUniversal ? other != partner : !AreEqual(self, neighbour))
				continue;
			if (!area.Touches(neighbour.area) || !IsOpen(other))
				continue;
			if (isUniversal && group.members.size() == 1)
				group.element = neighbour.element;
			AddToGroup(other, neighbour.area, isIn, group);
		}
	}
}

// Whether a carried piece lies on one that it could combine with, and that could step aside.
bool Board::MeetsEqual(const Piece &piece, const Area &area) const
{
	bool meets = false;
	for (PieceId other : Under(area, piece.id)) {
		const Piece &under = mPieces[other];
		if (under.area.width > 1 || under.area.height > 1 || !CanPickUp(other))
			return false;
		meets |= IsUniversal(piece) || AreEqual(piece, under);
	}
	return meets;
}

Board::Group Board::CombiningAt(PieceId piece, Cell cell) const
{
	const Piece *carried = Find(piece);
	if (!carried)
		return {};
	const Area area{cell, carried->area.width, carried->area.height};
	if (!mLand.Contains(area) || !mLand.IsOpen(area) || !MeetsEqual(*carried, area))
		return {};
	Group group = GroupOf(piece, cell);
	return group.members.size() >= GroupToCombine ? group : Group();
}

Board::Group Board::Gather(int element, int count) const
{
	Group group{.element = element};
	for (PieceId piece : Pieces())
		if (mPieces[piece].element == element && CanPickUp(piece) && int(group.members.size()) < count)
			group.members.push_back(piece);
	return int(group.members.size()) == count ? group : Group();
}

Board::Drop Board::PlanDrop(PieceId piece, Cell cell) const
{
	Drop drop;
	const Piece *carried = Find(piece);
	if (!carried)
		return drop;
	const Area area{cell, carried->area.width, carried->area.height};
	if (!mLand.Contains(area) || !mLand.IsOpen(area))
		return drop;

	drop.group = CombiningAt(piece, cell);
	if (!drop.group.members.empty()) {
		const ElementRule *rule = mBook.Find(drop.group.element);
		const ElementRule *next = rule ? mBook.Find(rule->next) : nullptr;
		drop.lacksRoom = next && next->isBuilding && !HasBuilding(rule->next) &&
						 !NearestFreeSpot(cell, next->width, next->height, {.absent = drop.group.members});
		drop.isBagFull = !mBook.HasRoomFor(drop.group.element);
		if (drop.lacksRoom || drop.isBagFull)
			drop.group = {};
	}

	const bool combines = !drop.group.members.empty();
	// A piece that moves frees its old cells for the pieces that it pushes aside; one that combines keeps them until
	// Combine.
	Room room{.taken = {area}};
	if (!combines)
		room.absent.push_back(piece);
	for (PieceId other : Under(area, piece)) {
		const Piece &under = mPieces[other];
		if (std::ranges::find(drop.group.members, other) != drop.group.members.end())
			continue;
		const bool canStepAside = under.area.width == 1 && under.area.height == 1 && CanPickUp(other);
		std::optional<Cell> to;
		if (canStepAside)
			to = NearestFreeSpot(under.area.anchor, 1, 1, room);
		if (!to)
			return {.lacksRoom = drop.lacksRoom, .isBagFull = drop.isBagFull};
		drop.pushes.push_back({other, *to});
		room.taken.push_back({*to});
	}
	drop.kind = combines ? Drop::Combines : Drop::Moved;
	return drop;
}

void Board::Carry(const Drop &drop, PieceId piece, Cell cell)
{
	if (drop.kind == Drop::Refused)
		return;
	std::vector<Push> moves = drop.pushes;
	if (drop.kind == Drop::Moved)
		moves.push_back({piece, cell});
	// They may change places with each other, so all leave before the first arrives.
	for (const Push &move : moves)
		Cover(mPieces[move.piece].area, 0);
	for (const Push &move : moves) {
		mPieces[move.piece].area.anchor = move.to;
		Cover(mPieces[move.piece].area, move.piece);
	}
	for (PieceId member : drop.group.members)
		mPieces[member].isJoining = true;
}

bool Board::HasBuilding(int element) const
{
	const ElementRule *rule = mBook.Find(element);
	for (const Piece &piece : mPieces) {
		if (!piece.id || !IsOpen(piece.id))
			continue;
		const int kind = elementId::KindOf(piece.element);
		if (kind == element || (rule && piece.rule->isotope > 0 && piece.rule->isotope == element))
			return true;
	}
	return false;
}

Board::Made Board::MakeNear(int element, Cell cell, int width, int height)
{
	std::optional<Cell> spot = NearestFreeSpot(cell, width, height);
	return {element, spot ? Place(element, *spot) : 0};
}

Board::Outcome Board::Combine(const Group &group, Cell cell)
{
	Outcome outcome;
	const Piece *first = nullptr;
	std::vector<PieceId> members;
	for (PieceId member : group.members) {
		if (!Find(member))
			continue;
		members.push_back(member);
		if (!first)
			first = Find(member);
	}
	if (members.size() < std::min<std::size_t>(GroupToCombine, group.members.size())) {
		for (PieceId member : members)
			mPieces[member].isJoining = false;
		return outcome;
	}

	const int count = outcome.members = members.size();
	const int firstElement = first->element;
	const int width = first->area.width, height = first->area.height;
	const ElementRule *rule = mBook.Find(group.element);
	const int nextElement = rule ? rule->next : 0;
	const ElementRule *next = mBook.Find(nextElement);
	const bool isBuilding = next && next->isBuilding;

	outcome.results = count / 3 + (count % 3 == 2);
	int leftovers = count % 3 == 1;
	int firstLeftover = firstElement, otherLeftover = group.element;
	if (isBuilding) {
		// A building that stands already is not built again, and all parts are left over.
		outcome.results = !HasBuilding(nextElement);
		leftovers = outcome.results ? std::max(count - 3, 0) : count;
		if (rule->remainder > 0) {
			otherLeftover = rule->remainder;
			if (!elementId::IsUniversal(firstElement))
				firstLeftover = rule->remainder;
		}
	}

	for (PieceId member : members)
		Remove(member);
	if (next && !rule->isGivenByServer)
		for (int i = 0; i < outcome.results; i++)
			outcome.made.push_back(MakeNear(nextElement, cell, next->width, next->height));
	for (int i = 0; i < leftovers; i++)
		outcome.leftovers.push_back(MakeNear(i == 0 ? firstLeftover : otherLeftover, cell, width, height));
	return outcome;
}

Board Board::FromText(std::string_view text, const ElementBook &book)
{
	std::vector<std::vector<int>> rows(1);
	while (!text.empty()) {
		if (text[0] == '\n' && !rows.back().empty())
			rows.emplace_back();
		std::size_t end = std::min(text.find_first_of(" ,\n", 0), text.size());
		if (end > 0) {
			int element = 0;
			std::from_chars(text.data(), text.data() + end, element);
			rows.back().push_back(element);
		}
		text.remove_prefix(std::min(std::max<std::size_t>(end, 1), text.size()));
	}
	if (rows.back().empty())
		rows.pop_back();

	Board board(rows.empty() ? 0 : rows[0].size(), rows.size(), book);
	for (std::size_t y = 0; y < rows.size(); y++)
		for (std::size_t x = 0; x < rows[y].size(); x++)
			if (rows[y][x])
				board.Place(rows[y][x], {int(x), int(y)});
	return board;
}

std::string Board::ToText() const
{
	std::string text;
	for (int y = 0; y < mLand.Height(); y++) {
		for (int x = 0; x < mLand.Width(); x++) {
			PieceId piece = AnchoredAt({x, y});
			text += x ? " " : "";
			text += piece ? std::to_string(mPieces[piece].element) : ".";
		}
		text += y + 1 < mLand.Height() ? "\n" : "";
	}
	return text;
}
