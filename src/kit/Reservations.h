#pragma once

#include "kit/MapCell.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>

// Which cells of a map are taken, and by whom, so that two who walk do not run into each other. Whoever takes a cell
// belongs to a group.
class Reservations {
public:
	using Owner = std::uint64_t;

	void ReserveBlock(Owner owner, std::string_view entityType, const MapCell &cell)
	{
		reservationRegister.try_emplace({cell, owner}, entityType);
	}
	void UnreserveBlock(Owner owner, const MapCell &cell) { reservationRegister.erase({cell, owner}); }
	void UnreserveAll(Owner owner);

	bool IsReserved(std::string_view entityType, const MapCell &cell) const;
	bool IsReservedByAny(const MapCell &cell) const;

private:
	std::map<std::pair<MapCell, Owner>, std::string> reservationRegister;
};
