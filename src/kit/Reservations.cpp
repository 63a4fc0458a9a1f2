#include "kit/Reservations.h"

void Reservations::UnreserveAll(Owner owner)
{
	std::erase_if(reservationRegister, [owner](const auto &taken) { return taken.first.second == owner; });
}

bool Reservations::IsReserved(std::string_view entityType, const MapCell &cell) const
{
	auto taken = reservationRegister.lower_bound({cell, 0});
	for (; taken != reservationRegister.end() && taken->first.first == cell; ++taken)
		if (taken->second == entityType)
			return true;
	return false;
}

bool Reservations::IsReservedByAny(const MapCell &cell) const
{
	const auto taken = reservationRegister.lower_bound({cell, 0});
	return taken != reservationRegister.end() && taken->first.first == cell;
}
