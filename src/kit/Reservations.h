#pragma once

#include "kit/MapCell.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>

// The cells of a map that walkers have reserved, so that two of them do not run into each other. Each owner reserves
// cells for a group, its `entityType`.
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
